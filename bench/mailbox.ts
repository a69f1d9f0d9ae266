// The mail and calendar lists, and the mail page: large mails, and what a refresh without news costs.
import type { Page } from 'playwright-core';
import { openMailbox, showCalendar } from '../tests/mailbox/steps.ts';
import { type Bench, type Measurement, mainThreadTime, medians, row } from './support/bench.ts';

/**
 * Times each mail both bare and in the viewer, one after the other on a single page of its own.
 */
async function largeMails({ newPage, buildPage }: Bench) {
  const page = await newPage();
  await page.goto(await buildPage('mailbox'));
  const show = async (...mail: Parameters<typeof window.showMail>) => {
    // Empties the page outside the timing, so that removing the previous mail does not count for
    // the next.
    await page.evaluate(() => document.body.replaceChildren());
    return mainThreadTime(page, () => page.evaluate((mail) => window.showMail(...mail), mail));
  };
  // The keys are those of a result row, so measure can spread the medians straight into one.
  const timesOf = (name: Parameters<typeof window.showMail>[0]) =>
    medians(async () => ({ baseline: await show(name, 'bare'), value: await show(name, 'viewer') }));
  return {
    ...(await medians(() => page.evaluate(() => window.timePagePass()))),
    newsletter: await timesOf('newsletter'),
    pictures: await timesOf('wide pictures'),
    addresses: await timesOf('addresses'),
  };
}

/** Refreshes the list in the background. A tile is rendered again exactly when its row is a new object. */
async function tilesRedrawn(page: Page, lastResponse: RegExp): Promise<number> {
  // The set stays in the page because it compares the row objects themselves. Copies handed over
  // to this process would no longer be the same objects.
  await page.evaluate('window.rowsBefore = new Set(App.store.getState().currentList.flatList)');
  // Waits from before the refresh is published, or a quick response could be missed.
  const response = page.waitForResponse(lastResponse);
  await page.evaluate(`App.vent.pub('force:refresh:module:list', true)`);
  await (await response).finished();
  // A finished response has only arrived. The second that follows gives the page time to put the
  // result into its store.
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 1000)));
  // Headings do not count. With 50 rows of which 3 were replaced by new objects the result is 3,
  // even if their contents are equal.
  return page.evaluate<number>(
    'App.store.getState().currentList.flatList.filter((row) => !row.isHeading && !rowsBefore.has(row)).length',
  );
}

async function idleCalendarRefresh(page: Page, { control }: Bench) {
  await showCalendar(page, 'outlook');
  // Counts over the whole log, so only the difference between two calls says what a refresh cost.
  const reads = async () => {
    const requests: Array<{ path: string }> = await control('GET /requests');
    return requests.filter(({ path }) => path.endsWith('/calendarView')).length;
  };
  const before = await reads();
  // The order matters: the refresh is awaited first, and the log is read again after it. The other
  // way round, the difference would leave the refresh out.
  return { redrawn: await tilesRedrawn(page, /calendarView/), requests: (await reads()) - before };
}

async function idleRefresh(page: Page, { control }: Bench) {
  await row(page, 'The boiler').waitFor();
  // The picture in this row has to arrive before the rows are remembered, so that its loading does
  // not fall into the measured refresh.
  await row(page, 'Globex Works').locator('img').waitFor();
  const searches = async () => {
    const requests: Array<{ path: string; query: string }> = await control('GET /requests');
    // the caches are filled a few seconds after each sign-in, whatever list is open
    return requests.filter(({ path, query }) => path.endsWith('/search') && !query.includes('precache')).length;
  };
  const before = await searches();
  const redrawn = await tilesRedrawn(page, /messages\/search/);
  return { redrawn, requests: (await searches()) - before };
}

export const measure: Measurement = async (bench) => {
  const { parse, pass, newsletter, pictures, addresses } = await largeMails(bench);
  const page = await bench.newPage();
  await openMailbox(page, 'outlook', bench.control);
  // The mail list goes first, while it is still open from openMailbox; the calendar then replaces
  // it on the same page.
  const { redrawn, requests } = await idleRefresh(page, bench);
  const calendar = await idleCalendarRefresh(page, bench);
  return [
    { name: 'Rows of 100 Outlook mails of 100 kB', unit: 'ms', value: pass, baseline: parse, ratioLimit: 5 },
    { name: 'Newsletter of 500 kB', unit: 'ms', ...newsletter, ratioLimit: 4 },
    { name: 'Mail with 5,000 pictures wider than the column', unit: 'ms', ...pictures, ratioLimit: 4 },
    { name: 'Plain mail with 10,000 web addresses', unit: 'ms', ...addresses, ratioLimit: 4 },
    { name: 'Tiles redrawn by a mail refresh without news', value: redrawn, limit: 0 },
    { name: 'Searches at the service for that refresh', value: requests, limit: 1 },
    { name: 'Tiles redrawn by a calendar refresh without news', value: calendar.redrawn, limit: 0 },
    { name: 'Calendar reads for that refresh', value: calendar.requests, limit: 1 },
  ];
};
