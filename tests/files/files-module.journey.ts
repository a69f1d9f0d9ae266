/*
 * Checks the list of files and the page of a single file: opening, downloading, searching,
 * passwords, recall and the settings that restrict them. `deliver` puts `Clocks.dat` into a
 * message unless a test asks for other files, and `filesPage` then opens the list in a resumed
 * session. Messages and settings therefore come first and the page second. A download runs from
 * the button on the file's page through a dialog to `confirmedDownload`, which returns the name
 * and text that arrived.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import {
  axeViolations,
  control,
  everySize,
  password,
  professional,
  resumeSession,
  row,
  type sizes,
} from '../support/journey.ts';
import { activate, everyWay, newPageBy, type Way } from '../support/ways.ts';
import { chooseFolder, chooseOption, dialog, enterPassword, wanda } from './rowSteps.ts';

/** The service has no preview for this type of file. */
const deliver = (fields: object = {}) =>
  control('POST /messages', {
    from: wanda,
    to: [professional],
    files: [{ name: 'Clocks.dat', text: 'Tick' }],
    ...fields,
  });
const clocks = (page: Page) => row(page, 'Clocks.dat');

async function filesPage(way: Way = 'mouse', size?: typeof sizes.desktop): Promise<Page> {
  const page = await newPageBy(way, size);
  await resumeSession(page, professional, '/acme/#f/a/');
  // Waits for a link in whichever row comes first, so the account needs at least one file. Later
  // counts, which do not wait, then read a list that is drawn.
  await row(page).getByRole('link').first().waitFor();
  return page;
}

async function dismiss(page: Page, text: string): Promise<void> {
  // Finding the dialog by its text also proves that this notice was shown and not another one.
  await activate(dialog(page).filter({ hasText: text }).getByRole('button', { name: 'OK' }));
}

async function confirmedDownload(page: Page): Promise<[name: string, text: string]> {
  // Listening starts before the click, because a download that begins earlier than the wait would
  // be missed.
  const started = page.waitForEvent('download');
  await activate(dialog(page).getByRole('button', { name: /download/i }));
  const download = await started;
  return [download.suggestedFilename(), await readFile(await download.path(), 'utf8')];
}

it.each(everySize)('opens a file that has no preview and downloads it, on a %s', async (_, size) => {
  await deliver();
  const page = await filesPage('mouse', size);
  expect(await axeViolations(page)).toEqual([]);
  await activate(clocks(page).getByRole('link'));
  await activate(page.locator('.not-preview').getByRole('button', { name: 'Download' }));
  expect(await confirmedDownload(page)).toEqual(['Clocks.dat', 'Tick']);
});

it.each(everyWay)(
  'lists sent and received files, page by page, and leads from the tracking to the timeline, by %s',
  async (way) => {
    await deliver({ from: professional, to: [wanda], acts: { [wanda]: ['read', 'download'] } });
    await deliver({ files: Array.from({ length: 30 }, (_, index) => `Part ${index}.txt`) });
    const page = await filesPage(way);
    // Bringing the last row into view makes the list fetch more. The count is polled because those
    // rows arrive later.
    await row(page).last().scrollIntoViewIfNeeded();
    await expect.poll(() => row(page, 'Part ').count()).toBe(30);
    await chooseFolder(page, 'Sent');
    // The count below is read once, so the Sent folder has to be on the page before it.
    await clocks(page).getByText('Wanda').waitFor();
    expect(await row(page, 'Part ').count()).toBe(0);

    await activate(clocks(page).locator('.tracking-summary'));
    await clocks(page).getByRole('button', { name: 'Previewed N/A' }).waitFor();
    await activate(clocks(page).getByRole('button', { name: 'Downloaded 1 of 1' }));
    await page.waitForURL(/#f\/s\/n\/\w+\/dl\//);
  },
);

// Pairs every way with both kinds of protection: an FYEO file has a password of its own, a
// confidential one takes the password of the account.
it.each(
  everyWay.flatMap((way) => [
    { way, kind: 'FYEO', protection: { fyeoType: 'UniquePassword', password: '2468' }, right: '2468' },
    { way, kind: 'confidential', protection: { fyeoType: 'AccountPassword' }, right: password },
  ]),
)('opens a file that is $kind only with the right password, by $way', async ({ way, protection, right }) => {
  await deliver(protection);
  const page = await filesPage(way);
  await activate(clocks(page).getByRole('link'));
  await enterPassword(page, '');
  await dismiss(page, 'required');
  await page.waitForURL(/#f\/a\/$/);

  // An empty password ends in the list, so the file has to be opened again. After a wrong one the
  // next password can be entered at once, without another click on the link.
  await activate(clocks(page).getByRole('link'));
  await enterPassword(page, 'wrong');
  await dismiss(page, 'Incorrect Password');
  await enterPassword(page, right);
  await activate(page.locator('.not-preview').getByRole('button', { name: 'Download' }));
  expect(await confirmedDownload(page)).toEqual(['Clocks.dat', 'Tick']);
});

it.each(everyWay)(
  'refuses the download of an FYEO file from the menu and from its page, where the portal forbids it, by %s',
  async (way) => {
    await control('POST /settings', { service: { allowDownloadOnFYEO: { enabled: false } } });
    await deliver({ fyeoType: 'UniquePassword', password: '2468' });
    const page = await filesPage(way);
    await chooseOption(clocks(page), 'Download');
    await dismiss(page, 'cannot be downloaded');
    // The password still opens the file; what the setting refuses is the download from its page.
    await activate(clocks(page).getByRole('link'));
    await enterPassword(page, '2468');
    await activate(page.locator('.not-preview').getByRole('button', { name: 'Download' }));
    await dismiss(page, 'cannot be downloaded');
  },
);

it.each(everyWay)('searches files by name, by %s', async (way) => {
  await deliver();
  const page = await filesPage(way);
  await activate(page.getByRole('button', { name: 'Search' }));
  await page.getByRole('searchbox').fill('Clocks.dat');
  await page.keyboard.press('Enter');
  // Comparing the whole list proves that the other files are gone, not just that this one was
  // found.
  await expect.poll(() => row(page).locator('.subject').allInnerTexts()).toEqual(['Clocks.dat']);
});

it.each(everyWay)('marks a recalled file and does not open it, by %s', async (way) => {
  await deliver({ recall: true });
  const page = await filesPage(way);
  await clocks(page).getByText('has been recalled by the sender').waitFor();
  await activate(clocks(page).getByRole('link'));
  await dismiss(page, 'You do not have access');
  // The `$` asks for the bare route of the list, so a route that goes on after `#f/a/` to a file
  // would not pass.
  await page.waitForURL(/#f\/a\/$/);
});

it('shows a few files without menus while the module is switched off', async () => {
  await control('POST /settings', { service: { secureLargeFiles: { enabled: false } } });
  const page = await filesPage();
  // This test delivers nothing, so the rows come from files that the account already has.
  expect(await row(page).count()).toBe(3);
  expect(await row(page).getByRole('button', { name: 'Actions' }).count()).toBe(0);
});
