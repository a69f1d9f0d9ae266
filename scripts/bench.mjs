// Measures what the application costs its users, each figure beside an empty page of the same run.
import { rmSync, writeFileSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';
import { findChromium } from './chromium.mjs';

const rounds = 7;
const outDir = `node_modules/.cache/bench-${process.pid}`;
await build({ configLoader: 'bundle', logLevel: 'error', build: { outDir } });
writeFileSync(`${outDir}/empty.html`, '<!doctype html><title>Empty</title><main>Empty</main>');
const server = await preview({ configLoader: 'bundle', logLevel: 'error', build: { outDir }, preview: { port: 0, strictPort: false } });
const origin = `http://localhost:${server.httpServer.address().port}`;
const browser = await chromium.launch({ executablePath: findChromium() });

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
  const median = (key) => seen.map((one) => one[key]).sort((a, b) => a - b)[rounds >> 1];
  return { bytes: median('bytes'), time: median('time') };
}

const empty = await visit('/empty.html', 'main');
const form = await visit('/acme/', '#penLogin_user');

const rows = [
  ['Sign-in form, transfer', form.bytes / 1000, empty.bytes / 1000, 'kB', 150],
  ['Sign-in form, until it stands', form.time, empty.time, 'ms', undefined],
];

const line = (...cells) =>
  console.log(cells.map((cell, i) => (i ? `${cell}`.padStart(14) : `${cell}`.padEnd(32))).join(''));
line('', 'measured', 'empty page', 'ratio', 'at most');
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
