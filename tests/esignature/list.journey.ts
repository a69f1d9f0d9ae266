/*
 * Checks the list of signature documents and the documents opened from it: the state in each row,
 * the folders, live updates when somebody else signs, and ticks that have to survive other
 * actions. Tests of live updates deliver a document, open it, wait for the subscription and only
 * then let the other person sign through the API. The rest work on sample rows or on a document of
 * their own.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { goTo, notice, press } from '../compose/steps.ts';
import { deliverToSign, openDocument, toSign } from '../preview/signingSteps.ts';
import { preview } from '../preview/steps.ts';
import { actAs, bare, deliver, waitForSubscription } from '../realtime/channel.ts';
import {
  axeViolations,
  everySize,
  guest,
  hold,
  openFolder,
  professional,
  row,
  signedInPage,
  sizes,
} from '../support/journey.ts';
import { sheet } from '../trackleaf/steps.ts';
import { nextEvent } from '../upload/steps.ts';
import { refuseOnce } from './refuse.ts';

/**
 * Returns only when a first row is there, so that tests can look for rows at once.
 */
async function openList(options?: Parameters<typeof signedInPage>[1]): Promise<Page> {
  const page = await signedInPage(professional, options);
  await goTo(page, 'd/a/');
  await page.locator('.EsignatureListItemView').first().waitFor();
  return page;
}

/**
 * The name of a row and a part of the text it has to show; the rest of its text is not compared.
 */
const states = {
  Partnership: 'Please sign by',
  'Receipt for a key': 'You are a required signatory.',
  'Berth 14': 'Signature deadline has passed.',
  'Window cleaning': 'Signature deadline has passed.',
  'Duty of secrecy': 'You signed on',
  'Weekend duty': 'Signature was declined.',
  'Loan agreement': '1 of 2',
  'Copier lease': 'recalled by the sender',
  'Locker list': 'Expired',
  'Coffee fund': 'Disabled',
};

it.each(everySize)('shows every state, and the three folders, on a %s', async (_, size) => {
  const page = await openList(size);
  for (const [name, state] of Object.entries(states)) expect(await row(page, name).textContent()).toContain(state);
  expect(await row(page, 'Kitchen plan').locator('.esign-note').count()).toBe(0);
  expect(await axeViolations(page)).toEqual([]);

  // In each folder a row that belongs there is awaited first. Without that, the count of 0 could
  // come from a list that is still empty.
  await openFolder(page, 'Sent');
  await row(page, 'Loan agreement').getByText('Bruno Birnbaum, Mabel Marzipan').waitFor();
  expect(await row(page, 'Partnership').count()).toBe(0);
  await openFolder(page, 'Received');
  await row(page, 'Partnership').waitFor();
  expect(await row(page, 'Loan agreement').count()).toBe(0);
});

it('updates the row when somebody signs, and offers to refresh the open document', async () => {
  const files = [{ name: 'Lease.pdf', type: 'ESignature' }];
  const [guid = ''] = (await deliver('Lease', { to: [guest, 'wanda@acme.example'], files })).attachmentGuids;
  const page = await openList();
  await row(page, 'Lease').first().getByRole('link').click();
  await page.locator('#esignaturePreviewContainer canvas').first().waitFor();
  // Without the subscription the signature could come too early, and no notice would appear.
  await waitForSubscription(professional, guid);
  await actAs(guest, `POST /attachments/${guid}/signature`, { answer: 'Gustav Gastmann' });
  await notice(page).getByText('Document has been signed.').waitFor();
  // Set up before the press, so that the event of the new view cannot be missed.
  const isShownAgain = await nextEvent(page, 'view:attachment');
  await press(page, 'Refresh Document');
  await isShownAgain();
  await row(page, 'Lease').first().getByText('1 of 2').waitFor();
  expect(page.url()).toContain(bare(guid));
});

it('lets the second signer sign once the first has, without opening the document again', async () => {
  // The order runs from 1, so guest signs before professional, and the second box lies 60 lower,
  // at 540.
  const signers = [guest, professional].map((emailAddress, index) => ({
    emailAddress,
    order: index + 1,
    placeholders: [{ type: 'Signature', page: 1, xPosition: 100, yPosition: 600 - 60 * index }],
  }));
  const [guid = ''] = await deliverToSign({ to: [guest, professional], files: [toSign('Lease.pdf', { signers })] });
  const page = await openDocument(guid);
  await page.getByText('until (1) other(s) have signed').waitFor();
  await waitForSubscription(professional, guid);
  await actAs(guest, `POST /attachments/${guid}/signature`, { answer: 'Gustav Gastmann' });
  const release = await hold(page, '**/downloadtoken');
  // Marks the present window. The one that replaces it lacks the class, so the old one can be seen
  // to go.
  await preview(page).evaluate((element) => element.classList.add('replaced'));
  await press(page, 'Refresh Document');
  // a tick in the window that is still to be replaced would be lost
  const ticking = page.getByText('Check the box to sign').click();
  // The click is started but not awaited, and gets a second in which it could wrongly hit the old
  // window while the download is held. The race itself does not fail; a lost tick shows later,
  // when Complete signing does not appear.
  await Promise.race([ticking, page.waitForTimeout(1000)]);
  release();
  await page.locator('.replaced').waitFor({ state: 'detached' });
  await ticking;
  await page.getByRole('button', { name: 'Complete signing' }).waitFor();
  expect(await page.locator('.esignaturePlaceholder').count()).toBe(1);
});

it('keeps the ticked boxes while a signer looks at the tracking sheet on a phone', async () => {
  // Two boxes, of which one is ticked, so a lost tick would change the count from 1 of 2.
  const placeholders = [600, 500].map((yPosition) => ({ type: 'Initials', page: 1, xPosition: 60, yPosition }));
  const signers = [{ emailAddress: professional, order: 1, placeholders }];
  const [guid] = await deliverToSign({ files: [toSign('Lease.pdf', { signers })] });
  const page = await openDocument(guid, professional, sizes.phone);
  await preview(page).getByRole('checkbox').first().check();
  await page.getByRole('button', { name: 'View Message Details' }).click();
  await sheet(page).getByRole('button', { name: 'Back' }).click();
  await sheet(page).waitFor({ state: 'hidden' });
  await page.locator('.main-page-loader').waitFor({ state: 'hidden' });
  expect(await preview(page).locator('.placeholder-count').innerText()).toContain('1 of 2');
});

it('keeps the ticked boxes when the signer clicks the document’s row again, and when they search the list', async () => {
  const page = await openList();
  // The page's clock is replaced before the first click on the row, so that the time between the
  // two clicks can be skipped without waiting.
  await page.clock.install();
  await row(page, 'Floor plans').getByRole('link').click();
  await press(page, 'Start');
  // The key goes to whatever has the focus, so Start has to put it on the first box, and Next
  // later on the second.
  await page.keyboard.press('Space');
  await preview(page).getByText('1 of 3').waitFor();
  // before that, it would be a double click
  await page.clock.fastForward(1000);
  await row(page, 'Floor plans').getByRole('link').click();
  await press(page, 'Next');
  await page.keyboard.press('Space');
  await preview(page).getByText('2 of 3').waitFor();
  await press(page, 'Search');
  await page.keyboard.type('Floor');
  // Once this row has gone, the search has really changed the list, and the ticks are checked
  // after that.
  await row(page, 'Partnership').waitFor({ state: 'detached' });
  await row(page, 'Floor plans').waitFor();
  expect(await preview(page).locator('.placeholder-count').innerText()).toContain('2 of 3');
});

it('does not open a document that its sender has recalled', async () => {
  const page = await openList();
  await row(page, 'Copier lease').getByRole('link').click();
  await notice(page).getByText('You do not have access to this document.').waitFor();
  // The refusal has to come before the route changes to that of an open document.
  expect(page.url()).not.toContain('/v/');
});

it('closes a document whose signers may not be read', async () => {
  const page = await openList();
  // Set after the list has loaded, so that it meets the request made by opening the document. The
  // preview must then close and not stay open without its signers.
  await refuseOnce(page, /\/signatures\?/, '907');
  await row(page, 'Partnership').getByRole('link').click();
  await notice(page).getByText('You do not have access to this secure file.').waitFor();
  await page.locator('#esignaturePreviewContainer').waitFor({ state: 'detached' });
});
