// Files that each need something special of a viewer.
import type { PDFDocument, PDFName, PDFPage } from '@cantoo/pdf-lib';

type Library = typeof import('@cantoo/pdf-lib');

/** A red square of 32 x 32 pixels. */
const jpeg2000 =
  'AAAADGpQICANCocKAAAAFGZ0eXBqcDIgAAAAAGpwMiAAAAAtanAyaAAAABZpaGRyAAAAIAAAACAAAwcHAAAAAAAPY29scgEAAAAAABAAAAC5anAyY/9P/1EALwAAAAAAIAAAACAAAAAAAAAAAAAAACAAAAAgAAAAAAAAAAAAAwcBAQcBAQcBAf9SAAwAAAABAAAEBAAB/1wABEBA/2QABwABUmVk/5AACgAAAAAAXwAB/5PPtHgUAFyv/2+Pf6TgAAAAAAGEhL/1LKAAAAAAMJCX/3/PtFQRUFSv/2+ExyXQAAAAAAADCQl//3/PtFQRUFSv/2+ExyXQAAAAAAADCQl//3//2Q==';

async function build(fill: (pdf: PDFDocument, library: Library) => void): Promise<Buffer> {
  // Imported on first use, because loading it would delay `npm start`.
  const library = await import('@cantoo/pdf-lib');
  const pdf = await library.PDFDocument.create({ updateMetadata: false });
  fill(pdf, library);
  return Buffer.from(await pdf.save({ useObjectStreams: false, objectsPerTick: Number.POSITIVE_INFINITY }));
}

/** Adds a Letter page whose content is the given PDF operators. */
function addRawPage(pdf: PDFDocument, operators: string): PDFPage {
  const page = pdf.addPage([612, 792]);
  page.node.addContentStream(pdf.context.register(pdf.context.stream(operators)));
  return page;
}

/** Adds pages that each show one text in a font that is not embedded. */
function addTexts(pdf: PDFDocument, key: PDFName, font: object, texts: string[]): void {
  const fontRef = pdf.context.register(pdf.context.obj({ Type: 'Font', ...font }));
  for (const text of texts)
    addRawPage(pdf, `BT ${key} 48 Tf 72 680 Td ${text} Tj ET`).node.setFontDictionary(key, fontRef);
}

export const numberedPages = (count: number) =>
  build((pdf, { PDFName }) => {
    const texts = Array.from({ length: count }, (_, index) => `(Page ${index + 1})`);
    addTexts(pdf, PDFName.of('F'), { Subtype: 'Type1', BaseFont: 'Helvetica' }, texts);
  });

/** As shown: 612 x 792, 842 x 595, 792 x 612 (rotated) and 300 x 400 (cropped). */
export const mixedPages = () =>
  build((pdf, { degrees }) => {
    const add = (text: string, size: [number, number]) => {
      const page = pdf.addPage(size);
      page.drawText(text, { x: 120, y: 450, size: 32 });
      return page;
    };
    add('Upright', [612, 792]);
    add('Wide', [842, 595]);
    add('Turned', [612, 792]).setRotation(degrees(90));
    add('Cropped', [612, 792]).setCropBox(100, 150, 300, 400);
  });

/** Readable only with the character map "UniJIS-UCS2-H". */
export const japaneseText = () =>
  build((pdf, { PDFName, PDFString }) => {
    const BaseFont = 'HeiseiMin-W3';
    const CIDSystemInfo = { Registry: PDFString.of('Adobe'), Ordering: PDFString.of('Japan1'), Supplement: 2 };
    const FontDescriptor = { Type: 'FontDescriptor', FontName: BaseFont, Flags: 6, FontBBox: [0, -200, 1000, 900] };
    const glyphs = { Type: 'Font', Subtype: 'CIDFontType0', BaseFont, CIDSystemInfo, FontDescriptor };
    const font = { Subtype: 'Type0', BaseFont, Encoding: 'UniJIS-UCS2-H', DescendantFonts: [glyphs] };
    const text = Buffer.from('売買契約書', 'utf16le').swap16().toString('hex');
    addTexts(pdf, PDFName.of('F'), font, [`<${text}>`]);
  });

export const dingbats = () =>
  build((pdf, { PDFName }) =>
    addTexts(pdf, PDFName.of('F'), { Subtype: 'Type1', BaseFont: 'ZapfDingbats' }, ['(34 8 H)']),
  );

export const jpeg2000Scan = () =>
  build((pdf, { PDFName }) => {
    const format = { Width: 32, Height: 32, ColorSpace: 'DeviceRGB', BitsPerComponent: 8, Filter: 'JPXDecode' };
    const picture = pdf.context.stream(Buffer.from(jpeg2000, 'base64'), { Subtype: 'Image', ...format });
    const page = addRawPage(pdf, '400 0 0 400 106 320 cm /Scan Do');
    page.node.setXObject(PDFName.of('Scan'), pdf.context.register(picture));
  });

/** All its ink is the stored value of a field. */
export const filledForm = () =>
  build((pdf) => {
    const field = pdf.getForm().createTextField('Name');
    field.setText('Petra Probe');
    field.addToPage(pdf.addPage([612, 792]), { x: 72, y: 660, width: 300, height: 40, borderWidth: 0 });
  });

/** Without `userPassword`, anybody can open it. */
export const encrypted = (userPassword?: string) =>
  build((pdf) => {
    pdf.addPage([612, 792]).drawText('Encrypted', { x: 72, y: 680, size: 32 });
    pdf.encrypt({ ownerPassword: 'owner', userPassword });
  });

/** A colour gradient that is wider than most screens' preview. */
export async function largeJpeg(): Promise<Buffer> {
  const { default: jpeg } = await import('jpeg-js');
  const [width, height] = [2000, 800];
  const data = Buffer.alloc(width * height * 4);
  for (let y = 0; y < height; y++)
    data.fill(Buffer.from([40 + y / 5, 110 + y / 8, 200 - y / 5, 255]), y * width * 4, (y + 1) * width * 4);
  return jpeg.encode({ data, width, height }, 70).data;
}
