/*
 * Follows one signature box from the sender's drop to the signed PDF. The sender places it in a
 * draft and sends that, the signer sees it at several zooms and signs, and the signed page is
 * searched for the ink. The same point has to come back at each stage: as a stored position, as a
 * box on the screen and as coloured pixels. A plain red signature is stored beforehand, so that
 * redEdges can find it on the drawn canvas.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { makeMixedPdf } from '../../portal/bytes/mixedPdf.ts';
import { makePng } from '../../portal/bytes/png.ts';
import { goTo, press } from '../compose/steps.ts';
import { openDocument, toSign, wanda } from '../preview/signingSteps.ts';
import { drawnPage, pageField, preview } from '../preview/steps.ts';
import { api, control, origin, professional, sessionToken, signedInPage } from '../support/journey.ts';
import { boxesOn, designView, drag, pdfPage, pointIn, shownAt, tag, waitForDesign } from './boxSteps.ts';

/** The sample's last page is turned by 270 degrees and cropped. */
const sheet = { number: 5, width: 700, height: 520 };
/**
 * Counted from the top left of the page as shown. Stored from the bottom, y becomes 520 - 137 - 30
 * = 353, with 30 for the height of the box.
 */
const drop = { x: 411, y: 137 };

/** A red signature that fills its box, but for the strip of the date. */
async function storeRedSignature(emailAddress: string): Promise<void> {
  const body = new FormData();
  // At four pixels to a unit this is 680 / 4 = 170 wide, like the box, and 96 / 4 = 24 high, which
  // leaves 6 of its 30 for the date.
  body.set('upload', new Blob([new Uint8Array(makePng(680, 96, () => [255, 0, 0]))]));
  const headers = { 'X-vp-session-token': await sessionToken(emailAddress) };
  await fetch(`${origin()}/svc/acme/api/v1/users/signature`, { method: 'POST', headers, body });
}

/** The left, top and right edge of what is red on the page, in page units. */
const redEdges = (canvas: Locator): Promise<number[]> =>
  canvas.evaluate((element: HTMLCanvasElement, pageWidth) => {
    const { data, width, height } = element.getContext('2d')!.getImageData(0, 0, element.width, element.height);
    let [left, top, right] = [width, height, 0];
    for (let pixel = 0; pixel < width * height; pixel++) {
      // A pixel has four bytes, red first and green second. White is high in red too, so green has
      // to be low as well. If nothing is red, right stays 0, far from the expected 581, and the
      // poll at the end goes on.
      if (data[4 * pixel]! < 200 || data[4 * pixel + 1]! > 128) continue;
      left = Math.min(left, pixel % width);
      top = Math.min(top, Math.floor(pixel / width));
      right = Math.max(right, (pixel % width) + 1);
    }
    return [left, top, right].map((pixels) => (pixels * pageWidth) / width);
  }, sheet.width);

it('keeps a box on a turned, cropped page in one place, from the drop to the ink', async () => {
  await control('POST /settings', { service: { enableESignatureInPlaceQuick: { enabled: false } } });
  await storeRedSignature(wanda);
  const files = [toSign('Survey.pdf', { base64: (await makeMixedPdf()).toString('base64') })];
  const draft = { from: professional, to: [wanda], subject: 'Fences', isDraft: true, files };
  const { messageGuid, attachmentGuids } = await control('POST /messages', draft);
  const [guid] = attachmentGuids;

  const sender = await signedInPage();
  await goTo(sender, `m/d/c/${messageGuid}/ed/${guid}/`);
  await waitForDesign(sender);
  const lastPage = pdfPage(sender, sheet.number);
  await lastPage.scrollIntoViewIfNeeded();
  await drag(sender, await pointIn(tag(sender, wanda, 'Signature'), 10, 10), await pointIn(lastPage, drop.x, drop.y));
  await press(sender, 'Save & close');
  await designView(sender).waitFor({ state: 'detached' });
  await sender.close();

  const token = await sessionToken();
  await api(`PUT /messages/${messageGuid}/send`, {}, token);
  const { signatures } = await api(`GET /attachments/${guid}/signatures`, undefined, token);
  expect(signatures[0].placeholders).toMatchObject([
    { page: sheet.number, xPosition: drop.x, yPosition: sheet.height - drop.y - 30 },
  ]);

  const signer = await openDocument(guid, wanda);
  const box = boxesOn(signer, sheet.number);
  await box.waitFor();
  for (const zoom of ['0.5', '4', '1']) {
    await signer.locator('#scaleSelect').selectOption(zoom);
    // The box is measured only once the page has its new width, such as 350 at zoom 0.5.
    await expect.poll(async () => (await pdfPage(signer, sheet.number).boundingBox())!.width).toBe(sheet.width * +zoom);
    expect(await shownAt(box, sheet.width)).toEqual(drop);
  }
  await box.getByRole('textbox').fill('Wanda Weitblick');
  await press(signer, 'Complete signing');
  await press(signer, 'Yes, sign with this signature');
  await press(signer, 'Yes, view this document');

  // the window opens again, with the signed PDF
  await expect.poll(() => pageField(signer).inputValue()).toBe('1');
  await preview(signer).locator('#page_count', { hasText: '5' }).waitFor();
  await pdfPage(signer, sheet.number).scrollIntoViewIfNeeded();
  // The lower edge is not compared, because the strip of the date keeps the red from reaching it.
  const expected = [drop.x, drop.y, drop.x + 170];
  const largestError = async () => {
    const edges = await redEdges(drawnPage(signer, sheet.number));
    return Math.max(...edges.map((edge, index) => Math.abs(edge - expected[index]!)));
  };
  await expect.poll(largestError).toBeLessThanOrEqual(1);
});
