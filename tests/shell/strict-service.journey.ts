// The service may be slower, and leave out more, than the client needs.
import type { Page } from 'playwright-core';
import { beforeEach, expect, it } from 'vitest';
import { button, openCampaign } from '../campaigns/steps.ts';
import { press } from '../compose/steps.ts';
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
