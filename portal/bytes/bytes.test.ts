/*
 * Checks the generators by reading their output back with independent libraries: pages are
 * counted, the zip is unpacked and the QR code is scanned.
 */
import { inflateSync } from 'node:zlib';
import { PDFDocument } from '@cantoo/pdf-lib';
import { strFromU8, unzipSync } from 'fflate';
import jsQR from 'jsqr';
import { expect, it } from 'vitest';
import { makeDocx } from './docx.ts';
import { makePdf } from './pdf.ts';
import { qrCode } from './qrCode.ts';

// A page has room for 38 lines: 648 points between the margins give 40 rows of 16, less 2 for the
// title. No lines at all still make one page.
it.each([
  [0, 1],
  [38, 1],
  [39, 2],
])('puts %i lines on %i PDF pages, whatever characters they have', async (lineCount, pageCount) => {
  const data = await makePdf('Ottilie’s 時計', Array(lineCount).fill('(5 €)\t\\ 時計 🕰'));
  expect((await PDFDocument.load(data)).getPageCount()).toBe(pageCount);
});

it('packs a .docx with escaped text', () => {
  const document = unzipSync(makeDocx(['Tick & <tock']))['word/document.xml']!;
  expect(strFromU8(document)).toContain('<w:t>Tick &amp; &lt;tock</w:t>');
});

it('draws a QR code that a scanner can read', () => {
  const address = `http://localhost:8080/acme/#m/_/v/${'0123456789abcdef'.repeat(2)}`;
  const png = qrCode(address);
  // The width follows the 8 byte signature and the length and type of the first chunk.
  const side = png.readUInt32BE(16);
  const rows = inflateSync(png.subarray(png.indexOf('IDAT') + 4));
  const rgba = Uint8ClampedArray.from({ length: side * side * 4 }, (_, i) => {
    const pixel = i >> 2;
    const filterBytes = Math.floor(pixel / side) + 1;
    // Red stands for all four channels, which is enough for black and white. Pixel 0 of row 2
    // comes after three filter bytes.
    return rows[filterBytes + 3 * pixel]!;
  });
  expect(jsQR(rgba, side, side)?.data).toBe(address);
});
