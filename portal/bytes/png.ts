/*
 * Writes a PNG by hand: the pixels are laid out row by row, compressed into a single IDAT chunk
 * and framed by the header and end chunks.
 */
import { crc32, deflateSync } from 'node:zlib';

type Colour = [red: number, green: number, blue: number];

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), data]);
  const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)];
  length.writeUInt32BE(data.length);
  // The checksum covers the type and the data, but not the length.
  sum.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, sum]);
}

/** An RGB image whose pixels come from `colourAt`. */
export function makePng(width: number, height: number, colourAt: (x: number, y: number) => Colour): Buffer {
  // Each row begins with its filter type, 0 for none.
  const rows = Buffer.alloc(height * (1 + 3 * width));
  for (let y = 0, at = 0; y < height; y++) {
    // Skips the filter byte, already 0 from `alloc`. With a width of 2, each row takes 7 bytes.
    at++;
    for (let x = 0; x < width; x++) for (const part of colourAt(x, y)) rows[at++] = part;
  }
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width, 0);
  head.writeUInt32BE(height, 4);
  // Eight bits per channel and colour type 2, RGB. The last three bytes stay 0: standard
  // compression and filtering, no interlacing.
  head.set([8, 2], 8);
  return Buffer.concat([
    Buffer.from([137, 80, 78, 71, 13, 10, 26, 10]),
    chunk('IHDR', head),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}
