// The mail lists and the mail page: large mails, and what a refresh without news costs.
import { openMailbox } from '../tests/mailbox/steps.ts';
import { type Bench, type Measurement, mainThreadTime, medians, row } from './support/bench.ts';

async function largeMails({ newPage, buildPage }: Bench) {
  const page = await newPage();
  await page.goto(await buildPage('mailbox'));
  const show = async (kind: 'viewer' | 'bare') => {
    await page.evaluate(() => document.body.replaceChildren());
    return mainThreadTime(page, () => page.evaluate((kind) => window.showNewsletter(kind), kind));
  };
  return {
    ...(await medians(() => page.evaluate(() => window.timePagePass()))),
    ...(await medians(async () => ({ bare: await show('bare'), viewer: await show('viewer') }))),
  };
}

async function idleRefresh({ newPage, control }: Bench) {
  const page = await newPage();
  await openMailbox(page, 'outlook', control);
  await row(page, 'The boiler').waitFor();
  await row(page, 'Globex Works').locator('img').waitFor();
  const searches = async () => {
    const requests: Array<{ path: string; query: string }> = await control('GET /requests');
    // the caches are filled a few seconds after each sign-in, whatever list is open
    return requests.filter(({ path, query }) => path.endsWith('/search') && !query.includes('precache')).length;
  };
  const before = await searches();
  await page.evaluate('window.rowsBefore = new Set(App.store.getState().currentList.flatList)');
  const lookup = page.waitForResponse(/messages\/search/);
  await page.evaluate(`App.vent.pub('force:refresh:module:list', true)`);
  await (await lookup).finished();
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 1000)));
  // a tile is rendered again exactly when its row is a new object
  const redrawn = await page.evaluate<number>(
    'App.store.getState().currentList.flatList.filter((row) => !row.isHeading && !rowsBefore.has(row)).length',
  );
  return { redrawn, requests: (await searches()) - before };
}

export const measure: Measurement = async (bench) => {
  const { parse, pass, bare, viewer } = await largeMails(bench);
  const { redrawn, requests } = await idleRefresh(bench);
  return [
    { name: 'Rows of 100 Outlook mails of 100 kB', unit: 'ms', value: pass, baseline: parse, ratioLimit: 5 },
    { name: 'Newsletter of 500 kB', unit: 'ms', value: viewer, baseline: bare, ratioLimit: 4 },
    { name: 'Tiles redrawn by a mail refresh without news', value: redrawn, limit: 0 },
    { name: 'Searches at the service for that refresh', value: requests, limit: 1 },
  ];
};
