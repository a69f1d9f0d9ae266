// The service may be slower, and leave out more, than the client needs.
import type { Page } from 'playwright-core';
import { beforeEach, expect, it } from 'vitest';
import { button, openCampaign } from '../campaigns/steps.ts';
import { draftRoute, sendRequests } from '../compose/sentMessages.ts';
import {
  addRecipient,
  body,
  goTo,
  hidePage,
  notice,
  openCompose,
  press,
  sendButton,
  showPage,
  typeInBody,
  waitUntilClosed,
} from '../compose/steps.ts';
import { control, guest, openFolder, professional, row, signedInPage, sizes } from '../support/journey.ts';

beforeEach(async () => {
  await control('POST /settings', { isStrict: true, empty: 'missing' });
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

it('keeps the PIN and the words that another device has given a draft which is written on here', async () => {
  const [desk, phone] = await Promise.all([signedInPage(), signedInPage(professional, sizes.phone)]);
  const route = await draftRoute();
  for (const page of [desk, phone]) await openCompose(page, route);
  await desk.getByRole('switch', { name: 'For Your Eyes Only (FYEO)' }).click();
  await typeInBody(desk, ' The diagnosis is clear.');
  await Promise.all([desk.waitForResponse('**/save'), goTo(desk, 'm/d/')]);

  const advice = notice(phone).getByText('open the draft again and enter its PIN');
  await typeInBody(phone, ' Dear');
  await sendButton(phone).click();
  await advice.waitFor();
  await press(phone, 'OK');
  // the next save by itself says nothing new
  await typeInBody(phone, ' Gustav.');
  await Promise.all([phone.waitForResponse(/retrieveBody=true/), hidePage(phone)]);
  await showPage(phone);
  await goTo(phone, 'm/d/');
  await notice(phone).getByText('Draft not saved yet').waitFor();
  await advice.waitFor();
  await press(phone, 'OK');
  await goTo(phone, route);
  await notice(phone).getByRole('textbox').fill('2468');
  await phone.keyboard.press('Enter');
  await expect.poll(() => body(phone).innerText()).toMatch(/^(?=.*diagnosis)(?=.*Gustav)/);
  await sendButton(phone).click();
  await waitUntilClosed(phone);
  expect(await sendRequests()).toMatchObject([{ password: '2468' }]);
});
