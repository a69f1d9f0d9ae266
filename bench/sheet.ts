// The Trackleaf sheet: the time to draw a large one, and what opening a message costs in requests.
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
  await page.locator('#page-trackleaf .tl-statusbox.active').first().waitFor();
  await page.waitForLoadState('networkidle');
  const requests: Array<{ path: string }> = await control('GET /requests');
  return requests.filter(({ path }) => /\/tracking\/(message|attachment)\/search/.test(path)).length;
}

export const measure: Measurement = async (bench) => {
  const { sheet, table } = await drawingTimes(bench);
  return [
    { name: 'Sheet of 200 recipients and 1,000 events', unit: 'ms', value: sheet, baseline: table, ratioLimit: 4 },
    { name: 'Requests of the sheet for an open message', value: await searchesPerMessage(bench), limit: 1 },
  ];
};
