/*
 * Adds files to a new message in a browser page and checks that they reach the service whole, or
 * that the user is told when they do not. Every test begins with `compose`, whose chunk size is
 * the basis of the counts and percentages below. Trouble is made in two places: rules given to
 * `control` change how the service answers, while `hold` stops requests in the browser until its
 * release function is called. Both must be in place before the requests they are meant for.
 * Results are read from the page and from the service's own log and storage.
 */
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { readFile } from 'node:fs/promises';
import { createServer, type IncomingHttpHeaders } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import type { Seen } from '../../portal/control.ts';
import { goTo } from '../compose/steps.ts';
import {
  api,
  axeViolations,
  control,
  guest,
  hold,
  origin,
  row,
  sessionToken,
  signedInPage,
} from '../support/journey.ts';
import {
  addFiles,
  chooseInMenu,
  nextEvent,
  publish,
  removeFile,
  sendToGuest,
  sha256,
  startMessage,
  tile,
  tokenOf,
} from './steps.ts';

const preCreatePath = '/svc/acme/api/v1/attachments/precreate';
const chunkPath = '/svc/acme/api/v1/upload/chunk/';
const slow = { timeout: 90_000 };

const randomFile = (name: string, size: number) => ({ name, mimeType: 'text/plain', buffer: randomBytes(size) });

/**
 * Matches by prefix, so `chunkPath` selects the chunks of all files, and a full path the posts of
 * one chunk. Repeated posts of a chunk count separately.
 */
const requests = async (path: string) =>
  (await control<Seen[]>('GET /requests')).filter((request) => request.path.startsWith(path));

/** The files of a draft as the service holds them, by name. */
async function filesOf(messageGuid: string) {
  const { attachments } = await api(`GET /messages/${messageGuid}`, undefined, await sessionToken());
  const files = await Promise.all(attachments.map(({ guid }: { guid: string }) => control(`GET /files/${guid}`)));
  // Keyed by name, so of two files with the same name only the later one would be left here.
  return Object.fromEntries(files.map((file) => [file.fileName, file]));
}

/** A signed-in page with a new message. Chunks have 1,000 bytes. */
async function compose() {
  await control('POST /uploads', { chunkSize: 1000 });
  const page = await signedInPage();
  return { page, messageGuid: await startMessage(page) };
}

const statusOf = (page: Page, name: string) => tile(page, name).getAttribute('data-status');
const waitUntilUploaded = (page: Page, name: string) => expect.poll(() => statusOf(page, name), slow).toBe('completed');
const alert = (page: Page) => page.locator('dialog[open]');
const failedText = (name: string) => `The file ${name} has failed to upload.`;

it('uploads three files, at most three chunks at a time, and the recipient gets the same bytes', async () => {
  const { page, messageGuid } = await compose();
  // Slow answers make the posts overlap. Without them, the limit of three could hold just by
  // chance.
  await control('POST /rules', { path: `${chunkPath}*`, delay: 700, times: 6 });
  const files = [randomFile('One.bin', 4500), randomFile('Empty.bin', 0), randomFile('Three.bin', 3000)];
  // invisible marks come with a name that was copied from elsewhere
  await addFiles(
    page,
    files.map((file) => ({ ...file, name: `\u2068${file.name}\u2069` })),
  );
  for (const { name } of files) await waitUntilUploaded(page, name);

  // The lookups below use the plain names, so the test also fails if the marks reach the service.
  const stored = await filesOf(messageGuid);
  for (const { name, buffer } of files) expect(stored[name].sha256).toBe(sha256(buffer));
  const posts = await requests(chunkPath);
  // The number in flight can only rise when a post starts, so looking at the starts finds the
  // peak. A post that ends at the very moment another one starts is not counted.
  const inFlightAt = (time: number) => posts.filter(({ startedAt, endedAt }) => startedAt <= time && time < endedAt);
  // Five chunks for 4,500 bytes, three for 3,000, and one for the empty file, which needs a post
  // too.
  expect(posts).toHaveLength(9);
  expect(Math.max(...posts.map(({ startedAt }) => inFlightAt(startedAt).length))).toBeLessThanOrEqual(3);

  await sendToGuest(page, 'Three files');
  const recipient = await signedInPage(guest);
  await row(recipient, 'Three files').click();
  const download = recipient.waitForEvent('download');
  await chooseInMenu(recipient, 'One.bin', /Download/i);
  await alert(recipient).getByRole('button', { name: 'Download' }).click();
  expect(sha256(await readFile(await (await download).path()))).toBe(stored['One.bin'].sha256);
});

it('delivers a file intact through lost posts, wrong statuses and an expired session', async () => {
  const { page, messageGuid } = await compose();
  // The index spaces these out at 0, 3, 6 and 9, so that the faults do not pile up on the same
  // posts.
  const faults = [{ drop: true, times: 2 }, { dropAnswer: true, times: 2 }, { status: 500 }, { status: 201 }];
  await control(
    'POST /rules',
    faults.map((fault, index) => ({ path: `${chunkPath}*`, after: 3 * index, ...fault })),
  );
  // Three held chunks take up all the places for posts in flight. The upload stands still halfway
  // through its 40 chunks, with posts that were made under the old session.
  const releaseMiddle = await hold(page, '**/upload/chunk/*/{21,22,23}');
  const reachedMiddle = page.waitForRequest('**/upload/chunk/*/21');
  const file = randomFile('Forty.bin', 40_000);
  await addFiles(page, [file]);
  await reachedMiddle;
  const firstToken = await tokenOf(page);
  const signIns = await requests('/svc/acme/api/v1/authenticate');
  await control('DELETE /sessions');
  releaseMiddle();
  await waitUntilUploaded(page, file.name);

  expect((await filesOf(messageGuid))[file.name].sha256).toBe(sha256(file.buffer));
  expect((await requests(chunkPath)).map(({ status }) => status)).toEqual(expect.arrayContaining([500, 201, 401]));
  expect(await tokenOf(page)).not.toBe(firstToken);
  // Several posts can be refused with a 401 at once, but they must share one new sign-in.
  expect(await requests('/svc/acme/api/v1/authenticate')).toHaveLength(signIns.length + 1);
  expect(await alert(page).count()).toBe(0);
});

it('goes on after the send, with a bar for the sender and progress for the recipient', async () => {
  const { page } = await compose();
  // Two of the four chunks get through, which is 50 percent. Releasing the third makes it 75.
  const releaseThird = await hold(page, '**/upload/chunk/*/3');
  const releaseLast = await hold(page, '**/upload/chunk/*/4');
  await addFiles(page, [randomFile('Slow.bin', 4000)]);
  await expect.poll(() => requests(chunkPath)).toHaveLength(2);
  await sendToGuest(page, 'On its way');

  const bar = page.locator('.popup-progress');
  const share = () => bar.getByRole('progressbar').getAttribute('aria-valuenow');
  await bar.getByText('Uploading 1 files').waitFor();
  await expect.poll(share).toBe('50');
  expect(await axeViolations(page)).toEqual([]);
  await goTo(page, 'f/a/');
  releaseThird();
  await expect.poll(share).toBe('75');
  expect(await bar.isVisible()).toBe(true);

  const questions: string[] = [];
  page.on('dialog', (dialog) => {
    questions.push(dialog.type());
    // Dismissing means staying on the page, so the upload outlives the attempted reload. A dialog
    // that has a listener must be answered, or the page hangs.
    void dialog.dismiss();
  });
  await page.evaluate(() => location.reload());
  await expect.poll(() => questions).toEqual(['beforeunload']);

  const recipient = await signedInPage(guest);
  await row(recipient, 'On its way').click();
  await tile(recipient, 'Slow.bin').getByText('75%').waitFor();
  releaseLast();
  await bar.waitFor({ state: 'hidden' });
  // With the upload over, a reload asks nothing, so the list keeps its single entry.
  await page.reload();
  expect(questions).toHaveLength(1);
  await waitUntilUploaded(recipient, 'Slow.bin');
});

it('posts nothing more of a file removed during its upload, or before its pre-create is answered', async () => {
  const { page, messageGuid } = await compose();
  await addFiles(page, [randomFile('Midway.bin', 400_000)]);
  await expect.poll(async () => (await requests(chunkPath)).length).toBeGreaterThan(1);
  await removeFile(page, 'Midway.bin');
  const postedAfterRemoval: string[] = [];
  // Listens only from here on, so posts that were under way before the removal do not count. The
  // one expected in the end is the only chunk of Kept.bin.
  page.on('request', (request) => request.url().includes(chunkPath) && postedAfterRemoval.push(request.url()));

  const releasePreCreate = await hold(page, `**${preCreatePath}`);
  await addFiles(page, [randomFile('Early.bin', 3000)]);
  await removeFile(page, 'Early.bin');
  // The page cannot delete Early.bin at the service before the pre-create is answered. The wait is
  // set up before the release, so that a quick answer is not missed.
  const deleted = page.waitForResponse((response) => response.request().method() === 'DELETE');
  releasePreCreate();
  await deleted;

  // Chunks are posted in the order of their files, so any of the removed files would come before this one.
  await addFiles(page, [randomFile('Kept.bin', 10)]);
  await waitUntilUploaded(page, 'Kept.bin');
  expect(postedAfterRemoval).toHaveLength(1);
  expect(Object.keys(await filesOf(messageGuid))).toEqual(['Kept.bin']);
});

it('gives an added and a moved document their type and the portal’s deadline', async () => {
  const { page, messageGuid } = await compose();
  const pdf = (name: string) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await addFiles(page, [pdf('Added.pdf')], true);
  await addFiles(page, [pdf('Moved.pdf')]);
  await waitUntilUploaded(page, 'Moved.pdf');
  await chooseInMenu(page, 'Moved.pdf', /Send for Signature/);

  const due = new Date();
  due.setDate(due.getDate() + 14);
  due.setHours(17, 0, 0);
  // This is 17:00 local time, written in UTC. The first 19 characters end with the seconds, which
  // leaves out the milliseconds that `setHours` has not reset.
  const document = { type: 'ESignature', deadline: expect.stringContaining(due.toISOString().slice(0, 19)) };
  await expect.poll(() => filesOf(messageGuid)).toMatchObject({ 'Added.pdf': document, 'Moved.pdf': document });
});

it('makes files of Base64 text and of an address', async () => {
  const { page, messageGuid } = await compose();
  const [mailed, stored] = [randomBytes(1500), randomBytes(2500)];
  await page.route('**/drive/scan', (route) => route.fulfill({ body: stored }));
  const mime = 'application/octet-stream';
  await publish(page, 'upload:base64:attachment', { name: 'Mailed.bin', mime, data: mailed.toString('base64') });
  await publish(page, 'upload:file:attachment', { name: 'Stored.bin', mime, file: `${origin()}/drive/scan` });
  await waitUntilUploaded(page, 'Mailed.bin');
  await waitUntilUploaded(page, 'Stored.bin');
  expect(await filesOf(messageGuid)).toMatchObject({
    'Mailed.bin': { sha256: sha256(mailed) },
    'Stored.bin': { sha256: sha256(stored) },
  });
});

it('posts to another origin with the session, the client’s name and version, and cookies', async () => {
  let headers: IncomingHttpHeaders = {};
  const server = createServer((request, response) => {
    // The custom headers make the browser send a preflight OPTIONS first. That one lacks their
    // values, so only the POST is kept.
    if (request.method === 'POST') headers = request.headers;
    response.writeHead(200, {
      'Access-Control-Allow-Origin': origin(),
      'Access-Control-Allow-Credentials': 'true',
      'Access-Control-Allow-Headers': request.headers['access-control-request-headers'] ?? '',
    });
    // The body has to be read, or `end` would not fire and the answer would stay open.
    request.resume().on('end', () => response.end());
  }).listen(0);
  onTestFinished(() => void server.close());
  // With `listen(0)` the system picks the port, which is known only once the server listens.
  await once(server, 'listening');

  const { page } = await compose();
  // Cookies are not bound to a port, so this one can go to the other server as well.
  await page.context().addCookies([{ name: 'node', value: '7', url: origin() }]);
  // Without a scheme, because the client forces any other absolute address to TLS on the default port.
  const uploadUri = `//localhost:${(server.address() as AddressInfo).port}/chunk`;
  const chunks = [{ chunkNumber: 1, byteStartIndex: 0, byteEndIndex: 10, bytesSize: 10, uploadUri }];
  const body = { attachmentPlaceholders: [{ attachmentGuid: 'a1', fileName: 'Far.bin', chunks }] };
  await control('POST /rules', { path: preCreatePath, body });
  // The first await subscribes and returns a function that waits for the event. Subscribing after
  // the file is added could come too late.
  const uploaded = await nextEvent(page, 'attachment:uploaded');
  await addFiles(page, [randomFile('Far.bin', 10)]);
  await uploaded();
  expect(headers).toMatchObject({
    'x-vp-session-token': await tokenOf(page),
    'x-vp-client-name': 'WebApp',
    'x-vp-client-version': expect.stringMatching(/^\d/),
    cookie: expect.stringContaining('node=7'),
  });
});

it('explains a file that the portal does not allow, and takes its tile away', async () => {
  const { page } = await compose();
  for (const [errorCode, words] of [
    ['1080', 'allowable size for this'],
    ['1081', 'allowable size 100MB for this'],
  ] as const) {
    await control('POST /rules', { path: preCreatePath, errorCode });
    await addFiles(page, [randomFile('Large.bin', 10)]);
    await alert(page).getByText(words).waitFor();
    await alert(page).getByRole('button', { name: 'Back to compose' }).click();
    // The next round looks for an open dialog again, so this one must be gone first.
    await alert(page).waitFor({ state: 'detached' });
    expect(await tile(page, 'Large.bin').count()).toBe(0);
  }
});

it('names a file whose pre-create fails, as plain text, and marks its tile', async () => {
  const { page } = await compose();
  for (const [name, fault] of [
    ['<img src=x onerror=alert(1)>.txt', { errorCode: '800', message: 'Not today.' }],
    ['Broken.txt', { status: 500, times: 2 }],
    ['Cut.txt', { drop: true, times: 9 }],
  ] as const) {
    await control('POST /rules', { path: preCreatePath, ...fault });
    await addFiles(page, [randomFile(name, 10)]);
    // The tags in the first name belong to the text that is looked for. It is found only if the
    // alert shows them as characters instead of building an element.
    await alert(page).getByText(failedText(name)).waitFor();
    await page.keyboard.press('Escape');
    await alert(page).waitFor({ state: 'detached' });
    expect(await tile(page, name).textContent()).toContain('FILE UPLOAD FAILED');
  }
});

it('gives up a chunk after 21 posts with one alert, while another file finishes', async () => {
  const { page } = await compose();
  await page.clock.install();
  // The path of the chunk is known only from its first post. Holding that post leaves time to set
  // a rule for this path alone, which spares Fine.bin.
  const releaseFirst = await hold(page, '**/upload/chunk/**');
  const firstPost = page.waitForRequest('**/upload/chunk/**');
  await addFiles(page, [randomFile('Doomed.bin', 10)]);
  const { pathname } = new URL((await firstPost).url());
  await control('POST /rules', { path: pathname, status: 500, times: 100 });
  releaseFirst();
  await addFiles(page, [randomFile('Fine.bin', 2000)]);
  await waitUntilUploaded(page, 'Fine.bin');

  // Each poll moves the page's clock on by three seconds, past a wait between posts, and then
  // reads the open dialogs. An empty list means another round, and a second alert would make the
  // comparison fail.
  const skipWait = () => page.clock.fastForward(3000).then(() => alert(page).allTextContents());
  await expect.poll(skipWait, slow).toEqual([expect.stringContaining(failedText('Doomed.bin'))]);
  // The first post and 20 repeats. The rule allows for 100 failures, so it cannot run out before
  // the page gives up.
  expect(await requests(pathname)).toHaveLength(21);
});
