import { expect, it } from 'vitest';
import { fullScreenLayout } from './canvasSizes';
import { drawPoint, type Pen, rotation, type StrokePoint, touchWidth } from './strokes';

const sample = (x: number, time: number, drag = true): StrokePoint => ({
  x,
  y: 20,
  time,
  drag,
  velocity: 1,
  stroke: 1,
});

/** The lines drawn for the points with a finger, as [from x, to x, width]. */
function linesOf(points: StrokePoint[]): number[][] {
  const lines: number[][] = [];
  let [from, to] = [0, 0];
  const pen: Pen = {
    strokeStyle: '',
    lineJoin: 'miter',
    lineWidth: 0,
    beginPath() {},
    moveTo: (x) => (from = x),
    lineTo: (x) => (to = x),
    stroke: () => lines.push([from, to, Number(pen.lineWidth.toFixed(2))]),
  };
  for (const [index, point] of points.entries()) drawPoint(pen, point, points[index - 1], touchWidth);
  return lines;
}

it('thins the line as the pen speeds up, and starts each stroke with a dot of its own', () => {
  expect(linesOf([sample(0, 0, false), sample(10, 10), sample(40, 15), sample(90, 500, false)])).toEqual([
    [0, 1, 2.75],
    [0, 5, 2.94],
    [5, 10, 3.13],
    [10, 25, 2.27],
    [25, 40, 1.42],
    [90, 91, 2.75],
  ]);
});

it('keeps the width in bounds for samples of the same instant', () => {
  const widths = linesOf([sample(0, 5, false), sample(0, 5), sample(400, 5), sample(400, 6)]).map((line) => line[2]!);
  expect(Math.min(...widths)).toBe(0.5);
  expect(Math.max(...widths)).toBeLessThanOrEqual(touchWidth);
});

it('draws nothing for the first sample after the canvas was cleared in mid-stroke', () => {
  expect(linesOf([sample(7, 0)])).toEqual([]);
});

it('turns a drawing upright and back', () => {
  const turned = rotation([sample(600, 0)], { width: 700, height: 200 }, 'landscape');
  expect(turned).toMatchObject([{ x: 180, y: 600 }]);
  expect(rotation(turned, { width: 200, height: 700 }, 'portrait')).toEqual([sample(600, 0)]);
});

it.each([
  ['signature', 800, 400, { orientation: 'landscape', width: 700, height: 200 }],
  ['signature', 640, 360, { orientation: 'landscape', width: 582, height: 200 }],
  ['signature', 400, 800, { orientation: 'portrait', width: 200, height: 700 }],
  ['initials', 400, 800, { orientation: 'portrait', width: 150, height: 150 }],
] as const)('lays out the %s on %i x %i pixels', (kind, width, height, layout) => {
  expect(fullScreenLayout(kind, { width, height })).toEqual(layout);
});
