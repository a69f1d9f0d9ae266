import { type RootPart, render, type TemplateResult } from 'lit-html';
import { type State, watch } from '../app/store';
import { vent } from '../base/bus';

export interface PresenterOptions {
  /** The part of the store to redraw for. */
  state?: (state: State) => unknown;
  /** Put on the element while this presenter lives. */
  className?: string;
}

/** Several presenters take turns in one element; this one has it now. */
const inFront = new WeakMap<HTMLElement, Presenter>();

/**
 * Draws a template into an element that the caller hands in, and again whenever the watched part of the store or the
 * text table changes. Whoever creates it destroys it. A subclass that mounts itself does so as the last line of its own
 * constructor: its fields are set only after this constructor has returned.
 */
export abstract class Presenter<Options extends PresenterOptions = PresenterOptions> {
  /** Ends of everything this presenter watches. */
  protected readonly stops: Array<() => void> = [];
  private marker: Comment | undefined;
  private drawn: RootPart | undefined;
  private isGone = false;

  constructor(
    readonly root: HTMLElement,
    readonly options: Options = {} as Options,
  ) {
    if (options.state) this.stops.push(watch(options.state, () => this.update()));
    this.stops.push(watch(localeOf, () => this.update()));
    const classes = (options.className?.split(/\s+/) ?? []).filter((name) => name && !root.classList.contains(name));
    root.classList.add(...classes);
    this.stops.push(() => root.classList.remove(...classes));
  }

  protected abstract template(): TemplateResult;
  protected onMount?(): void;
  protected onUpdated?(): void;
  protected onUnMount?(): void;
  protected onDestroy?(): void;

  get isMounted(): boolean {
    return this.marker !== undefined && this.marker.parentNode === this.root;
  }

  mount(): void {
    if (this.isGone) return;
    inFront.get(this.root)?.unmount();
    inFront.set(this.root, this);
    this.marker = document.createComment('');
    this.root.replaceChildren(this.marker);
    this.draw();
    this.onMount?.();
  }

  /** Draws again, unless another presenter has taken the element meanwhile. */
  update(): void {
    if (!this.isMounted) return;
    this.draw();
    this.onUpdated?.();
  }

  unmount(): void {
    const { marker } = this;
    if (!marker) return;
    this.marker = undefined;
    this.drawn?.setConnected(false);
    if (inFront.get(this.root) === this) inFront.delete(this.root);
    if (marker.parentNode === this.root) this.root.replaceChildren();
    this.onUnMount?.();
  }

  destroy(done?: () => void): void {
    if (!this.isGone) {
      this.isGone = true;
      vent.destroy(this);
      this.unmount();
      for (const stop of this.stops.splice(0)) stop();
      this.onDestroy?.();
    }
    done?.();
  }

  private draw(): void {
    this.drawn = render(this.template(), this.root, { host: this, renderBefore: this.marker ?? null });
  }
}

const localeOf = (state: State) => (state as { locale?: unknown }).locale;
