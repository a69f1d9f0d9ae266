import { expect, it } from 'vitest';
import { canvasScale, currentPage, pagesToDraw } from './pageRules';
import { pageFit, pageZoomStep, pictureFit, pictureZoomStep, scaleFor } from './zoom';

it.each([
  [pageZoomStep, 'in', [0.4, 0.5, 0.6, 0.8, 1, 1.3, 1.6, 1.9, 2, 2]],
  [pageZoomStep, 'out', [2, 1.7, 1.4, 1.1, 0.8, 0.6, 0.4, 0.3, 0.3]],
  [pictureZoomStep, 'in', [1, 1.1, 1.3, 1.5, 1.7, 1.9, 2.1, 2.4, 2.7, 3, 3.3, 3.6, 3.9, 4, 4]],
  [pictureZoomStep, 'out', [2.5, 2.2, 1.9, 1.7, 1.5, 1.3, 1.1, 1, 0.9]],
] as const)('steps the zoom (%#)', (step, direction, scales) => {
  expect(scales.slice(0, -1).map((scale) => step(scale, direction))).toEqual(scales.slice(1));
});

it('fits a page within a margin, and a picture without one', () => {
  const room = { width: 830, height: 630 };
  const fit = pageFit({ width: 612, height: 792 }, room);
  const zooms = ['page-width', 'page-fit', 'page-actual', 'custom', '4'];
  expect(zooms.map((zoom) => scaleFor(zoom, fit, 0.8))).toEqual([1.3, 0.75, 1, 0.8, 4]);
  expect(pictureFit({ width: 3000, height: 3000 }, room)).toEqual({ pageWidthScale: 0.276, fit: 0.21 });
});

const pages = Array.from({ length: 10 }, (_, index) => ({ top: index * 800, height: 790 }));

it.each([
  [0, 1, [0, 1, 2]],
  [445, 1, [0, 1, 2, 3]],
  [446, 2, [0, 1, 2, 3]],
  [3250, 5, [4, 5, 3, 6, 2]],
  [7400, 10, [9, 8, 7]],
])('at scroll position %i reads page %i and draws its neighbours', (top, page, drawn) => {
  expect(currentPage(pages, { top, height: 600 })).toBe(page);
  expect(pagesToDraw(pages, { top, height: 600 })).toEqual(drawn);
});

it('limits a canvas to 16 million pixels', () => {
  expect(canvasScale({ width: 612, height: 792 }, 4)).toBe(4);
  expect(canvasScale({ width: 2000, height: 2000 }, 4)).toBe(2);
});
