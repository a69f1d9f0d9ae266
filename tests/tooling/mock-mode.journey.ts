/*
 * Checks the build that works on made-up data: lists and suggestions must appear without a call to
 * the service, and the stored data of a real session must stay as it was. Pages are opened
 * directly, with no sign-in, and the first row signals that the made-up data has arrived. Requests
 * and console errors are looked at last, so that they cover all steps before.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { control, newPage, row, takeConsoleErrors, useBuildMode } from '../support/journey.ts';

useBuildMode('mock');

async function openMockPage(): Promise<Page> {
  const page = await newPage();
  await page.goto('/acme/');
  await row(page).first().waitFor();
  return page;
}

const links = (page: Page) => row(page).locator('a.content-container');

it('fills the lists and the suggestions without the service', async () => {
  const page = await openMockPage();
  expect(await row(page).count()).toBe(25);
  await page.getByRole('heading', { name: 'Greetings, Sam' }).waitFor();
  const firstLink = await links(page).first().getAttribute('href');
  await page.getByRole('button', { name: 'Refresh' }).first().click();
  // Refreshing yields new items with other links, so a changed first link shows that the list was
  // really filled again. The old rows stay until then, hence the poll.
  await expect.poll(() => links(page).first().getAttribute('href')).not.toBe(firstLink);
  // Still 25, so the new rows replaced the old ones and were not added to them.
  expect(await row(page).count()).toBe(25);

  for (const [module, count] of [
    ['f', 25],
    ['d', 10],
    ['c', 25],
  ] as const) {
    await page.goto(`/acme/#${module}/`);
    // A change of hash keeps the page, so rows of the previous module may still be there. Counting
    // links that begin with this module's letter leaves them out; otherwise 25 messages could pass
    // for 25 rows of the next list.
    await expect
      .poll(() =>
        links(page)
          .and(page.locator(`[href^="#${module}/"]`))
          .count(),
      )
      .toBe(count);
    // Made-up records with a missing field or date would show up as one of these words.
    expect(await page.locator('#moduleListRegion').innerText()).not.toMatch(/NaN|undefined|Invalid/);
  }

  await page.locator('.new-newbutton > button').click();
  await page.locator('.compose-message').click();
  await page.getByRole('combobox', { name: 'To', exact: true }).pressSequentially('gre');
  await page.getByRole('option', { name: /Greta Holm/ }).waitFor();

  const requests: Array<{ path: string }> = await control('GET /requests');
  // Other requests, such as those for the page itself, are allowed; calls under api and svc are
  // not.
  expect(requests.filter(({ path }) => /^\/(api|svc)/.test(path))).toEqual([]);
  expect(takeConsoleErrors(page)).toEqual([]);
});

it('neither reads nor changes what a real session has stored', async () => {
  const page = await newPage();
  const stored = { acme: JSON.stringify({ lang: 'de', lastUser: 'real@acme.example' }), lang: 'de' };
  // Runs before the page's own scripts, so the application starts with these entries already in
  // storage.
  await page.addInitScript((items) => Object.assign(localStorage, items), stored);
  await page.goto('/acme/');
  await row(page).first().waitFor();
  // The stored language is German, so English means that the entry was not read.
  expect(await page.locator('html').getAttribute('lang')).toBe('en');
  // Comparing the whole storage also catches keys that were added.
  expect(await page.evaluate(() => ({ ...localStorage }))).toEqual(stored);
});
