// Steps that the journeys and measurements of campaigns share.
import { readFile } from 'node:fs/promises';
import type { Locator, Page } from 'playwright-core';
import { goTo } from '../compose/steps.ts';

export const apiPath = '/svc/acme/api/v1';

export const screen = (page: Page): Locator => page.locator('.EcampaignComposeView');
/**
 * The name must match exactly, so that a short one such as Start does not also find buttons that
 * merely contain it.
 */
export const button = (page: Page, name: string): Locator => screen(page).getByRole('button', { name, exact: true });
/**
 * Takes the first chart container that contains the title, anywhere in its text, within a page or
 * a part of it.
 */
export const wheel = (place: Page | Locator, title: string): Locator =>
  place.locator('.charts-container', { hasText: title }).first();

/**
 * Returns only once the campaign's header is there, so callers can use the view at once.
 */
export async function openCampaign(page: Page, guid: string): Promise<void> {
  await goTo(page, `c/_/v/${guid}/`);
  await screen(page).locator('.campaign-header').waitFor();
}

/** Clicks `trigger` and chooses a file with this text. */
export async function chooseFile(page: Page, trigger: Locator, name: string, text: string | Buffer): Promise<void> {
  // Listening starts before the click, or a chooser that opens quickly would be missed.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), trigger.click()]);
  await chooser.setFiles({ name, mimeType: 'application/octet-stream', buffer: Buffer.from(text) });
}

/**
 * Writes one address per line, without a header line.
 */
export const importAddresses = (page: Page, addresses: string[]): Promise<void> =>
  chooseFile(page, button(page, 'Add recipients'), 'list.csv', addresses.join('\n'));

export const bulkAddresses = (count: number): string[] =>
  Array.from({ length: count }, (_, index) => `r${index + 1}@bulk.example`);

/** The name and the lines of the file that `action` downloads. */
export async function downloaded(page: Page, action: () => Promise<unknown>) {
  const [download] = await Promise.all([page.waitForEvent('download'), action()]);
  const text = await readFile(await download.path(), 'utf8');
  // The text is expected to end with a line break, which leaves an empty last piece: "a\r\nb\r\n"
  // splits into a, b and an empty string, and slice keeps a and b. Without that final break the
  // last real line would be lost.
  return { name: download.suggestedFilename(), lines: text.split('\r\n').slice(0, -1) };
}

export async function exportWheel(target: Locator, entry: string): Promise<void> {
  await target.getByRole('button', { name: 'Export to Excel' }).click();
  await target.getByRole('button', { name: entry, exact: true }).click();
}

/** Waits for an alert with this text, and closes it. */
export async function dismiss(page: Page, text: string): Promise<void> {
  // Waiting for the text first makes sure that OK closes the expected alert and not an earlier
  // one.
  await page.getByRole('alertdialog').getByText(text).first().waitFor();
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
}
