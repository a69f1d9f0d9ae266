import type { Page } from 'playwright-core';
import { beforeEach, expect, inject, it } from 'vitest';
import type { Application } from '#app/App';
import { control, newPage, sizes, useBrowser } from './browser';

useBrowser();
beforeEach(() => control('reset'));

const petra = 'professional@acme.example';
const password = 'Quorvel-1';

async function giveAddress(page: Page, address: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Email address' }).fill(address);
  await page.keyboard.press('Enter');
}

async function signIn(page: Page, address = petra, without: RegExp[] = []): Promise<void> {
  await giveAddress(page, address);
  for (const name of without) await page.getByRole('switch', { name }).uncheck();
  await page.getByLabel('Password').fill(password);
  await page.getByRole('button', { name: 'Secure Login' }).click();
  await isIn(page);
}

/** The page behind the sign-in stands. */
const isIn = (page: Page) => page.locator('.main-page').waitFor();
const isAsked = (page: Page) => page.getByRole('button', { name: 'Next' }).waitFor();

const preferences = (page: Page) => page.evaluate(() => (window as unknown as { App: Application }).App.getPref());

async function signOut(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await isAsked(page);
}

it.each(Object.entries(sizes))('asks for the address, then for the password, on a %s', async (_, size) => {
  const { page } = await newPage(size);
  await page.goto('/acme/');
  await giveAddress(page, petra);
  await page.getByLabel('Password').fill('wrong');
  await page.keyboard.press('Enter');
  const notice = page.getByRole('alertdialog');
  await notice.getByText('incorrect').waitFor();
  expect(await notice.getByText(petra).isVisible()).toBe(true);
  await page.keyboard.press('Escape');
  await notice.waitFor({ state: 'detached' });

  // whoever was wrong types at once
  await page.keyboard.press('Control+A');
  await page.keyboard.type(password);
  await page.keyboard.press('Enter');
  await isIn(page);
  expect(await preferences(page)).toMatchObject({ firstName: 'Petra', emailAddress: petra });
});

it('keeps people logged in over a reload, if they want it', async () => {
  const { page } = await newPage();
  await page.goto('/acme/');
  await signIn(page);
  await page.waitForFunction(() => (window as unknown as { App: Application }).App.getPref().authKey);
  await page.reload();
  await isIn(page);

  await signOut(page);
  await signIn(page, petra, [/Keep me/]);
  await page.reload();
  await isAsked(page);
});

it('leads the people of a company to their own sign-in, and back', async () => {
  const { page } = await newPage();
  await page.goto('/globex/');
  await page.getByRole('button', { name: 'ines@globex.example' }).click();
  await isIn(page);
  expect(await preferences(page)).toMatchObject({ firstName: 'Ines', ssouser: true });
  expect(page.url()).not.toContain('t=');
});

it('offers the outside account that was used last, and the others beside it', async () => {
  const { page } = await newPage();
  await page.goto('/acme/');
  await giveAddress(page, 'noor@lighthouse.example');
  await page.getByRole('button', { name: 'Login with Google' }).waitFor();
  await page.getByRole('button', { name: 'Other ways to log in' }).click();
  await page.getByRole('button', { name: 'Use my Email Address' }).click();
  expect(await page.getByLabel('Password').isVisible()).toBe(true);
  await page.getByRole('button', { name: 'Other ways to log in' }).click();
  await page.getByRole('button', { name: 'Google' }).click();
  await page.getByRole('button', { name: 'noor@lighthouse.example' }).click();
  await isIn(page);
  expect(await preferences(page)).toMatchObject({ firstName: 'Noor', ssoType: 'google' });
});

it('renews a session that has expired, and leaves the page as it is', async () => {
  const { page } = await newPage();
  await page.clock.install();
  await page.goto('/acme/');
  await signIn(page);
  await page.waitForFunction(() => (window as unknown as { App: Application }).App.getPref().authKey);
  const { token } = await preferences(page);
  const main = await page.locator('.main-page').elementHandle();
  await fetch(`${inject('origin')}/control/sessions`, { method: 'DELETE' });

  // the session is looked after every ten minutes
  await page.clock.fastForward('10:01');
  await page.waitForFunction((old) => (window as unknown as { App: Application }).App.getPref().token !== old, token);
  expect(await main?.evaluate((element) => element.isConnected)).toBe(true);
});

it('leaves nothing of a user to the next one', async () => {
  const { page } = await newPage();
  await page.goto('/acme/');
  await signIn(page, petra, [/Remember me/]);
  const before = await preferences(page);
  await signOut(page);
  expect(await page.getByRole('textbox', { name: 'Email address' }).inputValue()).toBe('');
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toMatch(/Petra|Offer/);
  const headers = { 'X-vp-session-token': `${before.token}` };
  expect((await fetch(`${inject('origin')}/svc/acme/api/v1/user/settings`, { headers })).status).toBe(401);

  await signIn(page, 'guest@acme.example');
  expect(await preferences(page)).toMatchObject({ firstName: 'Gustav', emailAddress: 'guest@acme.example' });
});
