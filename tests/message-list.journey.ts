/*
 * Works through the message list as a user does: reading rows, scrolling, deleting, restoring and
 * searching. Every test resets the server, then calls `openList`, which signs in and returns once
 * a known message shows. Messages are found by their subject through `row`, so the tests depend on
 * the subjects that exist after a reset.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, it } from 'vitest';
import { control, newPage, useBrowser } from './browser';

useBrowser();
beforeEach(() => control('reset'));

/**
 * `hasText` matches part of the text of a row and ignores case, so a piece of the subject is
 * enough, but it may match several rows.
 */
const row = (page: Page, subject: string) => page.getByRole('listitem').filter({ hasText: subject });

async function openList(page: Page): Promise<void> {
  await page.goto('/acme/');
  await page.getByLabel('Email address').fill('professional@acme.example');
  await page.keyboard.press('Enter');
  await page.locator('input[type=password]:visible').first().fill('Quorvel-1');
  await page.keyboard.press('Enter');
  await row(page, 'The boiler').waitFor();
}

async function openFolder(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Secure Messages' }).click();
  await page.getByRole('link', { name }).click();
}

async function tick(page: Page, subject: string): Promise<void> {
  await row(page, subject).hover();
  await row(page, subject).getByRole('checkbox').check();
}

it('tells of each message who it is from and what became of it', async () => {
  const { page } = await newPage();
  await openList(page);
  // Each string must be a complete line of the row, such as `1` on its own; order and further
  // lines do not matter.
  expect((await row(page, 'The boiler').innerText()).split('\n')).toEqual(
    expect.arrayContaining(['Gustav Gastmann', '1', 'PDF', '0 of 1']),
  );
  expect(await row(page, 'Salary for next year').innerText()).toContain('FYEO');
  expect(await row(page, 'Birnbaum, all files').innerText()).toContain('has been recalled');
  expect(await row(page, 'ready to sign').innerText()).toContain('You are a required signatory. Sign by');

  // The click changes the name of the button from "2 of 4" to "Replied 0 of 4", hence the second
  // lookup.
  await row(page, 'The coffee machine').getByRole('button', { name: '2 of 4' }).click();
  await row(page, 'The coffee machine').getByRole('button', { name: 'Replied 0 of 4' }).waitFor();
  await row(page, 'Figures for the quarter').getByRole('button', { name: 'Secure Files' }).click();
  // The promise is made before the click and awaited after it, so that the download cannot slip
  // by.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Quarter.csv' }).click();
  expect((await download).suggestedFilename()).toBe('Quarter.csv');
});

it('brings older messages while the user scrolls, and new ones by itself', async () => {
  const { page } = await newPage();
  // The clock must be in place before the page sets its timers, or `fastForward` would not reach
  // them.
  await page.clock.install();
  await openList(page);
  const oldest = row(page, 'Everything about the old flat');
  // The old message must be missing at first, or the scrolling below would prove nothing.
  expect(await oldest.count()).toBe(0);
  // The wheel turns wherever the mouse is, so it is first moved over the list.
  await page.locator('.module-list-container').hover();
  while ((await oldest.count()) === 0) await page.mouse.wheel(0, 1000);

  await control('messages', { from: 'guest@acme.example', to: ['professional@acme.example'], subject: 'Brand new' });
  // This skips 30 minutes and one second, and timers that fall due in that time fire at most once.
  await page.clock.fastForward('30:01');
  await row(page, 'Brand new').waitFor();
  // The refresh must keep the older messages that scrolling has brought.
  expect(await oldest.count()).toBe(1);
});

it('puts ticked messages into the trash, and takes them back out', async () => {
  const { page } = await newPage();
  const subjects = ['Figures for the quarter', 'The coffee machine'];
  await openList(page);
  for (const subject of subjects) await tick(page, subject);
  await page.getByRole('button', { name: 'Delete' }).click();
  // Both rows have to be gone before the folder changes, or the trash might be opened before the
  // deletion is done.
  for (const subject of subjects) await row(page, subject).waitFor({ state: 'detached' });

  await openFolder(page, 'Trash');
  // `tick` waits for its row, so this also proves that both messages have reached the trash.
  for (const subject of subjects) await tick(page, subject);
  await page.getByRole('button', { name: 'Restore' }).click();
  for (const subject of subjects) await row(page, subject).waitFor({ state: 'detached' });
  await openFolder(page, 'Verified Inbox');
  for (const subject of subjects) await row(page, subject).waitFor();
});

it('finds messages by their words, and shows all again', async () => {
  const { page } = await newPage();
  await openList(page);
  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('searchbox').fill('slipway');
  await page.keyboard.press('Enter');
  // That a message without the word disappears shows that the list was filtered; a hit alone could
  // have been there before.
  await row(page, 'The boiler').waitFor({ state: 'detached' });
  await row(page, 'Re: Slipway').first().waitFor();
  await page.getByRole('button', { name: 'Clear search' }).click();
  await row(page, 'The boiler').waitFor();
});
