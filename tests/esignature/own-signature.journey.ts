/*
 * Draws and uploads signatures in a real browser, then reads the resulting picture back to see
 * what was kept. `openPage` leads to the signature settings, while the last two journeys reach the
 * same panel from a document that is being signed. The drawing helpers take a spot in tenths of
 * the canvas and `stored` answers in tenths of the picture, so what went in can be compared with
 * what came out. Mouse journeys draw on the canvas inside the panel; journeys opened with `phone`
 * draw in a separate window by touch.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { makePng } from '../../portal/bytes/png.ts';
import { goTo, notice, press } from '../compose/steps.ts';
import {
  deliverToSign,
  openDocument,
  submitName,
  toSign,
  waitForDocument,
  waitForOffer,
} from '../preview/signingSteps.ts';
import { drawnPage, inkOf } from '../preview/steps.ts';
import { patiently } from '../realtime/channel.ts';
import { axeViolations, control, professional, signedInPage, sizes } from '../support/journey.ts';

const phone = { ...sizes.phone, isMobile: true, userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/120.0 Mobile' };

const panel = (page: Page) => page.locator('.signature-view').getByRole('group', { name: 'Signature' });
/**
 * Without `exact`, a name would match as a part of a longer one and in any letter case.
 */
const button = (page: Page, name: string) => panel(page).getByRole('button', { name, exact: true });
const drawingWindow = (page: Page) => page.locator('.UserSignatureWindow');

/**
 * An opaque picture of one colour. Only its size differs between uploads, so the width and height
 * read back tell which one is in place.
 */
const png = (width: number, height: number) => ({
  name: 'Me.png',
  mimeType: 'image/png',
  buffer: makePng(width, height, () => [0, 0, 90]),
});

/** The size of the stored signature, and the middle of its ink as shares of that size, in tenths. */
const stored = (page: Page) =>
  panel(page)
    .locator('img')
    .evaluate(async (image: HTMLImageElement) => {
      // An image that has not loaded reports a natural size of 0, so decoding has to finish before
      // the size is read and the pixels are drawn.
      await image.decode();
      const { naturalWidth: width, naturalHeight: height } = image;
      const pen = new OffscreenCanvas(width, height).getContext('2d')!;
      pen.drawImage(image, 0, 0);
      const { data } = pen.getImageData(0, 0, width, height);
      // Each pixel takes four bytes, and the byte at offset 3 is its alpha. A new canvas is
      // transparent, so whatever has an alpha above 0 comes from the picture and counts as ink.
      const inked = [...Array(width * height).keys()].filter((pixel) => data[4 * pixel + 3]! > 0);
      // Averages a share from 0 to 1 over the inked pixels and rounds it to tenths: 0.303 becomes
      // 3. A picture without ink gives NaN, as 0 is divided by 0.
      const mean = (share: (pixel: number) => number) =>
        Math.round((10 * inked.reduce((sum, pixel) => sum + share(pixel), 0)) / inked.length);
      // Pixels are numbered row by row. In a picture of 450 by 150, pixel 20475 lies in row 45 at
      // column 225: x is 225 / 450 = 0.5, and y is 20475 / 450 / 150 = 0.303. The fraction of a
      // row left in y is too small to matter after rounding.
      return { width, height, x: mean((pixel) => (pixel % width) / width), y: mean((pixel) => pixel / width / height) };
    });

/** The width of the picture that the last question before signing shows. */
const confirmedWidth = (page: Page) =>
  page
    .locator('.SignatureConfirmWindow img')
    .first()
    .evaluate((image: HTMLImageElement) => image.naturalWidth);

/** Two points either side of a spot that is given in tenths of the canvas. */
async function around(canvas: Locator, tenthsX: number, tenthsY: number) {
  const { x, y, width, height } = (await canvas.boundingBox())!;
  // On a canvas of 450 by 150 at (100, 200), the spot 2, 3 is (190, 245), and the ends are (186,
  // 241) and (194, 249). The stroke is centred on the spot, so the middle of its ink is the spot
  // itself.
  const at = (offset: number) => ({ x: x + (width * tenthsX) / 10 + offset, y: y + (height * tenthsY) / 10 + offset });
  return [at(-4), at(4)] as const;
}

async function drawWithMouse(page: Page, x: number, y: number): Promise<void> {
  const [from, to] = await around(panel(page).locator('canvas'), x, y);
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  // The steps produce moves in between, so the page sees a stroke rather than a single jump.
  await page.mouse.move(to.x, to.y, { steps: 4 });
  await page.mouse.up();
}

async function drawWithFinger(page: Page, x: number, y: number): Promise<void> {
  const [from, to] = await around(drawingWindow(page).locator('canvas'), x, y);
  // Playwright's own touchscreen can tap but not drag, so the touches go through the DevTools
  // protocol, which ties this helper to Chromium.
  const protocol = await page.context().newCDPSession(page);
  await protocol.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] });
  await protocol.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [to] });
  // The list is empty because no finger is left on the screen.
  await protocol.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/**
 * Ends right after "Draw my own signature" was pressed. With `phone` the drawing window can be
 * used at once; otherwise "Draw" in the panel still has to be pressed.
 */
async function openPage(options?: Parameters<typeof signedInPage>[1]): Promise<Page> {
  const page = await signedInPage(professional, options);
  await goTo(page, 's/a/v/esignature');
  await press(page, 'Draw my own signature');
  return page;
}

it('draws with the mouse, uploads, is refused a large picture and returns to the default', async () => {
  const page = await openPage();
  // Kept for the last step, where "Default" has to bring back this very picture.
  const original = await stored(page);
  await button(page, 'Draw').dblclick();
  // `count` does not wait, so this looks for a dialog straight after the double click.
  expect(await page.getByRole('alertdialog').count()).toBe(0);
  await button(page, 'Save').click();
  await notice(page).getByText('Unable to save empty').waitFor();
  await page.keyboard.press('Escape');
  await drawWithMouse(page, 2, 3);
  // Were the first stroke to survive, the middle of the ink would lie near x = 5, halfway between
  // 2 and 8, and the check for 8 below would fail.
  await button(page, 'Clear').click();
  await page.setViewportSize({ width: 390, height: 844 });
  await drawWithMouse(page, 8, 3);
  expect(await axeViolations(page)).toEqual([]);

  // The first "Save" meets this 502 and the second goes through without drawing again, so the
  // drawing has to outlive a failed save.
  await control('POST /rules', { method: 'POST', path: '/svc/acme/api/v1/users/signature', status: 502 });
  await button(page, 'Save').click();
  await notice(page).getByText('Something went wrong').waitFor();
  await page.keyboard.press('Escape');
  await button(page, 'Save').click();
  expect(await stored(page)).toEqual({ width: 450, height: 150, x: 8, y: 3 });

  await page.locator('.upload-signature').setInputFiles(png(800, 300));
  await notice(page).getByText('File restriction').waitFor();
  await page.keyboard.press('Escape');
  await page.locator('.upload-signature').setInputFiles(png(120, 40));
  // The upload takes its time, so the picture is read repeatedly until the new size appears.
  await expect.poll(() => stored(page)).toMatchObject({ width: 120, height: 40 });
  await button(page, 'Default').click();
  await expect.poll(() => stored(page)).toEqual(original);
});

it('draws on a phone in both positions, and always stores a wide picture', async () => {
  const page = await openPage(phone);
  await drawWithFinger(page, 7, 2);
  expect(await axeViolations(page)).toEqual([]);
  await press(page, 'Save');
  await drawingWindow(page).waitFor({ state: 'detached' });
  // The upright canvas is stored after a quarter turn: its y becomes the stored x, and 10 minus
  // its x becomes the stored y. A stroke at 7, 2 therefore ends up at 2, 3.
  expect(await stored(page)).toEqual({ width: 700, height: 200, x: 2, y: 3 });

  await press(page, 'Draw my own signature');
  await drawWithFinger(page, 2, 8);
  await page.setViewportSize({ width: 844, height: 390 });
  // The helper measures the canvas once, so the wide one must be in place before the next stroke
  // is aimed.
  await drawingWindow(page).locator('canvas[width="700"]').waitFor();
  await drawWithFinger(page, 8, 8);
  await press(page, 'Save');
  await drawingWindow(page).waitFor({ state: 'detached' });
  // The upright stroke at 2, 8 belongs at 8, 10 - 2 = 8 in the wide picture, just where the second
  // one was drawn. A stroke left at its old place would pull the middle away from 8, 8.
  expect(await stored(page)).toEqual({ width: 700, height: 200, x: 8, y: 8 });
});

it('stores the initials although the session has expired', async () => {
  const page = await openPage();
  // The file is chosen only once, so the initials can become 60 wide only if the page recovers
  // from this 401 by itself.
  await control('POST /rules', {
    method: 'POST',
    path: '/svc/acme/api/v1/users/initials',
    status: 401,
    errorCode: '811',
  });
  await page.locator('.upload-initials').setInputFiles(png(60, 40));
  const initials = page.getByRole('img', { name: 'Initials' });
  await expect.poll(() => initials.evaluate((image: HTMLImageElement) => image.naturalWidth), patiently).toBe(60);
});

it('asks before the page is left with an unsaved drawing', async () => {
  const page = await openPage();
  await button(page, 'Draw').click();
  await drawWithMouse(page, 2, 3);
  await page.goBack();
  await notice(page).getByRole('button', { name: 'Cancel' }).click();
  // Cancelling keeps the page and the canvas, and the next attempt to go back has to ask again.
  await panel(page).locator('canvas').waitFor();
  await page.goBack();
  await press(page, 'Yes, use my old signature');
  await panel(page).waitFor({ state: 'detached' });
});

it('is changed in the midst of signing, and the document gets the new one', async () => {
  const placeholders = [{ type: 'Signature', page: 1, xPosition: 100, yPosition: 400 }];
  const files = [toSign('Lease.pdf', { signers: [{ emailAddress: professional, placeholders }] })];
  const page = await openDocument((await deliverToSign({ files }))[0]);
  await page.getByText('Check the box to sign').click();
  await press(page, 'Complete signing');
  await page.locator('#esignButton').click();
  await press(page, 'Let me customize my signature');
  await button(page, 'Draw').click();
  // Nothing has been drawn yet, but an open canvas is enough to bring up the question.
  await page.locator('.closeModeButton').click();
  await notice(page).getByRole('button', { name: 'Cancel' }).click();
  await page.locator('.closeModeButton').click();
  await press(page, 'Yes, use my old signature');

  await press(page, 'Let me customize my signature');
  // Name and type come from `png`, whose own 1 by 1 picture is replaced. Red tells the signature
  // apart from the other ink of the page, and 340 is the width to look for in the confirmation.
  const red = { ...png(1, 1), buffer: makePng(340, 48, () => [255, 0, 0]) };
  await page.locator('.upload-signature').setInputFiles(red);
  await expect.poll(() => stored(page), patiently).toMatchObject({ width: 340 });
  expect(await axeViolations(page)).toEqual([]);
  // After an upload there is nothing unsaved, so closing leads straight back to the confirmation.
  await page.locator('.closeModeButton').click();
  await expect.poll(() => confirmedWidth(page), patiently).toBe(340);
  await press(page, 'Yes, sign with this signature');
  await press(page, 'Yes, view this document');
  // The picture has 340 * 48 = 16320 red pixels, so 1000 leaves ample room for it to be drawn
  // smaller on the page.
  await expect.poll(async () => (await inkOf(drawnPage(page, 1))).red, patiently).toBeGreaterThan(1000);
});

it('is drawn with a finger in the midst of signing on a phone', async () => {
  const page = await openDocument((await deliverToSign())[0], professional, phone);
  await waitForDocument(page);
  await press(page, 'Approve');
  await submitName(page);
  await press(page, 'Let me customize my signature');
  // Cancelling the drawing leads back to the question, from where the signature can be customized
  // again.
  await drawingWindow(page).getByRole('button', { name: 'Cancel' }).tap();
  await press(page, 'Let me customize my signature');
  await drawWithFinger(page, 7, 2);
  await press(page, 'Save');
  // 700 is the width of a drawing made on a phone, so the confirmation already shows the new one.
  await expect.poll(() => confirmedWidth(page), patiently).toBe(700);
  await press(page, 'Yes, sign with this signature');
  await waitForOffer(page);
});
