// Live notices: many at once on the home page and in a list, and a single one for a user with many contacts.
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import type { Application } from '../src/app/App.ts';
import {
  type Bench,
  guest,
  type Measurement,
  mainThreadTime,
  medians,
  openFolder,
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

/** The longest time for which the page takes no input, in milliseconds, during `action` and all that it sets off. */
async function longestBlock(page: Page, action: () => Promise<unknown>): Promise<number> {
  await page.evaluate(() => {
    const blocks = [0];
    new PerformanceObserver((list) => blocks.push(...list.getEntries().map(({ duration }) => duration))).observe({
      type: 'longtask',
    });
    Object.assign(window, { blocks });
  });
  await action();
  await wait(settlingTime);
  return Math.max(...(await page.evaluate<number[]>('blocks')));
}

async function readCampaign(bench: Bench, readers: number): Promise<number> {
  const { campaignGuid } = await bench.control('POST /campaigns', { recipients: readers, status: 'Completed' });
  const page = await homePage(bench);
  const block = await longestBlock(page, async () => {
    await bench.control('POST /campaigns', { guid: campaignGuid, acts: { read: readers } });
    await page.locator('.new-card').waitFor();
  });
  await page.close();
  return block;
}

/** Has every message of a long list read by its recipient at once. `outdated` rows never show it. */
async function changeRows({ newPage, control }: Bench, count: number): Promise<{ outdated: number; block: number }> {
  await control('POST /reset');
  const events: object[] = [];
  for (let number = 1; number <= count; number++) {
    const { messageGuid } = await control('POST /messages', { from: professional, to: [guest], subject: 'Clocks' });
    events.push({ type: 'MessageReceived', actor: guest, messageGuid });
  }
  const page = await newPage();
  await signIn(page);
  await openFolder(page, 'Sent');
  const sent = row(page, 'Clocks');
  while ((await sent.count()) < count) await row(page).last().scrollIntoViewIfNeeded();
  await wait(settlingTime);
  const unread = sent.filter({ hasText: '0 of 1' });
  const block = await longestBlock(page, async () => {
    await control('POST /tracking', events);
    // the list waits for more notices before it asks
    await wait(settlingTime);
  });
  const outdated = await unread.count();
  await page.close();
  return { outdated, block };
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
  const block = await readCampaign(bench, 300);
  const rows = await changeRows(bench, 600);
  const few = await noticeTime(bench, 10);
  const many = await noticeTime(bench, 10_000);
  return [
    { name: '300 readers of a campaign at once: longest block', unit: 'ms', value: block, limit: 200 },
    { name: '600 rows that change together: rows that stay as they were', value: rows.outdated, limit: 0 },
    { name: '600 rows that change together: longest block', unit: 'ms', value: rows.block, limit: 200 },
    { name: 'A notice with 10,000 contacts against 10', unit: 'ms', value: many, baseline: few, ratioLimit: 2 },
  ];
};
