/*
 * Plays campaigns in two windows or tabs of one sender and checks that neither undoes, repeats or
 * overtakes the other's work. Each journey brings both sides into a known state, holds back a
 * request or the page's clock to keep the critical moment open, acts in the other window, and then
 * lets go. The outcome is read from the screen and, for what was sent or recalled, from the API.
 */
import type { Page, Request } from 'playwright-core';
import { expect, it } from 'vitest';
import { goTo, press } from '../compose/steps.ts';
import {
  api,
  control,
  guest,
  hold,
  newPage,
  professional,
  row,
  sessionToken,
  signedInPage,
  signInOnce,
  submitSignIn,
  waitForMainPage,
} from '../support/journey.ts';
import { sheet } from '../trackleaf/steps.ts';
import { button, chooseFile, dismiss, importAddresses, openCampaign, screen, wheel } from './steps.ts';

const subject = (page: Page) => page.getByRole('textbox', { name: 'Message subject' });
const body = (page: Page) => screen(page).locator('#editor');
const option = (page: Page, label: string) => sheet(page).getByRole('switch', { name: label });
/**
 * Reads through the API with the token of the given user, so the same helper can look at a message
 * as its recipient.
 */
const read = async (path: string, user?: string) => api(`GET /${path}`, undefined, await sessionToken(user));

/**
 * The clock is installed before the campaign opens, so that the timers which the view starts are
 * under the test's control.
 */
async function openDraft(guid: string) {
  const page = await signedInPage();
  await page.clock.install();
  await openCampaign(page, guid);
  await subject(page).waitFor();
  return page;
}

/**
 * Moves the page's clock on by ten seconds instead of waiting for them. The response is awaited
 * from before the clock runs, because the save can be answered while it does.
 */
async function autoSave(page: Page): Promise<void> {
  await Promise.all([page.waitForResponse('**/save'), page.clock.runFor(10_000)]);
  await screen(page).getByText('Saved').waitFor();
}

it('sends what both windows have written, once the sender has seen it', async () => {
  const { campaignGuid } = await control('POST /campaigns', { name: 'Spring' });
  // Both windows load the draft before either changes it, so each starts from the same state.
  const [page, other] = [await openDraft(campaignGuid), await openDraft(campaignGuid)];
  await importAddresses(other, [guest]);
  await body(other).click();
  await other.keyboard.type('Dear all');
  await option(other, 'Forward Freeze').click();
  await button(other, 'Attach').click();
  await chooseFile(other, button(other, 'Secure files'), 'Notes.txt', 'Nineteen');
  await autoSave(other);
  // an auto-save would already show what the other window has written
  await page.clock.pauseAt(Date.now() + 1000);
  // This window changes another option and the subject, while the other one wrote the body, an
  // option and the files, so a merge can keep both sides.
  await option(page, 'Reply Freeze').click();
  await subject(page).fill('Ripe pears');

  await button(page, 'Start').click();
  await page.clock.resume();
  await dismiss(page, 'also changed in another window');
  // What the other window wrote has arrived, and the subject typed here has not been overwritten.
  expect(await body(page).textContent()).toBe('Dear all');
  expect(await subject(page).inputValue()).toBe('Ripe pears');
  await sheet(page).getByText('Notes.txt').waitFor();
  expect(await option(page, 'Forward Freeze').isChecked()).toBe(true);
  expect(await option(page, 'Reply Freeze').isChecked()).toBe(true);
  // The first Start only showed the changes: nothing has gone out until the sender presses it
  // again.
  expect((await read(`campaigns/${campaignGuid}/tracking`)).messageTrackingSummary.totalSent).toBe(0);

  await button(page, 'Start').click();
  await wheel(page, 'Sent').getByText('1 / 1').waitFor();
  const { results } = await read(`campaigns/${campaignGuid}/recipients`);
  // Read as the guest, to check what arrived. Both freeze options that were switched on, one in
  // each window, come out as false in the allow options.
  expect(await read(`messages/${results[0].messageGuid}`, guest)).toMatchObject({
    subject: 'Ripe pears',
    body: expect.stringContaining('Dear all'),
    messageOptions: { allowForward: false, allowReply: false },
    attachments: [{ fileName: 'Notes.txt' }],
  });
});

it('starts and recalls nothing while another window adds recipients', async () => {
  const { campaignGuid } = await control('POST /campaigns', { name: 'Spring', recipients: 1, status: 'Completed' });
  const tab = await signedInPage();
  // the key with which another tab signs in
  await tab.waitForFunction(() => localStorage.getItem('secret:acme/authKey'));
  // A second page of the same context shares its local storage, including the key that the wait
  // above looks for.
  const page = await tab.context().newPage();
  await page.goto('/acme/');
  await waitForMainPage(page);
  for (const window of [tab, page]) await openCampaign(window, campaignGuid);
  // Holds the request that adds recipients, so that the import stays unfinished until release is
  // called.
  const release = await hold(page, '**/recipients', 'POST');
  await importAddresses(page, [guest]);
  await screen(page).getByText('Adding recipients...').waitFor();

  await button(tab, 'Recall').click();
  await press(tab, 'Confirm recall');
  await dismiss(tab, 'being added to this campaign in another window');
  release();
  // One recipient came with the campaign and one from the import, which makes two. The same recall
  // is accepted after this.
  await wheel(page, 'Sent').getByText('2 / 2').waitFor();
  await button(tab, 'Recall').click();
  await press(tab, 'Confirm recall');
  await expect.poll(async () => (await read(`campaigns/${campaignGuid}/recipients`)).totalItems).toBe(0);
});

it('creates a campaign once that the last session has left, although two tabs find it', async () => {
  const page = await newPage();
  await page.goto('/acme/');
  await signInOnce(page, professional);
  await row(page).first().waitFor();
  await goTo(page, 'c/_/c/');
  await page.getByRole('textbox', { name: 'Campaign Name' }).fill('Winter');
  await control('DELETE /sessions');
  // With the sessions gone, this refresh makes the page ask for a new login while the typed
  // campaign is still open.
  await page.evaluate(`App.vent.pub('refresh:module:list')`);
  await press(page, 'Secure Login');

  const isCreation = (request: Request) => request.method() === 'POST' && request.url().endsWith('/campaigns');
  const release = await hold(page, '**/campaigns', 'POST');
  // The wait must exist before the sign-in, which sets off the creation.
  const creation = page.waitForRequest(isCreation);
  await submitSignIn(page, professional);
  await creation;
  const tab = await page.context().newPage();
  const creations: Request[] = [];
  // Listens before the tab loads its first page, so that a creation during startup is recorded as
  // well.
  tab.on('request', (request) => isCreation(request) && creations.push(request));
  await tab.goto('/acme/#c/');
  await row(tab, 'Summer hours').waitFor();
  // Counts the lock requests that are queued in the browser. A number above zero shows that a tab
  // is waiting while the first one's creation is held; zero after the release shows that the wait
  // is over.
  const waiting = () => tab.evaluate(async () => (await navigator.locks.query()).pending?.length);
  await expect.poll(waiting).toBeGreaterThan(0);
  release();
  await expect.poll(waiting).toBe(0);
  // The list is loaded afresh, so Winter comes from the server, while the empty record proves that
  // this tab did not create it.
  await tab.reload();
  await row(tab, 'Winter').waitFor();
  expect(creations).toEqual([]);
});
