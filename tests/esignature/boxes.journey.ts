/*
 * Tests how a signer fills in the boxes of a PDF: order of focus, position, read-only display, and
 * ticks that must outlast a reply. `openToSign` prepares most tests by setting the signing mode,
 * sending a document with two signers and opening it as the professional. The tests then work on
 * the boxes of that page and rely on its fixed set of three own boxes and one of the guest's.
 */
import type { BrowserContextOptions, Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { mixedPages } from '../../portal/bytes/previewFiles.ts';
import { press, sendButton, typeInBody, waitUntilClosed } from '../compose/steps.ts';
import { openFile, openMessage } from '../preview/steps.ts';
import { axeViolations, control, everySize, guest, professional, signedInPage, sizes } from '../support/journey.ts';
import { boxesOn, shownAt } from './boxSteps.ts';

/**
 * `yPosition` counts upwards from the bottom of the page, so 0 is the lowest place.
 */
const box = (type: string, page: number, xPosition: number, yPosition: number) => ({
  type,
  page,
  xPosition,
  yPosition,
});

async function openToSign({ order = 1, isQuick = false }, size?: BrowserContextOptions): Promise<Page> {
  // Sent with false as well as true, so that a test does not inherit the mode from the one before.
  await control('POST /settings', { service: { enableESignatureInPlaceQuick: { enabled: isQuick } } });
  // Deliberately not in reading order: the last page comes first, and the initials at 300 precede
  // the signature at 50 on the same height. The box given for page 9 is shown on page 4.
  const own = [box('Signature', 9, 50, 308), box('Initials', 1, 300, 600), box('Signature', 1, 50, 600)];
  const signers = [
    { emailAddress: professional, order, placeholders: own },
    { emailAddress: guest, order: 1, placeholders: [box('Signature', 1, 50, 500)] },
  ];
  const files = [{ name: 'Survey.pdf', type: 'ESignature', base64: (await mixedPages()).toString('base64'), signers }];
  await control('POST /messages', { from: 'wanda@acme.example', to: [professional, guest], subject: 'Fences', files });
  const page = await signedInPage(professional, size);
  await openMessage(page, 'Fences');
  await openFile(page, 'Survey');
  await boxesOn(page, 4).waitFor();
  // Counts the portal's signing events, so that a test can tell filling in from signing.
  await page.evaluate(`window.signed = 0; App.vent.on('esignature:sign:in:place:sign', () => { window.signed++; })`);
  return page;
}

it.each(everySize)('leads the signer through the boxes in reading order on a %s', async (_, size) => {
  const page = await openToSign({}, size);
  const focused = () => page.locator(':focus').getAttribute('aria-label');
  await page.getByRole('textbox', { name: 'Signature, page 1' }).focus();
  await page.keyboard.type('petra probe');
  // Going back from the first box leads round to the last one, on page 4. Enter there returns to
  // page 1, where the name is entered again with capitals.
  await page.keyboard.press('Shift+Tab');
  expect(await focused()).toBe('Signature, page 4');
  await page.keyboard.type('Petra Probe');
  await page.keyboard.press('Enter');
  expect(await focused()).toBe('Signature, page 1');
  await page.locator(':focus').fill('Petra Probe');
  for (const key of ['Tab', 'Space']) await page.keyboard.press(key);
  // Tab and Space deal with the remaining box but must not sign. Only the Enter below raises the
  // count to 1.
  expect(await page.evaluate('window.signed')).toBe(0);
  expect(await axeViolations(page)).toEqual([]);
  await page.keyboard.press('Enter');
  expect(await page.evaluate('window.signed')).toBe(1);
});

it('keeps a box in its place at every zoom, and takes ticks in quick mode', async () => {
  const page = await openToSign({ isQuick: true });
  for (const zoom of ['0.5', '1', '4']) {
    await page.locator('#scaleSelect').selectOption(zoom);
    // `shownAt` divides by the scale of the page, so the result must not vary with the zoom. If a
    // page 300 units wide is shown 1200 pixels wide, the scale is 4, and a box 200 pixels from the
    // left is at 50.
    expect(await shownAt(boxesOn(page, 4), 300)).toEqual({ x: 50, y: 62 });
  }
  await boxesOn(page, 4).getByText('Check the box to sign').click();
  await boxesOn(page, 4).getByText('Petra Probe').waitFor();
});

it('does not cover the last box of a page with the panel below when it has been filled on a phone', async () => {
  const signers = [{ emailAddress: professional, placeholders: [box('Signature', 1, 50, 0)] }];
  const files = [{ name: 'Survey.pdf', type: 'ESignature', signers }];
  await control('POST /messages', { from: 'wanda@acme.example', to: [professional], subject: 'Fences', files });
  const page = await signedInPage(professional, sizes.phone);
  await openMessage(page, 'Fences');
  await openFile(page, 'Survey');
  const last = boxesOn(page, 1);
  await last.waitFor();
  await page.locator('#scaleSelect').selectOption('1');
  const scroller = page.locator('#the-canvas-container');
  const bottomOf = (element: Locator) => element.boundingBox().then((one) => one!.y + one!.height);
  await expect
    .poll(async () => {
      // Scrolls again on every attempt, since the height can still change while the document is
      // being laid out.
      await scroller.evaluate((element) => element.scrollTo(0, element.scrollHeight));
      return (await bottomOf(last)) <= (await bottomOf(scroller));
    })
    .toBe(true);
  await last.getByRole('checkbox').tap();
  await page.getByRole('button', { name: 'Complete signing' }).waitFor();
  // Measured after the panel has appeared and without scrolling again, so the portal itself must
  // keep the box in view.
  expect(await bottomOf(last)).toBeLessThanOrEqual(await bottomOf(scroller));
});

it('shows the boxes read-only to a signer who must wait', async () => {
  const page = await openToSign({ order: 2 });
  // The guest has order 1 and has not signed, so the professional with order 2 must wait. The four
  // boxes are the signer's three and the guest's one.
  expect(await page.locator('.view-only').count()).toBe(4);
  expect(await page.locator('.esignaturePlaceholder input').count()).toBe(0);
});

it('keeps the ticked boxes while the signer asks a question beside the document', async () => {
  const page = await openToSign({ isQuick: true });
  // The signature comes first here although the initials are sent before it, as the page lists its
  // boxes in reading order.
  const [signature, initials] = await boxesOn(page, 1).getByRole('checkbox').all();
  await signature!.check();
  await press(page, 'Reply');
  await typeInBody(page, 'Which fences?');
  await initials!.check();
  await sendButton(page).click();
  await waitUntilClosed(page);
  // Two of the signer's own three boxes are ticked, and the guest's box does not count.
  await page.getByText('2 of 3').waitFor();
  expect([await signature!.isChecked(), await initials!.isChecked()]).toEqual([true, true]);
});

it('shows the ticked boxes again when the window has become too narrow for the document beside the answer', async () => {
  const page = await openToSign({ isQuick: true });
  await boxesOn(page, 1).getByRole('checkbox').first().check();
  await press(page, 'Reply');
  await typeInBody(page, 'Which fences?');
  // Narrowed while the reply is still open, so that the document has to be opened again afterwards
  // and must bring back its tick.
  await page.setViewportSize(sizes.tablet.viewport);
  await sendButton(page).click();
  await waitUntilClosed(page);
  // before that, it would be a double click on the file
  await page.waitForTimeout(1000);
  await openFile(page, 'Survey');
  await page.getByText('1 of 3').waitFor();
  expect(await boxesOn(page, 1).getByRole('checkbox').first().isChecked()).toBe(true);
});
