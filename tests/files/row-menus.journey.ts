import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import {
  axeViolations,
  control,
  openFolder,
  password,
  professional,
  row,
  signedInPage,
  sizes,
} from '../support/journey.ts';
import { chooseOption, dialog, enterPassword, wanda } from './rowSteps.ts';

const deliver = (fields: object = {}) =>
  control('POST /messages', { from: wanda, to: [professional], subject: 'Nineteen clocks', ...fields });
const clocks = (page: Page) => row(page, 'Nineteen clocks');

it('opens a menu and replies with the keyboard alone', async () => {
  await deliver();
  const page = await signedInPage();
  const button = clocks(page).getByRole('button', { name: 'Actions' });
  const reply = clocks(page).getByRole('button', { name: 'Reply', exact: true });
  await button.press('Enter');
  await reply.waitFor();
  expect(await axeViolations(page)).toEqual([]);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Escape');
  await reply.waitFor({ state: 'detached' });
  await page.keyboard.press('Enter');
  await reply.waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await page.waitForURL(/#m\/[\w-]+\/r\//);
});

it('keeps a menu that hovering has opened when the click arrives', async () => {
  await deliver();
  const page = await signedInPage();
  await clocks(page).getByRole('button', { name: 'Actions' }).hover();
  await clocks(page).getByRole('button', { name: 'Delete' }).waitFor();
  await page.mouse.down();
  await page.mouse.up();
  expect(await clocks(page).getByRole('button', { name: 'Delete' }).count()).toBe(1);
});

it('asks a Bcc recipient before replying to all', async () => {
  await deliver({ to: ['guest@acme.example'], bcc: [professional] });
  const page = await signedInPage();
  await chooseOption(clocks(page), 'Reply All');
  await dialog(page).waitFor();
  expect(page.url()).not.toContain('/ra/');
  await dialog(page).locator('.btn-primary').click();
  await page.waitForURL(/\/ra\//);
});

it('forwards a confidential message only with the right password', async () => {
  await deliver({ fyeoType: 'AccountPassword' });
  const page = await signedInPage();
  await chooseOption(clocks(page), 'Forward');
  await enterPassword(page, 'wrong');
  await dialog(page).getByText('Incorrect Password').waitFor();
  await dialog(page).getByRole('button', { name: 'OK' }).click();
  expect(page.url()).not.toContain('/f/');
  await chooseOption(clocks(page), 'Forward');
  await enterPassword(page, password);
  await page.waitForURL(/#m\/[\w-]+\/f\//);
});

it('recalls a sent message', async () => {
  await deliver({ from: professional, to: [wanda] });
  const page = await signedInPage();
  await openFolder(page, 'Sent');
  await chooseOption(clocks(page), 'Recall');
  await page.getByLabel('Reason').fill('It was twenty');
  await page.getByRole('button', { name: 'Recall just this message' }).click();
  await clocks(page).getByText('Recalled').waitFor();
});

it('deletes a message, restores it, and deletes it for ever', async () => {
  await deliver();
  const page = await signedInPage();
  const chooseAndWait = async (choose: () => Promise<void>) => {
    const answered = page.waitForResponse((response) => /delete/i.test(response.url() + response.request().postData()));
    await choose();
    await answered;
    await clocks(page).waitFor({ state: 'detached' });
  };
  await chooseAndWait(() => chooseOption(clocks(page), 'Delete'));
  await openFolder(page, 'Trash');
  await chooseAndWait(() => chooseOption(clocks(page), 'Restore'));
  await openFolder(page, 'All Inbound');
  await chooseAndWait(() => chooseOption(clocks(page), 'Delete'));
  await openFolder(page, 'Trash');
  await chooseOption(clocks(page), 'Delete');
  await chooseAndWait(() => dialog(page).locator('.btn-primary').click());
  await page.reload();
  await row(page).getByRole('link').first().waitFor();
  expect(await clocks(page).count()).toBe(0);
});

it('offers the three answers in a dialog on a phone, and explains one that is disabled', async () => {
  await deliver({ allowForward: false });
  const page = await signedInPage(professional, sizes.phone);
  await chooseOption(clocks(page), 'Reply / Forward');
  await page.getByRole('dialog').getByRole('button', { name: 'Forward' }).click();
  await dialog(page).getByRole('heading', { name: 'Forward Freeze' }).waitFor();
  await dialog(page).getByRole('button', { name: 'OK' }).click();
  await chooseOption(clocks(page), 'Reply / Forward');
  await page.getByRole('dialog').getByRole('button', { name: 'Reply All' }).click();
  await page.waitForURL(/\/ra\//);
});
