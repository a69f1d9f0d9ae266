/*
 * Positions of signature boxes, in PDF points. The service stores a page position: the box's bottom left corner,
 * measured from the page's bottom left corner, in whole numbers. The screen uses a display position: the box's top left
 * corner, measured from the page's top left corner.
 */

export interface Point {
  x: number;
  y: number;
}

/** A box's width (`x`) and height (`y`). */
export type BoxSize = Point;

export interface PageSize {
  width: number;
  height: number;
}

export const placeholderDimensions = {
  Signature: { x: 170, y: 30 },
  Initials: { x: 42, y: 30 },
  qrcode: { x: 119, y: 85 },
} as const satisfies Record<string, BoxSize>;

/** US Letter, for a page whose real size is not known. */
export const portrait: PageSize = { width: 612, height: 792 };
export const landscape: PageSize = { width: 792, height: 612 };

export const getDefaultDocSize = (pageHeight: number, pageWidth: number): PageSize =>
  pageHeight > pageWidth ? portrait : landscape;

/**
 * The display position of a box dropped at `pointer`, kept inside the page. `inElementOffset` is where inside the box
 * it was grabbed.
 */
export function getPlaceholderCssPosition(
  pointer: Point,
  box: BoxSize,
  page: PageSize,
  inElementOffset: Point = { x: 0, y: 0 },
): Point {
  return {
    x: Math.max(0, Math.min(pointer.x - inElementOffset.x, page.width - box.x)),
    y: Math.max(0, Math.min(pointer.y - inElementOffset.y, page.height - box.y)),
  };
}

export function convertToCssPosition({ x, y }: Point, box: BoxSize, page: PageSize): Point {
  return { x, y: page.height - y - box.y };
}

export function convertToPagePosition({ x, y }: Point, box: BoxSize, page: PageSize): Point {
  // Page heights can be fractional (A4 is 841.89 points), and the service takes whole numbers.
  return { x: Math.round(x), y: Math.max(0, Math.round(page.height - box.y - Math.round(y))) };
}
