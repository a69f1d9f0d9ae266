// The rules of a hand-drawn line: wide where the pen is slow, thin where it is fast. All lengths are buffer pixels.

export interface Position {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

export interface StrokePoint extends Position {
  /** In milliseconds. */
  time: number;
  /** False for the first sample of a stroke. */
  drag: boolean;
  /** The smoothed speed and the line width at this point. `drawPoint` sets both. */
  velocity: number;
  stroke: number;
}

export type Orientation = 'portrait' | 'landscape';

export const touchWidth = 5;
export const mouseWidth = 3;
const minWidth = 0.5;
/** The weight of the newest speed in the smoothing. */
const vFilter = 0.8;
const vScale = 0.5;
const color = '#3c3c3c';

const pointDistance = (a: Position, b: Position): number => Math.hypot(b.x - a.x, b.y - a.y);

const midPoint = (a: Position, b: Position): Position => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });

/** Two samples count as at least 1 ms apart. */
const velocityWeight = (a: StrokePoint, b: StrokePoint, scale = 1): number =>
  (pointDistance(a, b) / Math.max(1, b.time - a.time)) * scale;

const strokeWidth = (max: number, min: number, velocity: number): number => Math.max(max / (velocity + 1), min);

export type Pen = Pick<
  CanvasRenderingContext2D,
  'strokeStyle' | 'lineJoin' | 'lineWidth' | 'beginPath' | 'moveTo' | 'lineTo' | 'stroke'
>;

/** Draws only the dot or the segment that `point` adds to the line. */
export function drawPoint(pen: Pen, point: StrokePoint, previous: StrokePoint | undefined, maxWidth: number): void {
  if (!point.drag || !previous) {
    point.stroke = (maxWidth + minWidth) / 2;
    if (!point.drag) drawLine(pen, point, { x: point.x + 1, y: point.y + 1 }, point.stroke);
    return;
  }
  point.velocity = vFilter * velocityWeight(previous, point, vScale) + (1 - vFilter) * previous.velocity;
  point.stroke = strokeWidth(maxWidth, minWidth, point.velocity);
  const middle = midPoint(previous, point);
  drawLine(pen, previous, middle, (previous.stroke + point.stroke) / 2);
  drawLine(pen, middle, point, point.stroke);
}

function drawLine(pen: Pen, from: Position, to: Position, width: number): void {
  pen.strokeStyle = color;
  pen.lineJoin = 'round';
  pen.lineWidth = width;
  pen.beginPath();
  pen.moveTo(from.x, from.y);
  pen.lineTo(to.x, to.y);
  pen.stroke();
}

/** Copies of the points, turned for the other orientation. `size` is that of the canvas before the turn. */
export const rotation = (points: readonly StrokePoint[], size: Size, from: Orientation): StrokePoint[] =>
  points.map((point) =>
    from === 'landscape'
      ? { ...point, x: size.height - point.y, y: point.x }
      : { ...point, x: point.y, y: size.width - point.x },
  );
