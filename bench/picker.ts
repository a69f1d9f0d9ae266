// Main-thread time of the contact picker, which lists everybody. It must not grow faster than the list.
import type { Page } from 'playwright-core';
import { type Measurement, mainThreadTime, medians } from './support/bench.ts';
import { composeWithContacts } from './support/composeWithContacts.ts';

/** Resolves once what has changed is painted. */
const painted = (page: Page) => page.evaluate('new Promise((done) => requestAnimationFrame(() => setTimeout(done)))');

async function openAndClose(page: Page): Promise<{ opening: number; closing: number }> {
  // Browsers hold back the frames of a page in the background, and `painted` depends on them.
  await page.bringToFront();
  const picker = page.locator('.ContactListWindow');
  const opening = await mainThreadTime(page, async () => {
    await page.getByRole('button', { name: 'To:', exact: true }).click();
    await picker.waitFor();
    // Waiting for the paint inside the action makes the drawing of the list count as well.
    await painted(page);
  });
  const closing = await mainThreadTime(page, async () => {
    await page.keyboard.press('Escape');
    // Closing ends when the window has left the document, not when it is merely hidden. The next
    // round then starts without a picker.
    await picker.waitFor({ state: 'detached' });
    await painted(page);
  });
  return { opening, closing };
}

export const measure: Measurement = async (bench) => {
  const few = await composeWithContacts(bench, 1000);
  const baseline = await medians(() => openAndClose(few), 3);
  // The small page is measured and closed before the large one opens, so the two never compete.
  await few.close();
  const many = await composeWithContacts(bench, 10_000);
  const figures = await medians(() => openAndClose(many), 3);
  // The list is ten times as long, so a limit of 12 leaves a fifth on top of linear growth: 20 ms
  // with 1,000 people allows 240 ms with 10,000.
  const row = (name: 'opening' | 'closing') => ({
    name: `Contact picker with 10,000 people against 1,000: ${name}`,
    unit: 'ms',
    value: figures[name],
    baseline: baseline[name],
    ratioLimit: 12,
  });
  return [row('opening'), row('closing')];
};
