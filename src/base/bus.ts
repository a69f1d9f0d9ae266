import { type Args, Vent } from './Vent';

/**
 * Every event of the application's bus with the arguments it carries. A room adds its own where it declares them:
 * `declare module './bus' { interface AppEvents { 'folder:changed': [folder: string] } }`
 */
export interface AppEvents {}

export type EventName = keyof AppEvents;
type Handler<K extends EventName> = (...args: Args<AppEvents, K>) => unknown;

/** The bus through which components talk to each other. Whoever subscribes with a context releases it by `destroy`. */
export class Bus extends Vent<AppEvents> {
  on<K extends EventName>(name: K, handler: Handler<K>, context?: unknown): void {
    this.subscribe(name, handler, context);
  }

  once<K extends EventName>(name: K, handler: Handler<K>, context?: unknown): void {
    this.subscribeOnce(name, handler, context);
  }

  /** Without a context the handler goes, whoever subscribed it. */
  off<K extends EventName>(name: K, handler: Handler<K>, context?: unknown): void {
    this.drop((one) => one.callback === handler && (context === undefined || one.bind === context), name);
  }

  pub<K extends EventName>(name: K, ...args: Args<AppEvents, K>): void {
    this.publish(name, ...args);
  }

  /** Removes every handler that was subscribed with this context. */
  destroy(context: unknown): void {
    this.drop((one) => one.bind === context);
  }
}

export const vent = new Bus();
