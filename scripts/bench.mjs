// Measures what the application costs its users, each figure beside the same thing done plainly in the same run.
import { rmSync, writeFileSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';
import { findChromium } from './chromium.mjs';

const rounds = 7;
const outDir = `node_modules/.cache/bench-${process.pid}`;
await build({ configLoader: 'bundle', logLevel: 'error', build: { outDir } });
// apart from the application, whose files it would change
await build({
  configLoader: 'bundle',
  logLevel: 'error',
  base: '/lists/',
  build: { outDir: `${outDir}/lists`, rollupOptions: { input: ['bench/list.html'] } },
});
writeFileSync(`${outDir}/empty.html`, '<!doctype html><title>Empty</title><main>Empty</main>');
const server = await preview({
  configLoader: 'bundle',
  logLevel: 'error',
  build: { outDir },
  preview: { port: 0, strictPort: false },
});
const origin = `http://localhost:${server.httpServer.address().port}`;
const browser = await chromium.launch({ executablePath: findChromium() });

const median = (all) => all.sort((a, b) => a - b)[all.length >> 1];

/** Bytes over the wire and milliseconds until `selector` stands, as a first visitor has them; the median of all rounds. */
async function visit(path, selector) {
  const seen = [];
  for (let round = 0; round < rounds; round++) {
    const context = await browser.newContext();
    const page = await context.newPage();
    const network = await context.newCDPSession(page);
    let bytes = 0;
    network.on('Network.loadingFinished', ({ encodedDataLength }) => {
      bytes += encodedDataLength;
    });
    await network.send('Network.enable');
    const start = performance.now();
    await page.goto(origin + path);
    await page.locator(selector).first().waitFor();
    const time = performance.now() - start;
    await page.waitForLoadState('networkidle');
    seen.push({ bytes, time });
    await context.close();
  }
  return { bytes: median(seen.map(({ bytes }) => bytes)), time: median(seen.map(({ time }) => time)) };
}

/** Milliseconds of the main thread's work when something happens in a long list, up to its painting; the median. */
async function useList(kind) {
  const context = await browser.newContext({ viewport: { width: 1440, height: 900 } });
  const page = await context.newPage();
  await page.goto(`${origin}/lists/bench/list.html`);
  await page.evaluate((kind) => window.openList(kind), kind);
  const session = await context.newCDPSession(page);
  // other programs on the machine do not count
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const worked = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration').value * 1000;
  };
  const use = async (what, round) => {
    const before = await worked();
    await page.evaluate(([what, round]) => window.useList(what, round), [what, round]);
    return (await worked()) - before;
  };

  const times = { addPage: [], tick: [], change: [] };
  for (let round = 0; round < rounds; round++) {
    await use('askForPage', round);
    times.addPage.push(await use('addPage', round));
    times.tick.push(await use('tick', round));
    await use('tick', round);
    times.change.push(await use('change', round));
  }
  await context.close();
  return Object.fromEntries(Object.entries(times).map(([what, all]) => [what, median(all)]));
}

const empty = await visit('/empty.html', 'main');
const form = await visit('/acme/', '#penLogin_user');
const plain = await useList('plain');
const list = await useList('program');

const rows = [
  ['Sign-in form, transfer', form.bytes / 1000, empty.bytes / 1000, 'kB', 150],
  ['Sign-in form, until it stands', form.time, empty.time, 'ms', undefined],
  ['5,000 rows, next page', list.addPage, plain.addPage, 'ms', 16],
  ['5,000 rows, first tick', list.tick, plain.tick, 'ms', 16],
  ['5,000 rows, change of a row', list.change, plain.change, 'ms', 16],
];

const line = (...cells) =>
  console.log(cells.map((cell, i) => (i ? `${cell}`.padStart(14) : `${cell}`.padEnd(32))).join(''));
// beside the form stands an empty page, beside the list an element with the same rows that is changed by hand
line('', 'measured', 'plainly', 'ratio', 'at most');
for (const [what, value, beside, unit, most] of rows)
  line(
    what,
    `${value.toFixed(1)} ${unit}`,
    `${beside.toFixed(1)} ${unit}`,
    `${(value / beside).toFixed(1)} x`,
    most ? `${most} ${unit}` : '',
  );

await browser.close();
await server.close();
rmSync(outDir, { recursive: true, force: true });
process.exit(rows.some(([, value, , , most]) => value > most) ? 1 : 0);
