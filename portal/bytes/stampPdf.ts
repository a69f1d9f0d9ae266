// Draws signatures and the QR code into a PDF. Positions are in points from the lower left of the page as it is shown.
import {
  concatTransformationMatrix,
  PDFDocument,
  type PDFFont,
  type PDFImage,
  PDFName,
  PDFNumber,
  type PDFPage,
  popGraphicsState,
  pushGraphicsState,
  StandardFonts,
} from '@cantoo/pdf-lib';
import type { Placeholder, SignaturePictures } from '../vault/Vault.ts';
import { embedPicture } from './pdf.ts';

export interface Signature {
  emailAddress: string;
  /** In ISO format. */
  date: string;
  pictures: SignaturePictures;
  placeholders: Placeholder[];
}

export interface QrStamp {
  picture: Buffer;
  isLeft: boolean;
  isBottom: boolean;
}

interface Size {
  width: number;
  height: number;
}

const signatureBox = { width: 170, height: 30 };
const initialsBox = { width: 42, height: 30 };
const qrBox = { width: 119, height: 85 };
/** The strip at the bottom of a box that holds the date. */
const dateHeight = 6;

/** Throws if the PDF is damaged or needs a password to open. The same input always gives the same bytes. */
export async function stampPdf(original: Buffer, signatures: Signature[], qr?: QrStamp): Promise<Buffer> {
  // The empty password opens a PDF that has only an owner's password.
  const pdf = await PDFDocument.load(new Uint8Array(original), { password: '', updateMetadata: false });
  const font = pdf.embedStandardFont(StandardFonts.Helvetica);
  for (const signature of signatures) await fillBoxes(pdf, signature, font);
  const withoutBoxes = signatures.filter(({ placeholders }) => !placeholders.length);
  if (withoutBoxes.length) await addSignaturePage(pdf, withoutBoxes, font);
  if (qr) await addQrCodes(pdf, qr);
  return Buffer.from(await pdf.save({ useObjectStreams: false }));
}

const clamp = (value: number, max: number) => Math.max(0, Math.min(value, Math.floor(max)));

/** A box outside the document moves onto the nearest page and inside it, which is where the signer saw it. */
async function fillBoxes(pdf: PDFDocument, { pictures, placeholders, date }: Signature, font: PDFFont): Promise<void> {
  const signature = await embedPicture(pdf, pictures.signature);
  const initials = await embedPicture(pdf, pictures.initials);
  for (const { type, page: number, xPosition, yPosition } of placeholders) {
    const [image, box] = type === 'Initials' ? [initials, initialsBox] : [signature, signatureBox];
    const page = pdf.getPage(clamp(number - 1, pdf.getPageCount() - 1));
    drawAsShown(page, ({ width, height }) => {
      const x = clamp(xPosition, width - box.width);
      const y = clamp(yPosition, height - box.height);
      drawFitted(page, image, { x, y: y + dateHeight, width: box.width, height: box.height - dateHeight });
      page.drawText(date.slice(0, 10), { x, y: y + 0.5, font, size: dateHeight });
    });
  }
}

async function addSignaturePage(pdf: PDFDocument, signatures: Signature[], font: PDFFont): Promise<void> {
  // The margin keeps the corners free for the QR code.
  const [x, margin, rowHeight] = [72, 120, 80];
  const page = pdf.addPage([612, Math.max(792, 2 * margin + signatures.length * rowHeight)]);
  let y = page.getHeight() - margin;
  page.drawText('Signatures', { x, y, font, size: 18 });
  for (const { pictures, emailAddress, date } of signatures) {
    y -= rowHeight;
    drawFitted(page, await embedPicture(pdf, pictures.signature), { x, y: y + 26, ...signatureBox });
    page.drawText(emailAddress, { x, y: y + 12, font, size: 11 });
    page.drawText(`${date.slice(0, 10)} ${date.slice(11, 16)} UTC`, { x, y, font, size: 8 });
  }
}

async function addQrCodes(pdf: PDFDocument, { picture, isLeft, isBottom }: QrStamp): Promise<void> {
  const image = await embedPicture(pdf, picture);
  const side = qrBox.height;
  // The design view puts the bottom left code, and only that one, above the page's edge.
  const bottom = isLeft ? 20 : 0;
  for (const page of pdf.getPages())
    drawAsShown(page, ({ width, height }) => {
      const x = (isLeft ? 0 : width - qrBox.width) + (qrBox.width - side) / 2;
      page.drawImage(image, { x, y: isBottom ? bottom : height - side, width: side, height: side });
    });
}

/** Draws an image at the lower left of an area, as large as fits. */
function drawFitted(page: PDFPage, image: PDFImage, { x, y, width, height }: Size & { x: number; y: number }): void {
  page.drawImage(image, { x, y, ...image.scaleToFit(width, height) });
}

type Matrix = [a: number, b: number, c: number, d: number, e: number, f: number];

/** Runs `draw` in the coordinates of the page as a viewer shows it: cropped, turned, and in points. */
function drawAsShown(page: PDFPage, draw: (size: Size) => void): void {
  const { left, bottom, right, top } = visibleArea(page);
  const unit = page.node.lookupMaybe(PDFName.of('UserUnit'), PDFNumber)?.asNumber() || 1;
  const point = 1 / unit;
  const byQuarterTurns: Matrix[] = [
    [point, 0, 0, point, left, bottom],
    [0, point, -point, 0, right, bottom],
    [-point, 0, 0, -point, right, top],
    [0, -point, point, 0, left, top],
  ];
  const turns = (page.getRotation().angle / 90) % 4;
  const [width, height] = [(right - left) * unit, (top - bottom) * unit];
  // `at`, because the angle may be negative.
  page.pushOperators(pushGraphicsState(), concatTransformationMatrix(...byQuarterTurns.at(turns)!));
  draw(turns % 2 ? { width: height, height: width } : { width, height });
  page.pushOperators(popGraphicsState());
}

/** The part of the crop box that lies inside the media box. */
function visibleArea(page: PDFPage) {
  const boxes = [page.getCropBox(), page.getMediaBox()];
  return {
    left: Math.max(...boxes.map(({ x }) => x)),
    bottom: Math.max(...boxes.map(({ y }) => y)),
    right: Math.min(...boxes.map(({ x, width }) => x + width)),
    top: Math.min(...boxes.map(({ y, height }) => y + height)),
  };
}
