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

it('keeps the groups when the grouping switch is used', async () => {
  const page = await openPeople(await signedInPage());
  await page.getByRole('button', { name: 'Group List' }).click();
  expect(await page.locator('#moduleListRegion h3').count()).toBe(2);
});

it('stores the contacts after signing in', async () => {
  const page = await signedInPage();
  await expect
    .poll(() => page.evaluate(() => localStorage.getItem('answer:acme/contacts')))
    .toContain('invoices@acme.example');
});

it('starts a message to the checked people, and to the person whose menu was used', async () => {
  await control('POST /settings', { service: { hideEmail: { enabled: true } } });
  const page = await openPeople(await signedInPage());
  const recipients = () => page.locator('.acBubble').evaluateAll((all) => all.map((one) => one.getAttribute('data')));
  await tickRow(page, 'Bruno');
  await tickRow(page, 'Wanda');
  await page.getByRole('button', { name: 'New', exact: true }).click();
  await page.getByRole('button', { name: 'Secure Message', exact: true }).click();
  await expect.poll(recipients).toEqual(['bruno@birnbaum.example', 'wanda@acme.example']);

  const other = await openPeople(await signedInPage());
  await row(other, 'Mabel').getByRole('button', { name: 'Actions' }).press('Enter');
  await row(other, 'Mabel').getByRole('button', { name: 'New' }).click();
  await other.locator('.acBubble[data="mabel@birnbaum.example"]', { hasText: 'Mabel Marzipan' }).waitFor();
});
