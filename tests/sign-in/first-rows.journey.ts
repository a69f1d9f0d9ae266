import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { control, newPage, password, professional, row, signedInPage } from '../support/journey.ts';

const signedInScript = /\/assets\/signed-in-.*\.js/;

async function enterAddress(page: Page): Promise<void> {
  await page.getByRole('textbox', { name: 'Email address' }).fill(professional);
  await page.keyboard.press('Enter');
}

it('downloads the main page once the address is submitted, and again if that failed', async () => {
  const page = await newPage();
  await page.route(signedInScript, (route) => route.abort(), { times: 1 });
  await page.goto('/acme/');
  await Promise.all([page.waitForEvent('requestfailed', (one) => signedInScript.test(one.url())), enterAddress(page)]);
  await page.getByLabel('Password').fill(password);
  await page.keyboard.press('Enter');
  await row(page).first().waitFor();
});

it('shows the form without waiting for the ping', async () => {
  const page = await newPage();
  await page.route('**/public/ping', () => {});
  await page.goto('/acme/');
  await page.getByRole('textbox', { name: 'Email address' }).waitFor({ timeout: 25_000 });
});

it('asks for the folder counts once', async () => {
  const page = await signedInPage();
  // lets any request that the first rows caused finish
  await page.waitForLoadState('networkidle');
  await page.evaluate(() => fetch('/svc/acme/api/public/ping'));
  const paths = (await control<Array<{ path: string }>>('GET /requests')).map(({ path }) => path);
  expect(paths.filter((path) => /\/(labels|tracking\/counts)$/.test(path))).toHaveLength(2);
});
