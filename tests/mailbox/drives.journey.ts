import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { connectOutlook, signInWithMicrosoft } from '../connectors/microsoft.ts';
import { axeViolations, control, newPage, openFolder, row, signedInPage, sizes } from '../support/journey.ts';
import { resumeMailbox } from './resumeMailbox.ts';

const fileNames = (page: Page) => page.locator('.OutlookDriveListItemView .subject').allTextContents();
const expectFiles = (page: Page, names: string[]) => expect.poll(() => fileNames(page)).toEqual(names);
const goTo = (page: Page, route: string) => page.evaluate((route) => location.assign(`#${route}`), route);

const driveFiles = ['To do.txt', 'Overview.txt', 'Lease.txt'];
const siteFiles = ['Handbook.txt', 'First quarter.txt', 'Letter.txt'];

async function connectedPage(): Promise<Page> {
  const page = await newPage();
  await signInWithMicrosoft(page);
  await connectOutlook(page);
  return page;
}

/** The text of the file that `action` downloads. */
async function downloaded(page: Page, action: Promise<void>): Promise<string> {
  const [download] = await Promise.all([page.waitForEvent('download'), action]);
  return readFile(await download.path(), 'utf8');
}

it('downloads a file from three folders deep in OneDrive, and one from a SharePoint folder', async () => {
  const page = await connectedPage();
  await page.locator('.dashboard-module[rel=f]:visible').click();
  await page.locator('.FileListView').waitFor();
  await openFolder(page, 'OneDrive');
  await expectFiles(page, driveFiles);
  expect(await axeViolations(page)).toEqual([]);
  const lease = page.getByRole('button', { name: 'Petra Probe Lease.txt' });
  expect(await downloaded(page, lease.press('Enter'))).toBe('Lease.txt\n');

  await openFolder(page, 'SharePoint');
  await expectFiles(page, siteFiles);
  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('searchbox').fill('lett');
  await page.keyboard.press('Enter');
  await expectFiles(page, ['Letter.txt']);

  const folders = page.locator('#folderSelector');
  await folders.getByRole('button').first().click();
  await folders.getByRole('button', { name: 'Documents' }).click();
  await folders.getByRole('link', { name: 'Reports' }).click();
  await expectFiles(page, ['First quarter.txt']);
  await row(page, 'Documents').hover();
  await row(page, 'Documents').getByRole('button', { name: 'Actions' }).click();
  const option = row(page).getByRole('button', { name: 'Download' });
  expect(await downloaded(page, option.click())).toBe('First quarter.txt\n');
});

it('opens by address, also as folders of the Files module', async () => {
  const page = await connectedPage();
  for (const [route, names] of [
    ['sp/gone/', siteFiles],
    ['f/od/', driveFiles],
    ['f/sp/', siteFiles],
    ['sp/templates/', ['Letter.txt']],
  ] as const) {
    await goTo(page, route);
    await expectFiles(page, [...names]);
  }
  await control('POST /rules', { path: '/outside/graph/v1.0/me/drive/root/children', errorCode: 'UnknownError' });
  await goTo(page, 'od/a/');
  await page.getByText(/no accounts/).waitFor();
});

it('opens the menu of a file by a tap', async () => {
  const page = await newPage(sizes.phone);
  await resumeMailbox(page, 'outlook');
  await goTo(page, 'od/a/');
  await row(page, 'To do.txt').getByRole('button', { name: 'Actions' }).tap();
  await row(page, 'To do.txt').getByRole('button', { name: 'Download' }).waitFor();
});

it('offers to connect, and fills once the account is connected', async () => {
  const page = await newPage();
  await signInWithMicrosoft(page);
  await goTo(page, 'od/a/');
  await expectFiles(page, ['Connect with Microsoft 365']);
  await connectOutlook(page);
  await expectFiles(page, driveFiles);
});

it('shows no row while Microsoft 365 is off for the user', async () => {
  const page = await signedInPage();
  await goTo(page, 'od/a/');
  await page.getByText('you see your OneDrive files').waitFor();
  expect(await fileNames(page)).toEqual([]);
});
