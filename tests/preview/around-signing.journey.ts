// What happens before, beside and after a signature: downloads, other hosts, other people, lost connections.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { goTo, notice, press, sendButton, typeInBody, waitUntilClosed } from '../compose/steps.ts';
import { refuseOnce } from '../esignature/refuse.ts';
import { resumeMailbox } from '../mailbox/resumeMailbox.ts';
import { mailBody, openRow, providers } from '../mailbox/steps.ts';
import { actAs, patiently, waitForSubscription } from '../realtime/channel.ts';
import {
  admin,
  guest,
  newPage,
  professional,
  row,
  signedInPage,
  sizes,
  waitForSignInForm,
} from '../support/journey.ts';
import { signIn } from '../support/steps.ts';
import { cell, sheet } from '../trackleaf/steps.ts';
import { deliverToSign, openDocument, signByName, toSign, waitForDocument, waitForOffer } from './signingSteps.ts';
import { closePreview, openFile, openMessage, preview } from './steps.ts';

const signedNotice = (page: Page) => preview(page).getByText('You approved and signed this document at');
/** Sets `isTold` once the page has searched for a document after a change notice. */
const followSearches = `isTold = false; App.vent.once('api:search:esignatures:single:complete', () => { isTold = true; })`;
const signRequest = /attachments\/.*\/signature$/;
const pressDownload = (page: Page) => page.locator('#download-attachment').click();
const choose = (page: Page, name: string) => notice(page).getByRole('button', { name, exact: true }).click();

async function expectDownload(page: Page): Promise<void> {
  const [download] = await Promise.all([page.waitForEvent('download'), choose(page, 'Click here to download')]);
  expect(download.suggestedFilename()).toMatch(/^Lease.*\.pdf$/);
}

async function openLease(user = professional): Promise<Page> {
  const page = await signedInPage(user);
  await openMessage(page, 'Fences');
  await openFile(page, 'Lease');
  await waitForDocument(page);
  return page;
}

it('asks a signer before a download until she has signed, and a viewer until everybody has', async () => {
  await deliverToSign({ cc: [guest] });
  const viewer = await openLease(guest);
  await pressDownload(viewer);
  await notice(viewer).getByText('has not been fully signed yet').waitFor();
  await choose(viewer, 'Download');
  await expectDownload(viewer);

  const page = await openLease();
  await pressDownload(page);
  await choose(page, 'Review and sign');
  await pressDownload(page);
  await choose(page, 'Download without signing');
  await expectDownload(page);
  await signByName(page);
  await waitForOffer(page);
  await choose(page, 'Close');
  await preview(page).waitFor({ state: 'detached' });
  await openFile(page, 'Lease');
  await signedNotice(page).waitFor();
  await pressDownload(page);
  await expectDownload(page);
});

it('tells the browser extension of each signature, and closes its pane after the last', async () => {
  const guids = await deliverToSign({ files: [toSign('Lease.pdf'), toSign('Annex.pdf')] });
  const page = await newPage();
  await page.addInitScript(`
    window.told = [];
    window.browser = { runtime: { id: 'extension', sendMessage: (message) => told.push(message) } };
    addEventListener('message', ({ data }) => data?.type === 'closeApp' && told.push(data));`);
  const told = () => page.evaluate<object[]>(`told.filter(({ command, type }) => type || /^esign/.test(command))`);
  await signIn(page);
  await openMessage(page, 'Fences');
  await openFile(page, 'Lease');
  for (const [name, button] of Object.entries({ Lease: 'Close and Next', Annex: 'Close' })) {
    await preview(page).getByRole('heading', { name }).waitFor();
    await waitForDocument(page);
    await signByName(page);
    await waitForOffer(page);
    await choose(page, button);
  }
  await expect
    .poll(told)
    .toEqual([
      ...guids.map((guid) => ({ command: 'esignatureComplete', guid, time: expect.any(String) })),
      { type: 'closeApp' },
    ]);
});

it.each(providers)(
  'signs from a message and from a document’s notice in %s, and returns to the inbox',
  async (provider) => {
    const page = await newPage();
    await resumeMailbox(page, provider);
    await deliverToSign({ files: [toSign('Lease.pdf'), toSign('Annex.pdf')] });
    await page.evaluate(`App.vent.pub('force:refresh:module:list', true)`);
    await openRow(page, 'Fences');
    await openFile(page, 'Lease');
    await waitForDocument(page);
    await signByName(page);
    await press(page, 'Close and Next');
    await preview(page).getByRole('heading', { name: 'Annex' }).waitFor();
    await waitForDocument(page);
    await closePreview(page);

    await page.setViewportSize(sizes.phone.viewport);
    await deliverToSign({ subject: 'Gates' });
    await page.goBack();
    // Repeated, since a load that is under way absorbs the refresh.
    const refresh = async () => {
      await page.evaluate(`App.vent.pub('force:refresh:module:list', true)`);
      return row(page, 'Gates').count();
    };
    await expect.poll(refresh, { interval: 500 }).toBe(1);
    await openRow(page, 'A document awaits');
    await mailBody(page).getByRole('link', { name: 'Open it' }).click();
    await waitForDocument(page);
    await press(page, 'Approve');
    const name = preview(page).locator('#requireSign');
    await name.fill('Petra');
    await page.locator('.icon-trackleaf:visible').click();
    await sheet(page).getByText('Lease').first().waitFor();
    await page.goBack();
    await name.waitFor();
    expect(await name.inputValue()).toBe('Petra');
    await signByName(page);
    await waitForOffer(page);
    await choose(page, 'Close');
    await row(page, 'Gates').waitFor();
  },
);

it('offers no signature for a document that could not be fetched, and returns to the list', async () => {
  await deliverToSign();
  const page = await signedInPage(professional, sizes.phone);
  await goTo(page, 'd/a/');
  for (const close of [() => page.keyboard.press('Escape'), () => press(page, 'OK')]) {
    await refuseOnce(page, /attachments\/download\//, '500');
    await row(page, 'Lease').first().getByRole('link').tap();
    await notice(page).getByText('There was a problem retrieving').waitFor();
    await expect.poll(() => preview(page).locator('.sign-panel, .AjaxLoaderView').count()).toBe(0);
    await close();
    await row(page, 'Lease').first().waitFor();
  }
});

it('finds out that a signature whose response was lost has counted', async () => {
  const [guid = ''] = await deliverToSign();
  const page = await openDocument(guid);
  await waitForDocument(page);
  await waitForSubscription(professional, guid);
  await page.route(signRequest, (route) => route.fetch().then(() => route.abort()), { times: 1 });
  await signByName(page);
  await waitForOffer(page);
});

it('shows a document as signed that was opened again while its signature was under way', async () => {
  await deliverToSign();
  const page = await signedInPage();
  await goTo(page, 'd/a/');
  await row(page, 'Lease').first().getByRole('link').click();
  await waitForDocument(page);
  const held = new Promise<() => void>((resolve) =>
    page.route(signRequest, (route) => resolve(() => route.continue())),
  );
  await signByName(page);
  const release = await held;
  await page.goBack();
  await preview(page).waitFor({ state: 'detached' });
  await page.goForward();
  await waitForDocument(page);
  release();
  await signedNotice(page).waitFor();
});

it('offers no refresh for the user’s own signature when its notice arrives before the response', async () => {
  const [guid = ''] = await deliverToSign();
  const page = await openDocument(guid);
  await waitForDocument(page);
  await waitForSubscription(professional, guid);
  await page.evaluate(followSearches);
  const answered = new Promise<() => void>((resolve) =>
    page.route(signRequest, async (route) => {
      const response = await route.fetch();
      resolve(() => route.fulfill({ response }));
    }),
  );
  await signByName(page);
  const respond = await answered;
  await expect.poll(() => page.evaluate('isTold'), patiently).toBe(true);
  expect(await notice(page).count()).toBe(0);
  respond();
  await waitForOffer(page);
});

it('keeps a half-typed name and a half-typed reason when others sign meanwhile', async () => {
  const [guid = ''] = await deliverToSign({ to: [professional, guest, admin] });
  const page = await openDocument(guid);
  await waitForDocument(page);
  await waitForSubscription(professional, guid);
  const signAs = async (user: string, answer: string) => {
    await page.evaluate(followSearches);
    await actAs(user, `POST /attachments/${guid}/signature`, { answer });
    await expect.poll(() => page.evaluate('isTold'), patiently).toBe(true);
  };
  await preview(page).locator('#requireSign').focus();
  await page.keyboard.type('Petra');
  await signAs(guest, 'Gustav Gastmann');
  await page.keyboard.type(' Probe');
  await preview(page).locator('.correct-match').waitFor();

  await press(page, 'Decline');
  await page.keyboard.type('Too');
  await signAs(admin, 'Adele Amtmann');
  await page.keyboard.type(' dear');
  await press(page, 'Yes, I decline to sign');
  await preview(page).getByText('Decline reason: Too dear').waitFor();
});

it('lets a signer ask a question beside the document, and then sign it', async () => {
  await deliverToSign();
  const page = await openLease();
  await preview(page).locator('#requireSign').fill('Petra Probe');
  await press(page, 'Reply');
  await typeInBody(page, 'Which fences?');
  expect(await preview(page).locator('.sign-panel').count()).toBe(0);
  await sendButton(page).click();
  await waitUntilClosed(page);
  await preview(page).locator('.correct-match').waitFor();
  await press(page, 'Sign');
  await press(page, 'Yes, sign with this signature');
  await waitForOffer(page);
});

it('shows all three signers the same end after one has signed and one has declined', async () => {
  const [guid = ''] = await deliverToSign({ to: [professional, guest, admin] });
  const open = async (user: string) => {
    const page = await openDocument(guid, user);
    await waitForDocument(page);
    await waitForSubscription(user, guid);
    return page;
  };
  const [petra, gustav, adele] = await Promise.all([open(professional), open(guest), open(admin)]);

  await signByName(petra);
  await press(petra, 'Yes, view this document');
  await signedNotice(petra).waitFor();
  for (const page of [gustav, adele]) {
    await notice(page).getByText('Refresh to see the update').waitFor(patiently);
    await page.keyboard.press('Escape');
  }
  await press(gustav, 'Decline');
  await press(gustav, 'Yes, I decline to sign');

  await preview(gustav).getByText('Gustav Gastmann has declined').waitFor();
  const end = await preview(gustav).locator('.declined-date').innerText();
  for (const page of [petra, gustav, adele]) {
    await expect.poll(() => preview(page).locator('.declined-date').allInnerTexts(), patiently).toEqual([end]);
    expect(await preview(page).locator('.sign-panel').count()).toBe(0);
    await cell(page, 'Petra', /Signed: \d/).waitFor(patiently);
    await cell(page, 'Gustav', 'Signed: Declined').waitFor(patiently);
    await cell(page, 'Adele', 'Signed: N/A').waitFor();
  }
});

it('aborts the download of a preview at sign-out, and takes its loader away', async () => {
  const [guid] = await deliverToSign();
  const page = await signedInPage();
  const held = new Promise((resolve) => page.route('**/attachments/download/**', resolve));
  await goTo(page, `d/a/v/${guid}/`);
  await held;
  const aborted = page.waitForEvent('requestfailed', (request) => request.url().includes('/download/'));
  await page.evaluate('void App.logout()');
  await aborted;
  await waitForSignInForm(page);
  expect(await page.locator('.main-page-loader:visible, .attachment-preview-view').count()).toBe(0);
});
