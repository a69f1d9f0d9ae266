// Large campaigns: the time of an export, and what importing and opening cost in requests and bytes.
import type { Page } from 'playwright-core';
import { bulkAddresses, button, downloaded, importAddresses, openCampaign, wheel } from '../tests/campaigns/steps.ts';
import {
  type Bench,
  elapsedTime,
  type Measurement,
  mainThreadTime,
  password,
  professional,
  row,
  signIn,
  transfer,
} from './support/bench.ts';

/** Opens a new sent campaign with two events for each recipient, and exports them all. */
async function openAndExport(bench: Bench, recipients: number) {
  await bench.control('POST /reset');
  const arrange = (count: number) =>
    bench.control('POST /campaigns', { name: 'Bulk', recipients: count, status: 'Completed', acts: { print: count } });
  // before the sign-in, so that the page gets no live notices of the events
  const [warmUp, { campaignGuid }] = [await arrange(5), await arrange(recipients)];
  const page = await signedInPage(bench);
  // The small campaign is opened and exported first, so that whatever the page loads or prepares
  // on first use does not count for the large one.
  await openCampaign(page, warmUp.campaignGuid);
  await downloaded(page, () => button(page, 'Export All').click());
  // Lets the requests of the warm-up end before the transfer is counted.
  await page.waitForLoadState('networkidle');

  // The count ends only when the wheel shows the full number, such as "1000 / 1000", and the list
  // of reports has its answer. Stopping at the first of the two could miss bytes.
  const { kB } = await transfer(page, async () => {
    await openCampaign(page, campaignGuid);
    await wheel(page, 'Sent').getByText(`${recipients} / ${recipients}`).waitFor();
    await page.getByText('No reports found.').waitFor();
  });
  const exportTime = await mainThreadTime(page, async () => {
    const { lines } = await downloaded(page, () => button(page, 'Export All').click());
    // Two lines for each recipient and one more: 21 for ten recipients, 20,001 for 10,000. Without
    // this check, an export that was cut short would pass as a fast one.
    if (lines.length !== 1 + 2 * recipients) throw new Error(`The export has ${lines.length} lines.`);
  });
  await page.close();
  return { kB, exportTime };
}

/**
 * Imports addresses through the page and counts the requests for it, then times the start and the
 * searches by direct calls with the given token.
 */
async function importRequests({ control, api }: Bench, page: Page, token: string) {
  const { campaignGuid } = await control('POST /campaigns', { name: 'Import', files: ['Terms.pdf'] });
  await openCampaign(page, campaignGuid);
  await page.getByRole('textbox', { name: 'Message subject' }).waitFor();
  // The length of the log marks where the import begins. The slice below drops everything up to
  // there, including the requests for opening the campaign.
  const before = (await control('GET /requests')).length;
  await importAddresses(page, bulkAddresses(10_000));
  await page.getByText('10000 Records imported.').waitFor();
  const requests: Array<{ method: string; path: string }> = (await control('GET /requests')).slice(before);
  const count = (wanted: string) =>
    requests.filter(({ method, path }) => method === wanted && path.endsWith('/recipients')).length;
  // Leaves the campaign, so that requests from the open page do not compete with the timed calls.
  await page.goto('about:blank');
  const timeOf = (route: Parameters<typeof api>[0]) => elapsedTime(() => api(route, undefined, token));
  const start = await timeOf(`POST /campaigns/${campaignGuid}/start`);
  // The searches come after the start, as the name of their row says. The slower one counts: 120
  // and 250 ms give 250.
  const search = Math.max(await timeOf('GET /tracking/attachment/search'), await timeOf('GET /tracking/user/search'));
  return { posts: count('POST'), reads: count('GET'), start, search };
}

/**
 * Returns once the list shows its first row, so callers begin with a page that has loaded and not
 * just signed in.
 */
async function signedInPage({ newPage }: Bench): Promise<Page> {
  const page = await newPage();
  await signIn(page);
  await row(page).first().waitFor();
  return page;
}

export const measure: Measurement = async (bench) => {
  const { sessionToken } = await bench.api('POST /login', { username: professional, password });
  // Runs before the first openAndExport, which resets the service, so the token is used only ahead
  // of that.
  const { posts, reads, start, search } = await importRequests(bench, await signedInPage(bench), sessionToken);
  const ten = await openAndExport(bench, 10);
  const thousand = await openAndExport(bench, 1000);
  const large = await openAndExport(bench, 10_000);
  // The larger export has ten times the recipients, so linear growth gives a ratio near 10 and 12
  // leaves a small margin; quadratic growth would come near 100. Opening is compared over a
  // thousandfold difference, where 1.1 allows almost no growth at all.
  return [
    {
      name: 'Export of 10,000 recipients against 1,000',
      unit: 'ms',
      value: large.exportTime,
      baseline: thousand.exportTime,
      ratioLimit: 12,
    },
    {
      name: 'Opening a campaign of 10,000 against one of ten',
      unit: 'kB',
      value: large.kB,
      baseline: ten.kB,
      ratioLimit: 1.1,
    },
    { name: 'Batches of an import of 10,000', value: posts, limit: 20 },
    { name: 'Reads after that import', value: reads, limit: 1 },
    { name: 'Local service: start for 10,000', unit: 'ms', value: start, limit: 1000 },
    { name: 'Local service: tracking search after it', unit: 'ms', value: search, limit: 300 },
  ];
};
