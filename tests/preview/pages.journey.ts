// Documents to sign whose pages are heavy, lack a font or differ in size.
import { PDFDocument } from '@cantoo/pdf-lib';
import type { BrowserContextOptions, Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { japaneseText, jpeg2000Scan } from '../../portal/bytes/previewFiles.ts';
import { press } from '../compose/steps.ts';
import { boxesOn, pdfPage, shownAt } from '../esignature/boxSteps.ts';
import { hold, professional, signedInPage, sizes } from '../support/journey.ts';
import { acknowledge, deliverToSign, toSign } from './signingSteps.ts';
import { drawnPage, inkOf, openFile, openMessage, pageField, preview } from './steps.ts';

const upright: [number, number] = [595, 842];
const wide: [number, number] = [1190, 842];

/** Opens the message with a document that Petra signs at the lower left of these pages, and a copy that nobody signs. */
async function openMessageWith(
  pdf: PDFDocument,
  pages: number[],
  size?: BrowserContextOptions,
  copy?: string,
): Promise<Page> {
  const placeholders = pages.map((page) => ({ type: 'Signature', page, xPosition: 60, yPosition: 100 }));
  const signers = [{ emailAddress: professional, placeholders }];
  const base64 = Buffer.from(await pdf.save()).toString('base64');
  const copies = copy ? [{ name: copy, base64 }] : [];
  await deliverToSign({ files: [toSign('Lease.pdf', { base64, signers }), ...copies] });
  const page = await signedInPage(professional, size);
  await openMessage(page, 'Fences');
  return page;
}

it('offers no signature while the renderer cannot be loaded, and shows the document the next time', async () => {
  const pdf = await PDFDocument.create();
  pdf.addPage(upright);
  const page = await openMessageWith(pdf, [1]);
  await page.route(/pdf\.worker/, (route) => route.abort());
  await openFile(page, 'Lease');
  await preview(page).getByText('There was a problem retrieving this secure file').waitFor();
  expect(await preview(page).locator('.sign-panel').count()).toBe(0);
  await acknowledge(page, 'There was a problem retrieving this secure file');
  await preview(page).waitFor({ state: 'detached' });

  await page.unroute(/pdf\.worker/);
  await openFile(page, 'Lease');
  await drawnPage(page, 1).waitFor();
  await boxesOn(page, 1).waitFor();
});

it.each([
  ['connection', (route: Route) => route.abort()],
  ['server behind the gateway', (route: Route) => route.fulfill({ status: 502 })],
])('shows a scan once the %s is back that was lost while it was opened', async (_, fail) => {
  const page = await openMessageWith(await PDFDocument.load(await jpeg2000Scan()), [1]);
  const context = page.context();
  const decoderOrSite = /\.wasm|:\d+\/$/;
  let hasFailed = false;
  await context.route(decoderOrSite, async (route) => {
    await fail(route);
    hasFailed = true;
  });
  await context.route(/nowasm/, (route) => route.abort());
  await openFile(page, 'Lease');
  await expect.poll(() => hasFailed).toBe(true);
  await context.unroute(decoderOrSite);
  expect((await inkOf(drawnPage(page, 1))).red).toBeGreaterThan(200);
});

it('leads to a box while the first page waits for its font, and misses that font on no other page', async () => {
  const pdf = await PDFDocument.load(await japaneseText());
  for (const text of ['Terms', 'Signatures', 'Annex']) pdf.addPage(upright).drawText(text);
  const page = await openMessageWith(pdf, [4]);
  await page.route('**/*.bcmap', (route) => route.fulfill({ status: 403 }));
  const refuse = await hold(page, '**/*.bcmap');
  await openFile(page, 'Lease');
  await pdfPage(page, 1).getByText('Loading').waitFor();
  await press(page, 'Start');
  await boxesOn(page, 4).locator(':focus').waitFor();
  await drawnPage(page, 4).waitFor();

  refuse();
  await preview(page).getByRole('combobox', { name: 'Zoom' }).selectOption('50%');
  await pageField(page).fill('1');
  await page.keyboard.press('Enter');
  await pdfPage(page, 1).getByText("This file can't be shown here.").waitFor();
  for (const number of [2, 3]) await drawnPage(page, number).waitFor();
});

it.each(['Page width', 'Page fit'])('shows all of a wide page between upright ones under "%s"', async (zoom) => {
  const pdf = await PDFDocument.create();
  for (const size of [upright, wide, upright, upright]) pdf.addPage(size);
  const page = await openMessageWith(pdf, [2, 3]);
  await openFile(page, 'Lease');
  await boxesOn(page, 3).waitFor();
  await preview(page).getByRole('combobox', { name: 'Zoom' }).selectOption(zoom);
  const isWhole = () =>
    pdfPage(page, 2).evaluate((element) => element.clientWidth <= element.closest('.canvas-container')!.clientWidth);
  await expect.poll(isWhole).toBe(true);

  // turning a device and back, with the wide page in view
  const widths = () =>
    preview(page)
      .locator('.pdf-page')
      .evaluateAll((all) => all.map(({ clientWidth }) => clientWidth));
  const before = await widths();
  await pageField(page).fill('2');
  await page.keyboard.press('Enter');
  await page.setViewportSize({ width: 1000, height: 700 });
  await expect.poll(widths).not.toEqual(before);
  await page.setViewportSize(sizes.desktop.viewport);
  await expect.poll(widths).toEqual(before);

  expect(await shownAt(boxesOn(page, 2), wide[0])).toEqual(await shownAt(boxesOn(page, 3), upright[0]));

  const heightOnScreen = async (number: number) => (await boxesOn(page, number).boundingBox())!.y;
  await press(page, 'Start');
  await boxesOn(page, 2).locator(':focus').waitFor();
  const first = await heightOnScreen(2);
  await page.keyboard.type('Petra Probe');
  await boxesOn(page, 3).locator(':focus').waitFor();
  await expect.poll(async () => Math.abs((await heightOnScreen(3)) - first)).toBeLessThan(2);
});

it('shows the pages of a document up to a damaged one, and none if it is to be signed', async () => {
  const pdf = await PDFDocument.create();
  pdf.addPage(upright);
  pdf.addPage(upright);
  pdf.context.delete(pdf.getPage(1).ref);
  const page = await openMessageWith(pdf, [1], sizes.desktop, 'Plan.pdf');
  await openFile(page, 'Plan');
  await drawnPage(page, 1).waitFor();
  await pdfPage(page, 2).getByText("can't be shown").waitFor();

  await openFile(page, 'Lease');
  await preview(page).getByText("can't be shown").waitFor();
  expect(await boxesOn(page, 1).count()).toBe(0);
});

it('keeps the box that is being signed in view when a phone is turned', async () => {
  const pdf = await PDFDocument.create();
  for (const size of [upright, wide]) pdf.addPage(size);
  const page = await openMessageWith(pdf, [2], sizes.phone);
  await openFile(page, 'Lease');
  await press(page, 'Start');
  const box = boxesOn(page, 2);
  await box.locator(':focus').waitFor();
  const { width, height } = sizes.phone.viewport;
  const widthBefore = (await box.boundingBox())!.width;
  await page.setViewportSize({ width: height, height: width });
  await expect.poll(async () => (await box.boundingBox())!.width).toBeGreaterThan(widthBefore);
  const isInView = () =>
    box.evaluate((element) => {
      const [view, { top, bottom }] = [element.closest('.canvas-container')!, element.getBoundingClientRect()];
      return top >= view.getBoundingClientRect().top && bottom <= view.getBoundingClientRect().bottom;
    });
  await expect.poll(isInView).toBe(true);
});

it('draws fewer pages ahead where their canvases are huge', async () => {
  const pdf = await PDFDocument.create();
  for (let number = 1; number <= 5; number++) pdf.addPage([2000, 2000]);
  const page = await openMessageWith(pdf, [3]);
  await openFile(page, 'Lease');
  await press(page, 'Start');
  await boxesOn(page, 3).locator(':focus').waitFor();
  const drawnAhead = () => preview(page).locator('.page-picture:not(:empty)').count();
  await expect.poll(drawnAhead).toBe(5);
  await preview(page).getByRole('combobox', { name: 'Zoom' }).selectOption('400%');
  await expect.poll(drawnAhead).toBe(3);
});

it('lays out the screen once for a page of figures, not for each of them', async () => {
  const pdf = await PDFDocument.create();
  const figures = 600;
  const sheet = pdf.addPage(upright);
  for (let figure = 0; figure < figures; figure++)
    sheet.drawText(`${figure}.50`, { x: 20 + 55 * (figure % 10), y: 20 + 13 * Math.floor(figure / 10), size: 8 });
  const page = await openMessageWith(pdf, [1]);
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  const countLayouts = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'RecalcStyleCount')!.value;
  };
  const before = await countLayouts();
  await openFile(page, 'Lease');
  await pdfPage(page, 1)
    .getByText(`${figures - 1}.50`)
    .waitFor();
  expect((await countLayouts()) - before).toBeLessThan(figures / 2);
});
