// The sheet of a file or document beside its preview, and the way back to the message's.
import type { BrowserContextOptions, Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { goTo, notice, openCompose, press } from '../compose/steps.ts';
import { deliverToSign, openDocument, signByName, toSign, waitForDocument, wanda } from '../preview/signingSteps.ts';
import { closePreview, openFile, openMessage, preview } from '../preview/steps.ts';
import { patiently, waitForSubscription } from '../realtime/channel.ts';
import { admin, axeViolations, guest, professional, signedInPage, sizes } from '../support/journey.ts';
import { phones } from '../support/phoneShell.ts';
import { nextEvent } from '../upload/steps.ts';
import { cell, openFileSheet, sheet, waitForTotal } from './steps.ts';

const files = ['Offer.pdf', 'Clocks.dat', toSign('Lease.pdf')];

/** Opens the message "Fences" with its three files. */
async function messagePage(size: BrowserContextOptions = sizes.desktop): Promise<Page> {
  await deliverToSign({ files, to: [professional, guest] });
  const page = await signedInPage(professional, size);
  await openMessage(page, 'Fences');
  await sheet(page).getByText('Subject: Fences').waitFor({ state: 'attached' });
  return page;
}

const waitForMessageSheet = (page: Page) => sheet(page).getByText('Subject: Fences').waitFor();

async function decline(page: Page): Promise<void> {
  await waitForDocument(page);
  await press(page, 'Decline');
  await press(page, 'Yes, I decline to sign');
}

async function expectTooltip(page: Page, person: string, words: string | RegExp, text: string): Promise<void> {
  // the previous cell's tooltip can lie over this cell
  await page.mouse.move(0, 0);
  await cell(page, person, words).hover();
  await page.getByRole('tooltip').getByText(text).last().waitFor();
}

it('shows a decline to the one who declines, and by a live notice to the sender, who can remind nobody after it', async () => {
  const [guid = ''] = await deliverToSign({ from: professional, to: [wanda, guest], cc: [admin] });
  const sender = await openDocument(guid);
  await expectTooltip(sender, 'Gustav', 'Signed: Not yet', 'Would you like to send a reminder?');
  await waitForSubscription(professional, guid);

  const signer = await openDocument(guid, wanda);
  await decline(signer);
  await cell(signer, 'Wanda', 'Signed: Declined').waitFor();

  await cell(sender, 'Wanda', 'Signed: Declined').waitFor(patiently);
  await expectTooltip(sender, 'Wanda', 'Signed: Declined', 'declined this document on');
  await expectTooltip(sender, 'Gustav', 'Signed: N/A', 'can no longer sign this document');
  await expectTooltip(sender, 'Gustav', 'Reminded: N/A', 'has declined the document');
  expect(await axeViolations(sender)).toEqual([]);
});

it('shows a passed deadline, and offers no reminder after it', async () => {
  const [guid] = await deliverToSign({
    from: professional,
    to: [guest],
    files: [toSign('Lease.pdf', { deadline: '2020-03-05T12:00:00Z' })],
  });
  const page = await openDocument(guid);
  await sheet(page)
    .getByText(/Mar 0\d 2020/)
    .waitFor();
  await expectTooltip(page, 'Gustav', 'Signed: N/A', 'You can no longer send a reminder');
  expect(await page.getByRole('button', { name: 'Send reminder' }).count()).toBe(0);
});

it('counts a signature that is given beside the sheet, and returns to the message', async () => {
  const page = await messagePage();
  await openFileSheet(page, 'Lease');
  await waitForDocument(page);
  await signByName(page);
  await cell(page, 'Petra', /Signed: \d/).waitFor();
  await waitForTotal(page, 'signed', '1 of 2');
  await waitForDocument(page);
  await closePreview(page);
  await waitForMessageSheet(page);
});

it('counts the own preview and download of a file', async () => {
  const page = await messagePage();
  // with the clock stopped, cached details never expire
  await page.clock.setFixedTime(Date.now());
  await openFileSheet(page, 'Offer');
  await waitForTotal(page, 'File previewed', '1 of 2');
  await preview(page).getByRole('button', { name: 'Download' }).click();
  const download = page.waitForEvent('download');
  await press(page, 'Click here to download');
  await (await download).path();
  await sheet(page).getByRole('button', { name: 'Refresh' }).click();
  await cell(page, 'Petra', /Downloaded: \d/).waitFor();
  await waitForTotal(page, 'File downloaded', '1 of 2');
});

it('keeps the next screen’s sheet when a document’s signers arrive late', async () => {
  const page = await messagePage();
  const held: Route[] = [];
  await page.route('**/signatures*', (route) => void held.push(route));
  await openFileSheet(page, 'Lease');
  await expect.poll(() => held.length).toBeGreaterThan(0);
  await openCompose(page);
  const isAnswered = await nextEvent(page, 'api:get:signatures:complete');
  await page.unrouteAll();
  await isAnswered();
  await sheet(page).getByRole('switch', { name: 'Reply Freeze' }).click();
});

it('returns to the message when the preview is refused', async () => {
  const page = await messagePage();
  await page.route(/token/i, (route) =>
    route.fulfill({ json: { responseStatus: { errorCode: '800', message: 'Not now' } } }),
  );
  await openFileSheet(page, 'Offer');
  await notice(page).getByRole('button').last().click();
  await waitForMessageSheet(page);
});

it('returns to the message when another file is opened before the first one has arrived', async () => {
  const page = await messagePage();
  const isAsked = new Promise((resolve) => page.route(/token/i, resolve, { times: 1 }));
  await openFileSheet(page, 'Offer');
  await isAsked;
  await openFile(page, 'Lease');
  await waitForDocument(page);
  await closePreview(page);
  await waitForMessageSheet(page);
});

it.each(['Offer.pdf', 'Clocks.dat'])('shows the message beside its history, after the sheet of %s', async (name) => {
  const page = await messagePage();
  await openFileSheet(page, name);
  await sheet(page).getByText(name).waitFor();
  await preview(page).waitFor();
  await goTo(page, new URL(page.url()).hash.replace('/v/', '/n/'));
  await page.locator('.TimeLineTableView').waitFor();
  await waitForMessageSheet(page);
});

it('leads from a document to its sheet and back on a phone', async () => {
  const [guid] = await deliverToSign();
  const page = await openDocument(guid, professional, sizes.phone);
  await waitForDocument(page);
  await press(page, 'View Message Details');
  await cell(page, 'Petra', 'Signed: Not yet').waitFor();
  expect(await axeViolations(page)).toEqual([]);
  await sheet(page).getByRole('button', { name: 'Back' }).click();
  await waitForDocument(page);
});

it('shows the message’s own sheet on a phone, after that of a file', async () => {
  const page = await messagePage(sizes.phone);
  await openFileSheet(page, 'Offer');
  await sheet(page).getByText('Offer.pdf').waitFor();
  await sheet(page).getByRole('button', { name: 'Back' }).click();
  await press(page, 'View Message Details');
  await waitForMessageSheet(page);
});

it('closes a file that was opened from the message’s sheet on a phone, and returns to that sheet', async () => {
  const page = await messagePage(phones.Android);
  await press(page, 'View Message Details');
  await waitForMessageSheet(page);
  const file = sheet(page).locator('.attachment', { hasText: 'Lease' });
  for (const close of [() => page.goBack(), () => closePreview(page)]) {
    await file.locator('.name').click();
    await waitForDocument(page);
    await close();
    await waitForMessageSheet(page);
  }
  await file.getByRole('button', { name: 'Actions' }).click();
  await file.getByRole('button', { name: 'Message Details' }).click();
  await sheet(page).getByText('File Name').waitFor();
  await page.goBack();
  await waitForMessageSheet(page);
  await page.goBack();
  await page.getByRole('button', { name: 'View Message Details' }).waitFor();
});
