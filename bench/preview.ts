// The preview of 500 pages: the time to page 1, the memory of its canvases, and the code that it costs.
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { closePreview, drawnPage, openArchive, openFile, preview } from '../tests/preview/steps.ts';
import { type Measurement, medians, signIn } from './support/bench.ts';

const isRenderer = (path: string) => /\/pdf[.-]/.test(path);

async function compressedKB(outDir: string, paths: string[]): Promise<number> {
  const files = await Promise.all(paths.map((path) => readFile(join(outDir, path))));
  return files.reduce((sum, file) => sum + gzipSync(file).length, 0) / 1000;
}

/** Opens the 500 pages. Returns the milliseconds from the last byte to the first canvas, which is added once drawn. */
async function timeToFirstPage(page: Page): Promise<number> {
  const watch = await page.evaluateHandle(() => {
    performance.clearResourceTimings();
    const time = new Promise<number>((resolve) => {
      const observer = new MutationObserver(() => {
        if (!document.querySelector('canvas.canvas-1')) return;
        const download = performance.getEntriesByType('resource').find(({ name }) => name.includes('/download/'))!;
        resolve(performance.now() - (download.startTime + download.duration));
        observer.disconnect();
      });
      observer.observe(document.body, { childList: true, subtree: true });
    });
    return { time };
  });
  await openFile(page, 'Logbook');
  const time = await watch.evaluate(({ time }) => time);
  await page.locator('.pdf-page[data-page="500"]').waitFor();
  return time;
}

/** The most megapixels that the canvases hold while every page passes through the view, and those of one page. */
const scrollThrough = (page: Page) =>
  preview(page).evaluate(async (root) => {
    const sizes = () => [...root.querySelectorAll('canvas')].map(({ width, height }) => (width * height) / 1e6);
    let most = 0;
    for (const sheet of root.querySelectorAll('.pdf-page')) {
      sheet.scrollIntoView();
      do await new Promise(requestAnimationFrame);
      while (!sheet.querySelector('canvas'));
      const held = sizes().reduce((sum, size) => sum + size, 0);
      most = Math.max(most, held);
    }
    return { most, one: sizes()[0]! };
  });

export const measure: Measurement = async ({ newPage, buildPage, outDir }) => {
  const bare = await newPage();
  await bare.goto(await buildPage('preview'));

  const page = await newPage();
  const scripts = new Set<string>();
  page.on('request', (request) => /\.m?js$/.test(request.url()) && scripts.add(new URL(request.url()).pathname));
  await signIn(page);
  await openArchive(page);
  const beforePreview = [...scripts];
  await openFile(page, 'Horizon');
  await preview(page).getByRole('img').waitFor();
  const rendererTooEarly = [...scripts].filter(isRenderer);
  const download = page.waitForResponse('**/attachments/download/**');
  await timeToFirstPage(page);
  const base64 = (await (await download).body()).toString('base64');
  const forPdf = [...scripts].filter((path) => !beforePreview.includes(path));
  const width = Number(await drawnPage(page, 1).getAttribute('width'));

  const times = await medians(async () => {
    await closePreview(page);
    const baseline = await bare.evaluate(([base64, width]) => window.drawFirstPage(base64, width), [
      base64,
      width,
    ] as const);
    return { baseline, value: await timeToFirstPage(page) };
  });
  const { most, one } = await scrollThrough(page);

  return [
    { name: 'Preview: from the bytes of 500 pages to page 1', unit: 'ms', ...times, ratioLimit: 1.5 },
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
