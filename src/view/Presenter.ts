import { type RootPart, render, type TemplateResult } from 'lit-html';
import { type State, watch } from '#app/store';
import { vent } from '#base/bus';

export interface PresenterOptions {
  /** Selects the state whose changes trigger a re-render. */
  state?: (state: State) => unknown;
  /** Added to the root element while mounted. */
  className?: string;
}

/** The presenter currently mounted in each element; several may share one in turn. */
const mountedPresenters = new WeakMap<HTMLElement, Presenter>();

/**
 * Renders a template into the given element, and re-renders when the watched state or the language changes. Its creator
 * must destroy it. A subclass that mounts itself must do so at the end of its own constructor, because its fields are
 * initialized after this constructor returns.
 */
export abstract class Presenter<Options extends PresenterOptions = PresenterOptions> {
  /** Cleanup functions, called on destroy. */
  protected readonly stops: Array<() => void> = [];
  /** Class names that this presenter put on the element. */
  private readonly added = new Set<string>();
  private marker: Comment | undefined;
  private rootPart: RootPart | undefined;
  private isDestroyed = false;
  private isRendering = false;
  /** Another rendering was asked for meanwhile. */
  private needsRendering = false;

  constructor(
    readonly root: HTMLElement,
    readonly options: Options = {} as Options,
  ) {
    const { state } = options;
    if (state)
      this.stops.push(
        watch(state, (value) => {
          this.onStateChanged?.(value);
          this.update();
        }),
      );
    this.stops.push(watch(localeOf, () => this.update()));
  }

  protected abstract template(): TemplateResult;
  /** Called with the changed state before the re-render. */
  protected onStateChanged?(value: unknown): void;
  protected onMount?(): void;
  protected onUpdated?(): void;
  protected onUnMount?(): void;
  protected onDestroy?(): void;

  get isMounted(): boolean {
    return this.marker !== undefined && this.marker.parentNode === this.root;
  }

  mount(): void {
    if (this.isDestroyed) return;
    mountedPresenters.get(this.root)?.unmount();
    mountedPresenters.set(this.root, this);
    this.marker = document.createComment('');
    this.root.replaceChildren(this.marker);
    this.addClass(...(this.options.className?.match(/\S+/g) ?? []));
    this.renderTemplate();
    this.onMount?.();
  }

  /** Re-renders, unless unmounted or replaced by another presenter. */
  update(): void {
    if (!this.isMounted) return;
    this.renderTemplate();
    this.onUpdated?.();
  }

  unmount(): void {
    const { marker } = this;
    if (!marker) return;
    this.marker = undefined;
    this.rootPart?.setConnected(false);
    if (mountedPresenters.get(this.root) === this) mountedPresenters.delete(this.root);
    if (marker.parentNode === this.root) this.root.replaceChildren();
    this.root.classList.remove(...this.added);
    this.added.clear();
    this.onUnMount?.();
  }

  /** Hides the root element until `show` or unmount. */
  hide(): void {
    if (this.isMounted) this.addClass('hide');
  }

  show(): void {
    if (this.added.delete('hide')) this.root.classList.remove('hide');
  }

  destroy(done?: () => void): void {
    if (!this.isDestroyed) {
      this.isDestroyed = true;
      vent.destroy(this);
      this.unmount();
      for (const stop of this.stops.splice(0)) stop();
      this.onDestroy?.();
    }
    done?.();
  }

  private addClass(...names: string[]): void {
    for (const name of names) {
      if (this.root.classList.contains(name)) continue;
      this.root.classList.add(name);
      this.added.add(name);
    }
  }

  /** Removing a field that has the focus fires its last events, whose handlers may ask for another rendering. */
  private renderTemplate(): void {
    this.needsRendering = true;
    if (this.isRendering) return;
    this.isRendering = true;
    try {
      while (this.needsRendering) {
        this.needsRendering = false;
        this.rootPart = render(this.template(), this.root, { host: this, renderBefore: this.marker ?? null });
      }
    } finally {
      this.isRendering = false;
    }
  }
}

const localeOf = ({ locale }: State) => locale;
