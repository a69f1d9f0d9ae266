/*
 * Follows the different ways into a file or document and checks what the page shows around it. The
 * tests put messages or drafts in place, sign in, and start from the sheet, the line under a row,
 * a row's menu or the list. They end at a drawn page, the design view, a download button or the
 * print view, and two go on to check what remains once the file is closed.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { draftRoute } from '../compose/sentMessages.ts';
import { goTo, press } from '../compose/steps.ts';
import { waitForDesign } from '../esignature/boxSteps.ts';
import { closePreview, drawnPage, openMessage } from '../preview/steps.ts';
import { control, guest, professional, row, signedInPage } from '../support/journey.ts';
import { activate, everyWay, signedInBy } from '../support/ways.ts';
import { panelButton, sheet } from '../trackleaf/steps.ts';
import { chooseFolder, chooseOption } from './rowSteps.ts';

const deliver = (message: object) =>
  control('POST /messages', { from: guest, to: [professional], subject: 'Clock papers', ...message });

async function openUnderRow(page: Page, subject: string, name: string): Promise<void> {
  // The line of attachments has to be unfolded before the button of a file under the row can be
  // used.
  await activate(row(page, subject).locator('.attachments-line'));
  await activate(row(page, subject).getByRole('button', { name }));
}

it.each(everyWay)(
  'shows the thread’s files once on the sheet, and marks a file that is previewed from there, by %s',
  async (way) => {
    const first = await deliver({ subject: 'Earlier', files: ['Earlier.txt'] });
    await deliver({ files: ['Offer.pdf'], parentGuid: first.messageGuid, action: 'reply' });
    const page = await signedInBy(way);
    await openMessage(page, 'Clock papers');
    // on a phone the sheet is a page of its own, whose panels start unfolded
    await activate(way === 'touch' ? page.locator('.trackleaf-btn:visible') : panelButton(page, 'Secure Files'));
    await activate(sheet(page).getByRole('button', { name: 'View all' }));
    // The exact list proves two things: no file is repeated, and the file of the reply stands
    // before that of the earlier message.
    expect(await sheet(page).locator('.attachment .name').allInnerTexts()).toEqual(['Offer.pdf', 'Earlier.txt']);
    expect(await page.locator('#contentRegion .attachment', { hasText: 'Earlier.txt' }).count()).toBe(1);

    // A locator is evaluated at each use, so this one serves both while the preview is open and
    // after it has closed.
    const marked = page.locator('.msg-attachments .attachment.active');
    await activate(sheet(page).getByRole('button', { name: 'Offer.pdf', exact: true }));
    await drawnPage(page, 1).waitFor();
    expect(await marked.locator('.name').allTextContents()).toEqual(['Offer.pdf']);
    await closePreview(page);
    await marked.waitFor({ state: 'detached' });
  },
);

it.each(everyWay)('opens a draft’s document from under its row in the design view, by %s', async (way) => {
  // Called for the draft it creates. The route it returns is not needed, as the test goes through
  // the Drafts folder.
  await draftRoute({ subject: 'Clock papers', files: [{ name: 'Lease.pdf', type: 'ESignature' }] });
  const page = await signedInBy(way);
  await chooseFolder(page, 'Drafts');
  await openUnderRow(page, 'Clock papers', 'Lease');
  await waitForDesign(page);
});

it('downloads a PDF from under its row when it is too large for the phone', async () => {
  // Zeros will do as content, because no page is drawn here and the size decides. The 6.4 million
  // bytes become about 8.5 million characters of base64.
  await deliver({ files: [{ name: 'Scan.pdf', base64: Buffer.alloc(6_400_000).toString('base64') }] });
  const userAgent = 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Version/17.0 Mobile/15E148 Safari/604.1';
  const page = await signedInPage(professional, { viewport: { width: 390, height: 844 }, hasTouch: true, userAgent });
  await openUnderRow(page, 'Clock papers', 'Scan');
  await page.getByRole('button', { name: 'Click here to download' }).waitFor();
});

it.each(everyWay)('lists a received file, and prints it from its menu, by %s', async (way) => {
  await deliver({ files: ['Offer.pdf'] });
  await deliver({ from: professional, to: [guest], files: ['Answer.pdf'] });
  const page = await signedInBy(way, '#f/a/');
  // Seeing the sent file first gives its later absence a meaning: the folder removed it, and it
  // was not merely late.
  await row(page, 'Answer.pdf').waitFor();
  await chooseFolder(page, 'Received');
  await row(page, 'Answer.pdf').waitFor({ state: 'detached' });
  // Puts a mark on the body in place of the browser's print dialog, which a test could not wait
  // for. A reload would undo this, so it comes right before printing.
  await page.evaluate(() => {
    window.print = () => document.body.setAttribute('data-printing', '');
  });
  await chooseOption(row(page, 'Offer.pdf').first(), 'Print');
  await activate(page.getByRole('button', { name: 'Print File' }));
  await page.locator('body[data-printing]').waitFor();
  expect(await page.locator('.print-view img[src^="blob:"]').count()).toBeGreaterThan(0);
});

it.each([
  ['file', 'f/a/', 'Survey.pdf'],
  ['document', 'd/a/', 'Tenancy'],
])('closes the open %s when the list is searched, and shows the home page instead', async (_, route, name) => {
  await deliver({ files: ['Survey.pdf', { name: 'Tenancy.pdf', type: 'ESignature' }] });
  const page = await signedInPage();
  await goTo(page, route);
  await row(page, name).getByRole('link').click();
  await drawnPage(page, 1).waitFor();
  await press(page, 'Search');
  await page.keyboard.type('Offer');
  await page.getByRole('heading', { name: 'Greetings' }).waitFor();
  // Typed without touching the field again: "Offers" appears only if closing the file has left
  // both the text and the focus in place.
  await page.keyboard.type('s');
  expect(await page.locator('input:focus').inputValue()).toBe('Offers');
});
