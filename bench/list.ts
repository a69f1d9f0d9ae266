// Main-thread time for changes to a long list, up to the paint. The baseline makes the same changes directly in the DOM.
import type { Page } from 'playwright-core';
import { type Measurement, mainThreadTime, medians } from './support/bench.ts';

/**
 * Taken from the page's own declaration, so an action that useList does not accept fails the type
 * check.
 */
type ListAction = Parameters<Window['useList']>[0];

/**
 * Runs the same actions on either kind of list, which makes the two results comparable figure by
 * figure.
 */
async function measureList(page: Page, address: string, kind: 'engine' | 'plain') {
  await page.goto(address);
  await page.evaluate((kind) => window.openList(kind), kind);
  const figures = await medians(async (round) => {
    const time = (action: ListAction) =>
      mainThreadTime(page, () =>
        page.evaluate(({ action, round }) => window.useList(action, round), { action, round }),
      );
    // Goes before addPage in each round, and its time is dropped.
    await time('requestPage');
    const addPage = await time('addPage');
    const tick = await time('toggleTick');
    // Takes the tick back untimed, so that the next round again measures setting it.
    await time('toggleTick');
    return { addPage, tick, change: await time('change') };
  });
  await page.close();
  return figures;
}

export const measure: Measurement = async ({ newPage, buildPage }) => {
  const address = await buildPage('list');
  const plain = await measureList(await newPage(), address, 'plain');
  const list = await measureList(await newPage(), address, 'engine');
  // Ratios below one ask the list to beat the plain changes: if a plain next page takes 40 ms, the
  // list may take 20.
  return [
    { name: '5,000 rows, next page', unit: 'ms', value: list.addPage, baseline: plain.addPage, ratioLimit: 0.5 },
    { name: '5,000 rows, first tick', unit: 'ms', value: list.tick, baseline: plain.tick, ratioLimit: 0.2 },
    { name: '5,000 rows, change of a row', unit: 'ms', value: list.change, baseline: plain.change, ratioLimit: 0.5 },
  ];
};
