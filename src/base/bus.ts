import { type Args, Vent } from './Vent';

/**
 * All bus events with their arguments. A feature adds its own:
 * `declare module './bus' { interface AppEvents { 'folder:changed': [folder: string] } }`
 */
export interface AppEvents {}

export type EventName = keyof AppEvents;
type Handler<K extends EventName> = (...args: Args<AppEvents, K>) => unknown;

/** The application's event bus. Subscribe with a context, then unsubscribe everything with `destroy(context)`. */
export class Bus extends Vent<AppEvents> {
  /** Receives the events that have no subscriber, so that the code that serves them can load on demand. */
  onUnhandled?: (name: EventName, args: unknown[]) => void;

  on<K extends EventName>(name: K, handler: Handler<K>, context?: unknown): void {
    this.subscribe(name, handler, context);
  }

  once<K extends EventName>(name: K, handler: Handler<K>, context?: unknown): void {
    this.subscribeOnce(name, handler, context);
  }

  /** Without a context, removes the handler for every context. */
  off<K extends EventName>(name: K, handler: Handler<K>, context?: unknown): void {
    this.drop((one) => one.callback === handler && (context === undefined || one.bind === context), name);
  }

  pub<K extends EventName>(name: K, ...args: Args<AppEvents, K>): void {
    if (this.hasSubscribers(name)) this.publish(name, ...args);
    else this.onUnhandled?.(name, args);
  }

  /** Removes every handler that was subscribed with this context. */
  destroy(context: unknown): void {
    this.drop((one) => one.bind === context);
  }
}

export const vent = new Bus();
