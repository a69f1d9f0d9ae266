/*
 * Checks the tracking history of messages and documents in a real browser. Most tests seed a
 * message through send, sign in, change the hash route with go and read the action column with
 * actions; the last one changes a setting instead and seeds nothing. The acts that send lists per
 * recipient decide which rows the histories hold, so the expected words and counts below follow
 * from them. Reading the column does not wait, so a test first waits for something on the page or
 * polls.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { axeViolations, control, everySize, guest, professional, row, signedInPage } from '../support/journey.ts';
import { cell } from '../trackleaf/steps.ts';

const wanda = 'wanda@acme.example';

/**
 * The argument is spread last, so a key in it replaces the whole default: with a subject of Bells,
 * the recipients, files and acts stay as they are. Both recipients read, but just the guest
 * downloads and signs and just Wanda prints. Changing these acts changes the expected histories
 * below.
 */
const send = (more: object = {}) =>
  control('POST /messages', {
    from: professional,
    to: [guest, wanda],
    subject: 'Pendulums',
    body: '<p>Tick and tock</p>',
    files: ['Pendulum.pdf', { name: 'Contract.pdf', type: 'ESignature' }],
    acts: { [guest]: ['read', 'download', 'sign'], [wanda]: ['read', 'print'] },
    ...more,
  });

/**
 * Assigning a hash keeps the loaded page and lets its router react. Hyphens are taken out of the
 * whole route and a slash is added, so m/s/v/ab-cd becomes #m/s/v/abcd/.
 */
const go = (page: Page, route: string) =>
  page.evaluate((hash) => location.assign(hash), `#${route.replaceAll('-', '')}/`);
const history = (page: Page) => page.locator('.TimeLineTableView');
/**
 * Returns at once with the rows present at that moment, possibly none.
 */
const actions = (page: Page) => history(page).locator('.action > span:nth-child(2)').allTextContents();

it("leads from a total and from a tile's bar to the history of that kind", async () => {
  const { messageGuid } = await send();
  // The reply names its parent, which gives the seeded message the one Replied entry that the
  // second half of the test looks for.
  await control('POST /messages', { from: wanda, to: [professional], parentGuid: messageGuid, action: 'reply' });
  const page = await signedInPage();
  await go(page, `m/s/v/${messageGuid}`);
  const sheet = page.locator('#page-trackleaf');
  await sheet.getByRole('heading').getByRole('button', { name: 'Audit' }).click();
  // Both recipients have a read act, hence 2 of 2.
  await sheet.getByRole('button', { name: /retrieved: 2 of 2/i }).click();
  // Waiting for a name makes sure that rows exist before they are read. The set then folds the
  // rows of the two readers into one word, so a row of another kind would still show.
  await history(page).getByText('Gustav Gastmann').waitFor();
  expect(new Set(await actions(page))).toEqual(new Set(['Retrieved']));
  await sheet.getByText('Wanda').first().waitFor();

  await row(page, 'Pendulums').locator('.tracking-summary').click();
  await row(page, 'Pendulums').getByRole('button', { name: 'Replied' }).click();
  // The history of the earlier click may still be on the page, so this polls until its rows have
  // given way to the single reply.
  await expect.poll(() => actions(page)).toEqual(['Replied']);
  await history(page).getByRole('button', { name: 'View recipients' }).click();
  await history(page).getByRole('listitem').getByText(professional).waitFor();
  await history(page).locator('.icon-reply').hover();
  await page.getByRole('tooltip').getByText('has replied').waitFor();
});

it.each(everySize)('shows the history of a message and of a document on a %s', async (_, size) => {
  const { messageGuid, attachmentGuids } = await send();
  const page = await signedInPage(professional, size);
  await go(page, `m/s/n/${messageGuid}`);
  await history(page).getByRole('heading', { name: 'Pendulums' }).waitFor();
  // Order and further rows, such as the download, do not matter here.
  expect(await actions(page)).toEqual(expect.arrayContaining(['Printed', 'Retrieved / Reviewed']));
  expect(await axeViolations(page)).toEqual([]);
  // Index 1 is Contract.pdf, the second of the seeded files and the one that the guest signs.
  await go(page, `d/a/n/${attachmentGuids[1]}/si`);
  await expect.poll(() => actions(page)).toEqual(['Signed']);
});

it('reads every page, follows the route to another item, and recovers from a failed search', async () => {
  const [first, second] = [await send(), await send({ subject: 'Bells' })];
  // 130 prints by the guest and the one by Wanda from send make the 131 rows expected below, a
  // number reached only if the later pages are read too.
  await control('POST /tracking', { type: 'MessagePrinted', actor: guest, messageGuid: first.messageGuid, times: 130 });
  const page = await signedInPage();
  await go(page, `m/s/n/${first.messageGuid}/pt`);
  await expect.poll(async () => (await actions(page)).length).toBe(131);

  // Set after the first history has loaded, so that the failure meets the search for the second
  // message. Nothing withdraws the rule before Refresh, which is expected to succeed.
  await control('POST /rules', { path: '/svc/acme/api/v1/tracking/message/search', status: 500 });
  await go(page, `m/s/n/${second.messageGuid}/pt`);
  await history(page).getByRole('alert').waitFor();
  // The rows of the first message must not stay beside an error about the second.
  expect(await history(page).locator('table').count()).toBe(0);
  await history(page).getByRole('button', { name: 'Refresh' }).click();
  // The second message has just Wanda's print, so one row also shows that none of the 131 were
  // carried over.
  await expect.poll(() => actions(page)).toEqual(['Printed']);
});

it.each(everySize)('opens a message from the Timeline module on a %s', async (_, size) => {
  await send();
  const page = await signedInPage(professional, size);
  await go(page, 'n/a');
  // A locator is looked up anew at each use, so this one still works after the list has been left
  // and reopened on a phone.
  const retrievals = row(page, 'Pendulums').filter({ hasText: 'RETRIEVED' });
  await retrievals.filter({ hasText: 'Gustav' }).waitFor();
  await retrievals.filter({ hasText: 'Wanda' }).click();
  await page.getByText('Tick and tock').waitFor();
  // One segment after n means that the message opened inside the Timeline module and not under a
  // route of another module.
  expect(page.url()).toMatch(/#n\/\w+\/$/);
  expect(await axeViolations(page)).toEqual([]);
  // Wider pages are done here. Up to 1024 pixels the details have to be opened and closed with
  // buttons, and up to 768 the message also has its own way back to the list: a width of 1024 runs
  // the first part and stops at the second check.
  if (size.viewport.width > 1024) return;
  await page.getByRole('button', { name: 'View Message Details' }).click();
  await page.locator('#page-trackleaf').getByRole('button', { name: 'Back' }).click();
  await page.getByText('Tick and tock').waitFor();
  if (size.viewport.width > 768) return;
  await page.getByRole('button', { name: 'Back' }).click();
  await retrievals.first().waitFor();
});

it('opens a file and a document from the Timeline module', async () => {
  await send();
  const page = await signedInPage();
  await go(page, 'n/a');
  await row(page, 'Pendulum.pdf').filter({ hasText: 'DOWNLOADED' }).first().click();
  await page.locator('#filePreviewContainer canvas').first().waitFor();
  await page.locator('#page-trackleaf').getByText('Pendulum.pdf').first().waitFor();
  // The highlighted tile has to follow the file that was opened from the list.
  expect(await page.locator('#moduleListRegion .tile.active').textContent()).toContain('Pendulum.pdf');
  await row(page, 'Contract.pdf').filter({ hasText: 'SIGNED' }).first().click();
  await page.locator('#esignaturePreviewContainer canvas').first().waitFor();
  // The digit after the label demands a filled-in value, not just the word.
  await cell(page, 'Gustav', /Signed: \d/).waitFor();
  await row(page, 'Pendulums').filter({ hasText: 'RETRIEVED' }).first().click();
  await page.getByText('Tick and tock').waitFor();
  await cell(page, 'Wanda', /Printed: \d/).waitFor();
  // The two clicks before this opened previews, which must be gone once a message takes their
  // place.
  expect(await page.locator('.attachment-preview-view').count()).toBe(0);
});

it('shows three rows and explains when the Timeline is switched off', async () => {
  // Switched off before the page is loaded, so the module starts in that state.
  await control('POST /settings', { service: { notificationServices: { enabled: false } } });
  const page = await signedInPage();
  await go(page, 'n/a');
  await page.locator('#moduleListFooter').getByText('Timeline is disabled for your user group').waitFor();
  expect(await row(page).count()).toBe(3);
  await row(page).first().click();
  await page.getByRole('heading', { name: 'Timeline is disabled' }).last().waitFor();
  // The heading alone could match more than once, so the number of open dialogs is checked
  // separately.
  expect(await page.locator('dialog[open]').count()).toBe(1);
});
