import type { Page } from 'playwright-core';
import { beforeEach, expect, inject, it } from 'vitest';
import { control, mailedLink, newPage, sizes, useBrowser } from './browser';

useBrowser();
beforeEach(() => control('reset'));

const emailAddress = 'nele@harbour.example';

async function fillIn(page: Page, password: string): Promise<void> {
  const form = page.locator('#loginpage-register');
  await form.getByLabel('First name').fill('Nele');
  await form.getByLabel('Last name').fill('Neu');
  await form.getByLabel('Password', { exact: true }).fill(password);
  await form.getByLabel('Confirm password').fill(password);
  await form.getByLabel('I have read and agreed').check();
}

const register = (page: Page) => page.getByRole('button', { name: 'Register', exact: true }).click();

it.each(Object.entries(sizes))('signs in whoever registers by an invitation, on a %s', async (_, size) => {
  const invitation = { method: 'POST', body: JSON.stringify({ emailAddress }) };
  await fetch(`${inject('origin')}/svc/acme/api/v1/public/users/invite`, invitation);
  const { page } = await newPage(size);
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

it('lets anybody into an open portal who can read the mail to their address', async () => {
  await control('settings', { portal: 'acme', public: { consumerMode: { enabled: true } } });
  const { page } = await newPage();
  await page.goto('/acme/');
  await page.getByLabel('Email address').fill(emailAddress);
  await page.getByRole('button', { name: 'Next' }).click();
  await fillIn(page, 'Quorvel-1x');
  await register(page);
  await page.getByText('One more step').waitFor();
  expect(await mailedLink(emailAddress)).toContain('/acme/?rc=');
});
