/*
 * Works through the menus of rows: answering, forwarding, recalling, deleting, restoring and
 * signing, by mouse, keyboard and touch. A test places a message with `deliver`, or a document
 * with `deliverToSign`, signs in, and chooses an option from the row. `chooseAnswer` covers the
 * extra dialog on a phone, and `sendAnswer` carries on from an answer that is already open. The
 * outcome is read from the row and its folder, or through `lastSent` from what the recipient got.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { lastSent } from '../compose/sentMessages.ts';
import { addRecipient, body, recipients, sendButton, subject, waitUntilClosed } from '../compose/steps.ts';
import { deliverToSign, signByName, waitForDocument, waitForOffer } from '../preview/signingSteps.ts';
import { axeViolations, control, guest, password, professional, row, signedInPage } from '../support/journey.ts';
import { activate, everyWay, signedInBy, type Way } from '../support/ways.ts';
import { chooseFolder, chooseOption, dialog, enterPassword, wanda } from './rowSteps.ts';

const deliver = (fields: object = {}) =>
  control('POST /messages', { from: wanda, to: [professional], subject: 'Nineteen clocks', ...fields });
const clocks = (page: Page) => row(page, 'Nineteen clocks');

/** A phone has one option for the three answers, which opens a chooser. */
async function chooseAnswer(page: Page, way: Way, name: string): Promise<void> {
  await chooseOption(clocks(page), way === 'touch' ? 'Reply / Forward' : name);
  // Without `exact`, the name "Reply" would match the button "Reply All" as well.
  if (way === 'touch') await activate(page.getByRole('dialog').getByRole('button', { name, exact: true }));
}

/** Writes and sends the open answer, and checks that `reader` gets it. */
async function sendAnswer(page: Page, reader: string): Promise<void> {
  await body(page).waitFor();
  await body(page).pressSequentially('Tock');
  await activate(sendButton(page));
  await waitUntilClosed(page);
  // Partial matches leave room for a prefix in the subject and for quoted text around "Tock" in
  // the body.
  expect(await lastSent(reader)).toMatchObject({
    subject: expect.stringContaining('Nineteen'),
    body: expect.stringContaining('Tock'),
  });
}

it('opens a menu and replies with the keyboard alone', async () => {
  await deliver();
  const page = await signedInPage();
  const button = clocks(page).getByRole('button', { name: 'Actions' });
  const reply = clocks(page).getByRole('button', { name: 'Reply', exact: true });
  await button.press('Enter');
  await reply.waitFor();
  expect(await axeViolations(page)).toEqual([]);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Escape');
  await reply.waitFor({ state: 'detached' });
  // Nothing is focused by hand here, so Enter opens the menu again only if Escape has given the
  // focus back to the button.
  await page.keyboard.press('Enter');
  await reply.waitFor();
  // One Tab has to reach Reply, as the Enter that follows must lead to an answer addressed to the
  // sender alone.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect.poll(() => recipients(page)).toEqual([wanda]);
  await sendAnswer(page, wanda);
});

it('keeps a menu that hovering has opened when the click arrives', async () => {
  await deliver();
  const page = await signedInPage();
  await clocks(page).getByRole('button', { name: 'Actions' }).hover();
  await clocks(page).getByRole('button', { name: 'Delete' }).waitFor();
  // Presses the mouse where `hover` has left it. The menu is open by now, so a click that simply
  // toggled it would close it.
  await page.mouse.down();
  await page.mouse.up();
  expect(await clocks(page).getByRole('button', { name: 'Delete' }).count()).toBe(1);
});

it('breaks no word of a menu at the largest text size', async () => {
  await deliver();
  const page = await signedInPage(professional, { viewport: { width: 1280, height: 720 } });
  await page.evaluate(() => document.documentElement.style.setProperty('--text-size', '20px'));
  await clocks(page).getByRole('button', { name: 'Actions' }).hover();
  const forward = clocks(page).getByText('Forward', { exact: true });
  // Counts the different top edges of the label's text. A word on one line gives one value,
  // however many rectangles it has, and a word broken in two gives two.
  const lines = forward.evaluate((label) => {
    const words = document.createRange();
    words.selectNodeContents(label);
    return new Set([...words.getClientRects()].map(({ top }) => top)).size;
  });
  expect(await lines).toBe(1);
});

it.each(everyWay)('asks a Bcc recipient before replying to all, by %s', async (way) => {
  // Received as Bcc, the message does not tell the others about this recipient, but a reply to all
  // would. That is why a question comes first.
  await deliver({ to: [guest], bcc: [professional] });
  const page = await signedInBy(way);
  await chooseAnswer(page, way, 'Reply All');
  await dialog(page).waitFor();
  // Until the question is answered, the address must not have moved on to the reply.
  expect(page.url()).not.toContain('/ra/');
  await activate(dialog(page).locator('.btn-primary'));
  await expect.poll(() => recipients(page)).toContain(wanda);
  await sendAnswer(page, guest);
});

it.each(everyWay)('forwards a confidential message only with the right password, by %s', async (way) => {
  await deliver({ fyeoType: 'AccountPassword', files: ['Offer.pdf'] });
  const page = await signedInBy(way);
  await chooseAnswer(page, way, 'Forward');
  await enterPassword(page, 'wrong');
  await dialog(page).getByText('Incorrect Password').waitFor();
  await activate(dialog(page).getByRole('button', { name: 'OK' }));
  expect(page.url()).not.toContain('/f/');
  // The refused password has opened no form, so the test starts again from the menu.
  await chooseAnswer(page, way, 'Forward');
  await enterPassword(page, password);
  await subject(page).waitFor();
  await body(page).waitFor();
  await addRecipient(page, guest);
  await body(page).pressSequentially('Tock');
  await activate(sendButton(page));
  await waitUntilClosed(page);
  await chooseFolder(page, 'Sent');
  // The line of attachments on the sent row shows that the file went along with the forwarded
  // message.
  await clocks(page).locator('.attachments-line').waitFor();
});

it.each(everyWay)('recalls a sent message, by %s', async (way) => {
  await deliver({ from: professional, to: [wanda] });
  const page = await signedInBy(way);
  await chooseFolder(page, 'Sent');
  await chooseOption(clocks(page), 'Recall');
  await page.getByLabel('Reason').fill('It was twenty');
  await activate(page.getByRole('button', { name: 'Recall just this message' }));
  await clocks(page).getByText('Recalled').waitFor();
});

it.each(everyWay)('deletes a message, restores it, and deletes it for ever, by %s', async (way) => {
  await deliver();
  const page = await signedInBy(way);
  const chooseAndWait = async (choose: () => Promise<void>) => {
    // Listening starts before the choice, and the answer is awaited as well as the missing row, so
    // that the next folder is not opened while the service is still at work. The pattern is tried
    // on the address and the posted data together, and has to fit the request of Restore too. A
    // request without data adds the text "null", which does not match.
    const answered = page.waitForResponse((response) => /delete/i.test(response.url() + response.request().postData()));
    await choose();
    await answered;
    await clocks(page).waitFor({ state: 'detached' });
  };
  await chooseAndWait(() => chooseOption(clocks(page), 'Delete'));
  await chooseFolder(page, 'Trash');
  await chooseAndWait(() => chooseOption(clocks(page), 'Restore'));
  await chooseFolder(page, 'All Inbound');
  await chooseAndWait(() => chooseOption(clocks(page), 'Delete'));
  await chooseFolder(page, 'Trash');
  // In the Trash, Delete asks first. The menu is therefore handled outside `chooseAndWait`, which
  // then wraps the confirmation that sends the request.
  await chooseOption(clocks(page), 'Delete');
  await chooseAndWait(() => activate(dialog(page).locator('.btn-primary')));
  // After a reload the list comes from the service and not from what the page remembers. Waiting
  // for a row keeps the count of 0 from being read off an empty page.
  await page.reload();
  await row(page).getByRole('link').first().waitFor();
  expect(await clocks(page).count()).toBe(0);
});

it('keeps the reply to a message that is deleted, after a notice if that fails at first', async () => {
  await deliver();
  const page = await signedInBy('mouse');
  await chooseOption(clocks(page), 'Reply');
  await expect.poll(() => recipients(page)).toEqual([wanda]);
  await body(page).pressSequentially('Tock');
  expect(await body(page).innerText()).toContain('Tock');
  // Makes the first deletion fail. The second goes through without the rule being taken back, so
  // it applies to a single request.
  await control('POST /rules', { path: '/svc/acme/services/api.aspx?deleteMessage', status: 500 });
  await chooseOption(clocks(page), 'Delete');
  await dialog(page).getByText('This was not deleted').waitFor();
  await dialog(page).locator('.btn-primary').click();
  await chooseOption(clocks(page), 'Delete');
  await clocks(page).waitFor({ state: 'detached' });
  // The second deletion must neither leave a notice open nor close the reply or empty it.
  expect([await dialog(page).count(), await body(page).innerText()]).toEqual([0, expect.stringContaining('Tock')]);
});

it('offers the three answers in a dialog on a phone, and explains one that is disabled', async () => {
  await deliver({ allowForward: false });
  const page = await signedInBy('touch');
  // Forward can still be chosen although the message forbids it, and leads to an explanation in
  // place of the form.
  await chooseAnswer(page, 'touch', 'Forward');
  await dialog(page).getByRole('heading', { name: 'Forward Freeze' }).waitFor();
  await activate(dialog(page).getByRole('button', { name: 'OK' }));
  await chooseAnswer(page, 'touch', 'Reply');
  await sendAnswer(page, wanda);
});

it.each(everyWay)('signs a document from its row, by %s', async (way) => {
  await deliverToSign({ files: [{ name: 'Fence.pdf', type: 'ESignature' }] });
  const page = await signedInBy(way, '#d/a/');
  const fence = row(page, 'Fence').first();
  await chooseOption(fence, 'Review & sign');
  await waitForDocument(page);
  // By touch, the document has to be approved with a button before it can be signed by name.
  if (way === 'touch') await activate(page.getByRole('button', { name: 'Approve', exact: true }));
  await signByName(page);
  await waitForOffer(page);
  await activate(dialog(page).getByRole('button', { name: 'Close' }).first());
  // The text needs to be in the row but not visible, since something else may be covering the
  // list.
  await fence.getByText('You signed').waitFor({ state: 'attached' });
});
