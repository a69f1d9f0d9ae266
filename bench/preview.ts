// The preview of 500 pages: the time to page 1, the memory of its canvases, and the code that it costs. The preview of a
// large file: how long it keeps the page busy.
import { randomBytes } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { PDFDocument } from '@cantoo/pdf-lib';
import type { Page } from 'playwright-core';
import { closePreview, drawnPage, openArchive, openFile, openMessage, preview } from '../tests/preview/steps.ts';
import { guest, type Measurement, mainThreadTime, medians, professional, signIn } from './support/bench.ts';

/**
 * Takes `/assets/pdf-1.js` and `/assets/pdf.worker.mjs`, but not `/assets/pdfTools.js`: a dot or a
 * dash must follow the name.
 */
const isRenderer = (path: string) => /\/pdf[.-]/.test(path);

/**
 * Each file is compressed on its own, as it would be sent, and a kilobyte is 1,000 bytes. No paths
 * give 0, which is what the limit on an early renderer asks for.
 */
async function compressedKB(outDir: string, paths: string[]): Promise<number> {
  const files = await Promise.all(paths.map((path) => readFile(join(outDir, path))));
  return files.reduce((sum, file) => sum + gzipSync(file).length, 0) / 1000;
}

/** Opens the 500 pages. Returns the milliseconds from the last byte to the first canvas, which is added once drawn. */
async function timeToFirstPage(page: Page): Promise<number> {
  // The observer has to be in place before the file is opened, or the first canvas could appear
  // unseen.
  const watch = await page.evaluateHandle(() => {
    // Earlier openings leave download entries behind, and `find` below would take the oldest of
    // them.
    performance.clearResourceTimings();
    const time = new Promise<number>((resolve) => {
      const observer = new MutationObserver(() => {
        if (!document.querySelector('canvas.canvas-1')) return;
        const download = performance.getEntriesByType('resource').find(({ name }) => name.includes('/download/'))!;
        // Start plus duration is the moment of the last byte. A download that starts at 1,000 ms
        // and takes 300, with the canvas there at 1,450, gives 150 ms.
        resolve(performance.now() - (download.startTime + download.duration));
        observer.disconnect();
      });
      observer.observe(document.body, { childList: true, subtree: true });
    });
    // The promise is wrapped in an object because `evaluateHandle` would wait for a bare one. It
    // can't resolve before `openFile` runs, so the two would block each other.
    return { time };
  });
  await openFile(page, 'Logbook');
  const time = await watch.evaluate(({ time }) => time);
  // The time is already fixed here. Waiting for the last sheet lets the preview finish its layout
  // before the caller closes or scrolls it.
  await page.locator('.pdf-page[data-page="500"]').waitFor();
  return time;
}

/** The most megapixels that the canvases hold while every page passes through the view, and those of one page. */
const scrollThrough = (page: Page) =>
  preview(page).evaluate(async (root) => {
    // Counts the pixels of the canvas itself, not its size on screen: 1,000 by 1,400 makes 1.4
    // megapixels.
    const sizes = () => [...root.querySelectorAll('canvas')].map(({ width, height }) => (width * height) / 1e6);
    let most = 0;
    for (const sheet of root.querySelectorAll('.pdf-page')) {
      sheet.scrollIntoView();
      // At least one frame passes even if the page already has its canvas, so the preview can
      // react to the scrolling before the sizes are added up.
      do await new Promise(requestAnimationFrame);
      while (!sheet.querySelector('canvas'));
      const held = sizes().reduce((sum, size) => sum + size, 0);
      most = Math.max(most, held);
    }
    // The first canvas left after the scrolling stands for one page, which assumes pages of equal
    // size.
    return { most, one: sizes()[0]! };
  });

/** A PDF of one page, which also holds as many megabytes of other data. */
async function largePdf(size: number): Promise<string> {
  const pdf = await PDFDocument.create();
  pdf.addPage().drawText('Page 1');
  // Random bytes hardly compress, so the file keeps its size. No page refers to the stream, so it
  // adds bytes but nothing to draw.
  pdf.context.register(pdf.context.stream(randomBytes(size * 1e6)));
  return Buffer.from(await pdf.save()).toString('base64');
}

/** The time that opening the file takes on the main thread. The baseline only fetches its bytes. */
async function openLargeFile(page: Page, name: string) {
  // The wait begins before the file is opened, since a request that has already gone out would not
  // be caught.
  const request = page.waitForRequest('**/attachments/download/**');
  const value = await mainThreadTime(page, async () => {
    await openFile(page, name);
    await drawnPage(page, 1).waitFor();
  });
  // Closed first, so that the preview does no work of its own during the baseline.
  await closePreview(page);
  const url = (await request).url();
  // `void` drops the buffer, so that its bytes aren't sent back from the page to the benchmark.
  const baseline = await mainThreadTime(page, () =>
    page.evaluate(async (url) => void (await (await (await fetch(url)).blob()).arrayBuffer()), url),
  );
  return { value, baseline };
}

export const measure: Measurement = async ({ control, newPage, buildPage, outDir }) => {
  const files = [{ name: 'Scans.pdf', base64: await largePdf(95) }];
  await control('POST /messages', { from: guest, to: [professional], subject: 'Scans', files });
  const bare = await newPage();
  await bare.goto(await buildPage('preview'));

  const page = await newPage();
  const scripts = new Set<string>();
  // Registered before the sign-in, so that the scripts of the start are known too. The set holds a
  // script once, however often it is requested.
  page.on('request', (request) => /\.m?js$/.test(request.url()) && scripts.add(new URL(request.url()).pathname));
  await signIn(page);
  await openArchive(page);
  const beforePreview = [...scripts];
  await openFile(page, 'Horizon');
  await preview(page).getByRole('img').waitFor();
  // Up to here an image has been previewed but no PDF, so a renderer script in the set was fetched
  // without need.
  const rendererTooEarly = [...scripts].filter(isRenderer);
  const download = page.waitForRequest('**/attachments/download/**');
  // This opening loads the renderer, and its time is dropped. The measured rounds then find the
  // scripts in place.
  await timeToFirstPage(page);
  const base64 = (await (await page.request.get((await download).url())).body()).toString('base64');
  const forPdf = [...scripts].filter((path) => !beforePreview.includes(path));
  // The baseline draws at the width of the preview's own canvas, so both fill the same number of
  // pixels.
  const width = Number(await drawnPage(page, 1).getAttribute('width'));

  const times = await medians(async () => {
    // The opening above and the round before leave the preview open, so closing comes first. The
    // last round leaves it open for `scrollThrough`.
    await closePreview(page);
    const baseline = await bare.evaluate(([base64, width]) => window.drawFirstPage(base64, width), [
      base64,
      width,
    ] as const);
    return { baseline, value: await timeToFirstPage(page) };
  });
  const { most, one } = await scrollThrough(page);
  await closePreview(page);
  await openMessage(page, 'Scans');
  const busy = await medians(() => openLargeFile(page, 'Scans'));

  return [
    {
      name: 'Preview: from the bytes of 500 pages to page 1',
      unit: 'ms',
      ...times,
      ratioLimit: 1.5,
      knownMiss: 'the 500 sheets are laid out first, which takes about 30 ms',
    },
    {
      name: 'Preview: main thread for a PDF of 95 MB',
      unit: 'ms',
      ...busy,
      ratioLimit: 2,
      knownMiss: 'the bytes are read once, but the preview is drawn and its memory cleaned up as well',
    },
    { name: 'Preview: canvases while scrolling 500 pages', unit: 'Mpx', value: most, baseline: one, ratioLimit: 10 },
    { name: 'Preview: scripts for the first PDF', unit: 'kB', value: await compressedKB(outDir, forPdf), limit: 600 },
    {
      name: 'Preview: renderer fetched before the first PDF',
      unit: 'kB',
      value: await compressedKB(outDir, rendererTooEarly),
      limit: 0,
    },
  ];
};
