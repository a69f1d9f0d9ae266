import { enterWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { Vent } from '#base/Vent';

/** Aborted when the browser no longer has to ask. All controllers share it. */
let unloadWarning: AbortController | undefined;

/**
 * Base class for the logic of a screen or service. Its creator must destroy it. A subclass that starts itself must do
 * so at the end of its own constructor, because its fields are initialized after this constructor returns.
 */
export abstract class BaseController<
  Options extends object = object,
  Events = Record<string, unknown[]>,
> extends Vent<Events> {
  /** Cleanup functions, called on destroy. */
  protected readonly stops: Array<() => void> = [];
  private readonly bindings = new Map<unknown, AbortController>();

  constructor(readonly options: Options = {} as Options) {
    super();
    if ('shouldListenForAppUnload' in options && options.shouldListenForAppUnload === true)
      this.registerPreventWindowClose();
  }

  /** Makes the browser ask before it leaves the page, also after `destroy`. */
  registerPreventWindowClose(): void {
    if (unloadWarning) return;
    unloadWarning = new AbortController();
    enterWork({ isUnsaved: () => true }, unloadWarning.signal);
  }

  unRegisterPreventWindowClose(): void {
    unloadWarning?.abort();
    unloadWarning = undefined;
  }

  protected onDestroy?(done?: () => void): void;

  /**
   * `listenToElement(view, 'click .tile', handler)` binds the handler to the elements that match now, inside the
   * view's element or, without a view, in the whole page.
   */
  listenToElement<K extends keyof HTMLElementEventMap>(
    view: { root: HTMLElement } | null,
    event: `${K} ${string}`,
    handler: (event: HTMLElementEventMap[K]) => void,
    context: unknown = this,
  ): void {
    const [name = '', ...selector] = event.split(' ');
    const binding = this.bindings.get(context) ?? new AbortController();
    this.bindings.set(context, binding);
    for (const element of (view?.root ?? document).querySelectorAll(selector.join(' ')))
      element.addEventListener(name, (domEvent) => handler.call(context, domEvent as HTMLElementEventMap[K]), {
        signal: binding.signal,
      });
  }

  unbindElementEvents(context: unknown = this): void {
    this.bindings.get(context)?.abort();
    this.bindings.delete(context);
  }

  /** Removes all subscriptions and listeners. The subclass's `onDestroy` is responsible for calling `done`. */
  destroy(done?: () => void): void {
    vent.destroy(this);
    for (const context of [...this.bindings.keys()]) this.unbindElementEvents(context);
    for (const stop of this.stops.splice(0)) stop();
    this.onDestroy?.(done);
  }
}
