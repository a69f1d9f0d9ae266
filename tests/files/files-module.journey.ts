import { readFile } from 'node:fs/promises';
import type { BrowserContextOptions, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import {
  axeViolations,
  control,
  everySize,
  newPage,
  openFolder,
  password,
  professional,
  row,
  signIn,
} from '../support/journey.ts';
import { chooseOption, dialog, enterPassword, wanda } from './rowSteps.ts';

/** The service has no preview for this type of file. */
const deliver = (fields: object = {}) =>
  control('POST /messages', {
    from: wanda,
    to: [professional],
    files: [{ name: 'Clocks.dat', text: 'Tick' }],
    ...fields,
  });
const clocks = (page: Page) => row(page, 'Clocks.dat');

async function filesPage(size?: BrowserContextOptions): Promise<Page> {
  const page = await newPage(size);
  await signIn(page, professional, '/acme/#f/a/');
  await row(page).getByRole('link').first().waitFor();
  return page;
}

async function dismiss(page: Page, text: string): Promise<void> {
  await dialog(page).filter({ hasText: text }).getByRole('button', { name: 'OK' }).click();
}

async function confirmedDownload(page: Page): Promise<[name: string, text: string]> {
  const started = page.waitForEvent('download');
  await dialog(page)
    .getByRole('button', { name: /download/i })
    .click();
  const download = await started;
  return [download.suggestedFilename(), await readFile(await download.path(), 'utf8')];
}

it.each(everySize)('opens a file that has no preview and downloads it, on a %s', async (_, size) => {
  await deliver();
  const page = await filesPage(size);
  expect(await axeViolations(page)).toEqual([]);
  await clocks(page).getByRole('link').click();
  await page.locator('.not-preview').getByRole('button', { name: 'Download' }).click();
  expect(await confirmedDownload(page)).toEqual(['Clocks.dat', 'Tick']);
});

it('lists sent and received files, page by page, and leads from the tracking to the timeline', async () => {
  await deliver({ from: professional, to: [wanda], acts: { [wanda]: ['read', 'download'] } });
  await deliver({ files: Array.from({ length: 30 }, (_, index) => `Part ${index}.txt`) });
  const page = await filesPage();
  await row(page).last().scrollIntoViewIfNeeded();
  await expect.poll(() => row(page, 'Part ').count()).toBe(30);
  await openFolder(page, 'Sent');
  await clocks(page).getByText('Wanda').waitFor();
  expect(await row(page, 'Part ').count()).toBe(0);

  await clocks(page).locator('.tracking-summary').click();
  await clocks(page).getByRole('button', { name: 'Previewed N/A' }).waitFor();
  await clocks(page).getByRole('button', { name: 'Downloaded 1 of 1' }).click();
  await page.waitForURL(/#f\/s\/n\/\w+\/dl\//);
});

it.each([
  ['an FYEO', { fyeoType: 'UniquePassword', password: '2468' }, '2468'],
  ['a confidential', { fyeoType: 'AccountPassword' }, password],
])('opens %s file only with the right password', async (_, protection, right) => {
  await deliver(protection);
  const page = await filesPage();
  await clocks(page).getByRole('link').click();
  await enterPassword(page, '');
  await dismiss(page, 'required');
  await page.waitForURL(/#f\/a\/$/);

  await clocks(page).getByRole('link').click();
  await enterPassword(page, 'wrong');
  await dismiss(page, 'Incorrect Password');
  await enterPassword(page, right);
  await page.locator('.not-preview').getByRole('button', { name: 'Download' }).click();
  expect(await confirmedDownload(page)).toEqual(['Clocks.dat', 'Tick']);
});

it('refuses the download of an FYEO file from the menu and from its page, where the portal forbids it', async () => {
  await control('POST /settings', { service: { allowDownloadOnFYEO: { enabled: false } } });
  await deliver({ fyeoType: 'UniquePassword', password: '2468' });
  const page = await filesPage();
  await chooseOption(clocks(page), 'Download');
  await dismiss(page, 'cannot be downloaded');
  await clocks(page).getByRole('link').click();
  await enterPassword(page, '2468');
  await page.locator('.not-preview').getByRole('button', { name: 'Download' }).click();
  await dismiss(page, 'cannot be downloaded');
});

it('searches files by name', async () => {
  await deliver();
  const page = await filesPage();
  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('searchbox').fill('Clocks.dat');
  await page.keyboard.press('Enter');
  await expect.poll(() => row(page).locator('.subject').allInnerTexts()).toEqual(['Clocks.dat']);
});

it('marks a recalled file and does not open it', async () => {
  await deliver({ recall: true });
  const page = await filesPage();
  await clocks(page).getByText('has been recalled by the sender').waitFor();
  await clocks(page).getByRole('link').click();
  await dismiss(page, 'You do not have access');
  await page.waitForURL(/#f\/a\/$/);
});

it('shows a few files without menus while the module is switched off', async () => {
  await control('POST /settings', { service: { secureLargeFiles: { enabled: false } } });
  const page = await filesPage();
  expect(await row(page).count()).toBe(3);
  expect(await row(page).getByRole('button', { name: 'Actions' }).count()).toBe(0);
});
