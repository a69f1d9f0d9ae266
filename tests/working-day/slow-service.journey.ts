// The messages of a day, written on two devices over a slow connection that loses answers. What the recipients get must
// be what the sender saw.
import type { Locator, Page } from 'playwright-core';
import { expect, it, vi } from 'vitest';
import { makePdf } from '../../portal/bytes/pdf.ts';
import {
  addRecipient,
  body,
  goTo,
  notice,
  press,
  recipients,
  screen,
  sendButton,
  subject,
  typeInBody,
  waitUntilClosed,
} from '../compose/steps.ts';
import { api, control, guest, professional, sessionToken, signedInPage } from '../support/journey.ts';
import { addFiles, chooseInMenu, tile } from '../upload/steps.ts';

interface Letter {
  subject: string;
  to: unknown[];
  /** The names of the files and documents, in the order of the alphabet. */
  files: string[];
  toSign: string[];
  /** Without a quoted thread. */
  text: string | undefined;
}

const theo = { emailAddress: 'theo@acme.example', firstName: 'Theo', lastName: 'Tintenfass' };
const textFile = (name: string) => ({ name, mimeType: 'text/plain', buffer: Buffer.from(`Text of ${name}`) });

/**
 * Half of the lost answers reach the page as a failure. For the others, the browser repeats the request by itself. Of the
 * files' announcements every third gets no answer, the one of Old.txt first. A file has failed after two in a row.
 */
async function slowDown(): Promise<void> {
  const slow = { path: '/svc/*', delay: 1000, answerDelay: 2000, seed: 3, times: 10_000 };
  const announcement = { ...slow, path: '/svc/acme/api/v1/attachments/precreate' };
  await control('POST /rules', [
    { ...announcement, after: 1, every: 3, cutAnswer: true },
    announcement,
    { ...slow, after: 9, every: 20, dropAnswer: true },
    { ...slow, after: 19, every: 20, cutAnswer: true },
    slow,
  ]);
}

async function shown(page: Page): Promise<Letter> {
  const names = (kind: string) =>
    page
      .locator(`#contentRegion .FileListItemView.${kind}:not(.unselected) .name`)
      .evaluateAll((all) => all.map((name) => name.getAttribute('title') ?? '').sort());
  return {
    subject: await subject(page).inputValue(),
    to: await recipients(page),
    files: await names('normal'),
    toSign: await names('esignature'),
    text: (await body(page).innerText()).split('\n')[0],
  };
}

/** The messages with this subject that the reader has received, with the files that are complete. */
async function received(reader: string, title: string): Promise<Letter[]> {
  const token = await sessionToken(reader);
  const { results } = await api('GET /messages/search?filter={types:[Inbox]}', undefined, token);
  const read = async ({ guid }: { guid: string }) => {
    const { to, attachments, body: html } = await api(`GET /messages/${guid}`, undefined, token);
    const names = (isToSign: boolean) =>
      attachments
        .filter((file: Record<string, unknown>) => file.eSignatureRequired === isToSign && file.status === 'Completed')
        .map(({ fileName }: Record<string, string>) => fileName)
        .sort();
    const addresses = to.map(({ email }: Record<string, string>) => email);
    const text = /<p>(.*?)<\/p>/.exec(html)?.[1];
    return { subject: title, to: addresses, files: names(false), toSign: names(true), text };
  };
  return Promise.all(results.filter((one: Letter) => one.subject === title).map(read));
}

/** Whether something is still to be saved. */
const objectsToUnload = (page: Page) =>
  page.evaluate(`!window.dispatchEvent(new Event('beforeunload', { cancelable: true }))`);

const okButton = (page: Page) => notice(page).getByRole('button', { name: 'OK', exact: true });

/** What has gone away meanwhile, as a question that was answered, needs no click. */
const clickIfThere = (button: Locator) => button.click({ timeout: 5000 }).catch(() => {});

/** Does something until it has worked: again after each notice that the service has not answered. */
async function insist(page: Page, act: () => Promise<unknown>, hasWorked: () => Promise<boolean>): Promise<void> {
  const look = async () => ((await okButton(page).isVisible()) && 'told') || ((await hasWorked()) && 'done');
  await act();
  let outcome: string | undefined = await vi.waitUntil(look, { timeout: 60_000 });
  while (outcome === 'told') {
    await clickIfThere(okButton(page));
    // the notice may have been about something else, such as a save in the background
    outcome = await vi.waitUntil(look, { timeout: 10_000 }).catch(() => undefined);
  }
  if (!outcome) await insist(page, act, hasWorked);
}

// These tell at once. While a notice is open, nothing else on the page can be found or pressed.

const isReady = (page: Page) => () => page.getByRole('button', { name: 'Send Secure', disabled: false }).isVisible();

const hasClosed = (page: Page) => async () => (await screen(page).count()) === 0;

/** Gives this answer as soon as the page asks for it. */
const hasClosedAfter = (page: Page, answer: string) => async () => {
  const button = page.getByRole('button', { name: answer, exact: true });
  if (await button.isVisible()) await clickIfThere(button);
  return hasClosed(page)();
};

async function start(page: Page, route = 'm/am/c/'): Promise<void> {
  await waitUntilClosed(page);
  // one that is slow to load goes on with that
  const open = async () => (await hasClosed(page)()) && goTo(page, route);
  await insist(page, open, isReady(page));
}

/** The list that the user comes to may lack the draft, since its answers get lost too. Returns the draft's route. */
async function leaveAndReopen(page: Page): Promise<string> {
  const guid: string = await page.evaluate(`new Promise((resolve) => App.vent.pub('get:compose:guid', resolve))`);
  await insist(page, () => goTo(page, 'm/d/'), hasClosedAfter(page, 'Save as draft'));
  const route = `m/d/c/${guid.replaceAll('-', '')}/`;
  await start(page, route);
  return route;
}

/** Returns what was on the screen. */
async function send(page: Page): Promise<Letter> {
  let letter: Letter | undefined;
  const pressSend = async () => {
    // one that is slow goes on
    if (!(await isReady(page)())) return;
    letter = await shown(page);
    await clickIfThere(sendButton(page));
  };
  await insist(page, pressSend, hasClosedAfter(page, 'Yes - Needs to Sign'));
  await waitUntilClosed(page);
  return letter!;
}

/**
 * The page never learns which file of the draft it has added if the answer to the announcement is lost. It may be one that
 * the user's other device is about to send, so it stays there empty. Only the user knows that there is no such device.
 */
async function deleteAgain(page: Page, name: string): Promise<void> {
  await tile(page, name).getByText('0% - FILE UPLOADING').waitFor();
  const isGone = async () => (await tile(page, name).count()) === 0;
  await insist(page, () => chooseInMenu(page, name, /Delete/i), isGone);
}

it('delivers what the sender sees, although answers come late or never', { timeout: 400_000 }, async () => {
  await control('POST /people', theo);
  const files = ['Offer.pdf', 'Plan.pdf', 'Prices.pdf'];
  const parent = { from: guest, to: [professional], subject: 'Clocks', body: '<p>Which ones?</p>', files };
  const { messageGuid } = await control('POST /messages', parent);
  const [page, other] = await Promise.all([signedInPage(), signedInPage()]);
  await slowDown();

  await start(page);
  await subject(page).fill('The lease');
  for (const address of [guest, theo.emailAddress]) await addRecipient(page, address);
  await typeInBody(page, 'Please sign the lease.');
  // one by one, since the service counts the announcements
  await addFiles(page, [textFile('Notes.txt')]);
  await addFiles(page, [textFile('Old.txt')]);
  const lease = { name: 'Lease.pdf', mimeType: 'application/pdf', buffer: await makePdf('Lease', ['One room']) };
  await addFiles(page, [lease], true);
  await chooseInMenu(page, 'Old.txt', /Delete/i);
  const route = await leaveAndReopen(page);
  await deleteAgain(page, 'Old.txt');
  await start(other, route);
  await typeInBody(other, ' It ends in May.');
  await insist(other, () => goTo(other, 'm/d/'), hasClosed(other));
  await vi.waitUntil(async () => !(await objectsToUnload(other)), { timeout: 60_000 });
  // still open here, without the words of the other device
  await subject(page).fill('The new lease');
  const message = await send(page);

  await start(page, `m/am/r/${messageGuid}/`);
  await typeInBody(page, 'The tall ones.');
  await addFiles(page, [textFile('Answer.txt')]);
  const reply = await send(page);

  await start(page, `m/am/f/${messageGuid}/`);
  await addRecipient(page, guest);
  await typeInBody(page, 'As promised.');
  await tile(page, 'Prices').getByRole('checkbox').uncheck();
  await start(other, await leaveAndReopen(page));
  // above the quoted thread, which is a part of the text now
  await body(other).locator('p').first().click();
  await other.keyboard.press('End');
  await other.keyboard.type(' Please compare.');
  const forward = await send(other);
  // without an answer, the page could only tell that it does not know
  await control('DELETE /rules');
  await sendButton(page).click();
  await notice(page).getByText('The draft is sent.').waitFor();
  await press(page, 'OK');
  await waitUntilClosed(page);

  expect([message, reply, forward]).toMatchObject([
    { files: ['Notes.txt'], toSign: ['Lease.pdf'], text: 'Please sign the lease. It ends in May.' },
    { files: ['Answer.txt'], text: 'The tall ones.' },
    { files: ['Offer.pdf', 'Plan.pdf'], text: 'As promised. Please compare.' },
  ]);
  expect(await received(theo.emailAddress, 'The new lease')).toEqual([message]);
  for (const letter of [message, reply, forward]) expect(await received(guest, letter.subject)).toEqual([letter]);
});
