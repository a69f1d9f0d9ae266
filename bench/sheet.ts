// The Trackleaf sheet: the time to draw a large one, and what opening a message costs in requests and code.
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { type Bench, type Measurement, mainThreadTime, medians, row, signIn } from './support/bench.ts';

async function drawingTimes({ newPage, buildPage }: Bench) {
  const page = await newPage();
  await page.goto(await buildPage('sheet'));
  const time = async (kind: 'sheet' | 'table') => {
    await page.evaluate(() => window.removeGrid());
    await page.evaluate(() => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve))));
    return mainThreadTime(page, async () => {
      await page.evaluate((kind) => window.drawGrid(kind), kind);
      await page.evaluate(() => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve))));
    });
  };
  return medians(async () => ({ table: await time('table'), sheet: await time('sheet') }), 11);
}

async function searchesPerMessage({ newPage, control }: Bench): Promise<number> {
  const page = await newPage();
  await signIn(page);
  await row(page).first().getByRole('link').click();
  await page.locator('#page-trackleaf').getByRole('grid').waitFor();
  await page.waitForLoadState('networkidle');
  const requests: Array<{ path: string }> = await control('GET /requests');
  return requests.filter(({ path }) => /\/tracking\/.*search/.test(path)).length;
}

/** The compressed size of the presenter's script and style sheet, which load on demand. */
async function codeSize({ outDir }: Bench): Promise<number> {
  const folder = join(outDir, 'assets');
  const names = (await readdir(folder)).filter((name) => name.startsWith('DOZTrackleaf'));
  const sizes = await Promise.all(names.map(async (name) => gzipSync(await readFile(join(folder, name))).length));
  return names.length > 0 ? sizes.reduce((sum, size) => sum + size) / 1000 : Number.NaN;
}

export const measure: Measurement = async (bench) => {
  const { sheet, table } = await drawingTimes(bench);
  return [
    { name: 'Sheet of 200 recipients and 1,000 events', unit: 'ms', value: sheet, baseline: table, ratioLimit: 4 },
    { name: 'Requests of the sheet for an open message', value: await searchesPerMessage(bench), limit: 1 },
    { name: 'Code of the sheet for an open message', unit: 'kB', value: await codeSize(bench), limit: 30 },
  ];
};
