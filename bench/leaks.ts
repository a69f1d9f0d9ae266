// What a page still holds after thirty rounds through its modules, compared with the third round.
import type { Page } from 'playwright-core';
import type { Measurement, Row } from './support/bench.ts';
import { type Held, heldBy } from './support/heldBy.ts';
import { tours } from './support/tours.ts';

const warmUpRounds = 3;
const rounds = 30;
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
    const before = await heldBy(page);
    for (let round = warmUpRounds; round < rounds; round++) await walk(page);
    const after = await heldBy(page);
    const gained = (figure: keyof Held) => after[figure] - before[figure];
    return [
      { name: `Nothing leaks, ${name}: DOM nodes gained`, value: gained('nodes'), limit: 0 },
      { name: `Nothing leaks, ${name}: event listeners gained`, value: gained('listeners'), limit: 0 },
      { name: `Nothing leaks, ${name}: bus subscriptions gained`, value: gained('subscriptions'), limit: 0 },
      { name: `Nothing leaks, ${name}: heap gained`, unit: 'kB', value: gained('heap') / 1000, limit: 100 },
    ];
  });
  // The administrator's home page lists the files that the other tours preview, so this tour runs before them.
  const rows = await measureFirst!();
  const others = await Promise.all(measureOthers.map((measure) => measure()));
  return [...rows, ...others.flat()];
};
