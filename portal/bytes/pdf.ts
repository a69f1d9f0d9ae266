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
