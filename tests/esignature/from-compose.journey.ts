/*
 * Takes the design through the compose window: from an uploaded file to the sent message, on a
 * phone, and across a logout. The first test goes the whole way, designing twice and dropping a
 * signer before it sends, with failures put in between. Requests are refused, aborted or held on
 * purpose, to show that sending waits for the signatures and that a failed step can be repeated.
 */
import type { Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { makePdf } from '../../portal/bytes/pdf.ts';
import { draftRoute, lastSent, sendRequests } from '../compose/sentMessages.ts';
import { notice, openCompose, press, sendButton, waitUntilClosed } from '../compose/steps.ts';
import { toSign, wanda } from '../preview/signingSteps.ts';
import { api, guest, professional, sessionToken, signedInPage } from '../support/journey.ts';
import { phones } from '../support/phoneShell.ts';
import { addFiles, chooseInMenu, nextEvent, tile } from '../upload/steps.ts';
import { designView, saveAndClose, skipProcessing, tag, waitForDesign } from './boxSteps.ts';
import { refuseOnce } from './refuse.ts';

const signatories = (page: Page) => page.locator('.RequiredSignatoriesConfirmWindow');

it('designs a new upload twice, and sends it with the boxes of the signer who remains', async () => {
  const page = await signedInPage();
  await openCompose(page, await draftRoute({ to: [guest, wanda] }));
  // Listening starts before the file is added, or the event could pass unnoticed.
  const uploaded = await nextEvent(page, 'attachment:uploaded');
  const buffer = await makePdf('Lease', ['One room']);
  await addFiles(page, [{ name: 'Lease.pdf', mimeType: 'application/pdf', buffer }], true);
  await uploaded();
  await skipProcessing(page);
  await chooseInMenu(page, 'Lease', /Design/);
  await waitForDesign(page);
  for (const signer of [guest, wanda]) await tag(page, signer, 'Signature').click();
  // One request is refused, and saveAndClose still has to come to its end.
  await refuseOnce(page, /draft\/signatures/, '811');
  await saveAndClose(page);

  // The first click on send fails for want of this script. After unrouteAll the second click has
  // to load it anew.
  await page.route('**/showSignatories*.js', (route) => route.abort());
  await sendButton(page).click();
  await notice(page).getByText('unable to connect').waitFor();
  await press(page, 'OK');
  await page.unrouteAll();
  await sendButton(page).click();
  await signatories(page).getByRole('button', { name: 'Design' }).click();
  await waitForDesign(page);
  await tag(page, guest, 'Initials').click();
  await saveAndClose(page);

  await sendButton(page).click();
  await signatories(page)
    .getByRole('button', { name: `Remove ${wanda}` })
    .click();
  // The route is set before the press that causes the request. The promise resolves with the route
  // itself, so the request hangs until held.continue(), and until then nothing may be sent.
  const reread = new Promise<Route>((resolve) => page.route(/draft\/signatures/, resolve, { times: 1 }));
  await press(page, 'Yes, this person is not required to sign');
  const held = await reread;
  await press(page, 'Yes - Needs to Sign');
  await page.getByText('Sending secure message...').waitFor();
  expect(await sendRequests()).toEqual([]);
  await held.continue();
  await waitUntilClosed(page);
  const [{ guid }] = (await lastSent()).attachments;
  // Arrays have to match in length, so this also shows that wanda is gone, while guest has the
  // boxes of both designs.
  expect((await api(`GET /attachments/${guid}/signatures`, undefined, await sessionToken())).signatures).toMatchObject([
    { user: { email: guest }, placeholders: [{ type: 'Signature' }, { type: 'Initials' }] },
  ]);
});

it('offers no design on a phone', async () => {
  const page = await signedInPage(professional, phones.Android);
  await openCompose(page, await draftRoute({ files: [toSign('Lease.pdf')] }));
  await tile(page, 'Lease')
    .getByRole('button', { name: /^Actions/ })
    .tap();
  await tile(page, 'Lease').getByRole('button', { name: 'Design', disabled: true }).waitFor();
  await sendButton(page).click();
  // Waiting for Deadline first makes sure the window is there, or a count of 0 would mean nothing.
  await signatories(page).getByRole('button', { name: 'Deadline' }).waitFor();
  expect(await signatories(page).getByRole('button', { name: 'Design' }).count()).toBe(0);
});

it('leaves no design behind when the session ends', async () => {
  const page = await signedInPage();
  await openCompose(page, await draftRoute({ files: [toSign('Lease.pdf')] }));
  await chooseInMenu(page, 'Lease', /Design/);
  await waitForDesign(page);
  await tag(page, guest, 'Signature').click();
  // With void, evaluate does not wait for the logout to finish. The box is not saved, yet no
  // question may remain.
  await page.evaluate('void App.logout()');
  await page.getByRole('textbox', { name: 'Email address' }).waitFor();
  expect(await designView(page).or(notice(page)).count()).toBe(0);
});
