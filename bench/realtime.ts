// Bursts of change notices for the 25 messages of the inbox's first page.
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import type { Application } from '../src/app/App.ts';
import {
  type Bench,
  type Measurement,
  mainThreadTime,
  medians,
  password,
  professional,
  row,
  signIn,
  transfer,
  waitForSignInForm,
} from './support/bench.ts';

type AppWindow = { App: Application };

/** The buffer's wait during a storm of notices, and the list's wait after it, in milliseconds. */
const bufferTime = 5000;
const listTime = 5000;

/**
 * Signs in through the API, apart from the page, to learn which messages the notices can name.
 */
async function inboxGuids({ api }: Bench): Promise<string[]> {
  const { sessionToken } = await api('POST /login', { username: professional, password });
  const { results } = await api('GET /messages/search?pageSize=25&filter={types:[Inbox]}', undefined, sessionToken);
  return results.map(({ guid }: { guid: string }) => guid);
}

/** A page whose channel is open, and which has finished the requests that follow a sign-in. */
async function connectedPage({ newPage }: Bench): Promise<Page> {
  const page = await newPage();
  // Waited for from before the sign-in, because the response may arrive while the rows are still
  // being drawn.
  const precached = page.waitForResponse(/precache/);
  await signIn(page);
  await row(page).first().waitFor();
  await precached;
  await wait(listTime);
  return page;
}

async function countRequests({ control }: Bench, action: () => Promise<unknown>): Promise<number> {
  const before = (await control('GET /requests')).length;
  await action();
  // 15 seconds in all: the buffer's wait and twice the list's. A request that comes later is not
  // counted.
  await wait(bufferTime + 2 * listTime);
  return (await control('GET /requests')).length - before;
}

/**
 * Listens for a single flush. It has to be called before the notices go out, or it would wait for
 * the flush after theirs.
 */
const nextFlush = (page: Page) =>
  page.evaluate(() => {
    const { vent } = (window as unknown as AppWindow).App;
    return new Promise((flushed) => vent.once('notification:payload:subscription', flushed));
  });

/**
 * The notices still reach the page, but their handler does nothing. What remains is the cost of
 * receiving them.
 */
const emptyHandler = (page: Page) =>
  page.evaluate(() => {
    const { payloads } = (window as unknown as AppWindow).App.pusherController;
    payloads.onSubscriptionPayload = () => {};
  });

/** Kilobytes of the sign-in page's scripts that hold code of the channel or its library. */
async function channelCodeAtSignIn({ newPage }: Bench): Promise<number> {
  const page = await newPage();
  const { urls } = await transfer(page, async () => {
    await page.goto('/acme/');
    await waitForSignInForm(page);
    await page.waitForLoadState('networkidle');
  });
  const scripts = await Promise.all(
    urls.filter((url) => url.endsWith('.js')).map(async (url) => (await fetch(url)).text()),
  );
  // A script that contains the event's name counts with its whole length, in thousands of
  // characters before compression. If none does, the result is 0.
  return scripts.filter((script) => script.includes('pusher:subscription')).join('').length / 1000;
}

export const measure: Measurement = async (bench) => {
  const guids = await inboxGuids(bench);
  // The guids are used in turn, so with 25 messages, 500 notices name each one 20 times and 5,000
  // name it 200 times.
  const sendNotices = (count: number) =>
    bench.control(
      'POST /channel/events',
      Array.from({ length: count }, (_, i) => ({
        emailAddress: professional,
        event: 'SubscriptionPayload',
        data: { AssetGuid: guids[i % guids.length] },
      })),
    );

  const page = await connectedPage(bench);
  const requests = await countRequests(bench, () => sendNotices(500));
  const { time } = await medians(async () => {
    // `nextFlush` stands first in the array, so its listener is on the way to the page before the
    // notices are posted.
    const time = await mainThreadTime(page, () => Promise.all([nextFlush(page), sendNotices(5000)]));
    // The flush can set off requests of the list. They get their wait and a second more, so that
    // they don't run into the next round.
    await wait(listTime + 1000);
    return { time };
  }, 3);

  // This can't be undone on the page, so it has to follow the measurements that need the real
  // handler.
  await emptyHandler(page);
  // The baseline doesn't wait for a flush but for the buffer's fixed time, counted from when the
  // notices are posted.
  const { baseline } = await medians(
    async () => ({ baseline: await mainThreadTime(page, () => sendNotices(5000).then(() => wait(bufferTime))) }),
    3,
  );

  return [
    { name: 'Requests for 500 change notices', value: requests, limit: 2 },
    { name: '5,000 change notices, until the flush', unit: 'ms', value: time, baseline, ratioLimit: 2 },
    { name: 'Channel code on the sign-in page', unit: 'kB', value: await channelCodeAtSignIn(bench), limit: 1 },
  ];
};
