// Dragging on pointer events: the browser's own drag and drop does not work with fingers.
import { render, type TemplateResult } from 'lit-html';
import type { Point } from '#model/signing/geometry';

export interface Draggable {
  /** Follows the pointer. */
  picture: TemplateResult;
  /** The picture's top left corner is the pointer itself, instead of keeping the point where the source was grabbed. */
  isHeldAtCorner?: boolean;
  /** Scrolls while the pointer rests near one of its edges. */
  scroller: HTMLElement;
  /** Positions are in client pixels. Returns false if nothing accepts the drop there. */
  onDrop(pointer: Point, inElementOffset: Point): boolean;
}

/** Pixels that a press must move to become a drag. */
const dragThreshold = 4;
const slideBackTime = 200;
const edge = {
  width: 40,
  /** Milliseconds before scrolling starts, so that merely crossing the edge does not scroll. */
  delay: 250,
  /** Pixels per millisecond at the very edge. */
  speed: 1.5,
};

export const contains = ({ left, top, right, bottom }: DOMRect, { x, y }: Point): boolean =>
  x >= left && x <= right && y >= top && y <= bottom;

const pointerOf = ({ clientX, clientY }: PointerEvent): Point => ({ x: clientX, y: clientY });

/** Runs one drag at a time. Pictures are added to `root`, which has the class `is-dragging` meanwhile. */
export class DnDController {
  private cancel: (() => void) | undefined;

  constructor(private readonly root: HTMLElement) {}

  /** Call on "pointerdown" of the source. A press that does not move stays a click. */
  press(event: PointerEvent, draggable: Draggable): void {
    if (event.button !== 0 || !event.isPrimary) return;
    this.cancel?.();
    const source = event.currentTarget as HTMLElement;
    const start = pointerOf(event);
    const listeners = new AbortController();
    const { signal } = listeners;
    let drag: Drag | undefined;

    const end = (pointer?: Point) => {
      listeners.abort();
      this.cancel = undefined;
      drag?.end(pointer);
    };
    const onMove = (move: PointerEvent) => {
      const pointer = pointerOf(move);
      if (!drag && Math.hypot(pointer.x - start.x, pointer.y - start.y) < dragThreshold) return;
      drag ??= new Drag(this.root, source, start, draggable);
      drag.moveTo(pointer);
    };
    const onKey = (key: KeyboardEvent) => {
      if (!drag) return;
      key.preventDefault();
      key.stopPropagation();
      if (key.key === 'Escape') end();
    };
    const own = (listener: (event: PointerEvent) => void) => (other: PointerEvent) =>
      other.pointerId === event.pointerId && listener(other);

    this.cancel = end;
    source.setPointerCapture(event.pointerId);
    window.addEventListener('pointermove', own(onMove), { signal });
    window.addEventListener(
      'pointerup',
      own((up) => end(pointerOf(up))),
      { signal },
    );
    window.addEventListener(
      'pointercancel',
      own(() => end()),
      { signal },
    );
    window.addEventListener('keydown', onKey, { signal, capture: true });
  }

  destroy(): void {
    this.cancel?.();
  }
}

class Drag {
  private readonly picture = Object.assign(document.createElement('div'), { className: 'drag-picture', inert: true });
  private readonly inElementOffset: Point;
  private readonly view: DOMRect;
  private scrollFrame: number | undefined;

  constructor(
    private readonly root: HTMLElement,
    private readonly source: HTMLElement,
    private pointer: Point,
    private readonly draggable: Draggable,
  ) {
    const { left, top } = source.getBoundingClientRect();
    this.inElementOffset = draggable.isHeldAtCorner ? { x: 0, y: 0 } : { x: pointer.x - left, y: pointer.y - top };
    this.view = draggable.scroller.getBoundingClientRect();
    render(draggable.picture, this.picture);
    root.append(this.picture);
    root.classList.add('is-dragging');
    source.classList.add('drag-source');
  }

  moveTo(pointer: Point): void {
    const { x, y } = this.inElementOffset;
    this.pointer = pointer;
    this.picture.style.transform = `translate(${pointer.x - x}px, ${pointer.y - y}px)`;
    const push = edgePush(this.view, pointer);
    if (push.x === 0 && push.y === 0) this.stopScrolling();
    else if (this.scrollFrame === undefined) this.scrollFrom(performance.now() + edge.delay);
  }

  /** Without a pointer the drag is cancelled. */
  end(pointer?: Point): void {
    this.stopScrolling();
    this.root.classList.remove('is-dragging');
    swallowClick();
    if (pointer && this.draggable.onDrop(pointer, this.inElementOffset)) this.remove();
    else this.slideBack();
  }

  private scrollFrom(since: number): void {
    this.scrollFrame = requestAnimationFrame((now) => {
      const { x, y } = edgePush(this.view, this.pointer);
      const distance = Math.max(0, now - since) * edge.speed;
      this.draggable.scroller.scrollBy(x * distance, y * distance);
      this.scrollFrom(Math.max(now, since));
    });
  }

  private stopScrolling(): void {
    if (this.scrollFrame !== undefined) cancelAnimationFrame(this.scrollFrame);
    this.scrollFrame = undefined;
  }

  private slideBack(): void {
    const { left, top } = this.source.getBoundingClientRect();
    const duration = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : slideBackTime;
    const slide = this.picture.animate(
      { transform: `translate(${left}px, ${top}px)` },
      { duration, easing: 'ease-out' },
    );
    slide.onfinish = () => this.remove();
  }

  private remove(): void {
    this.picture.remove();
    this.source.classList.remove('drag-source');
  }
}

/** How far the pointer is into the edges of the view, from -1 (left, top) to 1 (right, bottom). */
function edgePush(view: DOMRect, pointer: Point): Point {
  if (!contains(view, pointer)) return { x: 0, y: 0 };
  const depth = (distance: number) => Math.max(0, 1 - distance / edge.width);
  return {
    x: depth(view.right - pointer.x) - depth(pointer.x - view.left),
    y: depth(view.bottom - pointer.y) - depth(pointer.y - view.top),
  };
}

/** The release that ends a drag also clicks its source. The next press or key shows that no such click is coming. */
function swallowClick(): void {
  const listeners = new AbortController();
  const options = { capture: true, signal: listeners.signal };
  const swallow = (click: Event) => {
    click.stopPropagation();
    listeners.abort();
  };
  window.addEventListener('click', swallow, options);
  for (const name of ['pointerdown', 'keydown']) window.addEventListener(name, () => listeners.abort(), options);
}
