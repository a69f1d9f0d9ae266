import { rmSync } from 'node:fs';
import { basename } from 'node:path';
import { launchBrowser, openPage } from '../../tests/support/browser.ts';
import { buildApp, startService } from '../../tests/support/service.ts';
import type { Measurement } from './bench.ts';
import { formatTable, isFailure, type Row } from './table.ts';

const measurements = import.meta.glob<Measurement>('../*.ts', { eager: true, import: 'measure' });
const outDir = `node_modules/.cache/bench-${process.pid}`;

/** A separate build, because a further entry point would change how the application is split into chunks. */
async function buildPage(name: string): Promise<string> {
  const base = `/pages/${name}/`;
  const input = `bench/pages/${name}.html`;
  await buildApp({ base, build: { outDir: outDir + base, rollupOptions: { input: [input] } } });
  return base + input;
}

async function run(measure: Measurement): Promise<Row[]> {
  const [service, browser] = await Promise.all([startService(outDir), launchBrowser()]);
  try {
    return await measure({
      ...service,
      outDir,
      buildPage,
      newPage: (options) => openPage(browser, service.origin, options),
    });
  } finally {
    await browser.close();
    await service.stop();
    rmSync(`${outDir}/pages`, { recursive: true, force: true });
  }
}

/** Runs the measurements whose name contains one of `filters`, or all, and prints one table. Returns whether all passed. */
export async function runBench(filters: string[]): Promise<boolean> {
  const all = Object.entries(measurements).map(([path, measure]) => ({ name: basename(path, '.ts'), measure }));
  const unknown = filters.find((filter) => !all.some(({ name }) => name.includes(filter)));
  if (unknown) {
    console.error(`No measurement matches "${unknown}". There are: ${all.map(({ name }) => name).join(', ')}.`);
    return false;
  }
  const chosen = all.filter(({ name }) => filters.length === 0 || filters.some((filter) => name.includes(filter)));

  const rows: Row[] = [];
  let hasCrashed = false;
  await buildApp({ build: { outDir } });
  for (const { name, measure } of chosen) {
    console.log(`Measuring ${name} ...`);
    try {
      rows.push(...(await run(measure)));
    } catch (error) {
      console.error(error);
      hasCrashed = true;
    }
  }
  rmSync(outDir, { recursive: true, force: true });

  console.log(`\n${formatTable(rows)}`);
  return !hasCrashed && !rows.some(isFailure);
}
