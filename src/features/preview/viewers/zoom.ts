/** A value of the zoom selector: "page-fit", "page-width", "page-actual", a factor such as "1.5", or "custom". */
export type Zoom = string;
export type Direction = 'in' | 'out';

export interface Size {
  width: number;
  height: number;
}

/** The scales at which a page fills the scroller's width, and at which all of it is visible. */
export interface Fit {
  pageWidthScale: number;
  fit: number;
}

const pageMargin = 30;
const smallestStep = 0.3;

function fitOf(content: Size, room: Size, precision: number): Fit {
  const ratio = (side: keyof Size) => Math.max(1, Math.floor((precision * room[side]) / content[side])) / precision;
  return { pageWidthScale: ratio('width'), fit: Math.min(ratio('width'), ratio('height')) };
}

export const pageFit = (page: Size, { width, height }: Size): Fit =>
  fitOf(page, { width: width - pageMargin, height: height - pageMargin }, 100);

export const pictureFit = (picture: Size, room: Size): Fit => fitOf(picture, room, 1000);

export function scaleFor(zoom: Zoom, { fit, pageWidthScale }: Fit, current: number): number {
  if (zoom === 'page-fit') return fit;
  if (zoom === 'page-width') return pageWidthScale;
  if (zoom === 'custom') return current;
  return Number(zoom) || 1;
}

/** Steps by 0.1 below the first threshold, by 0.2 below the second, and by 0.3 from there on. */
function step(scale: number, sign: 1 | -1, [fine, medium]: [number, number]): number {
  const size = scale < fine ? 0.1 : scale < medium ? 0.2 : 0.3;
  return Math.round((scale + sign * size) * 10) / 10;
}

export const pageZoomStep = (scale: number, direction: Direction): number =>
  direction === 'in' ? Math.min(2, step(scale, 1, [0.6, 1])) : Math.max(smallestStep, step(scale, -1, [0.6, 1]));

export const pictureZoomStep = (scale: number, direction: Direction, smallest = smallestStep): number =>
  direction === 'in' ? Math.min(4, step(scale, 1, [1.1, 2.1])) : Math.max(smallest, step(scale, -1, [1.2, 2.2]));
