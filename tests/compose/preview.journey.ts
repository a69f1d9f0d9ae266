import { expect, it } from 'vitest';
import { drawnPage, openFile, openMessage, preview } from '../preview/steps.ts';
import { control, everySize, guest, professional, signedInPage } from '../support/journey.ts';
import { deliveriesTo } from './sentMessages.ts';
import { openCompose, sendButton, typeInBody, waitUntilClosed } from './steps.ts';

async function previewOffer(size?: Parameters<typeof signedInPage>[1]) {
  const message = { from: guest, to: [professional], subject: 'Nineteen clocks', files: ['Offer.pdf'] };
  const guid: string = (await control('POST /messages', message)).messageGuid.replaceAll('-', '');
  const page = await signedInPage(professional, size);
  await openMessage(page, message.subject);
  await openFile(page, 'Offer');
  await drawnPage(page, 1).waitFor();
  return { page, guid };
}

it.each(everySize)('answers a message whose file is being previewed on a %s', async (name, size) => {
  const { page, guid } = await previewOffer(size);
  await openCompose(page, `m/am/r/${guid}/`);
  await typeInBody(page, 'Agreed.');
  // narrower screens have room for the draft alone
  expect(await drawnPage(page, 1).isVisible()).toBe(name === 'desktop');
  await sendButton(page).click();
  await waitUntilClosed(page);
  await page.waitForTimeout(1500);
  expect(await deliveriesTo(guest)).toBe(1);

  if (name === 'phone') await openMessage(page, 'Nineteen clocks');
  await openFile(page, 'Offer');
  await page.locator('.beside-compose').waitFor({ state: 'detached' });
  await drawnPage(page, 1).waitFor();
});

it('closes the preview for a message that does not answer it', async () => {
  const { page } = await previewOffer();
  await openCompose(page);
  await preview(page).waitFor({ state: 'detached' });
});
