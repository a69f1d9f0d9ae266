import { encode } from 'uqr';
import { makePng } from './png.ts';

const pixelsPerModule = 6;

/** A PNG image of `text` as a QR code. */
export function qrCode(text: string): Buffer {
  const { size, data } = encode(text, { border: 4 });
  const side = size * pixelsPerModule;
  return makePng(side, side, (x, y) => {
    const isDark = data[Math.floor(y / pixelsPerModule)]![Math.floor(x / pixelsPerModule)];
    return isDark ? [0, 0, 0] : [255, 255, 255];
  });
}
