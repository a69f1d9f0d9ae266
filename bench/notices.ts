// Live notices: many at once on the home page, and a single one for a user with many contacts.
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import type { Application } from '../src/app/App.ts';
import {
  type Bench,
  guest,
  type Measurement,
  mainThreadTime,
  medians,
  professional,
  row,
  signIn,
} from './support/bench.ts';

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
  const blocks = await page.evaluate<number[]>('blocks');
  await page.close();
  return Math.max(...blocks);
}

const nextNotice = (page: Page) =>
  page.evaluate(() => {
    const { vent } = (window as unknown as { App: Application }).App;
    return new Promise<void>((resolve) => vent.once('notification:payload:usertracking', () => resolve()));
  });

/** CPU time for one notice while a message is open. */
async function noticeTime(bench: Bench, contacts: number): Promise<number> {
  await bench.control('POST /reset');
  const names = Array.from({ length: contacts }, (_, index) => `person${index}`);
  const people = names.map((name) => ({ emailAddress: `${name}@acme.example`, firstName: name, lastName: 'Probe' }));
  await bench.control('POST /people', people);
  const page = await homePage(bench);
  await row(page).first().click();
  await wait(settlingTime);
  const { messageGuid } = await bench.control('POST /messages', { from: professional, to: [guest] });
  const notice = { type: 'MessagePrinted', actor: guest, messageGuid };
  const notify = async () => {
    await Promise.all([nextNotice(page), bench.control('POST /tracking', notice)]);
    await wait(2000);
  };
  const { time } = await medians(async () => ({ time: await mainThreadTime(page, notify) }), 5);
  await page.close();
  return time;
}

export const measure: Measurement = async (bench) => {
  const block = await longestBlock(bench, 300);
  const few = await noticeTime(bench, 10);
  const many = await noticeTime(bench, 10_000);
  return [
    { name: '300 readers of a campaign at once: longest block', unit: 'ms', value: block, limit: 200 },
    { name: 'A notice with 10,000 contacts against 10', unit: 'ms', value: many, baseline: few, ratioLimit: 2 },
  ];
};
