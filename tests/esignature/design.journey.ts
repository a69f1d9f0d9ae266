/*
 * Runs the signature design of a draft in a browser, by mouse, keyboard, finger and clicks, and
 * checks both what it shows and what the server keeps. Each test makes its own draft with
 * openDesign, changes it on the page, then compares boxes on the screen or the answer of `stored`.
 * On the screen y counts down from the top of a page; in storage yPosition counts up from the
 * bottom to the lower edge of a box. Tests that refuse requests lift the refusal with unrouteAll
 * before they expect a save to succeed.
 */
import type { BrowserContextOptions, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { mixedPages } from '../../portal/bytes/previewFiles.ts';
import { goTo, notice, press, waitUntilClosed } from '../compose/steps.ts';
import { closePreview } from '../preview/steps.ts';
import { patiently } from '../realtime/channel.ts';
import {
  api,
  axeViolations,
  control,
  emptyLists,
  endSessionsAt,
  everySize,
  guest,
  hold,
  professional,
  sessionToken,
  signedInPage,
  sizes,
  submitSignIn,
} from '../support/journey.ts';
import {
  boxesOn,
  designView,
  drag,
  dragByFinger,
  pdfPage,
  pointIn,
  saveAndClose,
  shownAt,
  startDrag,
  tag,
  waitForDesign,
} from './boxSteps.ts';

const wanda = 'wanda@acme.example';
const konrad = 'konrad@acme.example';
/**
 * A signature box is 30 high, so on page 1 this one shows at 792 - 600 - 30 = 162. One ArrowUp
 * makes that 161 on the screen and 601 in storage, the value several tests look for.
 */
const savedBox = { type: 'Signature', page: 1, xPosition: 100, yPosition: 600 };
const withBox = [{ emailAddress: guest, order: 1, placeholders: [savedBox] }];

/** Opens the design of a document whose pages are 612 x 792, 842 x 595, 792 x 612 (turned) and 300 x 400 (cropped). */
async function openDesign(signers: object[] = [], size?: BrowserContextOptions) {
  const file = { name: 'Survey.pdf', type: 'ESignature', base64: (await mixedPages()).toString('base64'), signers };
  const draft = { from: professional, to: [guest, wanda, konrad], isDraft: true, files: [file] };
  const { messageGuid, attachmentGuids } = await control('POST /messages', draft);
  const path = `/attachments/${attachmentGuids[0]}` as const;
  const page = await signedInPage(professional, size);
  await goTo(page, `m/d/c/${messageGuid}/ed/${attachmentGuids[0]}/`);
  // Asks the server and not the page. The token is requested at each call, so none is kept from
  // before a test ends the sessions.
  const stored = async (what: string) => api(`GET ${path}/${what}`, undefined, await sessionToken());
  return { page, stored };
}

/** Refuses every request for the draft signatures, until `page.unrouteAll()`. */
async function refuseSignatures(page: Page): Promise<void> {
  // The pattern below names no method, so loading the saved design fails as well as storing it.
  const json = { responseStatus: { errorCode: '500', message: 'Not now.' } };
  await page.route(/draft\/signatures/, (route) => route.fulfill({ status: 400, json }));
}

it.each(emptyLists)('stores boxes where the mouse let go of them, with empty lists %s', async (_, settings) => {
  await control('POST /settings', settings);
  const { page, stored } = await openDesign();
  await waitForDesign(page);
  const signTag = await pointIn(tag(page, guest, 'Signature'), 10, 10);
  // Lets go 30 to the left of page 1, where no box may be made.
  await drag(page, signTag, await pointIn(pdfPage(page, 1), -30, 100));
  await startDrag(page, signTag, await pointIn(pdfPage(page, 1), 100, 100));
  // Escape comes while the button is still down, so the mouse.up after it must not drop anything.
  await page.keyboard.press('Escape');
  await page.mouse.up();
  await page.locator('.drag-picture').last().waitFor({ state: 'detached' });
  expect(await page.locator('.designMode').count()).toBe(0);

  await pdfPage(page, 4).scrollIntoViewIfNeeded();
  await drag(page, signTag, await pointIn(pdfPage(page, 4), 50, 62));
  expect(await shownAt(boxesOn(page, 4), 300)).toEqual({ x: 50, y: 62 });
  // The box is held 20 and 10 from its corner, so the corner lands at 620 - 20 = 600 and 510 - 10
  // = 500.
  await drag(page, await pointIn(boxesOn(page, 4), 20, 10), await pointIn(pdfPage(page, 3), 620, 510));
  expect(await shownAt(boxesOn(page, 3), 792)).toEqual({ x: 600, y: 500 });
  await page.getByRole('checkbox', { name: 'Apply to all pages' }).check();
  await boxesOn(page, 3)
    .getByRole('button', { name: /^Remove/ })
    .click();
  await saveAndClose(page);

  // The copies keep their distance from the bottom, 612 - 500 - 30 = 82, whatever the height of
  // the page. x stays 600 where the box, 170 wide, fits; page 1 holds it at 612 - 170 = 442 and
  // page 4 at 300 - 170 = 130. The list has to match in length too, so page 3 is shown to be
  // empty.
  expect((await stored('draft/signatures')).signatures).toMatchObject([
    {
      emailAddress: guest,
      placeholders: [
        { page: 1, xPosition: 442, yPosition: 82 },
        { page: 2, xPosition: 600, yPosition: 82 },
        { page: 4, xPosition: 130, yPosition: 82 },
      ],
    },
  ]);
});

it('does it all by keyboard, and shows the same after opening again', async () => {
  const { page, stored } = await openDesign();
  await waitForDesign(page);
  // The later keys go to whatever has the focus, so deleting the box must not lose it: one Tab has
  // to reach a place where Space makes the next box.
  await tag(page, guest, 'Signature').press('Enter');
  await page.keyboard.press('Delete');
  await page.keyboard.press('Tab');
  for (const key of ['Space', 'Shift+ArrowRight', 'ArrowLeft', 'PageDown']) await page.keyboard.press(key);
  const place = await shownAt(boxesOn(page, 2), 842);
  // The box is 42 wide and starts in the middle of page 1, at 285. Shift+ArrowRight adds 10,
  // ArrowLeft takes 1 away, and PageDown changes the page but not x.
  expect(place.x).toBe((612 - 42) / 2 + 9);

  await page.getByRole('switch', { name: 'Signing priority' }).press('Space');
  await page.getByRole('button', { name: 'Add level' }).press('Enter');
  // The second ArrowDown goes to the page, so the bubble has to keep the focus through its first
  // move. Two steps for wanda and one for konrad give the order guest, konrad, wanda below.
  await page.locator(`.signer-bubble[title="${wanda}"]`).press('ArrowDown');
  await page.keyboard.press('ArrowDown');
  await page.locator(`.signer-bubble[title="${konrad}"]`).press('ArrowDown');

  await page.getByRole('switch', { name: 'Enable QR Code placement' }).press('Space');
  expect(await page.locator('.qrcode-placeholder').count()).toBe(1);
  await page.getByRole('button', { name: 'Next location' }).press('Enter');
  await page.getByRole('button', { name: 'Set location' }).press('Enter');
  // The QR code takes up 119 by 85, here in the lower right corner: 300 - 119 = 181 and 400 - 85 =
  // 315. The x stored below fits the width of page 1, 612 - 119 = 493.
  expect(await shownAt(pdfPage(page, 4).locator('.qrcode-placeholder'), 300)).toEqual({ x: 181, y: 315 });

  await page.getByRole('switch', { name: 'Deadline' }).press('Space');
  await page.locator('#composeDatetimepicker').fill('2099-06-15T12:00');
  await press(page, 'Set Deadline');
  await designView(page).getByText('Jun 15 2099').waitFor();
  await saveAndClose(page);
  expect(await stored('details')).toMatchObject({ qrCodeXPosition: 493, qrCodeYPosition: 0 });

  await page.reload();
  await waitForDesign(page);
  expect(await shownAt(boxesOn(page, 2), 842)).toEqual(place);
  const levels = await page.locator('.signer-bubble').evaluateAll((all) => all.map((one) => one.getAttribute('title')));
  expect(levels).toEqual([guest, konrad, wanda]);
  expect(await page.getByRole('radio', { name: 'QR code, bottom right' }).isChecked()).toBe(true);
  await designView(page).getByText('Jun 15 2099').waitFor();
});

it('places a new box and a signer by clicks, without a drag', async () => {
  const { page } = await openDesign(withBox);
  await waitForDesign(page);
  const clickOnPage = (x: number, y: number) => pdfPage(page, 1).click({ position: { x, y } });
  await clickOnPage(200, 300);
  await tag(page, wanda, 'Signature').click();
  const newBox = page.locator('.designMode:focus-within');
  const { x: width, y: height } = await newBox.evaluate(({ clientWidth: x, clientHeight: y }) => ({ x, y }));
  await clickOnPage(400, 300);
  const place = { x: Math.round(400 - width / 2), y: Math.round(300 - height / 2) };
  expect(await shownAt(newBox, 612)).toEqual(place);
  // The click before this one has already placed the box, so now neither box may move.
  await clickOnPage(200, 300);
  expect(await shownAt(boxesOn(page, 1).first(), 612)).toMatchObject({ x: 100 });
  expect(await shownAt(boxesOn(page, 1).last(), 612)).toEqual(place);

  // A double click makes two boxes that must not cover each other, hence the 30. With only one
  // box, first and last would be the same and the distance 0.
  await tag(page, konrad, 'Signature').dblclick();
  const pair = page.locator('.designMode', { hasText: 'Kieselstein' });
  const [one, other] = [await shownAt(pair.first(), 612), await shownAt(pair.last(), 612)];
  expect(Math.abs(one.y - other.y)).toBeGreaterThanOrEqual(30);

  await page.getByRole('switch', { name: 'Signing priority' }).check();
  await press(page, 'Add level');
  const secondLevel = page.locator('.signing-level').nth(1);
  // With no signer chosen, a click on a level moves nobody. The second click, after the bubble is
  // pressed, brings it here and ends the choice.
  await secondLevel.click();
  await page.locator(`.signer-bubble[title="${wanda}"]`).click();
  await page.locator('.signer-bubble[aria-pressed="true"]').waitFor();
  await secondLevel.click();
  expect(await secondLevel.locator('.signer-bubble').getAttribute('title')).toBe(wanda);
  expect(await page.locator('.signer-bubble[aria-pressed="true"]').count()).toBe(0);
  expect(await axeViolations(page)).toEqual([]);
});

it('applies the initials under the pointer to all pages, not those beside them that were clicked before', async () => {
  const initials = (emailAddress: string, xPosition: number) => {
    return { emailAddress, placeholders: [{ type: 'Initials', page: 1, xPosition, yPosition: 600 }] };
  };
  const { page } = await openDesign([initials(guest, 100), initials(wanda, 150)]);
  await waitForDesign(page);
  for (const box of [boxesOn(page, 1).first(), boxesOn(page, 1).last()]) {
    const middle = await pointIn(box, 20, 15);
    await page.mouse.move(middle.x, middle.y);
    // Only the box under the pointer may show its controls, and the click below the box has to
    // reach these.
    expect(await page.locator('.box-controls:visible').count()).toBe(1);
    await page.mouse.click(middle.x, middle.y + 40);
  }
  expect(await boxesOn(page, 2).count()).toBe(2);
});

it('moves the boxes in the QR code’s corner aside, and back when it moves on', async () => {
  // At x 442 a box of 170 ends at the right edge, 612, and so lies in the way of the code in both
  // right corners.
  const places = [700, 40].map((yPosition) => ({ ...savedBox, xPosition: 442, yPosition }));
  const { page } = await openDesign([{ emailAddress: guest, placeholders: places }]);
  await waitForDesign(page);
  const shown = async () =>
    (await Promise.all([0, 1].map((index) => shownAt(boxesOn(page, 1).nth(index), 612)))).map(({ y }) => y);
  expect(await shown()).toEqual([62, 722]);
  await page.getByRole('switch', { name: 'Enable QR Code placement' }).check();
  expect(await shown()).toEqual([99, 722]);
  await press(page, 'Next location');
  // At the top the code covers 85, and the box went to 99, which is 14 below it. At the bottom the
  // code begins at 792 - 85 = 707, so the other box ends at 693, again 14 away, and starts at 663.
  expect(await shown()).toEqual([62, 663]);
});

it.each(everySize)('takes a finger’s drags on a touch screen as wide as a %s', async (_, size) => {
  const { page } = await openDesign(withBox, { ...size, hasTouch: true });
  await waitForDesign(page);
  await tag(page, wanda, 'Initials').scrollIntoViewIfNeeded();
  await dragByFinger(
    page,
    await pointIn(tag(page, wanda, 'Initials'), 10, 10),
    await pointIn(pdfPage(page, 1), 200, 60),
  );
  // This is the new box; the saved one lies lower, at 162.
  await expect.poll(() => shownAt(boxesOn(page, 1).first(), 612)).toEqual({ x: 200, y: 60 });

  await page.getByRole('switch', { name: 'Signing priority' }).check();
  await press(page, 'Add level');
  const secondLevel = page.locator('.signing-level').nth(1);
  await secondLevel.scrollIntoViewIfNeeded();
  await dragByFinger(
    page,
    await pointIn(page.locator('.signer-bubble').last(), 20, 20),
    await pointIn(secondLevel, 90, 20),
  );
  await secondLevel.locator('.signer-bubble').waitFor();
  await page.getByRole('switch', { name: 'Enable QR Code placement' }).check();
  expect(await axeViolations(page)).toEqual([]);
});

it('changes nothing before the design has loaded, and keeps it when a save is refused', async () => {
  const { page, stored } = await openDesign(withBox);
  await waitForDesign(page);
  await refuseSignatures(page);
  await page.reload();
  await designView(page).getByText('The saved design could not be loaded.').waitFor();
  // Saving now could replace the stored box with an empty design, so the button stays off until a
  // load has succeeded.
  expect(await page.getByRole('button', { name: 'Save', exact: true }).isDisabled()).toBe(true);
  await page.unrouteAll();
  await press(page, 'Try again');
  await boxesOn(page, 1).locator('.input-placeholder').press('ArrowUp');

  await refuseSignatures(page);
  await press(page, 'Save & close');
  await notice(page).getByText('Not now.').waitFor();
  await press(page, 'OK');
  await page.unrouteAll();
  await closePreview(page);
  await press(page, 'Save and close');
  await designView(page).waitFor({ state: 'detached' });
  expect((await stored('draft/signatures')).signatures[0].placeholders).toMatchObject([{ yPosition: 601 }]);
  expect(await page.evaluate('App.isEsignDesignChanges')).toBe(false);
});

it('keeps its boxes when the session has ended for good, and stores them with the next one', async () => {
  const { page, stored } = await openDesign(withBox);
  await waitForDesign(page);
  await page.evaluate('App.setPref({ authKey: false, keepLoggedIn: false })');
  await boxesOn(page, 1).locator('.input-placeholder').press('ArrowUp');
  await endSessionsAt(page, /draft\/signatures$/);
  await press(page, 'Save');
  await press(page, 'Secure Login');
  await submitSignIn(page, professional);
  // Save is not pressed again after the sign-in, so the page itself has to carry the moved box
  // across and store it.
  await waitForDesign(page);
  expect(await shownAt(boxesOn(page, 1), 612)).toEqual({ x: 100, y: 161 });
  expect((await stored('draft/signatures')).signatures[0].placeholders).toMatchObject([{ yPosition: 601 }]);
});

it('asks before Back or a reload drops its changes', async () => {
  const { page, stored } = await openDesign(withBox);
  await boxesOn(page, 1).locator('.input-placeholder').press('ArrowUp');
  // dispatchEvent returns false if a listener called preventDefault, which is how a page makes the
  // browser ask before a reload.
  expect(await page.evaluate(`dispatchEvent(new Event('beforeunload', { cancelable: true }))`)).toBe(false);
  await page.goBack();
  await notice(page).getByText('Unsaved Changes').waitFor();
  await page.keyboard.press('Escape');

  await refuseSignatures(page);
  await page.goBack();
  await press(page, 'Save and close');
  await press(page, 'OK');
  await page.unrouteAll();
  // Closing and Back both ask about the changes, but one answer has to settle both: no notice may
  // be left at the end.
  await closePreview(page);
  await page.goBack();
  await press(page, 'Save and close');
  await waitUntilClosed(page);
  expect([await designView(page).count(), await notice(page).count()]).toEqual([0, 0]);
  expect((await stored('draft/signatures')).signatures[0].placeholders).toMatchObject([{ yPosition: 601 }]);
});

it.each(['Save', 'Save & close'])(
  'leaves after Back during "%s" without a question, once all is stored',
  async (save) => {
    const { page, stored } = await openDesign(withBox);
    await boxesOn(page, 1).locator('.input-placeholder').press('ArrowUp');
    const release = await hold(page, /draft\/signatures$/, 'PUT');
    await press(page, save);
    await page.locator('.main-page-loader').waitFor();
    // Each Back gives two popstate events, one for the step back and one for the return, hence 2
    // and then 4. The listener has to be in place before the first Back.
    await page.evaluate(`window.steps = 0; addEventListener('popstate', () => { window.steps++; })`);
    for (const steps of [2, 4]) {
      await page.goBack();
      // the page returns until it knows whether it may be left
      await expect.poll(() => page.evaluate('window.steps'), patiently).toBe(steps);
    }
    release();
    await waitUntilClosed(page);
    expect([await designView(page).count(), await notice(page).count()]).toEqual([0, 0]);
    // The Back made during the save takes effect afterwards, even with plain Save, which by itself
    // leaves the design open.
    expect(page.url()).toMatch(/#m\//);
    expect((await stored('draft/signatures')).signatures[0].placeholders).toMatchObject([{ yPosition: 601 }]);
  },
);

it('scrolls while a drag rests at the edge, so that a box reaches the last page', async () => {
  const { page } = await openDesign();
  await waitForDesign(page);
  const edge = { x: (await pointIn(pdfPage(page, 4), 50, 0)).x, y: sizes.desktop.viewport.height - 5 };
  await startDrag(page, await pointIn(tag(page, guest, 'Signature'), 10, 10), edge);
  // Page 4 is 400 high, so this follows its lower edge. Once that is above the pointer, the
  // pointer is below the last page and has to go up before the drop.
  await expect.poll(async () => (await pointIn(pdfPage(page, 4), 0, 400)).y, patiently).toBeLessThan(edge.y);
  await page.mouse.move(edge.x, edge.y - 200);
  await page.mouse.up();
  await boxesOn(page, 4).waitFor();
});

it('ends on a route to another item', async () => {
  const { page } = await openDesign();
  await waitForDesign(page);
  await goTo(page, 'f/');
  await designView(page).waitFor({ state: 'detached' });
  // Content left inert could not be used, even with the design gone.
  expect(await page.locator('.main-page-content[inert], .attachment-preview-view').count()).toBe(0);
});
