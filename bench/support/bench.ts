// Everything that a measurement imports.
import type { BrowserContextOptions, Page } from 'playwright-core';
import type { Service } from '../../tests/support/service.ts';
import type { Row } from './table.ts';

export { sizes } from '../../tests/support/browser.ts';
export * from '../../tests/support/steps.ts';
export type { Row };

/** A measurement has a service and a browser of its own, which are stopped when it returns. */
export interface Bench extends Omit<Service, 'stop'> {
  /** Folder of the production build. */
  outDir: string;
  /** A blank page with an empty cache. */
  newPage(options?: BrowserContextOptions): Promise<Page>;
  /** Builds `bench/pages/<name>.html` apart from the application, and returns its address. */
  buildPage(name: string): Promise<string>;
}

/** What each file in `bench/` exports as `measure`. */
export type Measurement = (bench: Bench) => Promise<Row[]>;

export const median = (figures: number[]): number => figures.toSorted((a, b) => a - b)[figures.length >> 1]!;

/** Runs `sample` several times in a row, and returns the median of each of its figures. */
export async function medians<Name extends string>(
  sample: (round: number) => Promise<Record<Name, number>>,
  rounds = 7,
): Promise<Record<Name, number>> {
  const samples: Record<Name, number>[] = [];
  for (let round = 0; round < rounds; round++) samples.push(await sample(round));
  const names = Object.keys(samples[0]!) as Name[];
  const entries = names.map((name) => [name, median(samples.map((figures) => figures[name]))]);
  return Object.fromEntries(entries);
}

/** Milliseconds that `action` takes by the clock. */
export async function elapsedTime(action: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await action();
  return performance.now() - start;
}

/** Milliseconds of CPU time that the page's main thread uses during `action`. Other processes do not count. */
export async function mainThreadTime(page: Page, action: () => Promise<unknown>): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const taskTime = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
  };
  const before = await taskTime();
  await action();
  const after = await taskTime();
  await session.detach();
  return after - before;
}

/** What the page downloads during `action`: kilobytes as sent (compressed, with headers), and the requested URLs. */
export async function transfer(page: Page, action: () => Promise<unknown>): Promise<{ kB: number; urls: string[] }> {
  const session = await page.context().newCDPSession(page);
  const urls: string[] = [];
  let bytes = 0;
  session.on('Network.requestWillBeSent', ({ request }) => urls.push(request.url));
  session.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength;
  });
  await session.send('Network.enable');
  await action();
  await session.detach();
  return { kB: bytes / 1000, urls };
}
