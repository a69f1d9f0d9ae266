import type { Layout } from './canvasSizes';
import { drawPoint, mouseWidth, rotation, type Size, type StrokePoint, touchWidth } from './strokes';

/** The stroke under way. */
interface Stroke {
  pointerId: number;
  /** Where the canvas stood on screen when the pen went down. */
  rect: DOMRect;
}

/** A surface to draw on with a mouse, a finger or a pen. Its owner places `element` in the page. */
export class UserSignatureCanvas {
  readonly element = document.createElement('canvas');
  private readonly pen = this.element.getContext('2d')!;
  private points: StrokePoint[] = [];
  private maxWidth = mouseWidth;
  private stroke: Stroke | undefined;
  private orientation: Layout['orientation'] = 'landscape';
  /** Grows with each stroke and each clearing, so that a drawing can be told from a later one. */
  version = 0;

  constructor({ width, height }: Size) {
    const { element } = this;
    Object.assign(element, { width, height, className: 'UserSignatureCanvas' });
    element.addEventListener('pointerdown', (event) => this.onPenDown(event));
    element.addEventListener('pointermove', (event) => this.onPenMove(event));
    for (const type of ['pointerup', 'pointerleave', 'pointercancel'] as const)
      element.addEventListener(type, (event) => this.onPenUp(event));
  }

  /** A single dot is no signature. */
  get isEmpty(): boolean {
    return this.points.length < 2;
  }

  clean(): void {
    this.version++;
    this.points = [];
    this.redraw();
  }

  /** Resizes the canvas, and turns the drawing if the orientation has changed. */
  setLayout({ orientation, width, height }: Layout): void {
    const { element } = this;
    if (orientation === this.orientation && width === element.width && height === element.height) return;
    if (orientation !== this.orientation) this.points = rotation(this.points, element, this.orientation);
    this.orientation = orientation;
    this.stroke = undefined;
    Object.assign(element, { width, height });
    this.redraw();
  }

  /** The drawing as a PNG, always wide. Null if the browser cannot encode it. */
  getData(): Promise<Blob | null> {
    const canvas = this.orientation === 'portrait' ? this.turnedCopy() : this.element;
    return new Promise((resolve) => canvas.toBlob(resolve, 'image/png'));
  }

  private turnedCopy(): HTMLCanvasElement {
    const { element } = this;
    const copy = Object.assign(document.createElement('canvas'), { width: element.height, height: element.width });
    this.drawAll(copy.getContext('2d')!, rotation(this.points, element, 'portrait'));
    return copy;
  }

  private redraw(): void {
    this.pen.clearRect(0, 0, this.element.width, this.element.height);
    this.drawAll(this.pen, this.points);
  }

  private drawAll(pen: CanvasRenderingContext2D, points: readonly StrokePoint[]): void {
    for (const [index, point] of points.entries()) drawPoint(pen, point, points[index - 1], this.maxWidth);
  }

  private onPenDown(event: PointerEvent): void {
    if (this.stroke || event.button !== 0) return;
    event.preventDefault();
    this.stroke = { pointerId: event.pointerId, rect: this.element.getBoundingClientRect() };
    this.version++;
    this.maxWidth = event.pointerType === 'mouse' ? mouseWidth : touchWidth;
    this.addSample(event, this.stroke, false);
  }

  private onPenMove(event: PointerEvent): void {
    if (event.pointerId !== this.stroke?.pointerId) return;
    // Safari 17 has no getCoalescedEvents
    const samples = event.getCoalescedEvents?.() ?? [];
    for (const sample of samples.length > 0 ? samples : [event]) this.addSample(sample, this.stroke, true);
  }

  private onPenUp({ pointerId }: PointerEvent): void {
    if (pointerId === this.stroke?.pointerId) this.stroke = undefined;
  }

  private addSample({ clientX, clientY, timeStamp }: PointerEvent, { rect }: Stroke, drag: boolean): void {
    const x = ((clientX - rect.left) * this.element.width) / rect.width;
    const y = ((clientY - rect.top) * this.element.height) / rect.height;
    const point = { x, y, time: timeStamp, drag, velocity: 1, stroke: 1 };
    drawPoint(this.pen, point, this.points.at(-1), this.maxWidth);
    this.points.push(point);
  }
}
