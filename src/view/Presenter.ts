import { type RootPart, render, type TemplateResult } from 'lit-html';
import { type State, watch } from '#app/store';
import { vent } from '#base/bus';

export interface PresenterOptions {
  /** The part of the store to redraw for. */
  state?: (state: State) => unknown;
  /** Put on the element while this presenter has it. */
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
  /** Class names that this presenter put on the element. */
  private readonly added = new Set<string>();
  private marker: Comment | undefined;
  private drawn: RootPart | undefined;
  private isGone = false;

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
  /** Gets the watched part of the store when it has changed, before the redraw. */
  protected onStateChanged?(value: unknown): void;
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
    this.addClass(...(this.options.className?.match(/\S+/g) ?? []));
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
    this.root.classList.remove(...this.added);
    this.added.clear();
    this.onUnMount?.();
  }

  /** Hides the element as long as this presenter has it. */
  hide(): void {
    if (this.isMounted) this.addClass('hide');
  }

  show(): void {
    if (this.added.delete('hide')) this.root.classList.remove('hide');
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

  private addClass(...names: string[]): void {
    for (const name of names) {
      if (this.root.classList.contains(name)) continue;
      this.root.classList.add(name);
      this.added.add(name);
    }
  }

  private draw(): void {
    this.drawn = render(this.template(), this.root, { host: this, renderBefore: this.marker ?? null });
  }
}

const localeOf = ({ locale }: State) => locale;
