// Attachment lists: the cost of a progress event, of opening a message with files, and of a large download.
import type { Page } from 'playwright-core';
import {
  type Bench,
  elapsedTime,
  guest,
  type Measurement,
  mainThreadTime,
  medians,
  password,
  professional,
  type Row,
  row,
  signIn,
  transfer,
} from './support/bench.ts';

/**
 * Bytes, so 500 MB in decimal units. The row names in measureDownload spell the size out and have
 * to change together with it.
 */
const largeSize = 500_000_000;

/**
 * Shows the same kind of progress change in two ways on one built page, and returns the event as
 * the value and the change by hand as its baseline.
 */
async function measureProgress({ newPage, buildPage }: Bench): Promise<Row[]> {
  const page = await newPage({ reducedMotion: 'reduce' });
  await page.goto(await buildPage('attachments'));
  const time = (way: 'event' | 'byHand', percent: number) =>
    mainThreadTime(page, () =>
      page.evaluate(({ way, percent }) => window.showProgress(way, percent), { way, percent }),
    );
  // The two ways take turns within a round and get different percentages, so that each call has
  // something to change: round 0 shows 2 and then 4, round 1 shows 6 and then 8. The awaits in the
  // object run in order, so the two timings do not overlap.
  const { event, byHand } = await medians(
    async (round) => ({ event: await time('event', 4 * round + 2), byHand: await time('byHand', 4 * round + 4) }),
    21,
  );
  await page.close();
  return [{ name: '200 tiles, one progress event', unit: 'ms', value: event, baseline: byHand, ratioLimit: 3 }];
}

/**
 * Waits for a message that both has the subject and is no longer busy. The subject matters when
 * another message is already open, since that one could satisfy the busy check alone.
 */
async function openMessage(page: Page, subject: string): Promise<void> {
  await row(page, subject).getByRole('link').first().click();
  await page.locator('.DOZ-Message[aria-busy=false]', { hasText: subject }).waitFor();
}

/** Sends the professional a message with one large file. */
async function sendLargeFile({ api, origin }: Bench): Promise<void> {
  const { sessionToken } = await api('POST /login', { username: professional, password });
  // The message comes first because its guid ties the placeholder to it. The upload follows, then
  // the save and the send.
  const { messageGuid } = await api('POST /messages', { actionCode: 'new' }, sessionToken);
  const wanted = { messageGuid, attachmentPlaceholders: [{ fileName: 'Large.dat', totalBytesLength: largeSize }] };
  const { attachmentPlaceholders } = await api('POST /attachments/precreate', wanted, sessionToken);
  const [{ attachmentGuid, chunks }] = attachmentPlaceholders;
  for (const { chunkNumber, byteStartIndex, byteEndIndex, uploadUri } of chunks) {
    const body = new FormData();
    // The end index is taken as exclusive: a chunk from 1,000 to 3,000 carries 2,000 bytes. Chunks
    // go up one after another, each with its own buffer.
    body.set('upload', new Blob([new Uint8Array(byteEndIndex - byteStartIndex)]));
    body.set('attachmentGuid', attachmentGuid);
    body.set('chunkNumber', chunkNumber);
    await fetch(new URL(uploadUri, origin), { method: 'POST', body, headers: { 'X-vp-session-token': sessionToken } });
  }
  await api(`PUT /messages/${messageGuid}/save`, { to: [professional], subject: 'One large file' }, sessionToken);
  await api(`PUT /messages/${messageGuid}/send`, { password: '' }, sessionToken);
}

async function timeDownload(page: Page, start: () => Promise<unknown>): Promise<{ time: number; address: string }> {
  // Listens before the start, or a quick download could begin unnoticed. The time runs until
  // path() resolves, which is when the file is complete and not when the download begins.
  const started = page.waitForEvent('download');
  const time = await elapsedTime(() => start().then(async () => (await started).path()));
  const download = await started;
  // Removes the file, so that the six downloads of measureDownload do not pile up on the disk.
  await download.delete();
  return { time, address: download.url() };
}

/**
 * Needs the message with the large file open. Each round downloads once through the page's button
 * and once through a bare link to the same address, which serves as the baseline.
 */
async function measureDownload(page: Page): Promise<Row[]> {
  const session = await page.context().newCDPSession(page);
  const heap = async () => (await session.send('Runtime.getHeapUsage')).usedSize / 1e6;
  const heapBefore = await heap();
  const confirmed: number[] = [];
  const bare: number[] = [];
  for (let round = 0; round < 3; round++) {
    await page.locator('.msg-attachments .name').click();
    const button = page.getByRole('button', { name: 'Click here to download' });
    await button.waitFor();
    // A dispatched click skips the checks that Playwright makes before a real one, so they do not
    // count in the time.
    const { time, address } = await timeDownload(page, () => button.dispatchEvent('click'));
    confirmed.push(time);
    // Runs in the browser, where variables of this module do not exist, so the address comes in as
    // an argument.
    const followLink = (href: string) => Object.assign(document.createElement('a'), { href, download: '' }).click();
    bare.push((await timeDownload(page, () => page.evaluate(followLink, address))).time);
  }
  // The fastest of three rounds counts, because disturbances only make a download slower: 900, 700
  // and 800 ms give 700.
  const [value, baseline] = [Math.min(...confirmed), Math.min(...bare)];
  return [
    { name: 'Download of 500 MB', unit: 'ms', value, baseline, ratioLimit: 1.2 },
    { name: 'Download of 500 MB, growth of the heap', unit: 'MB', value: (await heap()) - heapBefore, limit: 5 },
  ];
}

export const measure: Measurement = async (bench) => {
  const progress = await measureProgress(bench);
  const files = ['a.pdf', 'b.pdf', 'c.png', 'd.docx', 'e.txt'];
  await bench.control('POST /messages', { from: guest, to: [professional], subject: 'Five files', files });
  await sendLargeFile(bench);

  const page = await bench.newPage();
  await signIn(page);
  const { urls } = await transfer(page, () => openMessage(page, 'Five files'));
  // Searches are left out: /api/v1/attachments/search does not count, but any other path below
  // /attachments/ does.
  const fileRequests = urls.filter((url) => /\/api\/v1\/attachments\/(?!search)/.test(url)).length;
  // Leaves this message open for measureDownload, which runs later, in the returned array.
  await openMessage(page, 'One large file');
  return [
    ...progress,
    { name: 'Message with five files, requests for them', value: fileRequests, limit: 0 },
    ...(await measureDownload(page)),
  ];
};
