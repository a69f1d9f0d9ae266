// The service may be slower, and leave out more, than the client needs.
import type { Page } from 'playwright-core';
import { beforeEach, expect, it } from 'vitest';
import { button, openCampaign } from '../campaigns/steps.ts';
import { addRecipient, openCompose, press, sendButton, typeInBody, waitUntilClosed } from '../compose/steps.ts';
import { control, guest, openFolder, professional, row, signedInPage } from '../support/journey.ts';

beforeEach(async () => {
  await control('POST /settings', { isStrict: true });
});

const openRowMenu = async (page: Page, subject: string) => {
  await row(page, subject).hover();
  await row(page, subject).getByRole('button', { name: 'Actions' }).click();
};

it('deletes and restores with one command each', async () => {
  await control('POST /messages', { from: guest, to: [professional], subject: 'Chimes' });
  const page = await signedInPage();
  const commands = async () => {
    const sent: object[] = await control('GET /requests');
    return sent.filter((one) => JSON.stringify(one).includes('deleteMessage')).length;
  };
  await openRowMenu(page, 'Chimes');
  await press(page, 'Delete');
  await row(page, 'Chimes').waitFor({ state: 'detached' });
  await expect.poll(commands).toBe(1);
  await openFolder(page, 'Trash');
  const refreshed = () => press(page, 'Refresh').then(() => row(page, 'Chimes').count());
  await expect.poll(refreshed).toBe(1);
  await openRowMenu(page, 'Chimes');
  await press(page, 'Restore');
  await row(page, 'Chimes').waitFor({ state: 'detached' });
  await expect.poll(commands).toBe(2);
});

it('does not offer to start a campaign again that it has just started', async () => {
  const { campaignGuid } = await control('POST /campaigns', { name: 'Spring', recipients: 2 });
  const page = await signedInPage();
  await openCampaign(page, campaignGuid);
  await button(page, 'Start').click();
  await page.getByText('In progress').first().waitFor();
  expect(await button(page, 'Start').count()).toBe(0);
});

const saveEach = async (page: Page, ...texts: string[]) => {
  for (const text of texts) {
    await typeInBody(page, text);
    const saved = page.waitForResponse('**/save');
    await page.evaluate(`App.vent.pub('view:compose:save:message', () => {})`);
    expect((await saved).status()).toBe(200);
  }
};

it('saves and sends an answer to a message with a PIN', async () => {
  const message = { from: guest, to: [professional], subject: 'Vault', fyeoType: 'UniquePassword', password: '2468' };
  await control('POST /messages', message);
  const page = await signedInPage();
  await row(page, 'Vault').click();
  await page.getByLabel('PIN').fill('2468');
  await page.keyboard.press('Enter');
  await press(page, 'Reply');
  await saveEach(page, 'One ', 'Two ');
  await sendButton(page).click();
  await waitUntilClosed(page);
});

it('saves and sends a new message with a PIN', async () => {
  const page = await signedInPage();
  await openCompose(page);
  await addRecipient(page, guest);
  await page.getByRole('switch', { name: 'For Your Eyes Only (FYEO)' }).click();
  await saveEach(page, 'One ', 'Two ');
  await sendButton(page).click();
  const pins = page.getByRole('alertdialog').getByRole('textbox');
  await pins.first().fill('2468');
  for (const pin of await pins.all()) await pin.fill('2468');
  await page.keyboard.press('Enter');
  await waitUntilClosed(page);
});
