import type { Size } from './zoom';

/** The vertical extent of a page or of the visible area, in pixels of the scrolled content. */
export interface Span {
  top: number;
  height: number;
}

const readingOffset = 55;
const neighbours = 2;
/** Safari on iOS leaves a larger canvas blank. */
const maxCanvasPixels = 16_000_000;
/** Safari on iOS grants 384 MB to all canvases together, and a page that is drawn anew has two for a moment. */
const maxPixels = 3 * maxCanvasPixels;

/** The last page that reaches into the upper half of the view, counted from 1. */
export function currentPage(pages: readonly Span[], view: Span): number | undefined {
  const line = view.top + readingOffset;
  const index = pages.findLastIndex(({ top, height }) => top < line + view.height / 2 && top + height > line);
  return index < 0 ? undefined : index + 1;
}

export const isInView = ({ top, height }: Span, view: Span): boolean =>
  top < view.top + view.height && top + height > view.top;

/** The indexes of the pages to keep drawn, most urgent first: those in view, then their neighbours. */
export function pagesToDraw(pages: readonly Span[], view: Span): number[] {
  const first = pages.findIndex(({ top, height }) => top + height > view.top);
  const last = Math.max(
    first,
    pages.findLastIndex(({ top }) => top < view.top + view.height),
  );
  const indexes = Array.from({ length: last - first + 1 }, (_, offset) => first + offset);
  for (let distance = 1; distance <= neighbours; distance++) indexes.push(last + distance, first - distance);
  return indexes.filter((index) => index >= 0 && index < pages.length);
}

/** How many of these canvases may exist together, given their pixels. */
export function canvasesInMemory(canvases: readonly number[]): number {
  let sum = 0;
  const tooMany = canvases.findIndex((pixels) => {
    sum += pixels;
    return sum > maxPixels;
  });
  return tooMany < 0 ? canvases.length : tooMany;
}

/** The wanted scale, reduced as far as the pixel limit of a canvas demands. */
export const canvasScale = ({ width, height }: Size, wanted: number): number =>
  Math.min(wanted, Math.sqrt(maxCanvasPixels / (width * height)));
