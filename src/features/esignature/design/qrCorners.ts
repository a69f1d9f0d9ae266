import { type PageSize, type Point, placeholderDimensions } from '#model/signing/geometry';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';

/** Top or bottom, then left or right. */
export type Corner = 'tl' | 'tr' | 'bl' | 'br';

/** The bottom left code stands this far above the page's edge. Any higher position reads as a top corner. */
const bottomMargin = 20;

export const nextCorner: Record<Corner, Corner> = { tr: 'br', br: 'bl', bl: 'tl', tl: 'tr' };

/** The page position of the QR code in this corner. */
export function cornerPosition(corner: Corner, { width, height }: PageSize): Point {
  const right = Math.round(width - placeholderDimensions.qrcode.x);
  const top = Math.round(height - placeholderDimensions.qrcode.y);
  return { tr: { x: right, y: top }, tl: { x: 0, y: top }, br: { x: right, y: 0 }, bl: { x: 0, y: bottomMargin } }[
    corner
  ];
}

export function storedCorner(details: Pick<AttachmentRecord, 'qrCodeXPosition' | 'qrCodeYPosition'>): Corner | false {
  const { qrCodeXPosition: x, qrCodeYPosition: y } = details;
  if (typeof x !== 'number' || typeof y !== 'number') return false;
  return `${y <= bottomMargin ? 'b' : 't'}${x === 0 ? 'l' : 'r'}`;
}
