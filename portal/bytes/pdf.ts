import type { PDFDocument, PDFImage } from '@cantoo/pdf-lib';

/** US Letter, in points. */
const [width, height, margin] = [612, 792, 72];
const lineHeight = 16;
const charactersPerLine = 86;
const titleLines = 2;
const linesPerPage = Math.floor((height - 2 * margin) / lineHeight) - titleLines;

const wrap = (line: string): string[] => line.match(new RegExp(`.{1,${charactersPerLine}}(?:\\s|$)|\\S+`, 'g')) ?? [''];

/** A PDF with a title and plain lines, on as many pages as they need. Characters that Helvetica lacks become "?". */
export async function makePdf(title: string, lines: string[]): Promise<Buffer> {
  // Imported on first use, because loading it would delay `npm start`.
  const { PDFDocument, StandardFonts } = await import('@cantoo/pdf-lib');
  // Without the dates of the metadata, the same text always gives the same bytes.
  const pdf = await PDFDocument.create({ updateMetadata: false });
  const regular = pdf.embedStandardFont(StandardFonts.Helvetica);
  const bold = pdf.embedStandardFont(StandardFonts.HelveticaBold);

  const wrapped = lines.flatMap(wrap).map((line) => line.trimEnd());
  const top = height - margin;
  for (let first = 0; first === 0 || first < wrapped.length; first += linesPerPage) {
    const page = pdf.addPage([width, height]);
    if (first === 0) page.drawText(title, { x: margin, y: top, font: bold, size: 18 });
    const text = wrapped.slice(first, first + linesPerPage).join('\n');
    page.drawText(text, { x: margin, y: top - titleLines * lineHeight, font: regular, size: 11, lineHeight });
  }
  return Buffer.from(await pdf.save({ useObjectStreams: false }));
}

export const isJpeg = (picture: Buffer): boolean => picture[0] === 0xff && picture[1] === 0xd8;

/** Rejects unless the picture is a PNG or JPEG. */
export function embedPicture(pdf: PDFDocument, picture: Buffer): Promise<PDFImage> {
  // Copied, because the library reads from the start of the memory that small buffers share.
  const bytes = new Uint8Array(picture);
  return isJpeg(picture) ? pdf.embedJpg(bytes) : pdf.embedPng(bytes);
}

/** A PDF with a PNG or JPEG in the middle of its one page, which is as upright or as wide as the picture. */
export async function makePicturePdf(picture: Buffer): Promise<Buffer> {
  const { PDFDocument } = await import('@cantoo/pdf-lib');
  const pdf = await PDFDocument.create({ updateMetadata: false });
  const image = await embedPicture(pdf, picture);
  const page = pdf.addPage(image.width > image.height ? [height, width] : [width, height]);
  const size = image.scaleToFit(page.getWidth() - margin, page.getHeight() - margin);
  page.drawImage(image, { x: (page.getWidth() - size.width) / 2, y: (page.getHeight() - size.height) / 2, ...size });
  return Buffer.from(await pdf.save({ useObjectStreams: false }));
}
