// Where a box stands on its page. The page's layer supplies `--scale`, so zooming needs no code.
import {
  type BoxSize,
  convertToCssPosition,
  type PageSize,
  type Point,
  placeholderDimensions,
} from '#model/signing/geometry';
import type { SignaturePlaceholder } from '#service/attachments/AttachmentRecord';

export type BoxType = SignaturePlaceholder['type'];

const clamp = (value: number, max: number) => Math.max(0, Math.min(value, Math.floor(max)));

/** Moves a box onto the nearest page that exists, and fully inside that page. */
export function keepInside<Box extends SignaturePlaceholder>(box: Box, pages: readonly PageSize[]): Box {
  const page = clamp(box.page - 1, pages.length - 1) + 1;
  const { width, height } = pages[page - 1]!;
  const size = placeholderDimensions[box.type];
  const xPosition = clamp(box.xPosition, width - size.x);
  const yPosition = clamp(box.yPosition, height - size.y);
  return { ...box, page, xPosition, yPosition };
}

export const isSamePlace = (one: SignaturePlaceholder, other: SignaturePlaceholder): boolean =>
  one.page === other.page && one.xPosition === other.xPosition && one.yPosition === other.yPosition;

export const hasPage = ({ page }: SignaturePlaceholder, pages: readonly PageSize[]): boolean =>
  pages[page - 1] !== undefined;

export const displayPosition = ({ type, xPosition, yPosition }: SignaturePlaceholder, page: PageSize): Point =>
  convertToCssPosition({ x: xPosition, y: yPosition }, placeholderDimensions[type], page);

/** The inline style for an element of class `on-page`. */
export const placeStyle = ({ x, y }: Point, size: BoxSize): string =>
  `--x: ${x}px; --y: ${y}px; --width: ${size.x}px; --height: ${size.y}px;`;

export const boxStyle = (box: SignaturePlaceholder, page: PageSize): string =>
  placeStyle(displayPosition(box, page), placeholderDimensions[box.type]);
