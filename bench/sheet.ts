// The Trackleaf sheet: the time to draw a large one, and what opening a message costs in requests and code.
import { readdir, readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { type Bench, type Measurement, mainThreadTime, medians, row, signIn, transfer } from './support/bench.ts';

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
  await page.locator('#page-trackleaf .tl-statusbox.active').first().waitFor();
  await page.waitForLoadState('networkidle');
  const requests: Array<{ path: string }> = await control('GET /requests');
  return requests.filter(({ path }) => /\/tracking\/(message|attachment)\/search/.test(path)).length;
}

/** The scripts and styles that the sheet's presenter needs beyond those loaded before the first list request. */
async function codeSize({ newPage, outDir }: Bench): Promise<number> {
  const page = await newPage();
  const { urls } = await transfer(page, async () => {
    await signIn(page);
    await row(page).first().waitFor();
  });
  const files = urls.map((url) => basename(url));
  const firstListRequest = files.findIndex((file) => file.startsWith('search?'));
  const loaded = new Set(files.slice(0, Math.max(firstListRequest, 0)));

  const assets = join(outDir, 'assets');
  const needed = new Set((await readdir(assets)).filter((name) => name.startsWith('DOZTrackleaf-')));
  let bytes = 0;
  for (const name of needed) {
    const code = await readFile(join(assets, name), 'utf8');
    bytes += gzipSync(code).length;
    for (const [, chunk = ''] of code.matchAll(/from\s*"\.\/([^"]+)"/g)) if (!loaded.has(chunk)) needed.add(chunk);
  }
  return needed.size > 0 ? bytes / 1000 : Number.NaN;
}

export const measure: Measurement = async (bench) => {
  const { sheet, table } = await drawingTimes(bench);
  return [
    { name: 'Sheet of 200 recipients and 1,000 events', unit: 'ms', value: sheet, baseline: table, ratioLimit: 4 },
    { name: 'Requests of the sheet for an open message', value: await searchesPerMessage(bench), limit: 1 },
    { name: 'Code of the sheet for an open message', unit: 'kB', value: await codeSize(bench), limit: 30 },
  ];
};
