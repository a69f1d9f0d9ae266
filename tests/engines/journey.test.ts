/*
 * Runs one long user journey in Firefox and again in WebKit, each time against a service of its
 * own. The messages are put in through the service's control interface, the user then works
 * through the browser, and results are checked on the page, in the service's records, or by
 * reading as the guest. The steps share one browser session and build on each other: the preview
 * leaves open the message whose lease is signed next, and signing out must come before going back.
 * The page's errors are collected throughout and compared at the end.
 */
import { createHash, randomBytes } from 'node:crypto';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { beforeAll, expect, inject, it, onTestFinished } from 'vitest';
import { type Service, startService } from '../support/service.ts';
import { guest, password, professional } from '../support/steps.ts';
import { type Driver, temporaryFolder } from './Driver.ts';
import { launchFirefox } from './firefox.ts';
import { inkOf } from './inPage.ts';
import { addErrorRecorder, pageErrors } from './pageErrors.ts';
import { arrowLeft, backspace, control, deletion, end, enter, shift, User } from './User.ts';
import { launchWebKit } from './webkit.ts';

/**
 * Locks the "Clocks" message. The user types it to open that message, and `readAsGuest` sends it
 * as a header.
 */
const pin = '2468';
const row = '#moduleListRegion .tile';
const firstPage = 'canvas.canvas-1';
const fileName = '.msg-attachments:not([inert]) .attachment .name';

// Runs once for both browsers. It edits `index.html` in place, so a second run would insert a
// second script tag.
beforeAll(() => addErrorRecorder(inject('outDir')));

it.for([
  ['Firefox', launchFirefox],
  ['WebKit', launchWebKit],
] as const)('reads, replies, previews, signs and gets a live update in %s', async ([engine, launch]) => {
  const service = await startService(inject('outDir'));
  onTestFinished(service.stop);
  const { leaseGuid } = await deliverMessages(service);
  const driver = await launch();
  const user = new User(driver, engine);

  // The page's errors and the screenshot are taken here because the browser still runs. Each has
  // its own `catch`, so that a broken driver cannot replace the failure that is thrown again.
  try {
    await driver.open(`${service.origin}/acme/`);
    await signIn(user);
    await unlockMessage(user);
    await replyWithFile(user, service);
    await previewPdf(user);
    await signDocument(user, service, leaseGuid);
    await seeLiveUpdate(user, service);
    await signOut(user);
    await goBack(user, driver);
  } catch (failure) {
    console.error('Errors in the page:', await pageErrors(driver).catch(String));
    await user.screenshot('failure').catch(console.error);
    throw failure;
  }
  // Must stay last, since it throws an error in the page on purpose.
  await expectNoErrors(driver);
});

async function deliverMessages({ control }: Service) {
  const message = { from: guest, to: [professional], body: '<p>All of them tick</p>' };
  await control('POST /messages', { ...message, subject: 'Clocks', fyeoType: 'UniquePassword', password: pin });

  // The box is in the lower half of the page, which is otherwise blank.
  const placeholders = [{ type: 'Signature', page: 1, xPosition: 72, yPosition: 340 }];
  const lease = {
    name: 'Lease.pdf',
    type: 'ESignature',
    signers: [{ emailAddress: professional, order: 1, placeholders }],
  };
  // The lease comes first in `files`, so its identifier is `attachmentGuids[0]`.
  const fences = await control('POST /messages', { ...message, subject: 'Fences', files: [lease, 'Prices.pdf'] });
  return { leaseGuid: fences.attachmentGuids[0] };
}

/**
 * Logs in anew for each call and reads through the service's interface, without the browser. The
 * header with the PIN goes along for the signatures too, although "Fences" has no password.
 */
async function readAsGuest({ api, origin }: Service, path: string) {
  const { sessionToken } = await api('POST /login', { username: guest, password });
  const headers = { 'x-vp-session-token': sessionToken, 'x-vp-password': btoa(pin) };
  return (await fetch(`${origin}/svc/acme/api/v1/${path}`, { headers })).json();
}

async function signIn(user: User): Promise<void> {
  await user.fill('#penLogin_user', professional + enter);
  await user.fill('#penLogin_password', password + enter);
  await user.see(row, 'Clocks');
}

async function unlockMessage(user: User): Promise<void> {
  await user.click(`${row} a`, 'Clocks');
  await user.fill('#contentRegion input[type=password]', pin + enter);
  // The part before ">>>" takes in every element of the region, because the message is in the
  // shadow root of one of them. Elements without a shadow root contribute nothing.
  await user.see('#contentRegion * >>> p', 'All of them tick');
  await user.screenshot('main-page');
}

async function replyWithFile(user: User, service: Service): Promise<void> {
  const bytes = randomBytes(1_500_000); // two chunks
  const path = join(await temporaryFolder(), 'Keys.zip');
  await writeFile(path, bytes);

  await user.click('#contentRegion button', 'Reply');
  await user.see('.acBubble', 'Gustav');
  await user.fill('#editor', 'Call them');
  // Leaves a table in the editor. Control+A and the backspace below remove it together with "Call
  // them", so neither is in the expected reply.
  await deleteBehindCell(user);
  await user.type('a', control);
  await user.type(`${backspace}Wind them `);
  await user.press('Bold');
  await user.type('weekly');
  // "weekly" has six letters, so six steps to the left with Shift select exactly that word for the
  // link.
  await user.type(arrowLeft.repeat(6), shift);
  await user.press('Link');
  // Enter confirms the address. The full stop then has to land behind the link, as the pattern
  // below demands.
  await user.type(`acme.example${enter}.`);
  // With Shift, Enter makes a line break and not a new paragraph, so the reply stays within one
  // `<p>`.
  await user.type(enter, shift);
  await user.type('Thanks');
  await user.click('.DOZ-tl-module-compose-attachment .add-files');
  await user.chooseFile('#sheet-file-chooser', path);
  await user.see('#contentRegion .FileListItemView', 'Keys');
  // Typed without clicking into the text again: the cursor must still be behind "Thanks" after the
  // file was added.
  await user.type(', Petra');
  await user.screenshot('compose');
  await user.press('Send Secure');
  await user.waitUntilGone('.DOZ-Compose');

  const requests = await service.control<Array<{ path: string; body: { messageGuid: string } }>>('GET /requests');
  // The identifier of the reply comes from the recorded request that sent it.
  const sent = requests.find((request) => request.path.endsWith('/send'));
  const reply = await readAsGuest(service, `messages/${sent?.body.messageGuid}`);
  // Leaves room for differences between the browsers' editors: a plain or a non-breaking space,
  // and `<br>` with or without a slash.
  expect(reply.body).toMatch(/^<p>Wind them(\s|&nbsp;)<b><a [^>]+>weekly<\/a>\.<br\s?\/?>Thanks, Petra<\/b><\/p>/);
  // Comparing hashes shows that the chunks were put together completely and in order.
  await expect
    .poll(() => service.control(`GET /files/${reply.attachments[0].guid}`))
    .toMatchObject({ sha256: createHash('sha256').update(bytes).digest('hex') });
}

/** Pastes a table, and deletes in a cell: the words before the cursor and the other cell must stay. */
async function deleteBehindCell(user: User): Promise<void> {
  await user.read(offerTable, 'body');
  // Control+C fires the copy event that `offerTable` waits for, and Control+V pastes the table it
  // supplied.
  await user.type('cv', control);
  await user.click('#editor td', 'Boat');
  // At the end of "Boat", three deletions must not reach into the next cell. The "s" is typed and
  // removed again, which leaves "Boat" and "900", read together as "Boat900".
  await user.type(`${end + deletion.repeat(3)}s${backspace}`);
  const words = () => user.read(({ textContent }) => textContent, '#editor tr');
  expect(await words()).toBe('Boat900');
  // After switching to bold, one backspace must take only the "t", which gives "Boa900".
  await user.type('b', control);
  await user.type(backspace);
  expect(await words()).toBe('Boa900');
}

/** Runs in the page. The next copy takes a table. */
function offerTable(): boolean {
  // Without `preventDefault` the browser would copy the selection instead of this table. Stopping
  // the event keeps later listeners from replacing the data.
  const put = (event: ClipboardEvent) => {
    event.clipboardData!.setData('text/html', '<table><tr><td>Boat</td><td>900</td></tr></table>');
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  addEventListener('copy', put, { capture: true, once: true });
  return true;
}

async function previewPdf(user: User): Promise<void> {
  await user.click(`${row} a`, 'Fences');
  await user.click(fileName, 'Prices');
  // The canvas may be painted after it appears, so the dark pixels in its upper half are counted
  // until there are more than 100.
  await expect.poll(() => user.read(inkOf, firstPage).then(({ top }) => top)).toBeGreaterThan(100);
  await user.screenshot('preview');
  await closePreview(user);
}

async function closePreview(user: User): Promise<void> {
  await user.click('#close-preview-button');
  await user.waitUntilGone('.attachment-preview-view');
}

/**
 * Expects "Fences" to be open, as `previewPdf` leaves it.
 */
async function signDocument(user: User, service: Service, guid: string): Promise<void> {
  await user.click(fileName, 'Lease');
  await user.click('.esignaturePlaceholder input');
  await user.press('Complete signing');
  await user.fill('#requireSign', 'Petra Probe');
  await user.screenshot('signing');
  await user.click('#esignButton');
  await user.see('button', 'Yes, sign with this signature');
  await user.screenshot('signature');
  await user.press('Yes, sign with this signature');
  await user.press('Yes, view this document');
  const { signatures } = await readAsGuest(service, `attachments/${guid}/signatures`);
  expect(signatures).toMatchObject([{ signedDate: expect.any(String) }]);

  // The lower half is blank but for the box, so more than 20 dark pixels there come from the
  // signature.
  await expect.poll(() => user.read(inkOf, firstPage).then(({ bottom }) => bottom)).toBeGreaterThan(20);
  await closePreview(user);
}

async function seeLiveUpdate(user: User, { control }: Service): Promise<void> {
  // The message is sent only once the service counts one open socket, so that there is a
  // connection to carry the update.
  await expect.poll(() => control('GET /channel')).toContainEqual(expect.objectContaining({ sockets: 1 }));
  await control('POST /messages', { from: guest, to: [professional], subject: 'Sundials' });
  await user.see(row, 'Sundials');
}

async function signOut(user: User): Promise<void> {
  // Has to be registered before the logout, on the page that the browser may later restore.
  await user.read(rememberRestoredText, 'body');
  await user.click('#toggleUserProfileButton');
  await user.press('Logout');
  await user.see('#penLogin_user');
}

/** Runs in the page. Notes what it shows if the browser restores it from its back/forward cache. */
function rememberRestoredText(): boolean {
  addEventListener('pageshow', ({ persisted }) => {
    if (persisted) sessionStorage.setItem('restored', document.body.textContent ?? '');
  });
  return true;
}

/** The journeys' Chromium has its back/forward cache switched off, so that only Firefox can show what is left there. */
async function goBack(user: User, driver: Driver): Promise<void> {
  // The sign-in form is already showing after `signOut`, so waiting for it alone would prove
  // nothing. The hash shows first that the browser really went back.
  await driver.back();
  await expect.poll(() => driver.evaluate('location.hash')).toContain('#m/');
  await user.see('#penLogin_user');
  expect(await driver.evaluate(`sessionStorage.getItem('restored') ?? ''`)).toBe('');
}

/** Throws one error on purpose, which proves that errors are recorded. */
async function expectNoErrors(driver: Driver): Promise<void> {
  // The timer lets the error go uncaught in the page instead of failing `evaluate`. Once it has
  // been recorded, the list must hold it alone: any earlier error would be a further entry.
  await driver.evaluate(`String(setTimeout(() => { throw new Error('End of the journey'); }))`);
  const lastError = expect.stringContaining('End of the journey');
  await expect.poll(() => pageErrors(driver)).toContainEqual(lastError);
  expect(await pageErrors(driver)).toEqual([lastError]);
}
