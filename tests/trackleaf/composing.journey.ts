/*
 * Checks how the options and attachments beside the compose form reach the stored draft and the
 * sent message. Most tests seed a message, open compose, work the switches or files and then
 * compare what the service holds, read through api, not just what the page shows. save stores the
 * draft and hands back a reader that can be polled, since files may be linked to the draft after
 * the save has been answered. Waits for a response or a file chooser are set up before the action
 * that causes them.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { makeFile } from '../../portal/bytes/makeFile.ts';
import { openCampaign } from '../campaigns/steps.ts';
import { lastSent } from '../compose/sentMessages.ts';
import { addRecipient, goTo, notice, openCompose, sendButton, typeInBody, waitUntilClosed } from '../compose/steps.ts';
import { closePreview, drawnPage } from '../preview/steps.ts';
import {
  admin,
  api,
  axeViolations,
  control,
  guest,
  hold,
  professional,
  sessionToken,
  signedInPage,
  sizes,
} from '../support/journey.ts';
import { panelButton, sheet } from './steps.ts';

const option = (page: Page, name: string) => sheet(page).getByRole('switch', { name });
/**
 * Searches the whole page, so it also reaches dialogs outside the sheet. The exact name matters,
 * because a plain name would match any button that contains it.
 */
const answer = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * The arguments travel as JSON inside the script, so events can carry plain data but no functions.
 */
const publish = (page: Page, ...event: unknown[]) => page.evaluate(`App.vent.pub(...${JSON.stringify(event)})`);

/** Saves the open draft, and returns a function that reads what the service holds of it. */
async function save(page: Page) {
  await typeInBody(page, 'Hello');
  // Created before the event is published, as a quick response could otherwise come before anyone
  // listens. The GUID is then taken from the request that was sent, not from the answer.
  const saved = page.waitForResponse('**/save');
  await publish(page, 'view:compose:save:message');
  const { messageGuid } = (await saved).request().postDataJSON();
  // Asks the service again at each call, which is what makes polling on it useful.
  return async () => api(`GET /messages/${messageGuid}`, undefined, await sessionToken());
}

const fileNames = ({ attachments = [] }: { attachments?: Array<{ fileName: string }> }) =>
  attachments.map(({ fileName }) => fileName);

/**
 * lookAt waits for the first page to be drawn, so the content comes from makeFile and is not
 * filler as in the test of refused files.
 */
const notes = { name: 'Notes.pdf', mimeType: 'application/pdf', buffer: Buffer.from(await makeFile('Notes.pdf').data) };

/** Previews a file of the draft, and closes it again. */
async function lookAt(page: Page, name: string): Promise<void> {
  const tile = sheet(page).locator('.attachment', { hasText: name });
  // a file that was just uploaded is refused for some seconds
  await page.clock.setSystemTime(Date.now() + 10_000);
  await tile.getByRole('button', { name: /^Actions/ }).click();
  await tile.getByRole('button', { name: 'Preview', exact: true }).click();
  // Closing waits until the page is drawn, so the preview has really been open.
  await drawnPage(page, 1).waitFor();
  await closePreview(page);
}

it('saves the options that the switches show, and the chosen file, also after a look at that file', async () => {
  const page = await signedInPage();
  await openCompose(page);
  await option(page, 'Reply Freeze').click();
  await option(page, 'For Your Eyes Only').click();
  await sheet(page).getByRole('button', { name: 'Set Expiry' }).click();
  await page.locator('#composeDatetimepicker').fill('2099-01-02T10:30');
  await page.getByRole('dialog').getByRole('button', { name: 'Set Expiry' }).click();
  // The event fires during the click that follows, so the wait has to exist before it. It is
  // awaited afterwards; awaiting it here would block the click.
  const chooser = page.waitForEvent('filechooser');
  await answer(page, 'Select files...');
  await (await chooser).setFiles(notes);
  await sheet(page).locator('.attachment').getByText('Notes').waitFor();
  const stored = await save(page);
  // The file may be linked after the save is answered, so the stored draft is read until it lists
  // it.
  await expect.poll(async () => fileNames(await stored())).toEqual(['Notes.pdf']);

  await lookAt(page, 'Notes');
  await sheet(page).locator('.attachment').getByText('Notes').waitFor();
  // Three options were set by hand, yet four boxes are checked, and the draft below is also barred
  // from being forwarded, which nobody clicked.
  expect(await sheet(page).locator('.policy-options-panel :checked').count()).toBe(4);
  // Saves a second time, because the question is what the preview has left of the options. The
  // last digit of the day stays open, as 10:30 on the 2nd can fall on the 1st once it is converted
  // to UTC.
  expect(await (await save(page))()).toMatchObject({
    messageOptions: { allowReply: false, allowForward: false, fyeoType: 'UniquePassword', allowTracking: true },
    expiryDate: expect.stringContaining('2099-01-0'),
  });
  expect(await axeViolations(page)).toEqual([]);
});

it('tells of every file that it refuses, whatever the reason', async () => {
  const restrictedExtensions = { enabled: true, extensions: ['exe'] };
  await control('POST /settings', { service: { restrictedExtensions, maxMessageFileSizeBytes: 1000 } });
  const page = await signedInPage();
  await openCompose(page);
  const chooser = page.waitForEvent('filechooser');
  await answer(page, 'Select files...');
  const file = (name: string, size: number) => ({ name, mimeType: 'text/plain', buffer: Buffer.alloc(size, 'x') });
  // One small file of a forbidden type, two files over the limit of 1000 bytes and one of 9 bytes
  // that passes. Offering them together shows that one refusal neither hides the other reason nor
  // stops the good file.
  await (await chooser).setFiles([file('Setup.exe', 9), file('a.txt', 2000), file('b.txt', 2000), file('ok.txt', 9)]);
  // The notices are expected in this order, and each is closed before the next is looked for.
  for (const title of ['Unable to add attachment(s)', 'Forbidden file type']) {
    await notice(page).getByRole('heading', { name: title }).waitFor();
    await notice(page).locator('.btn-primary').click();
  }
  await sheet(page).locator('.attachment').getByText('ok').waitFor();
  expect(await sheet(page).locator('.attachment').count()).toBe(1);
});

it('sends a reopened draft with its stored options and the changes made to them', async () => {
  // The stored value is the reverse of the switch: allowReply false appears as Reply Freeze
  // switched on.
  const draft = { from: professional, to: [guest], subject: 'Clocks', body: 'Hi', isDraft: true, allowReply: false };
  const { messageGuid } = await control('POST /messages', draft);
  const page = await signedInPage();
  await openCompose(page, `m/d/c/${messageGuid}/`);
  expect(await option(page, 'Reply Freeze').isChecked()).toBe(true);
  // Share Tracking is reached through the Audit panel, so that has to be opened first.
  await panelButton(page, 'Audit').click();
  await option(page, 'Share Tracking').click();
  const sent = page.waitForResponse('**/send');
  await answer(page, 'Send Secure');
  await sent;
  const { messageOptions } = await api(`GET /messages/${messageGuid}`, undefined, await sessionToken());
  // Reply Freeze was not touched and keeps its stored value, while Share Tracking was clicked once
  // and ends as false. Reading both shows that a change does not reset the rest.
  expect(messageOptions).toMatchObject({ allowReply: false, allowTracking: true, shareTracking: false });
});

it('sends a reopened reply to all under the parent’s protection, which cannot be taken off', async () => {
  // Forwarding is barred on the parent alone, and admin is the second recipient whose copy of the
  // reply is read at the end.
  const parent = { from: guest, to: [professional, admin], subject: 'Clocks', allowForward: false };
  const { messageGuid } = await control('POST /messages', parent);
  const page = await signedInPage();
  // The pattern ends at messages, so it matches the creation of the draft and not the later save
  // below it. It must be listening before compose opens.
  const created = page.waitForResponse('**/api/v1/messages');
  await openCompose(page, `m/am/ra/${messageGuid}/`);
  await save(page);
  const reply = await (await created).json();

  // A new page knows nothing of the first one, so the protection has to come from the stored
  // draft.
  const secondTab = await signedInPage();
  await openCompose(secondTab, `m/d/c/${reply.messageGuid}/`);
  await panelButton(secondTab, 'Security Policies').click();
  await sheet(secondTab).getByText('Forward Freeze').click();
  await answer(secondTab, 'OK');
  // The click was answered with a dialog, and the switch is still on.
  expect(await option(secondTab, 'Forward Freeze').isChecked()).toBe(true);
  await sendButton(secondTab).click();
  await waitUntilClosed(secondTab);
  // Replying stays allowed, so the reply takes over the parent's bar on forwarding and not a
  // general lock.
  expect((await lastSent(admin)).messageOptions).toMatchObject({ allowReply: true, allowForward: false });
});

it('saves a campaign’s switches, and refuses it a PIN', async () => {
  const campaign = { name: 'Spring', recipients: [guest] };
  // The switches of a campaign are stored with its template message, which is why that GUID is
  // read at the end.
  const { campaignGuid, templateMessageGuid } = await control('POST /campaigns', campaign);
  const page = await signedInPage();
  await openCampaign(page, campaignGuid);
  await option(page, 'For Your Eyes Only').click();
  await answer(page, 'OK');
  await option(page, 'Reply Freeze').click();

  // No save is requested here: leaving the campaign triggers it, so the wait has to start before
  // the route changes.
  const saved = page.waitForResponse('**/save');
  await goTo(page, 'm/am/');
  await saved;
  const { messageOptions } = await api(`GET /messages/${templateMessageGuid}`, undefined, await sessionToken());
  // Reply Freeze was accepted and stored, while For Your Eyes Only was refused with a dialog and
  // left no trace.
  expect(messageOptions).toMatchObject({ allowReply: false, fyeoType: 'Disabled' });
});

it.each([
  ['its arrow', (page: Page) => sheet(page).getByRole('button', { name: 'Back' }).click()],
  ['the browser’s Back', (page: Page) => page.goBack()],
])('on a tablet, keeps the switches and takes files after %s has closed the sheet', async (_, close) => {
  const page = await signedInPage(professional, sizes.tablet);
  await openCompose(page);
  await addRecipient(page, guest);
  await page.locator('.trackleaf-btn:visible').click();
  await option(page, 'Forward Freeze').click();
  // The freeze is set before the sheet closes and the file is chosen after it, so the two checks
  // at the end cover what is kept and what still works.
  await close(page);
  const chooser = page.waitForEvent('filechooser');
  await answer(page, 'Secure files');
  await (await chooser).setFiles(notes);
  const stored = await save(page);
  // The freeze is read after this poll, so it is checked on a draft that already has its file.
  await expect.poll(async () => fileNames(await stored())).toEqual(['Notes.pdf']);
  expect((await stored()).messageOptions.allowForward).toBe(false);
});

it('explains to a guest why a switch stays off', async () => {
  const page = await signedInPage(guest);
  await openCompose(page);
  await option(page, 'Reply Freeze').click();
  await answer(page, 'OK');
  // The dialog only explains; confirming it must not switch the option on.
  expect(await option(page, 'Reply Freeze').isChecked()).toBe(false);
});

it('takes a file on the drop area, which makes an unencrypted compose secure, and none beside it', async () => {
  const page = await signedInPage();
  await openCompose(page);
  // Starts from an unencrypted compose, so that a drop which turns it secure can be told from one
  // that does nothing.
  await publish(page, 'set:trackleaf:basic:compose:options', false);
  const drop = async (target: string, name: string) => {
    // The transfer has to be created in the browser, and the handle lets the event refer to it
    // there. The last expression of the block is its result. The name goes between single quotes
    // and must not contain one.
    const dataTransfer = await page.evaluateHandle(`{
      const transfer = new DataTransfer();
      transfer.items.add(new File(['Clock'], '${name}', { type: 'text/plain' }));
      transfer;
    }`);
    await sheet(page).locator(target).first().dispatchEvent('drop', { dataTransfer });
  };
  // The drop beside the area comes first, so the single attachment counted at the end also rules
  // out that this file was taken late.
  await drop('.options', 'Beside.txt');
  expect(await sheet(page).locator('#secure-method').isChecked()).toBe(false);
  await drop('.drop-area', 'Dropped.txt');
  await sheet(page).locator('.attachment').getByText('Dropped').waitFor();
  expect(await sheet(page).locator('.attachment').count()).toBe(1);
  expect(await sheet(page).locator('#secure-method').isChecked()).toBe(true);
});

it('clears an expiry in the past and says so', async () => {
  const page = await signedInPage();
  await openCompose(page);
  // Switched on first, so that finding it off at the end shows the refused date was cleared.
  await option(page, 'Expiry').click();
  await sheet(page).locator('.expiry-date').click();
  await page.locator('#composeDatetimepicker').fill('2001-01-02T10:30');
  await page.getByRole('dialog').getByRole('button', { name: 'Set Expiry' }).click();
  await notice(page).getByText('must be set in the future').waitFor();
  await answer(page, 'OK');
  expect(await option(page, 'Expiry').isChecked()).toBe(false);
});

it('forwards only the ticked file, under the options of the parent', async () => {
  // Listed in alphabetical order, because the names from the service are sorted before they are
  // compared.
  const files = ['Offer.pdf', 'Prices.pdf'];
  const { messageGuid } = await control('POST /messages', {
    from: guest,
    to: [professional],
    subject: 'Clocks',
    files,
  });
  const page = await signedInPage();
  await openCompose(page, `m/am/f/${messageGuid}/`);
  const stored = await save(page);
  await expect.poll(async () => fileNames(await stored()).sort()).toEqual(files);
  await sheet(page).locator('.attachment', { hasText: 'Prices' }).getByRole('checkbox').click();
  // No further save is asked for, so removing the tick has to change the stored draft by itself.
  // Both files had to be linked before, or this result could come from a link still under way.
  await expect.poll(async () => fileNames(await stored())).toEqual(['Offer.pdf']);

  await panelButton(page, 'Security Policies').click();
  await sheet(page).getByText('Reply Freeze').click();
  await answer(page, 'OK');
  // The parent has no freeze, and the person who forwards it cannot add one: the click leads to a
  // dialog and the switch stays off.
  expect(await option(page, 'Reply Freeze').isChecked()).toBe(false);
});

it('holds Send back until an unlink is answered, and sends nothing if it is refused', async () => {
  const message = { from: guest, to: [professional], subject: 'Clocks', files: ['Prices.pdf'] };
  const { messageGuid } = await control('POST /messages', message);
  const page = await signedInPage();
  await openCompose(page, `m/am/f/${messageGuid}/`);
  await addRecipient(page, guest);
  const stored = await save(page);
  // The file has to be linked first, otherwise there would be nothing to unlink when the tick is
  // removed.
  await expect.poll(async () => fileNames(await stored())).toEqual(['Prices.pdf']);

  const json = { responseStatus: { errorCode: '800', message: 'The file is in use.' } };
  // The answer has the default status 200, so the refusal lies in the error code of its body and
  // not in the HTTP status.
  await page.route(/unlink/, (route) => route.fulfill({ json }));
  // Keeps the unlink request waiting until refuse is called, so Send is pressed while the outcome
  // is still open.
  const refuse = await hold(page, /unlink/);
  const tick = sheet(page).locator('.attachment', { hasText: 'Prices' }).locator('[type=checkbox]');
  await tick.click();
  await sendButton(page).click();
  refuse();
  await notice(page).getByText('The file is in use.').waitFor();

  // The tick comes back because the file is still part of the draft.
  expect(await tick.isChecked()).toBe(true);
  const requests: Array<{ path: string }> = await control('GET /requests');
  // Read after the notice has appeared, when the held Send has had its answer.
  expect(requests.filter(({ path }) => path.endsWith('/send'))).toEqual([]);
});

it('sends a forward with its file, even if Send is pressed during the first save', async () => {
  const message = { from: guest, to: [professional], subject: 'Clocks', files: ['Prices.pdf'] };
  const { messageGuid } = await control('POST /messages', message);
  const page = await signedInPage();
  let answerSave = () => {};
  // The function given to a promise runs at once, so answerSave is replaced before anything can
  // call it.
  const isSendPressed = new Promise<void>((resolve) => (answerSave = resolve));
  // Holds the save until Send has been pressed. It is registered before compose opens, so the
  // first save cannot slip past.
  await page.route(/\/save$/, (route) => isSendPressed.then(() => route.continue()));
  // Linking is delayed by a second, so a Send that did not wait for it would overtake it in the
  // list of requests.
  await page.route(/\/link/, (route) => void setTimeout(() => route.continue(), 1000));
  await openCompose(page, `m/am/f/${messageGuid}/`);
  await addRecipient(page, guest);
  const sent = page.waitForResponse(/\/send$/);
  await sendButton(page).click();
  answerSave();
  await sent;

  const requests: Array<{ path: string }> = await control('GET /requests');
  const steps = requests.map(({ path }) => /\/(link|send)/.exec(path)?.[1]).filter(Boolean);
  // Paths that contain neither word give undefined and are dropped, so the saves do not appear
  // here. What remains is the order in which the service was called.
  expect(steps).toEqual(['link', 'send']);
});

it('shows an unencrypted mail with its people as text, at the next try if the connection was away', async () => {
  const page = await signedInPage();
  await openCompose(page);
  const party = (name: string, address: string) => ({ emailAddress: { name, address } });
  // The mail has no sender, one name that looks like HTML and one empty name, which are the three
  // cases that the expected rows cover.
  const mail = {
    id: 'A'.repeat(100),
    subject: 'Lunch',
    toRecipients: [party('<img src=x>', 'one@mail.example')],
    ccRecipients: [party('', 'two@mail.example')],
  };
  // The script for this view cannot be fetched, which is how the lost connection is imitated.
  await page.route('**/basicPane*.js', (route) => route.abort());
  // the answer to an earlier request removes the bar, perhaps before Playwright has looked at the page
  const isTold = page.evaluate(
    () =>
      new Promise<void>((done) => {
        // Looks at each change of the page, so a bar that is gone again soon is still noticed.
        // Calling done more than once has no effect.
        const look = () => document.body.textContent.includes('You are not connected') && done();
        new MutationObserver(look).observe(document.body, { childList: true, subtree: true });
      }),
  );
  await publish(page, 'set:trackleaf:basic:view:options', mail);
  await isTold;
  // The connection is restored only after the bar was seen; done earlier, the first try might
  // succeed. The same event is then published again.
  await page.unrouteAll();
  await publish(page, 'set:trackleaf:basic:view:options', mail);
  await sheet(page).getByText('3 Participants').waitFor();
  const people = await sheet(page).getByRole('rowheader').allInnerTexts();
  expect(people).toEqual(['FR: N/A', 'to: <img src=x>', 'cc: two']);
  expect(await axeViolations(page)).toEqual([]);
});
