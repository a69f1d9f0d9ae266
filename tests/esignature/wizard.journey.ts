/*
 * Takes the approval wizard through its steps: documents, signatories, viewers, confirmation and
 * the final message. The helpers build on each other and each expects a certain step:
 * `fillSignatories` starts at the documents, `passViewers` at the signatories, and
 * `toConfirmation` runs the whole way from a fresh page. What the wizard shows is compared with
 * what the test server holds, read through `lastSaved`, `signersOf` and the recorded requests.
 * Many journeys disturb the normal course by holding, refusing or dropping a request at a chosen
 * moment, or by leaving with unsaved work.
 */
import type { Locator, Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { makePdf } from '../../portal/bytes/pdf.ts';
import { lastSent, sendRequests } from '../compose/sentMessages.ts';
import { goTo, notice, press } from '../compose/steps.ts';
import {
  api,
  axeViolations,
  control,
  everySize,
  guest,
  hold,
  inTrash,
  openFolder,
  professional,
  row,
  sessionToken,
  signedInPage,
  tickRow,
} from '../support/journey.ts';
import { chooseInMenu, nextEvent, removeFile, tile } from '../upload/steps.ts';
import { boxesOn, designView, saveAndClose, skipProcessing, tag, waitForDesign } from './boxSteps.ts';
import { refuseOnce } from './refuse.ts';

const [wanda, konrad] = ['wanda@acme.example', 'konrad@acme.example'];
const send = 'Yes, send Document(s) for Approval';
const box = { type: 'Signature', page: 1 };

const wizard = (page: Page) => page.locator('.EsignatureCompose');
const step = (page: Page, title: string) => wizard(page).getByRole('heading', { name: title }).waitFor();
const field = (page: Page, name: string) => page.getByRole('combobox', { name });
const errorLine = (page: Page) => wizard(page).getByRole('alert');
const signatories = (page: Page) => page.locator('.signatories li').allInnerTexts().then(oneLineEach);
const oneLineEach = (texts: string[]) => texts.map((text) => text.trim().replace(/\s+/g, ' '));

async function choose(page: Page, ...names: string[]): Promise<void> {
  const buffer = await makePdf('Lease', ['One room']);
  // Each file has the same PDF content and the same declared type, so a difference in how the
  // wizard treats them can only come from the name.
  await page.getByLabel('Drag & Drop').setInputFiles(names.map((name) => ({ name, mimeType: 'text/plain', buffer })));
}

async function openWizard(options?: Parameters<typeof signedInPage>[1]): Promise<Page> {
  const page = await signedInPage(professional, options);
  await goTo(page, 'd/cd/');
  await wizard(page).waitFor();
  return page;
}

/**
 * Must be called on the documents step, as it presses "Next" first. With an empty list it only
 * moves on and leaves the fields as they are.
 */
async function fillSignatories(page: Page, to: string[]): Promise<void> {
  await press(page, 'Next');
  // The index counts from 0 and the labels from 1.
  for (const [index, address] of to.entries()) await field(page, `Signatory ${index + 1}`).fill(address);
}

async function passViewers(page: Page): Promise<void> {
  await press(page, 'Next');
  // Waiting for the step in between keeps the second "Next" from hitting the button of the step
  // that is being left.
  await step(page, 'Anyone else');
  await press(page, 'Next');
  await step(page, "you're sending");
}

async function toConfirmation(to: string[]): Promise<Page> {
  const page = await openWizard();
  await choose(page, 'Lease.pdf');
  await fillSignatories(page, to);
  await passViewers(page);
  return page;
}

/** Opens the design of the lease, and gives each of these signers a box. */
async function placeBoxes(page: Page, ...signers: string[]): Promise<void> {
  await skipProcessing(page);
  await chooseInMenu(page, 'Lease', /Design/);
  await waitForDesign(page);
  // Each click on a tag gives that signer one signature box. Without signers the design is merely
  // opened, which serves to look at boxes saved earlier.
  for (const signer of signers) await tag(page, signer, 'Signature').click();
}

/**
 * `dispatchEvent` returns false when a listener prevented the event, so false means that the page
 * would ask before it is reloaded.
 */
const mayReload = (page: Page) => page.evaluate(`dispatchEvent(new Event('beforeunload', { cancelable: true }))`);

async function lastSaved() {
  const requests: Array<{ path: string; body: { messageGuid: string } }> = await control('GET /requests');
  // The last recorded save names the draft, and its present state is then read from the server.
  // This throws if nothing has been saved yet.
  const { messageGuid } = requests.findLast(({ path }) => path.endsWith('/save'))!.body;
  return api(`GET /messages/${messageGuid}`, undefined, await sessionToken(professional));
}

async function signersOf({ guid }: { guid: string }): Promise<object[]> {
  const path = `/attachments/${guid}/draft/signatures` as const;
  const { signatures } = await api(`GET ${path}`, undefined, await sessionToken(professional));
  // A signer without boxes may come without the property. An empty list in its place lets a test
  // demand `placeholders: []`, which matches only when there are none.
  return signatures.map((one: { placeholders?: object[] }) => ({ ...one, placeholders: one.placeholders ?? [] }));
}

it.each(everySize)('sends two documents to two signers in order and a viewer, on a %s', async (_, size) => {
  const page = await openWizard(size);
  // Two of the four names are turned down, each with a notice to dismiss. The doubled dot in the
  // last one is reduced, so the files sent in the end are Annex.pdf and Lease.pdf.
  await choose(page, 'Lease.pdf', '<b>Photos.zip', 'Setup.exe', 'Annex..pdf');
  await notice(page).getByText('Forbidden file type').waitFor();
  await page.keyboard.press('Escape');
  // The text is found only if the name is shown as it stands; read as markup, the "<b>" would
  // vanish.
  await notice(page).getByText('- <b>Photos.zip').waitFor();
  await page.keyboard.press('Escape');
  await tile(page, 'Annex').waitFor();
  expect(await axeViolations(page)).toEqual([]);

  await fillSignatories(page, []);
  await step(page, 'Who needs to sign?');
  await press(page, 'Next');
  await errorLine(page).getByText('at least one signatory').waitFor();
  await field(page, 'Signatory 1').focus();
  await page.keyboard.type('Weitb');
  await page.getByRole('option', { name: 'Wanda' }).waitFor();
  // Each "\n" is the Enter key. The first takes the offered contact, and the second ends an entry
  // that repeats her address in capitals. The repetition is dropped whatever its case, so field 2
  // is empty afterwards.
  await page.keyboard.type(`\n${wanda.toUpperCase()}\n`);
  expect(await field(page, 'Signatory 2').inputValue()).toBe('');
  await field(page, 'Signatory 3').fill('guest@acme');
  await press(page, 'Next');
  expect(await field(page, 'Signatory 3').getAttribute('aria-invalid')).toBe('true');
  // Typed without choosing a field, so the focus has to be in the invalid one with the cursor at
  // its end: "guest@acme" and ".example" make up the address of `guest`.
  await page.keyboard.type('.example');
  await page.getByRole('checkbox', { name: 'signed in order' }).check();
  expect(await axeViolations(page)).toEqual([]);
  await press(page, 'Next');

  await field(page, 'Viewer 1').fill(konrad);
  await press(page, 'Next');
  await page.getByText('In this order').waitFor();
  // The empty field between the two leaves no gap in the numbers.
  expect(await signatories(page)).toEqual([`1 ${wanda}`, `2 ${guest}`]);
  expect(await axeViolations(page)).toEqual([]);
  // The double click must lead to a single send request, which is counted below.
  await page.getByRole('button', { name: send }).dblclick();
  await step(page, 'has been sent');
  expect(await axeViolations(page)).toEqual([]);

  expect(await sendRequests()).toHaveLength(1);
  const { attachments, ...message } = await lastSent();
  // Lists have to agree in length and order here, so a further recipient or a swapped pair would
  // fail.
  expect(message).toMatchObject({ to: [{ email: wanda }, { email: guest }], cc: [{ email: konrad }] });
  expect(attachments.map(({ fileName }: { fileName: string }) => fileName).sort()).toEqual(['Annex.pdf', 'Lease.pdf']);
  for (const document of attachments)
    expect(await signersOf(document)).toMatchObject([
      { emailAddress: wanda, order: 1 },
      { emailAddress: guest, order: 2 },
    ]);
  await wizard(page).getByRole('button', { name: 'Close' }).click();
  await wizard(page).waitFor({ state: 'detached' });
  await row(page, 'Annex').waitFor();
});

it('invites a stranger, and reports a send that is refused after the invitation', async () => {
  const page = await toConfirmation(['stranger@far.example']);
  await press(page, send);
  await notice(page).getByText('New User(s)').waitFor();
  // Set up only when the question about the invitation is open, so that it meets the send request
  // that follows "Yes, invite". It works once, and the next attempt gets through.
  await refuseOnce(page, /\/send$/, '800', 'Not <i>today</i>');
  await press(page, 'Yes, invite');
  await notice(page).getByText('Not <i>today</i>').waitFor();
  await page.keyboard.press('Escape');
  await press(page, send);
  await press(page, 'Yes, invite');
  await step(page, 'has been sent');
});

it.each([
  ['at once', false],
  ['once the connection is back', true],
])('finds %s that a message was sent although the answer was lost', async (_, areReadsLost) => {
  const page = await toConfirmation([wanda]);
  // Matches only where the query follows directly on the message's identifier, so requests for
  // `/send` or `/save` below it are not caught.
  const read = /\/messages\/[\w-]+\?/;
  const loseAnswer = async (route: Route) => {
    // Lets the server carry out the send, then gives the page a network failure in place of the
    // answer. Reads are blocked before that failure is reported, because the page may look the
    // message up as soon as it hears of it.
    await route.fetch();
    if (areReadsLost) await page.route(read, (one) => one.abort());
    await route.abort();
  };
  await page.route(/\/send$/, loseAnswer, { times: 1 });
  await press(page, send);
  if (areReadsLost) {
    await notice(page).getByText('may have been sent for approval: Lease.pdf').waitFor();
    // Nothing is pressed after this: once reads work again, the wizard has to find out by itself
    // that the message was sent.
    await page.unroute(read);
  }
  await step(page, 'has been sent');
  expect(await lastSaved()).toMatchObject({ status: 'Active' });
});

it('asks about disabled recipients, several strangers and the access code', async () => {
  await control('POST /settings', { compose: { needsCode: true } });
  const page = await toConfirmation(['one@far.example', 'two@far.example', 'ole@acme.example']);
  await press(page, send);
  await press(page, 'Correct recipients');
  await press(page, 'Remove ole@acme.example');
  // Removing a recipient keeps the step busy for a while, and the next press has to come after
  // that.
  await page.locator('.step[aria-busy=false]').waitFor();
  await press(page, send);
  await notice(page).getByText('Multiple new users').waitFor();
  await press(page, 'OK');
  await press(page, 'Remove two@far.example');
  await page.locator('.step[aria-busy=false]').waitFor();
  await press(page, 'Remove one@far.example');
  // The last signatory cannot be removed. The message sent below still goes to that address.
  await errorLine(page).getByText('You need at least one signatory.').waitFor();
  await press(page, send);
  // The same code goes into both text boxes of the notice.
  for (const index of [0, 1]) await notice(page).getByRole('textbox').nth(index).fill('4711');
  await press(page, 'Invite user');
  await step(page, 'has been sent');
  expect((await sendRequests()).at(-1)).toMatchObject({ inviteNewUsers: true, craCode: '4711' });
  expect(await signersOf((await lastSent()).attachments[0])).toMatchObject([{ emailAddress: 'one@far.example' }]);
});

it('keeps the order of a design until a signatory is replaced, and its boxes in a saved draft', async () => {
  const page = await toConfirmation([wanda, guest, konrad]);
  const [document] = (await lastSaved()).attachments;
  await placeBoxes(page, wanda, guest);
  await page.getByRole('switch', { name: 'Signing priority' }).check();
  await press(page, 'Add level');
  // Moves this signer down to the added level. The other two stay on level 1, which gives the
  // order 1, 1, 2 below.
  await page.locator(`.signer-bubble[title="${wanda}"]`).press('ArrowDown');
  await saveAndClose(page);
  await page.getByText('In this order').waitFor();
  await press(page, 'Back');
  await press(page, 'Back');
  await passViewers(page);
  // The levels must survive going back to the signatories and forward again without a change.
  expect(await signatories(page)).toEqual([`1 ${guest}`, `1 ${konrad}`, `2 ${wanda}`]);
  await press(page, `Remove ${konrad}`);
  await page.locator('.step[aria-busy=false]').waitFor();
  expect(await signatories(page)).toEqual([`1 ${guest}`, `2 ${wanda}`]);

  await press(page, 'Back');
  await press(page, 'Back');
  // Replaces `guest` by a new address. That gives up the levels, so both signers end with order 1.
  // Wanda keeps her box, while the newcomer does not inherit that of the signatory he replaces.
  await field(page, 'Signatory 2').fill(konrad);
  await goTo(page, 'm/am/');
  await press(page, 'Save as draft');
  await wizard(page).waitFor({ state: 'detached' });
  expect(await signersOf(document)).toMatchObject([
    { emailAddress: wanda, order: 1, placeholders: [box] },
    { emailAddress: konrad, order: 1, placeholders: [] },
  ]);
});

it('stores the order that was ticked before a design was made from the first step', async () => {
  const page = await openWizard();
  // Listening starts before the file is chosen, so an upload that ends quickly is not missed. The
  // function returned here is then called to wait for it.
  const uploaded = await nextEvent(page, 'attachment:uploaded');
  await choose(page, 'Lease.pdf');
  await uploaded();
  await fillSignatories(page, [wanda, guest]);
  await page.getByRole('checkbox', { name: 'signed in order' }).check();
  // The tick has not been confirmed with "Next" when the design is made. It still has to count,
  // with `guest` as number 2.
  await press(page, 'Back');
  await placeBoxes(page, guest);
  await saveAndClose(page);
  await fillSignatories(page, []);
  await step(page, 'Who needs to sign?');
  await passViewers(page);
  expect(await signersOf((await lastSaved()).attachments[0])).toMatchObject([
    { emailAddress: wanda, order: 1 },
    { emailAddress: guest, order: 2, placeholders: [box] },
  ]);
});

it('keeps the boxes of signatories who were typed as aliases, also of one whom the contacts do not list', async () => {
  const [alias, unlisted] = ['Invoices@acme.example', 'petra.probe@acme.example'];
  const page = await openWizard();
  await choose(page, 'Lease.pdf');
  await fillSignatories(page, [unlisted, alias]);
  await passViewers(page);
  await placeBoxes(page, unlisted, alias);
  await saveAndClose(page);
  // Opens the design again without adding boxes, so the boxes looked at next are those that were
  // saved.
  await placeBoxes(page);
  const coloursOf = (elements: Locator) =>
    elements.evaluateAll((all) => all.map((one) => getComputedStyle(one).getPropertyValue('--signer')).sort());
  // Compares the colours of the boxes with those of the signatories' tags. Both lists are sorted,
  // since boxes and tags need not come in the same order on the page.
  expect(await coloursOf(boxesOn(page, 1))).toEqual(await coloursOf(page.locator('.tag[data-type="Signature"]')));
  await saveAndClose(page);

  for (const _ of ['viewers', 'signatories']) await press(page, 'Back');
  await page.getByRole('checkbox', { name: 'signed in order' }).check();
  await passViewers(page);
  // The server knows the two under their main addresses: the unlisted alias became `professional`
  // and the listed one `konrad`. The boxes have to follow them although the addresses differ from
  // what was typed.
  expect(await signersOf((await lastSaved()).attachments[0])).toMatchObject([
    { emailAddress: professional, order: 1, placeholders: [box] },
    { emailAddress: konrad, order: 2, placeholders: [box] },
  ]);
});

it('asks about the design and then about the draft when both are left', async () => {
  const page = await toConfirmation([wanda]);
  await placeBoxes(page, wanda);
  await page.goBack();
  await press(page, 'Close without saving');
  await designView(page).waitFor({ state: 'detached' });
  // Comes without a second attempt to leave: closing the design leads on to the question about the
  // draft.
  await press(page, 'Save as draft');
  await wizard(page).waitFor({ state: 'detached' });
  expect(await signersOf((await lastSaved()).attachments[0])).toMatchObject([{ placeholders: [] }]);
});

it('sends a dropped file, and stores no order where the portal permits none', async () => {
  await control('POST /settings', { service: { enableSignInOrder: null } });
  const page = await openWizard();
  // Choosing a file through the input would pass by the drop zone. The transfer object has to be
  // created inside the page, and the handle carries it into the event.
  const dataTransfer = await page.evaluateHandle(() => {
    const transfer = new DataTransfer();
    transfer.items.add(new File(['%PDF-'], 'Lease.pdf'));
    return transfer;
  });
  await page.locator('.drop-zone').dispatchEvent('drop', { dataTransfer });
  await fillSignatories(page, [wanda]);
  expect(await page.locator('.introduction').count()).toBe(1);
  expect(await page.locator('.order-check').count()).toBe(0);
  await passViewers(page);
  await press(page, send);
  await step(page, 'has been sent');
  const requests: Array<{ path: string }> = await control('GET /requests');
  // Without an order to store, the signatures of the draft are neither read nor written by any
  // request.
  expect(requests.filter(({ path }) => path.includes('/draft/signatures'))).toEqual([]);
});

it('creates a missing draft at the next try, and sends nothing while the draft can’t be read', async () => {
  await control('POST /rules', {
    method: 'POST',
    path: '/svc/acme/api/v1/messages',
    errorCode: '800',
    message: 'No draft',
  });
  const page = await openWizard();
  await notice(page).getByText('No draft').waitFor();
  await page.keyboard.press('Escape');
  // Opening the wizard failed to create the draft, so choosing a file has to create it before the
  // upload.
  await choose(page, 'Lease.pdf');
  await fillSignatories(page, [wanda]);
  await passViewers(page);
  const json = { responseStatus: { errorCode: '800', message: 'Not read' } };
  // Unlike `refuseOnce`, this has no limit, so a repeated read is refused as well.
  await page.route(/retrieveBody/, (route) => route.fulfill({ status: 400, json }));
  await press(page, send);
  await notice(page).getByText('Not read').waitFor();
  expect(await sendRequests()).toEqual([]);
});

it('waits for the uploads until the user goes back, and names one that fails', async () => {
  const page = await openWizard();
  let fail = () => {};
  const failing = new Promise<void>((resolve) => (fail = resolve));
  // the request that makes the file a document
  await page.route(/\/attachments\/[\w-]+(\/type)?$/, (route) => failing.then(() => route.fulfill({ status: 500 })));
  await choose(page, 'Lease.pdf');
  await fillSignatories(page, [wanda]);
  await press(page, 'Next');
  const waiting = page.getByRole('heading', { name: 'Uploading Documents for Approval...' });
  await waiting.waitFor();
  // Going back must be possible while the upload is still running, and "Next" then returns to the
  // waiting screen.
  await press(page, 'Back');
  await step(page, 'Who needs to sign?');
  await press(page, 'Next');
  await waiting.waitFor();
  await goTo(page, 'm/am/');
  await press(page, 'Save as draft');
  // Saving on the way out needs the document too, so it waits for the same upload.
  await waiting.waitFor();
  fail();
  await errorLine(page).getByText('FILE UPLOAD FAILED: Lease.pdf').waitFor();

  await press(page, 'OK');
  await goTo(page, 'm/am/');
  await press(page, 'Delete draft');
  await wizard(page).waitFor({ state: 'detached' });
  // With the draft deleted there is nothing left to lose, so the page no longer objects to a
  // reload.
  expect(await mayReload(page)).toBe(true);
});

it('starts over after Cancel and after the last file, and deletes the draft on leaving', async () => {
  const page = await toConfirmation([wanda]);
  await expect.poll(() => mayReload(page)).toBe(true);
  await press(page, 'Cancel');
  await choose(page, 'Annex.pdf');
  await fillSignatories(page, []);
  // Cancelling must also clear the signatory of the abandoned draft.
  expect(await field(page, 'Signatory 1').inputValue()).toBe('');
  await field(page, 'Signatory 1').fill(guest);
  // The address just typed has not been saved, so the page asks before a reload. At the
  // confirmation above all was saved, and it did not.
  expect(await mayReload(page)).toBe(false);
  await passViewers(page);
  // Removing the only file leads back to the first step, where the next file is chosen.
  await removeFile(page, 'Annex');
  await choose(page, 'Plan.pdf');
  await tile(page, 'Plan').waitFor();
  await goTo(page, 'm/d/');
  await press(page, 'Delete draft');
  // `count` does not wait, so this row makes sure that the list of drafts has loaded before it is
  // counted.
  await row(page, 'Survey of the upper orchard').waitFor();
  // only the draft whose file was removed is left
  expect(await row(page, 'Approval required').count()).toBe(1);
});

it('takes a draft that was deleted on another device out of the trash, and sends it from there', async () => {
  const page = await toConfirmation([wanda]);
  const { subject } = await lastSaved();
  // A second signed-in page of the same user acts as the other device.
  const phone = await signedInPage();
  await openFolder(phone, 'Drafts');
  await tickRow(phone, subject);
  await press(phone, 'Delete');
  // The message must be in the trash before the first page tries to send it, or nothing would have
  // to be restored.
  await expect.poll(inTrash).toContain(subject);
  await press(page, send);
  await step(page, 'has been sent');
  expect(await inTrash()).not.toContain(subject);
});

it('saves the draft before a sign-out that was asked for during the save of a step', async () => {
  const page = await openWizard();
  await choose(page, 'Lease.pdf');
  await fillSignatories(page, [wanda]);
  // The handler only hands over the route, so the save hangs until `continue` is called. That
  // leaves time to ask for the sign-out in the middle of it.
  const save = new Promise<Route>((resolve) => page.route(/\/save$/, resolve, { times: 1 }));
  await press(page, 'Next');
  const held = await save;
  await page.getByRole('button', { name: 'Menu' }).click();
  await press(page, 'Logout');
  await held.continue();
  // The question appears once the held save is through. The sign-in page must come only after the
  // draft has been saved.
  await press(page, 'Save as draft');
  await page.getByRole('textbox', { name: 'Email address' }).waitFor();
  expect(await lastSaved()).toMatchObject({ to: [{ email: wanda }], attachments: [{ fileName: 'Lease.pdf' }] });
});

it('takes what is typed while "Next" saves, and goes on', async () => {
  const page = await openWizard();
  await choose(page, 'Lease.pdf');
  await fillSignatories(page, [guest]);
  const release = await hold(page, '**/save');
  await press(page, 'Next');
  // These keys arrive while the save with one signatory is held. The wizard must neither lose them
  // nor stay on the step, and both addresses have to show at the confirmation.
  await field(page, 'Signatory 2').pressSequentially(wanda);
  release();
  await step(page, 'Anyone else');
  await press(page, 'Next');
  await step(page, "you're sending");
  expect(await signatories(page)).toHaveLength(2);
});
