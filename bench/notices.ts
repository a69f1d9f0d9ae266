// Live notices while the home page is shown.
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { type Bench, type Measurement, row, signIn } from './support/bench.ts';

/** Milliseconds for a burst of notices to be published, and for the requests and the drawing that follow. */
const settlingTime = 8000;

async function homePage({ newPage }: Bench): Promise<Page> {
  const page = await newPage();
  await signIn(page);
  await row(page).first().waitFor();
  await page.locator('.recent-tracking-card[data-guid]').first().waitFor();
  await wait(settlingTime);
  return page;
}

/** The longest time for which the page takes no input, in milliseconds, while a campaign's recipients all read it. */
async function longestBlock(bench: Bench, readers: number): Promise<number> {
  const { campaignGuid } = await bench.control('POST /campaigns', { recipients: readers, status: 'Completed' });
  const page = await homePage(bench);
  await page.evaluate(() => {
    const blocks = [0];
    new PerformanceObserver((list) => blocks.push(...list.getEntries().map(({ duration }) => duration))).observe({
      type: 'longtask',
    });
    Object.assign(window, { blocks });
  });
  await bench.control('POST /campaigns', { guid: campaignGuid, acts: { read: readers } });
  await page.locator('.new-card').waitFor();
  await wait(settlingTime);
  return Math.max(...(await page.evaluate<number[]>('blocks')));
}

export const measure: Measurement = async (bench) => [
  {
    name: '300 readers of a campaign at once: longest block of the page',
    unit: 'ms',
    value: await longestBlock(bench, 300),
    limit: 200,
  },
];
