import { makePng } from './png.ts';

/** One fixed form holds every address of the service: version 6 with the lowest correction, in two blocks. */
const size = 41;
const [blockData, blockCorrection] = [68, 18];
/** Names correction and mask, with its own correction. */
const format = 0b111011111000100;

const powers: number[] = [1];
for (let i = 1; i < 255; i++) powers.push((powers[i - 1]! << 1) ^ (powers[i - 1]! > 127 ? 0x11d : 0));
const multiply = (a: number, b: number) => (a && b ? powers[(powers.indexOf(a) + powers.indexOf(b)) % 255]! : 0);

/** The factors of the polynomial by which blocks are divided. */
let divisor = [1];
for (const root of powers.slice(0, blockCorrection))
  divisor = [...divisor, 0].map((factor, i) => factor ^ (i ? multiply(divisor[i - 1]!, root) : 0));

function correctionOf(block: number[]): number[] {
  let rest: number[] = Array(blockCorrection).fill(0);
  for (const byte of block) {
    const factor = byte ^ rest[0]!;
    rest = [...rest.slice(1), 0].map((one, i) => one ^ multiply(divisor[i + 1]!, factor));
  }
  return rest;
}

function codewordsOf(text: string): number[] {
  const bytes = Buffer.from(text);
  const capacity = 2 * blockData;
  if (bytes.length > capacity - 2) throw new RangeError('This text is too long for the code.');
  // Four bits say "bytes follow", eight their number; so everything is shifted by half a byte.
  const halves = [4, bytes.length >> 4, bytes.length & 15, ...[...bytes].flatMap((byte) => [byte >> 4, byte & 15]), 0];
  const data = Array.from({ length: halves.length / 2 }, (_, i) => (halves[2 * i]! << 4) | halves[2 * i + 1]!);
  for (let i = 0; data.length < capacity; i++) data.push(i % 2 ? 0x11 : 0xec);

  const blocks = [data.slice(0, blockData), data.slice(blockData)];
  const interleave = ([one, other]: number[][]) => one!.flatMap((byte, i) => [byte, other![i]!]);
  return [...interleave(blocks), ...interleave(blocks.map(correctionOf))];
}

/** Draws an address as a QR code, for people who continue on their phone. */
export function qrCode(text: string): Buffer {
  const dark = new Map<number, boolean>();
  const set = (x: number, y: number, isDark: boolean) => dark.set(y * size + x, isDark);
  const ring = (centreX: number, centreY: number, radius: number, light: number[]) => {
    for (let y = -radius; y <= radius; y++)
      for (let x = -radius; x <= radius; x++) {
        const [atX, atY] = [centreX + x, centreY + y];
        if (atX < 0 || atY < 0 || atX >= size || atY >= size) continue;
        set(atX, atY, !light.includes(Math.max(Math.abs(x), Math.abs(y))));
      }
  };

  for (let i = 0; i < size; i++) {
    set(i, 6, i % 2 === 0);
    set(6, i, i % 2 === 0);
  }
  for (const [x, y] of [
    [3, 3],
    [size - 4, 3],
    [3, size - 4],
  ])
    ring(x!, y!, 4, [2, 4]);
  ring(size - 7, size - 7, 2, [1]);

  for (let i = 0; i < 15; i++) {
    const bit = ((format >> i) & 1) === 1;
    if (i < 8) set(size - 1 - i, 8, bit);
    else set(8, size - 15 + i, bit);
    if (i < 6) set(8, i, bit);
    else if (i < 8) set(8, i + 1, bit);
    else set(i === 8 ? 7 : 14 - i, 8, bit);
  }
  set(8, size - 8, true);

  const bits = codewordsOf(text).flatMap((byte) => [7, 6, 5, 4, 3, 2, 1, 0].map((i) => (byte >> i) & 1));
  let next = 0;
  // Pairs of columns from the right, up and down in turn; the column of the timing marks is left out.
  for (let pair = 0, right = size - 1; right > 0; pair++, right -= right === 8 ? 3 : 2)
    for (let i = 0; i < size; i++)
      for (const x of [right, right - 1]) {
        const y = pair % 2 ? i : size - 1 - i;
        if (!dark.has(y * size + x)) set(x, y, ((bits[next++] ?? 0) ^ ((x + y) % 2 === 0 ? 1 : 0)) === 1);
      }

  const [border, scale] = [4, 6];
  const side = (size + 2 * border) * scale;
  return makePng(side, side, (x, y) => {
    const [column, row] = [Math.floor(x / scale) - border, Math.floor(y / scale) - border];
    const isDark = column >= 0 && column < size && dark.get(row * size + column);
    return isDark ? [0, 0, 0] : [255, 255, 255];
  });
}
