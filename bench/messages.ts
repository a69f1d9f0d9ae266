// What opened messages cost: the memory that each leaves behind, and the requests of one with many people or files.
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { goTo } from '../tests/compose/steps.ts';
import { type Bench, guest, type Measurement, professional, type Row, signIn } from './support/bench.ts';
import { heldBy } from './support/heldBy.ts';

/** Milliseconds for a buffered notice to arrive, and for all that it sets off. */
const settlingTime = 15_000;

interface LoggedRequest {
  path: string;
  startedAt: number;
  endedAt: number;
}

/** The requests during `action` and shortly after it. */
async function requestsOf({ control }: Bench, action: () => Promise<unknown>): Promise<LoggedRequest[]> {
  const before = (await control('GET /requests')).length;
  await action();
  await wait(settlingTime);
  return (await control('GET /requests')).slice(before);
}

const bare = (guid: string) => guid.replaceAll('-', '');

async function openMessage(page: Page, guid: string, folder = 'am'): Promise<void> {
  await goTo(page, `m/${folder}/v/${bare(guid)}/`);
  await page.locator('#page-trackleaf').getByText(guid).waitFor({ state: 'attached' });
  await page.locator('#page-trackleaf .tl-statusbox.active').first().waitFor({ state: 'attached' });
}

/** Opens thirty different messages, and compares the third with itself when it is opened again after them. */
async function openOneAfterAnother({ newPage, control }: Bench): Promise<Row[]> {
  const guids: string[] = [];
  for (let number = 1; number <= 30; number++) {
    const letter = { from: guest, to: [professional], subject: `Letter no. ${number}` };
    const { messageGuid } = await control('POST /messages', { ...letter, files: ['Offer.pdf', 'Plan.pdf'] });
    guids.push(messageGuid);
  }
  const page = await newPage();
  await signIn(page);
  const open = async (guid: string) => {
    await openMessage(page, guid);
    await page.locator('#page-trackleaf .tl-attachment').nth(1).waitFor({ state: 'attached' });
  };
  for (const guid of guids.slice(0, 3)) await open(guid);
  const before = await heldBy(page);
  for (const guid of [...guids.slice(3), guids[2]!]) await open(guid);
  const after = await heldBy(page);
  await page.close();
  return [
    { name: 'Thirty messages opened: DOM nodes gained', value: after.nodes - before.nodes, limit: 0 },
    { name: 'Thirty messages opened: event listeners gained', value: after.listeners - before.listeners, limit: 0 },
  ];
}

/** The searches for the tracking of an open message after one more of its 500 recipients has read it. */
async function searchesForOneReader(bench: Bench): Promise<number> {
  const { newPage, control } = bench;
  const [late, ...others] = Array.from({ length: 500 }, (_, index) => `r${index + 1}@bulk.example`);
  const acts = Object.fromEntries(others.map((person) => [person, ['read']]));
  const { messageGuid } = await control('POST /messages', { from: professional, to: [late, ...others], acts });
  const page = await newPage();
  await signIn(page);
  await openMessage(page, messageGuid, 's');
  await wait(settlingTime);
  const requests = await requestsOf(bench, () =>
    control('POST /tracking', { type: 'MessageReceived', actor: late, messageGuid }),
  );
  await page.close();
  return requests.filter(({ path }) => path.endsWith('/tracking/message/search')).length;
}

/** What a forward of 200 files asks about them, and how many links are requested at once. */
async function forwardManyFiles(bench: Bench): Promise<Row[]> {
  const { newPage, control } = bench;
  const files = Array.from({ length: 200 }, (_, index) => `Sheet ${index + 1}.pdf`);
  const { messageGuid } = await control('POST /messages', { from: guest, to: [professional], files });
  const page = await newPage();
  await signIn(page);
  // slow enough for the requests to overlap
  await control('POST /rules', { method: 'PUT', path: '/svc/acme/api/v1/messages/*', times: 1000, delay: 100 });
  const requests = await requestsOf(bench, () => goTo(page, `m/am/f/${bare(messageGuid)}/`));
  const links = requests.filter(({ path }) => path.endsWith('/link'));
  const atOnce = links.map(
    ({ startedAt }) => links.filter((one) => one.startedAt <= startedAt && startedAt < one.endedAt).length,
  );
  const progress = requests.filter(({ path }) => path.endsWith('/attachments/progress'));
  return [
    { name: 'Forward of 200 files: requests for their progress', value: progress.length, limit: 1 },
    { name: 'Forward of 200 files: links at once', value: links.length === 200 ? Math.max(...atOnce) : NaN, limit: 4 },
  ];
}

export const measure: Measurement = async (bench) => [
  ...(await openOneAfterAnother(bench)),
  { name: 'Tracking searches for one of 500 readers', value: await searchesForOneReader(bench), limit: 1 },
  ...(await forwardManyFiles(bench)),
];
