import type { Frame, Locator, Page } from 'playwright-core';
import { fileTile } from '../preview/steps.ts';

export const sheet = (page: Page | Frame): Locator => page.locator('#page-trackleaf');

/** A cell of the participants grid, by its person and its words, such as "Retrieved: Not yet". */
export const cell = (page: Page, person: string, words: string | RegExp): Locator =>
  sheet(page).getByRole('row').filter({ hasText: person }).getByRole('gridcell', { name: words });

export const panelButton = (page: Page, title: string): Locator =>
  sheet(page).getByRole('heading').getByRole('button', { name: title });

/** Opens a message with its sheet in front, at any width. */
export async function openSheet(page: Page, guid: string, folder = 's'): Promise<void> {
  await page.evaluate((hash) => location.assign(hash), `#m/${folder}/v/${guid.replaceAll('-', '')}/tl/`);
  await sheet(page).getByText(guid).waitFor({ state: 'attached' });
}

/** Opens a file of the shown message or draft with its own sheet. */
export async function openFileSheet(page: Page, name: string): Promise<void> {
  await fileTile(page, name).getByRole('button', { name: 'Actions' }).click();
  await fileTile(page, name).getByRole('button', { name: 'Message Details' }).click();
}

export const waitForTotal = (page: Page, title: string, count: string): Promise<void> =>
  sheet(page).locator('.aggregates > *', { hasText: title }).getByText(count).waitFor();
