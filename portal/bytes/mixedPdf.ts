/**
 * Describes one page of a sample PDF, which is generated on first demand and then shared by all
 * callers. `size` and `crop` apply before the rotation, so a crop of 520 × 700 turned by 270
 * degrees is shown as 700 × 520.
 */
interface PagePlan {
  title: string;
  size: [width: number, height: number];
  /** Clockwise, in degrees. */
  rotation?: number;
  crop?: [x: number, y: number, width: number, height: number];
}

/** As a viewer shows them: 612 × 792, 842 × 595, 792 × 612, 500 × 650 and 700 × 520 points. */
const pages: PagePlan[] = [
  { title: 'Letter', size: [612, 792] },
  { title: 'A4 landscape', size: [842, 595] },
  { title: 'Turned', size: [612, 792], rotation: 90 },
  { title: 'Cropped', size: [612, 792], crop: [50, 80, 500, 650] },
  { title: 'Turned and cropped', size: [612, 792], rotation: 270, crop: [40, 60, 520, 700] },
];

async function generate(): Promise<Buffer> {
  const { degrees, PDFDocument, StandardFonts } = await import('@cantoo/pdf-lib');
  const pdf = await PDFDocument.create({ updateMetadata: false });
  const font = pdf.embedStandardFont(StandardFonts.HelveticaBold);
  for (const [index, { title, size, rotation = 0, crop }] of pages.entries()) {
    const page = pdf.addPage(size);
    const rotate = degrees(rotation);
    page.setRotation(rotate);
    if (crop) page.setCropBox(...crop);
    // Text turns counterclockwise but the page clockwise, so the same angle makes the title read
    // upright. It starts at the middle of the uncropped page, which every crop box here contains.
    page.drawText(`Page ${index + 1}: ${title}`, { x: size[0] / 2, y: size[1] / 2, font, size: 16, rotate });
  }
  return Buffer.from(await pdf.save({ useObjectStreams: false }));
}

/**
 * Holds the promise rather than its result, so calls made during generation share one run.
 */
let cached: Promise<Buffer> | undefined;

/** A PDF whose pages differ in size, rotation and crop box, as those of a scan do. */
export const makeMixedPdf = (): Promise<Buffer> => (cached ??= generate());
