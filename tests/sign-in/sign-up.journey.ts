import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { api, control, everySize, mailedLink, newPage } from '../support/journey.ts';

const emailAddress = 'nele@harbour.example';

async function fillIn(page: Page, newPassword: string): Promise<void> {
  const form = page.locator('#loginpage-register');
  await form.getByLabel('First name').fill('Nele');
  await form.getByLabel('Last name').fill('Neu');
  await form.getByLabel('Password', { exact: true }).fill(newPassword);
  await form.getByLabel('Confirm password').fill(newPassword);
  await form.getByLabel('I have read and agreed').check();
}

const register = (page: Page) => page.getByRole('button', { name: 'Register', exact: true }).click();

it.each(everySize)('registers an invited user and signs them in, on a %s', async (_, size) => {
  await api('POST /public/users/invite', { emailAddress });
  const page = await newPage(size);
  await page.goto(await mailedLink(emailAddress));
  await page.getByRole('button', { name: 'Register with my Email Address' }).click();
  expect(await page.locator('#register_user').inputValue()).toBe(emailAddress);

  await fillIn(page, 'short');
  await register(page);
  await page.getByRole('alert').filter({ visible: true }).waitFor();
  await fillIn(page, 'Quorvel-1x');
  await register(page);
  await page.getByText('Registration Successful').waitFor();
  await page.keyboard.press('Escape');
  await page.waitForFunction(() => {
    const { App } = window as unknown as { App: { getPref(): { token?: string } } };
    return App.getPref().token;
  });
});

it('mails a confirmation link after a registration at an open portal', async () => {
  await control('POST /settings', { portal: 'acme', public: { consumerMode: { enabled: true } } });
  const page = await newPage();
  await page.goto('/acme/');
  await page.getByLabel('Email address').fill(emailAddress);
  await page.getByRole('button', { name: 'Next' }).click();
  await fillIn(page, 'Quorvel-1x');
  await register(page);
  await page.getByText('One more step').waitFor();
  expect(await mailedLink(emailAddress)).toContain('/acme/?rc=');
});
