import { degrees, PDFDocument, PDFName, type PDFPage } from '@cantoo/pdf-lib';
import { expect, it, onTestFinished, vi } from 'vitest';
import { PdfPage } from './PdfPage';
import { openPdf } from './renderer';

/** A page whose tags say that the paragraph drawn last is read first. */
function addTaggedPage(pdf: PDFDocument): PDFPage {
  const { context } = pdf;
  const page = pdf.addPage([200, 100]);
  const font = context.register(context.obj({ Type: 'Font', Subtype: 'Type1', BaseFont: 'Helvetica' }));
  page.node.setFontDictionary(PDFName.of('F1'), font);
  const paragraph = (id: number, y: number, text: string) =>
    `/P <</MCID ${id}>> BDC BT /F1 10 Tf 10 ${y} Td (${text}) Tj ET EMC\n`;
  const content = paragraph(0, 20, 'Signed by both parties.') + paragraph(1, 80, 'Repair of one clock');
  page.node.addContentStream(context.register(context.stream(content)));

  const root = context.nextRef();
  const tag = (id: number) =>
    context.register(context.obj({ Type: 'StructElem', S: 'P', P: root, Pg: page.ref, K: id }));
  const [last, first] = [tag(0), tag(1)];
  const parents = context.register(context.obj({ Nums: [0, [last, first]] }));
  context.assign(root, context.obj({ Type: 'StructTreeRoot', K: [first, last], ParentTree: parents }));
  page.node.set(PDFName.of('StructParents'), context.obj(0));
  pdf.catalog.set(PDFName.of('StructTreeRoot'), root);
  return page;
}

it('gives screen readers the text of a page in reading order while the page is drawn', async () => {
  const pdf = await PDFDocument.create();
  addTaggedPage(pdf).setRotation(degrees(90));
  pdf.addPage([200, 100]);
  const closing = new AbortController();
  onTestFinished(() => closing.abort());
  const doc = await openPdf((await pdf.save()).slice().buffer, closing.signal);
  const [tagged, scan] = [new PdfPage(1, await doc.getPage(1)), new PdfPage(2, await doc.getPage(2))];
  const screen = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => screen.remove());
  screen.append(tagged.element, scan.element);
  const textOf = ({ element }: PdfPage) => element.textContent.trim();

  await Promise.all([tagged.draw(), scan.draw()]);
  await vi.waitFor(() => expect(textOf(tagged)).toBe('Repair of one clockSigned by both parties.'));
  await vi.waitFor(() => expect(textOf(scan)).toContain('no readable text'));

  tagged.resize(2);
  await tagged.draw();
  expect(textOf(tagged)).toBe('Repair of one clockSigned by both parties.');
  tagged.release();
  expect(textOf(tagged)).toBe('');
});
