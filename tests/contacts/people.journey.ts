import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import {
  axeViolations,
  control,
  everySize,
  guest,
  openFolder,
  professional,
  row,
  signedInPage,
  tickRow,
} from '../support/journey.ts';

const names = (page: Page) => row(page).locator('.name').allTextContents();

async function openPeople(page: Page): Promise<Page> {
  await page.evaluate(() => (location.hash = 'p/a'));
  await page.locator('.ContactListView .tile').first().waitFor();
  return page;
}

it.each(everySize)('lists the enabled people by group and name on a %s', async (_, size) => {
  const page = await openPeople(await signedInPage(professional, size));
  expect(await page.locator('#moduleListRegion h3').allTextContents()).toEqual(['Guest', 'Professional']);
  expect((await names(page)).slice(-4)).toEqual([
    'Adele Amtmann',
    'Konrad Kieselstein',
    'Salome Sommerwind',
    'Wanda Weitblick',
  ]);
  await tickRow(page, 'Bruno');
  expect(await axeViolations(page)).toEqual([]);
});

it('lists and sorts more people than a page holds', async () => {
  const people = Array.from({ length: 1010 }, (_, index) => ({
    emailAddress: `staff-${index}@acme.example`,
    firstName: `Staff ${2000 - index}`,
    group: 'Professional',
  }));
  await control('POST /people', [...people, { emailAddress: 'last@far.example', firstName: 'Aaron' }]);
  const page = await openPeople(await signedInPage());
  await expect.poll(async () => (await names(page))[0]).toBe('Aaron');
  expect(await row(page, 'Staff').count()).toBe(1010);

  await openFolder(page, 'Guest');
  await expect.poll(() => row(page).count()).toBe(9);
});

it('shows a guest no other guests, and no addresses where the portal hides them', async () => {
  await control('POST /settings', { service: { hideEmail: { enabled: true } } });
  const page = await openPeople(await signedInPage(guest));
  expect(await page.locator('#moduleListRegion h3').allTextContents()).toEqual(['Professional']);
  expect(await page.locator('#moduleListRegion').innerHTML()).not.toContain('@');
});

it('stores the contacts after signing in', async () => {
  const page = await signedInPage();
  await expect
    .poll(() => page.evaluate(() => JSON.parse(localStorage.acme).contacts))
    .toContain('invoices@acme.example');
});
