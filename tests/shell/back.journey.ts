import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { goTo, notice, press, typeInBody, waitUntilClosed } from '../compose/steps.ts';
import { resumeMailbox } from '../mailbox/resumeMailbox.ts';
import {
  control,
  guest,
  inTrash,
  newPage,
  openInFrame,
  professional,
  resumeSession,
  row,
  signedInPage,
  sizes,
  submitSignIn,
} from '../support/journey.ts';

/** Returns the guid of the file. */
async function deliverProtected(file: object): Promise<string> {
  const message = { from: guest, to: [professional], fyeoType: 'UniquePassword', password: '2468', files: [file] };
  return (await control('POST /messages', message)).attachmentGuids[0];
}

async function answerRecalled(): Promise<string> {
  const recalled = await control('POST /messages', { from: guest, to: [professional], recall: true });
  const answer = { from: professional, to: [guest], isDraft: true, parentGuid: recalled.messageGuid, action: 'reply' };
  return `m/d/c/${(await control('POST /messages', answer)).messageGuid}/`;
}

const cancel = (page: Page) => notice(page).getByRole('button', { name: 'Cancel' }).click();
const ok = (page: Page) => notice(page).getByRole('button', { name: 'OK' }).click();

it.each<[string, () => Promise<string>, (page: Page) => Promise<void>]>([
  ['a file whose PIN was not entered', async () => `f/a/v/${await deliverProtected({ name: 'Offer.pdf' })}/`, cancel],
  [
    'a document whose PIN was not entered',
    async () => `d/a/v/${await deliverProtected({ name: 'Lease.pdf', type: 'ESignature' })}/`,
    cancel,
  ],
  ['a draft that answers a recalled message', answerRecalled, cancel],
  ['a draft of the mailbox that is gone', async () => 'o/drafts/c/gone/', cancel],
  ['a campaign that is gone', async () => `c/_/v/${'1'.repeat(32)}/`, ok],
])('leads Back past %s', async (_, address, leave) => {
  const route = await address();
  const page = await newPage();
  if (route.startsWith('o')) await resumeMailbox(page, 'outlook');
  else await resumeSession(page);
  await goTo(page, 's/_/');
  await row(page, 'Language').waitFor();
  await goTo(page, route);
  await notice(page).waitFor();
  await leave(page);
  await expect.poll(() => page.url()).not.toContain(route);
  await page.goBack();
  await row(page, 'Language').waitFor();
  expect(await notice(page).count()).toBe(0);
});

it('leads Back past a message that was opened by a link, after it was answered', async () => {
  const { messageGuid } = await control('POST /messages', { from: guest, to: [professional], subject: 'Towers' });
  const page = await newPage();
  await resumeSession(page);
  await goTo(page, 's/_/');
  await row(page, 'Language').waitFor();
  await goTo(page, `m/_/v/${messageGuid.replaceAll('-', '')}/`);
  await press(page, 'Reply');
  await typeInBody(page, 'Agreed.');
  await press(page, 'Send Secure');
  await waitUntilClosed(page);
  await page.getByRole('button', { name: 'Reply', exact: true }).waitFor();
  await page.goBack();
  await row(page, 'Language').waitFor();
});

const tick = (page: Page) => row(page, 'Towers').getByRole('checkbox').check({ force: true });

it.each<[string, open: (page: Page) => Promise<void>, shown: string, close: string]>([
  ['the menu', (page) => press(page, 'Menu'), 'Logout', 'Menu'],
  ['the labels', (page) => press(page, 'Label'), 'Create Label', 'Label'],
  ['the folders', (page) => press(page, 'Secure Messages Verified Inbox'), 'Sent', 'Secure Messages Verified Inbox'],
  ['the menu for ticked messages', tick, 'New Folder/Label', 'Cancel'],
])('closes %s with Back on a phone, and leaves the page only with the next step', async (_, open, shown, close) => {
  await control('POST /messages', { from: guest, to: [professional], subject: 'Towers' });
  const page = await newPage(sizes.phone);
  await resumeSession(page, professional, '/acme/#s/_/');
  await row(page, 'Language').waitFor();
  await goTo(page, 'm/');
  await row(page, 'Towers').waitFor();
  const content = page.getByRole('button', { name: shown }).or(page.getByRole('link', { name: shown }));
  for (const leave of [() => press(page, close), () => page.goBack()]) {
    await open(page);
    await content.waitFor();
    await leave();
    await content.waitFor({ state: 'hidden' });
    await row(page, 'Towers').waitFor();
  }
  await page.goBack();
  await row(page, 'Language').waitFor();
});

it('closes a row’s menu with Back on a phone, and leaves no step behind when an entry is chosen', async () => {
  await control('POST /messages', { from: guest, to: [professional], subject: 'Towers' });
  const page = await newPage(sizes.phone);
  await resumeSession(page, professional, '/acme/#s/_/');
  await row(page, 'Language').waitFor();
  await goTo(page, 'm/am/');
  const menu = row(page, 'Towers').locator('.slide-options');
  const reply = row(page, 'Towers').getByRole('button', { name: 'Reply / Forward' });
  await menu.click();
  await reply.waitFor();
  await page.goBack();
  await reply.waitFor({ state: 'hidden' });
  await menu.click();
  await reply.click();
  await press(page, 'Reply');
  await typeInBody(page, 'Agreed.');
  await press(page, 'Send Secure');
  await waitUntilClosed(page);
  await row(page, 'Towers').waitFor();
  await page.goBack();
  await row(page, 'Language').waitFor();
});

it('leaves no step for Back behind, however the folders close on a phone', async () => {
  await control('POST /messages', { from: guest, to: [professional], subject: 'Towers' });
  const page = await newPage(sizes.phone);
  await resumeSession(page, professional, '/acme/#s/_/');
  await row(page, 'Language').waitFor();
  await goTo(page, 'm/am/');
  await row(page, 'Towers').waitFor();
  const header = page.getByRole('navigation', { name: 'Folders' }).getByRole('button');
  const sent = page.getByRole('link', { name: 'Sent' });
  const ways: Array<() => Promise<unknown>> = [
    () => page.keyboard.press('Escape'),
    () => page.getByRole('link', { name: 'All Inbound' }).click(),
    async () => {
      await row(page, 'Towers').getByRole('link').click();
      await page.getByRole('article').waitFor();
      await page.goBack();
    },
    async () => {
      await page.setViewportSize(sizes.tablet.viewport);
      await sent.focus();
      await page.goBack();
      await expect.poll(() => header.evaluate((button) => button === document.activeElement)).toBe(true);
    },
  ];
  for (const close of ways) {
    await header.click();
    await sent.waitFor();
    await close();
    await sent.waitFor({ state: 'hidden' });
    await row(page, 'Towers').waitFor();
  }
  await page.goBack();
  await row(page, 'Language').waitFor();
});

it('closes with Back on a phone what is open on top of each other, one after the other', async () => {
  await control('POST /messages', { from: guest, to: [professional], subject: 'Towers' });
  const page = await newPage(sizes.phone);
  await resumeSession(page, professional, '/acme/#s/_/');
  await row(page, 'Language').waitFor();
  await goTo(page, 'm/am/');
  await row(page, 'Towers').waitFor();
  const folders = page.getByRole('link', { name: 'Sent' });
  const labels = page.getByRole('button', { name: 'Create Label' });
  const menu = page.getByRole('button', { name: 'Logout' });
  const openAll = async () => {
    await press(page, 'Label');
    await labels.waitFor();
    await page.getByRole('navigation', { name: 'Folders' }).getByRole('button').click();
    await folders.waitFor();
    await press(page, 'Menu');
    await menu.waitFor();
  };
  await openAll();
  for (const [closed, shown] of [
    [menu, folders],
    [folders, labels],
    [labels, row(page, 'Towers')],
  ] as const) {
    await page.goBack();
    await closed.waitFor({ state: 'hidden' });
    await shown.waitFor();
  }

  await openAll();
  await page.keyboard.press('Escape');
  await menu.waitFor({ state: 'hidden' });
  await press(page, 'Label');
  await labels.waitFor({ state: 'hidden' });
  await folders.click();
  await row(page, 'Towers').waitFor({ state: 'hidden' });
  await page.goBack();
  await row(page, 'Towers').waitFor();
  await page.goBack();
  await row(page, 'Language').waitFor();
});

it('leads Back past a new campaign, which would begin another one', async () => {
  const page = await signedInPage();
  await goTo(page, 's/_/');
  await row(page, 'Language').waitFor();
  await goTo(page, 'c/_/c/');
  await page.getByRole('textbox', { name: 'Campaign Name' }).fill('Winter');
  await press(page, 'Continue...');
  await row(page, 'Winter').click();
  await page.waitForURL(/v/);
  await page.goBack();
  await row(page, 'Language').waitFor();
});

it('leaves the history of a host page alone when its frame starts again after a deletion', async () => {
  await control('POST /messages', { from: guest, to: [professional], subject: 'Towers' });
  const page = await newPage();
  const app = await openInFrame(page, '/acme/');
  await submitSignIn(app, professional);
  await row(app, 'Towers').getByRole('link').click();
  await app.getByRole('article').waitFor();
  await row(app, 'Towers').getByRole('button', { name: 'Actions' }).click();
  await row(app, 'Towers').getByRole('button', { name: 'Delete' }).click();
  await row(app, 'Towers').waitFor({ state: 'detached' });
  // the row leaves before the service has deleted it, which a reload would prevent
  await expect.poll(inTrash).toContain('Towers');
  await page.evaluate(`history.pushState(null, '', '?tab=files')`);
  await app.evaluate('location.reload()');
  await row(app, 'The boiler').getByRole('link').click();
  await app.waitForURL(/\/v\//);
  expect(page.url()).toContain('?tab=files');
});
