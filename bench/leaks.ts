// What a page still holds after thirty rounds through its modules, compared with the third round.
import type { Page } from 'playwright-core';
import type { Measurement, Row } from './support/bench.ts';
import { tours } from './support/tours.ts';

const warmUpRounds = 3;
const rounds = 30;
/** Milliseconds for requests, debounced saves and buffered live updates to finish. */
const settlingTime = 25_000;

type Counts = Record<'nodes' | 'listeners' | 'subscriptions' | 'heap', number>;

async function count(page: Page): Promise<Counts> {
  await page.waitForTimeout(settlingTime);
  const session = await page.context().newCDPSession(page);
  // The second collection frees what the first one's finalizers released.
  await session.send('HeapProfiler.collectGarbage');
  await session.send('HeapProfiler.collectGarbage');
  const { nodes, jsEventListeners } = await session.send('Memory.getDOMCounters');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  const subscriptions = await page.evaluate<number>('[...App.vent.subscriptions.values()].flat().length');
  return { nodes, listeners: jsEventListeners, subscriptions, heap: usedSize };
}

export const measure: Measurement = async ({ newPage, control }) => {
  const pages: Page[] = [];
  for (const { enter } of tours) {
    const page = await newPage();
    await enter(page, control);
    pages.push(page);
  }

  const [measureFirst, ...measureOthers] = tours.map(({ name, walk }, index) => async (): Promise<Row[]> => {
    const page = pages[index]!;
    for (let round = 0; round < warmUpRounds; round++) await walk(page);
    const before = await count(page);
    for (let round = warmUpRounds; round < rounds; round++) await walk(page);
    const after = await count(page);
    const gained = (figure: keyof Counts) => after[figure] - before[figure];
    return [
      { name: `Nothing leaks, ${name}: DOM nodes gained`, value: gained('nodes'), limit: 0 },
      { name: `Nothing leaks, ${name}: event listeners gained`, value: gained('listeners'), limit: 0 },
      { name: `Nothing leaks, ${name}: bus subscriptions gained`, value: gained('subscriptions'), limit: 0 },
      { name: `Nothing leaks, ${name}: heap gained`, unit: 'kB', value: gained('heap') / 1000, limit: 2000 },
    ];
  });
  // The administrator's home page lists the files that the other tours preview, so this tour runs before them.
  const rows = await measureFirst!();
  const others = await Promise.all(measureOthers.map((measure) => measure()));
  return [...rows, ...others.flat()];
};
