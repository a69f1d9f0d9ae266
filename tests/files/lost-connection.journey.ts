/*
 * Breaks the connection at chosen moments and checks that the page recovers with its content,
 * focus and entries intact. `loseAt` goes offline at a matching request, other tests go offline
 * directly, and some abort one request while the connection stays up. `reconnect` ends the loss
 * once the page has noticed it. The interceptions are set up before the step that makes the
 * request, since a request that is already under way would slip past them.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { goTo, press } from '../compose/steps.ts';
import { waitForDesign } from '../esignature/boxSteps.ts';
import {
  acknowledge,
  deliverToSign,
  openDocument,
  signByName,
  waitForDocument,
  waitForOffer,
} from '../preview/signingSteps.ts';
import { drawnPage, openFile, openMessage, preview } from '../preview/steps.ts';
import { bare } from '../realtime/channel.ts';
import { control, guest, newPage, professional, resumeSession, row, signedInPage } from '../support/journey.ts';
import { panelButton, sheet } from '../trackleaf/steps.ts';

const send = (message: object = {}) =>
  control('POST /messages', { from: guest, to: [professional], subject: 'Clocks', files: ['Offer.pdf'], ...message });

/** Loses the connection with the next request to `address`. */
const loseAt = (page: Page, address: RegExp): Promise<unknown> =>
  page.route(
    address,
    async (route) => {
      // Going offline before the abort makes an immediate retry fail as well. The route itself
      // serves one request, so it does not stand in the way once the connection is back.
      await page.context().setOffline(true);
      await route.abort();
    },
    { times: 1 },
  );

async function reconnect(page: Page): Promise<void> {
  // If the connection came back before the page noticed the loss, the recovery would not be
  // tested. The notice has to exist but need not be visible.
  await page.getByText('You are not connected').waitFor({ state: 'attached' });
  await page.context().setOffline(false);
}

it('shows the signature on a document that could not be opened again after it was signed', async () => {
  const [guid] = await deliverToSign();
  const page = await openDocument(guid);
  await waitForDocument(page);
  await signByName(page);
  await waitForOffer(page);
  // The signed document is opened again when the offer closes, so the connection has to be gone
  // before Escape is pressed.
  await page.context().setOffline(true);
  await page.keyboard.press('Escape');
  await page.locator('#contentRegion').getByText('An error occurred').waitFor();
  await reconnect(page);
  // the service adds a page for the signers without boxes
  await preview(page).getByText('of 2').waitFor();
});

it('opens a file whose viewer got lost on the way, and leaves the focus to somebody who types meanwhile', async () => {
  const { attachmentGuids } = await send();
  const page = await signedInPage();
  await goTo(page, 'f/a/');
  await row(page, 'Offer.pdf').first().waitFor();
  // Playwright asks the route that was added last first. The plain abort below therefore takes the
  // first request for the worker, and this one cuts the connection at the second.
  await loseAt(page, /pdf\.worker/);
  // the first request is made in advance
  await page.route(/pdf\.worker/, (route) => route.abort(), { times: 1 });
  await goTo(page, `f/a/v/${bare(attachmentGuids[0])}/`);
  await page.locator('#contentRegion').getByText('An error occurred').waitFor();
  await press(page, 'Search');
  await reconnect(page);
  await drawnPage(page, 1).waitFor();
  // The letter is typed without clicking anywhere, so it reaches the search field only if the
  // drawn page has left the focus there.
  await page.keyboard.type('O');
  expect(await page.locator('input:focus').inputValue()).toBe('O');
});

it('opens a file although the code of its window got lost', async () => {
  const { attachmentGuids } = await send();
  const page = await signedInPage();
  await loseAt(page, /AttachmentPreviewController/);
  await goTo(page, `f/a/v/${bare(attachmentGuids[0])}/`);
  await page.locator('#contentRegion').getByText('An error occurred').waitFor();
  await reconnect(page);
  await drawnPage(page, 1).waitFor();
});

it('marks no file of a message as open that could not be opened', async () => {
  await send();
  const page = await signedInPage();
  await openMessage(page, 'Clocks');
  await page.context().setOffline(true);
  await openFile(page, 'Offer.pdf');
  await acknowledge(page, 'Please verify that you are connected');
  expect(await page.locator('.msg-attachments .active').count()).toBe(0);
  // `reconnect` is not needed here, because the acknowledged notice has already shown that the
  // page knows of the loss.
  await page.context().setOffline(false);
  await openFile(page, 'Offer.pdf');
  await drawnPage(page, 1).waitFor();
});

it('loads the saved design of a document', async () => {
  const files = [{ name: 'Survey.pdf', type: 'ESignature' }];
  const { messageGuid } = await send({ from: professional, to: [guest], isDraft: true, files });
  const page = await signedInPage();
  // the draft reads it too
  const isRead = page.waitForResponse(/draft\/signatures/);
  await goTo(page, `m/d/c/${bare(messageGuid)}/`);
  // The read by the draft has to be over before `loseAt` is set up. Otherwise it would use up the
  // single interception, and the design would load undisturbed.
  await isRead;
  await loseAt(page, /draft\/signatures/);
  await page.locator('.DOZ-Compose .attachment .name').click();
  await page.getByText('The saved design could not be loaded').waitFor();
  await reconnect(page);
  await waitForDesign(page);
});

it('shows the own signature although the first answer got lost', async () => {
  const page = await signedInPage();
  // The connection stays up and no notice is awaited, so the page has to repeat the request by
  // itself.
  await page.route(/users\/signature/, (route) => route.abort(), { times: 1 });
  await goTo(page, 's/_/v/esignature/');
  await page.getByRole('img', { name: 'Signature' }).waitFor();
});

it('opens the file of an event in the Timeline module', async () => {
  await send({ from: professional, to: [guest], acts: { [guest]: ['download'] } });
  const page = await signedInPage();
  await goTo(page, 'n/a/');
  await loseAt(page, /\/details/);
  await row(page, 'Offer.pdf').first().getByRole('button').first().click();
  await reconnect(page);
  await drawnPage(page, 1).waitFor();
});

it('loads the sheet again without taking the focus from it', async () => {
  const { messageGuid } = await send();
  const page = await signedInPage();
  await loseAt(page, /tracking\/message\/search/);
  await goTo(page, `m/am/v/${bare(messageGuid)}/`);
  await sheet(page).getByRole('alert').waitFor();
  const policies = panelButton(page, 'Security Policies');
  await policies.focus();
  await reconnect(page);
  await sheet(page).getByRole('alert').waitFor({ state: 'detached' });
  // The locator finds the button anew, so this holds whether the sheet kept the button or drew it
  // again, as long as it has the focus now.
  expect(await policies.evaluate((button) => button === document.activeElement)).toBe(true);
});

it('shows a sheet alone although its code got lost', async () => {
  const { messageGuid } = await send();
  // Starts with a page that has no session yet, so that the route is in place before
  // `resumeSession` loads the sheet.
  const page = await newPage();
  await page.route(/SheetOnlyLoad/, (route) => route.abort(), { times: 1 });
  await resumeSession(page, professional, `/acme/?sm=1&xo=1#m/am/v/${bare(messageGuid)}/`);
  await sheet(page).getByText('Subject: Clocks').waitFor();
});

it('keeps the boxes that a signer has filled when they press "Re-connect"', async () => {
  const page = await signedInPage();
  await goTo(page, 'd/a/');
  await row(page, 'Floor plans').getByRole('link').click();
  await preview(page).getByText('0 of 3').waitFor();
  await press(page, 'Start');
  await page.keyboard.press('Space');
  await preview(page).getByText('1 of 3').waitFor();
  await page.context().setOffline(true);
  await page.locator('.module-action-bar').getByRole('button', { name: 'Refresh' }).click();
  await press(page, 'Re-connect');
  // Set up while still offline, so that the first answer after the return cannot be missed.
  const isBack = page.waitForResponse(/\/svc\//);
  await page.context().setOffline(false);
  await isBack;
  await page.locator('.main-page-loader').waitFor({ state: 'hidden' });
  // A document that had been loaded without the filled box would show "0 of 3" again.
  await preview(page).getByText('1 of 3').waitFor();
});
