import { vent } from '#base/bus';
import { Vent } from '#base/Vent';

/**
 * What decides for a screen or a service. Whoever creates it destroys it. A subclass that starts itself does so as the
 * last line of its own constructor: its fields are set only after this constructor has returned.
 */
export abstract class BaseController<
  Options extends object = object,
  Events = Record<string, unknown[]>,
> extends Vent<Events> {
  /** Ends of everything this controller watches, runs or has created. */
  protected readonly stops: Array<() => void> = [];
  private readonly bindings = new Map<unknown, AbortController>();

  constructor(readonly options: Options = {} as Options) {
    super();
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
      element.addEventListener(name, (happened) => handler.call(context, happened as HTMLElementEventMap[K]), {
        signal: binding.signal,
      });
  }

  unbindElementEvents(context: unknown = this): void {
    this.bindings.get(context)?.abort();
    this.bindings.delete(context);
  }

  /** Releases everything the controller took; whether and when `done` is called is up to the subclass. */
  destroy(done?: () => void): void {
    vent.destroy(this);
    for (const context of [...this.bindings.keys()]) this.unbindElementEvents(context);
    for (const stop of this.stops.splice(0)) stop();
    this.onDestroy?.(done);
  }
}
