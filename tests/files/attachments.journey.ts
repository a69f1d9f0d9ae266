/*
 * Opens delivered messages in the portal and downloads their files singly, as a zip or through the
 * legacy page. A test first puts a message on the server with `deliver`, then `openMessage` opens
 * it by mouse, touch or keyboard, and `activate` presses things in that same way. A download takes
 * two steps throughout: a choice in a file's menu or "Download all", and then a click on the
 * offered link, which `confirmDownload` makes and whose file it reads. The recorded requests show
 * which path the page took.
 */
import { readFile } from 'node:fs/promises';
import type { Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { axeViolations, control, guest, professional, resumeSession, row, sizes } from '../support/journey.ts';
import { activate, everyWay, newPageBy, type Way } from '../support/ways.ts';

/**
 * The given fields come last and override the defaults, so a test may change the subject or the
 * recipients.
 */
const deliver = (message: object) =>
  control('POST /messages', { from: guest, to: [professional], subject: 'Clock papers', ...message });

const textFiles = (...names: string[]) => names.map((name) => ({ name, text: `Content of ${name}` }));
const fiveFiles = textFiles('One.txt', 'Two.txt', 'Three.txt', 'Four.txt', 'Five.txt');
const contract = { name: 'Contract.docx', type: 'ESignature', text: 'One clock' };

const list = (page: Page) => page.locator('.msg-attachments:not([inert])');
/**
 * Tiles that are collapsed do not count, as only visible ones match. Without a text all visible
 * tiles are meant.
 */
const tiles = (page: Page, text?: string) => list(page).locator('.attachment:visible', { hasText: text });
const dialog = (page: Page) => page.getByRole('alertdialog');

/**
 * Needs a delivered message, because it opens the first row with the default subject and waits
 * until one of its files is shown.
 */
async function openMessage(way: Way = 'mouse', size?: typeof sizes.desktop): Promise<Page> {
  const page = await newPageBy(way, size);
  await resumeSession(page);
  await activate(row(page, 'Clock papers').first().getByRole('link').first());
  await tiles(page).first().waitFor();
  return page;
}

async function choose(page: Page, fileName: string, option: string): Promise<void> {
  await activate(tiles(page, fileName).getByRole('button', { name: 'Actions' }));
  // "Download" is also the beginning of "Download Original", so the whole name has to match.
  await activate(tiles(page, fileName).getByRole('button', { name: option, exact: true }));
}

async function confirmDownload(page: Page) {
  // Listening starts before the click, or a download that begins at once could be missed.
  const started = page.waitForEvent('download');
  await activate(page.getByRole('button', { name: 'Click here to download' }));
  const download = await started;
  // Latin-1 turns each byte into one character, so binary content such as a zip can be searched
  // for text as well.
  return { name: download.suggestedFilename(), content: await readFile(await download.path(), 'latin1') };
}

async function requestPaths(part: string): Promise<string[]> {
  const requests = await control<Array<{ path: string }>>('GET /requests');
  return requests.map(({ path }) => path).filter((path) => path.includes(part));
}

const requestCount = async (part: string) => (await requestPaths(part)).length;

it.each([
  ['mouse', 'desktop'],
  ['mouse', 'tablet'],
  ['touch', 'phone'],
  ['keyboard', 'desktop'],
] as const)('lists, expands and downloads the files of a message and its thread by %s on a %s', async (way, size) => {
  const first = await deliver({ subject: 'Earlier', files: [...textFiles('Earlier.txt'), contract] });
  // Replies to the first message, so one thread holds the five files here and the two of the
  // earlier message.
  await deliver({ files: fiveFiles, parentGuid: first.messageGuid, action: 'reply' });
  const page = await openMessage(way, sizes[size]);
  // Three of the five files are shown until the list is expanded.
  expect(await tiles(page).count()).toBe(3);
  await activate(list(page).getByRole('button', { name: 'Show all 5 attachments' }));
  expect(await tiles(page).count()).toBe(5);
  // The lists of files and documents are cached in the background, at a time of their own.
  expect((await requestPaths('/attachments/')).filter((path) => !path.endsWith('/search'))).toEqual([]);

  await choose(page, 'Four.txt', 'Download');
  expect(await confirmDownload(page)).toEqual({ name: 'Four.txt', content: expect.stringContaining('of Four.txt') });

  await activate(list(page).getByRole('button', { name: 'View all' }));
  await activate(list(page).getByRole('button', { name: 'Close' }));
  // Opened a second time, as the list of the thread has to work again after it was closed.
  await activate(list(page).getByRole('button', { name: 'View all' }));
  // Only files of the earlier message appear here, and the document is named without its
  // extension.
  expect(await list(page).locator('.additional-asset .name').allInnerTexts()).toEqual(['Earlier.txt', 'Contract']);
  await activate(tiles(page, 'Contract').getByRole('button', { name: 'Actions' }));
  expect(await axeViolations(page)).toEqual([]);
});

it('downloads a file with the keyboard alone', async () => {
  await deliver({ files: textFiles('One.dat') });
  const page = await openMessage();
  const button = tiles(page).getByRole('button', { name: 'Actions' });
  await button.focus();
  // Enter opens the menu, Tab moves into it and Escape closes it. The check below also asks for
  // the focus to be back on the button, as the locator matches only the focused element.
  for (const key of ['Enter', 'Tab', 'Escape']) await page.keyboard.press(key);
  expect(await button.and(page.locator(':focus')).getAttribute('aria-expanded')).toBe('false');
  for (const key of ['Enter', 'Tab', 'Enter']) await page.keyboard.press(key);
  const started = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Click here to download' }).press('Enter');
  expect((await started).suggestedFilename()).toBe('One.dat');
});

it.each(everyWay)('downloads all files as a zip once the service has built it, by %s', async (way) => {
  await deliver({ files: fiveFiles });
  // The zip is not ready at the first request, so the page has to ask again before it offers the
  // download.
  await control('POST /zips', { polls: 1 });
  const page = await openMessage(way);
  await activate(list(page).getByRole('button', { name: 'Download all' }));
  const { content } = await confirmDownload(page);
  // File names stand uncompressed in a zip, so they can be found in its raw content.
  for (const { name } of fiveFiles) expect(content).toContain(name);
  // two until the zip is ready, and one that renews an expired session before the download
  expect(await requestCount('/details')).toBe(3);
});

it('explains that files of one name cannot be zipped, and shows a name as text', async () => {
  const name = '<img src=x onerror=alert(1)>.exe';
  await deliver({ files: textFiles(name, 'Same.txt', 'Same.txt') });
  const page = await openMessage();
  // Equal only if the name is shown as text; as markup it would become an image, with no such text
  // to read.
  expect(await tiles(page).locator('.name').first().innerText()).toBe(name);
  await activate(list(page).getByRole('button', { name: 'Download all' }));
  await dialog(page).getByText('Duplicate File Names').waitFor();
});

it.each(everyWay)('asks before a document is downloaded unsigned, but not before its original, by %s', async (way) => {
  await deliver({ files: [contract] });
  const page = await openMessage(way);
  await choose(page, 'Contract', 'Download');
  await activate(dialog(page).getByRole('button', { name: 'Download without signing' }));
  expect((await confirmDownload(page)).name).toBe('Contract.pdf');
  // No question is answered here: the original is offered directly, and with its own extension
  // instead of ".pdf".
  await choose(page, 'Contract', 'Download Original');
  expect((await confirmDownload(page)).name).toBe('Contract.docx');
});

it.each(everyWay)('asks before a document is downloaded that others have still to sign, by %s', async (way) => {
  // The user only gets a copy and another person is to sign, which calls for a different question
  // than an unsigned document of one's own.
  await deliver({ to: ['wanda@acme.example'], cc: [professional], files: [contract] });
  const page = await openMessage(way);
  await control('POST /rules', {
    path: '/svc/acme/api/v1/attachments/*',
    body: { trackingSummary: { totalEsigned: 0, totalESignaturesRequired: 1 } },
  });
  await choose(page, 'Contract', 'Download');
  await dialog(page).getByText('has not been fully signed yet').waitFor();
  await activate(dialog(page).getByRole('button', { name: 'Download' }));
  expect((await confirmDownload(page)).name).toBe('Contract.pdf');
});

it('offers two downloads only after the password that is being typed for a third, and forgets none', async () => {
  await deliver({ files: textFiles('One.txt', 'Two.txt', 'Locked.txt') });
  const page = await openMessage();
  const requests: Route[] = [];
  // Holds the first three requests for a token, so the test decides when each is answered. Later
  // ones pass, among them the one that repeats the locked file with its password.
  await page.route('**/downloadtoken', (route) => (requests.length < 3 ? void requests.push(route) : route.continue()));
  for (const name of ['Locked.txt', 'One.txt', 'Two.txt']) await choose(page, name, 'Download');
  await expect.poll(() => requests.length).toBe(3);
  const [locked, ...others] = requests;
  // Refusing the first request opens the password box while the other two are still unanswered.
  await locked!.fulfill({ status: 400, json: { responseStatus: { errorCode: '38', message: 'Locked.' } } });
  await dialog(page).locator('#popup-fyeo-pass').fill('any');
  // Waiting for the answers is set up before the requests go on. Both answers thus arrive while
  // the password is filled in but not submitted, the moment at which an offer could push the box
  // aside.
  const answers = others.map((route) => page.waitForResponse((response) => response.request() === route.request()));
  await Promise.all([...others.map((route) => route.continue()), ...answers]);
  await page.keyboard.press('Enter');
  const names = [];
  // Three downloads have to be offered one after another. Their order is left open, hence the
  // sorted comparison.
  for (const _ of requests) names.push((await confirmDownload(page)).name);
  expect(names.sort()).toEqual(['Locked.txt', 'One.txt', 'Two.txt']);
});

it('asks again for the PIN of a locked file after a wrong one, and remembers the right one', async () => {
  await control('POST /settings', { service: { allowDownloadOnFYEO: { enabled: true } } });
  await deliver({ fyeoType: 'UniquePassword', password: '2468', files: textFiles('Secret.txt') });
  const page = await openMessage();
  const downloadWith = async (pin: string) => {
    await choose(page, 'Secret.txt', 'Download');
    await dialog(page).locator('#popup-fyeo-pass').fill(pin);
    await page.keyboard.press('Enter');
  };
  await downloadWith('1111');
  await dialog(page).getByText('The password you have entered is incorrect.').waitFor();
  // The notice about the wrong PIN has to be closed before the file can be chosen again.
  await activate(dialog(page).getByRole('button', { name: 'OK' }));
  await downloadWith('2468');
  expect((await confirmDownload(page)).name).toBe('Secret.txt');
  // No PIN is entered this time, so the download is offered only if the right one was remembered.
  await choose(page, 'Secret.txt', 'Download');
  expect((await confirmDownload(page)).name).toBe('Secret.txt');
});

it.each(everyWay)('takes the legacy download page on an old server, by %s', async (way) => {
  await control('POST /settings', { build: '5.30.9' });
  await deliver({ files: textFiles('One.txt') });
  const page = await openMessage(way);
  await choose(page, 'One.txt', 'Download');
  // Once the legacy page has been requested, the choice of path is made, and the next line can
  // check that no token was asked for.
  await expect.poll(() => requestCount('/acme/services/downloads/attachments.aspx')).toBe(1);
  expect(await requestCount('downloadtoken')).toBe(0);
});
