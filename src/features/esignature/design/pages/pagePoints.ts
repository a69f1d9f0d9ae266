// From positions on the screen to positions on a page.
import type { Point } from '#model/signing/geometry';
import type { PageSurface } from '#widgets/PageSurface';
import { contains } from '../DnDController';

type Page = PageSurface['pages'][number];

/** A page, counted from 1, and a point in page units from its top left corner. */
export interface PagePoint extends Point {
  page: number;
}

/** Client pixels per page unit, at this moment. */
export const scaleOf = ({ layer, width }: Page): number => layer.getBoundingClientRect().width / width;

/** The point of a page that is visible at this client position. */
export function pagePointAt({ pages, scroller }: PageSurface, pointer: Point): PagePoint | undefined {
  if (!contains(scroller.getBoundingClientRect(), pointer)) return undefined;
  const index = pages.findIndex(({ layer }) => contains(layer.getBoundingClientRect(), pointer));
  const page = pages[index];
  if (!page) return undefined;
  const { left, top } = page.layer.getBoundingClientRect();
  const scale = scaleOf(page);
  return { page: index + 1, x: (pointer.x - left) / scale, y: (pointer.y - top) / scale };
}

/** The middle of the visible part of the page that fills most of the view's height. */
export function visibleMiddle(surface: PageSurface): PagePoint | undefined {
  const view = surface.scroller.getBoundingClientRect();
  const visibleParts = surface.pages.map(({ layer }) => {
    const { left, top, right, bottom } = layer.getBoundingClientRect();
    return {
      left: Math.max(left, view.left),
      top: Math.max(top, view.top),
      right: Math.min(right, view.right),
      bottom: Math.min(bottom, view.bottom),
    };
  });
  const { left, top, right, bottom } = visibleParts.reduce((most, part) =>
    part.bottom - part.top > most.bottom - most.top ? part : most,
  );
  return pagePointAt(surface, { x: (left + right) / 2, y: (top + bottom) / 2 });
}
