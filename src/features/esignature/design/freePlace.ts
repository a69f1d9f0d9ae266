import { type PageSize, placeholderDimensions } from '#model/signing/geometry';
import type { SignaturePlaceholder } from '#service/attachments/AttachmentRecord';
import { isSamePlace, keepInside } from '../boxes/boxLayout';
import { type Corner, cornerPosition } from './qrCorners';

/** The room above each box for its caption. Boxes may stand closer, but are moved apart by this much. */
const captionHeight = 14;

/** A box or the QR code. */
type Obstacle = Omit<SignaturePlaceholder, 'type'> & { type: keyof typeof placeholderDimensions };

/**
 * The box at the nearest place of its page where it covers neither another box nor the QR code; undefined if the page is
 * full. The place of a box that `isEqual` accepts counts as free too.
 */
export function freePlace<Box extends SignaturePlaceholder & { id: string }>(
  box: Box,
  { boxes, corner }: { boxes: readonly Box[]; corner: Corner | false },
  pages: readonly PageSize[],
  isEqual: (other: Box, place: Box) => boolean = () => false,
): Box | undefined {
  const { page } = box;
  const others = boxes.filter((one) => one.id !== box.id && one.page === page);
  const obstacles: Obstacle[] = [...others];
  if (corner) {
    const { x: xPosition, y: yPosition } = cornerPosition(corner, pages[page - 1]!);
    obstacles.push({ type: 'qrcode', page, xPosition, yPosition });
  }
  const isFree = (gap: number) => (place: Box) =>
    others.some((one) => isEqual(one, place)) || !obstacles.some((one) => covers(one, place, gap));
  if (isFree(0)(box)) return box;
  const places = placesBeside(obstacles, box).filter((place) => isSamePlace(place, keepInside(place, pages)));
  return places.find(isFree(captionHeight)) ?? places.find(isFree(0));
}

function covers(one: Obstacle, other: Obstacle, gap: number): boolean {
  const [lower, upper] = one.yPosition < other.yPosition ? [one, other] : [other, one];
  const [left, right] = one.xPosition < other.xPosition ? [one, other] : [other, one];
  return (
    lower.yPosition + placeholderDimensions[lower.type].y + gap > upper.yPosition &&
    left.xPosition + placeholderDimensions[left.type].x > right.xPosition
  );
}

/** The places where the box touches the obstacles' edges, the nearest first. If there is a free place, one of them is. */
function placesBeside<Box extends SignaturePlaceholder>(obstacles: readonly Obstacle[], box: Box): Box[] {
  const size = placeholderDimensions[box.type];
  const columns = obstacles.flatMap(({ type, xPosition: x }) => [x - size.x, x + placeholderDimensions[type].x]);
  const rows = obstacles.flatMap(({ type, yPosition: y }) =>
    [0, captionHeight].flatMap((gap) => [y - size.y - gap, y + placeholderDimensions[type].y + gap]),
  );
  // a caption can be wider than its box, so boxes go below each other rather than side by side
  const distance = ({ xPosition, yPosition }: Box) =>
    Math.hypot(4 * (xPosition - box.xPosition), yPosition - box.yPosition);
  return [box.xPosition, ...columns]
    .flatMap((xPosition) => [box.yPosition, ...rows].map((yPosition) => ({ ...box, xPosition, yPosition })))
    .sort((a, b) => distance(a) - distance(b) || a.yPosition - b.yPosition || a.xPosition - b.xPosition);
}
