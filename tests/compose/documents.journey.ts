/*
 * Sends messages with documents and checks the window that confirms their signatories, along with
 * the uploads and attachments that a send has to wait for. Most journeys prepare a draft on the
 * server, open it in compose, press Send and confirm, then compare the last sent message with what
 * was on the screen. Where timing matters, a route handler keeps a request pending until the test
 * continues or answers it. The count of send requests shows that a cancelled, refused or
 * interrupted attempt sent nothing.
 */
import type { Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { refuseOnce } from '../esignature/refuse.ts';
import {
  api,
  axeViolations,
  control,
  everySize,
  guest,
  professional,
  sessionToken,
  signedInPage,
  tickRow,
} from '../support/journey.ts';
import { addFiles, nextEvent, removeFile } from '../upload/steps.ts';
import { draftRoute, lastSent, sendRequests } from './sentMessages.ts';
import { addRecipient, body, goTo, notice, openCompose, press, sendButton, subject, waitUntilClosed } from './steps.ts';

const wanda = 'wanda@acme.example';
const konrad = 'konrad@acme.example';
const contract = { name: 'Contract v1.2.pdf', type: 'ESignature' };
const notes = { name: 'Notes.txt', mimeType: 'text/plain', buffer: Buffer.from('Tick') };

const signatories = (page: Page) => page.locator('.RequiredSignatoriesConfirmWindow');

it.each(everySize)('sends a document without the signer and viewer who were removed, on a %s', async (_, size) => {
  // The deadline lies far ahead, so that it does not get in the way of confirming.
  const files = [{ ...contract, deadline: '2099-01-01T00:00:00.000Z' }];
  const page = await signedInPage(professional, size);
  // Wanda is both a direct and a blind-copy recipient, which lets the test tell removing a
  // signatory from removing the address everywhere.
  await openCompose(page, await draftRoute({ to: [guest, wanda], cc: [konrad], bcc: [wanda], files }));
  await sendButton(page).click();
  // Cancelling must leave the message unsent and open, so that the next Send shows the window
  // again.
  await signatories(page).getByRole('button', { name: 'Cancel' }).click();

  await sendButton(page).click();
  const remove = (list: string, address: string) =>
    signatories(page)
      .locator(list)
      .getByRole('button', { name: `Remove ${address}` })
      .click();
  await remove('.viewers', konrad);
  await remove('.signatories', wanda);
  // The last signatory cannot be removed: the window answers with a message, and the guest is
  // still among the recipients below.
  await remove('.signatories', guest);
  await signatories(page).getByText('You need at least one signatory.').waitFor();
  expect(await axeViolations(page)).toEqual([]);
  await press(page, 'Yes - Needs to Sign');
  await waitUntilClosed(page);
  const { to, cc, bcc } = await lastSent();
  // A missing cc counts as an empty one. Wanda has left the direct recipients but keeps her blind
  // copy.
  expect([to, cc ?? [], bcc]).toMatchObject([[{ email: guest }], [], [{ email: wanda }]]);
  // One request in all, so neither the cancelled attempt nor the refused removal sent anything.
  expect(await sendRequests()).toHaveLength(1);
});

it('sends what is on the screen, also when another window changes the draft while the signatories are confirmed', async () => {
  const page = await signedInPage();
  const route = await draftRoute({ files: [contract, 'Map.pdf'] });
  await openCompose(page, route);
  // The fourth part of the route is the guid: m/d/c/ID/ splits into m, d, c, ID and an empty
  // string, and index 3 gives ID.
  const address = `/messages/${route.split('/')[3]}` as const;
  const token = await sessionToken();
  const { attachments } = await api(`GET ${address}`, undefined, token);
  const map = attachments.find(({ fileName }: { fileName: string }) => fileName === 'Map.pdf');
  // Runs the change while the window is open, that is, after Send has read the draft but before
  // the sender confirms.
  const confirmAfter = async (change: () => Promise<unknown>) => {
    await sendButton(page).click();
    await signatories(page).waitFor();
    await change();
    await press(page, 'Yes - Needs to Sign');
  };

  // Deletes the map behind the window's back. Confirming then asks for a look at the files instead
  // of sending.
  await confirmAfter(() => api(`DELETE ${address}/attachments/${map.guid}`, undefined, token));
  await notice(page).getByText('Please check the files').waitFor();
  await press(page, 'OK');
  const newer = { subject: 'Newer', body: '<p>Newer</p>', to: [guest] };
  // Saves other text through the API, as a second window would. The page has to show it before the
  // next attempt.
  await confirmAfter(() => api(`PUT ${address}/save`, newer, token));
  await notice(page).getByText('Please check the message').waitFor();
  await press(page, 'OK');
  expect([await subject(page).inputValue(), await body(page).innerText()]).toEqual(['Newer', 'Newer']);
  // With no change in between, the same confirmation goes through, and the text that was shown
  // last is what the guest receives.
  await confirmAfter(async () => {});
  await waitUntilClosed(page);
  expect(await lastSent(guest)).toMatchObject({ subject: 'Newer', body: '<p>Newer</p>' });
});

it('sends a document with a signing order only once that names everybody: who was added since signs last', async () => {
  // The orders start at 1: the guest signs first and Wanda second.
  const signers = [guest, wanda].map((emailAddress, index) => ({ emailAddress, order: index + 1 }));
  const page = await signedInPage();
  await openCompose(page, await draftRoute({ to: [guest, wanda], files: [{ ...contract, signers }] }));
  // Konrad is added in compose and so has no place in the saved signing order yet.
  await addRecipient(page, konrad);
  await sendButton(page).click();
  await signatories(page).waitFor();
  // Only the first request for the signatures fails. The message must not go out without them, and
  // the second attempt finds the route open again.
  await refuseOnce(page, /draft\/signatures/, '500', 'Not now.');
  await press(page, 'Yes - Needs to Sign');
  await notice(page).getByText('Not now.').waitFor();
  await press(page, 'OK');
  expect(await sendRequests()).toEqual([]);

  await sendButton(page).click();
  await press(page, 'Yes - Needs to Sign');
  await waitUntilClosed(page);
  const [{ guid }] = (await lastSent()).attachments;
  // Konrad shares the highest order, 2, with Wanda instead of getting a 3 of his own.
  expect((await api(`GET /attachments/${guid}/signatures`, undefined, await sessionToken())).signatures).toMatchObject([
    { user: { email: guest }, order: 1 },
    { user: { email: wanda }, order: 2 },
    { user: { email: konrad }, order: 2 },
  ]);
});

it('has a passed deadline changed, and keeps the removals meanwhile', async () => {
  // A deadline in the past makes the confirmation stop with a notice instead of sending.
  const files = [{ ...contract, deadline: '2020-01-01T00:00:00.000Z' }];
  const page = await signedInPage();
  await openCompose(page, await draftRoute({ to: [guest, wanda], files }));
  await sendButton(page).click();
  await signatories(page)
    .getByRole('button', { name: `Remove ${wanda}` })
    .click();
  await press(page, 'Yes - Needs to Sign');
  await notice(page).waitFor();
  await press(page, 'Change deadline');

  // Opened twice on purpose: Escape closes the picker, and the window behind it must stay, or the
  // second click would find no button.
  await signatories(page).getByRole('button', { name: 'Deadline' }).click();
  await page.locator('#composeDatetimepicker').press('Escape');
  await signatories(page).getByRole('button', { name: 'Deadline' }).click();
  await page.locator('#composeDatetimepicker').fill('2099-06-15T12:00');
  await page.getByRole('dialog').locator('.btn-primary').click();
  // Wanda is still gone after the detour through the notice. The pattern accepts any date format
  // that shows 99 for the year, and polling allows the list time to redraw.
  await expect
    .poll(() => signatories(page).locator('li .name').allInnerTexts())
    .toEqual([guest, expect.stringMatching(/^Contract v1\.2\s+Deadline .*99/)]);
  await press(page, 'Yes - Needs to Sign');
  await waitUntilClosed(page);
  // Noon in the middle of June stays in June in every time zone, so the month can be compared
  // safely after conversion to UTC.
  expect((await lastSent()).attachments).toMatchObject([{ eSignatureDeadline: expect.stringContaining('2099-06') }]);
});

it('leaves the window for the design view, with the signers who remain', async () => {
  const page = await signedInPage();
  await openCompose(page, await draftRoute({ to: [guest, wanda], files: [contract] }));
  // Keeps the arguments of the event on the window object, where the test can read them later. It
  // must subscribe before the button that publishes the event is pressed.
  await page.evaluate(`App.vent.on('init:compose:esignature:design', (...payload) => { window.payload = payload; })`);
  await sendButton(page).click();
  await signatories(page)
    .getByRole('button', { name: `Remove ${wanda}` })
    .click();
  await signatories(page).getByRole('button', { name: 'Design' }).click();
  await signatories(page).waitFor({ state: 'detached' });
  // The event carries the document and the remaining signers, so Wanda's removal has reached the
  // design view without a send.
  expect(await page.evaluate('window.payload')).toMatchObject([{ fileName: contract.name }, [guest]]);
  expect(await sendRequests()).toEqual([]);
});

it('offers the document chooser for a text about approval, and sends once the document is uploaded', async () => {
  const page = await signedInPage();
  await openCompose(page, await draftRoute({ subject: 'For your approval' }));
  // The handler hands its route to the promise and does not answer, so the upload hangs at its
  // first chunk until continue is called. After that one request the handler is spent, and later
  // chunks pass.
  const chunk = new Promise<Route>((resolve) => page.route(/chunk/i, resolve, { times: 1 }));
  // Waited for from here, since the chooser opens as soon as the button is pressed.
  const chooser = page.waitForEvent('filechooser');
  await sendButton(page).click();
  await press(page, 'Select document');
  await (await chooser).setFiles({ ...notes, name: 'Lease.pdf', mimeType: 'application/pdf' });
  const held = await chunk;
  // Pressed during the upload, Send gives a notice and does not send.
  await sendButton(page).click();
  await notice(page).getByText('Uploading Documents for Approval...').waitFor();
  await press(page, 'OK');

  // Subscribes first and returns a function that waits for the event. Starting only after the
  // upload goes on could miss it.
  const uploaded = await nextEvent(page, 'all:attachments:uploaded');
  await held.continue();
  await uploaded();
  await sendButton(page).click();
  await press(page, 'Yes - Needs to Sign');
  await waitUntilClosed(page);
  expect((await lastSent(guest)).attachments).toMatchObject([{ fileName: 'Lease.pdf', type: 'ESignature' }]);
});

it('sends a file that was ticked in Files, also when Send is pressed before it is attached', async () => {
  await control('POST /messages', { from: wanda, to: [professional], files: ['Pendulum.pdf'] });
  const page = await signedInPage();
  await goTo(page, 'f/');
  await tickRow(page, 'Pendulum');
  // Holds the request that attaches the ticked file to the new message, to keep the file
  // unattached while Send is pressed.
  const link = new Promise<Route>((resolve) => page.route(/\/link/i, resolve, { times: 1 }));
  await press(page, 'New');
  await press(page, 'Secure Message');
  const held = await link;
  await addRecipient(page, guest);
  // the loader keeps the pointer away, but not the keyboard
  await sendButton(page).press('Enter');
  await page.getByText('Sending secure message...').waitFor();
  const saves = async () =>
    (await control('GET /requests')).filter(({ path }: { path: string }) => path.endsWith('/save'));
  // One save has been made while the file is still on its way; the window closes only after the
  // link request has gone on.
  expect(await saves()).toHaveLength(1);
  await held.continue();
  await waitUntilClosed(page);
  expect((await lastSent(guest)).attachments).toMatchObject([{ fileName: 'Pendulum.pdf' }]);
});

it('waits for a file’s pre-create, and stops when it fails', async () => {
  const page = await signedInPage();
  await openCompose(page, await draftRoute());
  // Keeps the first pre-create pending, so that Send is pressed while the file is not yet known to
  // the server.
  const preCreate = new Promise<Route>((resolve) => page.route('**/precreate', resolve, { times: 1 }));
  await addFiles(page, [notes]);
  await sendButton(page).click();
  // Answers in place of the server with an error, whose message must reach the sender.
  await (await preCreate).fulfill({ status: 400, json: { responseStatus: { errorCode: '500', message: 'Full.' } } });
  await notice(page).getByText('Full.').waitFor();
  await press(page, 'OK');
  // The send that was waiting has to end as well, or the loader would cover the window for good.
  await page.getByText('Sending secure message...').waitFor({ state: 'hidden' });
  expect(await sendRequests()).toEqual([]);

  await removeFile(page, notes.name);
  // Removing the file puts the focus on the button for adding files, so a keyboard user does not
  // lose their place.
  await page.locator('.add-files:focus', { hasText: 'Select files...' }).waitFor();
  // The first handler served a single request, so the second attempt needs its own. This time the
  // request goes through, and the send that waited for it finishes by itself.
  const second = new Promise<Route>((resolve) => page.route('**/precreate', resolve, { times: 1 }));
  await addFiles(page, [notes]);
  await sendButton(page).click();
  await (await second).continue();
  await waitUntilClosed(page);
  expect((await lastSent(guest)).attachments).toMatchObject([{ fileName: notes.name }]);
});

// Each case pairs the part of the route after the message with the event that it must cause and
// the arguments expected with it.
it.each([
  ['ed', 'init:compose:esignature:design', [{ fileName: contract.name }, [guest], false]],
  ['ep', 'view:attachment', [{ fullscreen: true, downloadBase: true }]],
])('opens the document that the route names after "%s"', async (subAction, event, payload) => {
  const draft = { from: professional, to: [guest], isDraft: true, files: [contract] };
  const { messageGuid, attachmentGuids } = await control('POST /messages', draft);
  const page = await signedInPage();
  // Subscribes before the hash changes, because the route publishes the event while it opens.
  await page.evaluate(`App.vent.on('${event}', (...payload) => { window.payload = payload; })`);
  await page.evaluate(`location.hash = 'm/d/c/${messageGuid}/${subAction}/${attachmentGuids[0]}/'`);
  // The payload is undefined until the event fires, which fails the match and makes the poll try
  // again.
  await expect.poll(() => page.evaluate('window.payload')).toMatchObject(payload);
});
