// What Petra sends to Gustav, and what both of them do with it.
import { randomBytes } from 'node:crypto';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Locator, Page } from 'playwright-core';
import { onTestFinished } from 'vitest';
import { row } from '../support/steps.ts';

export const letter = {
  subject: 'The orchard lease',
  text: 'Please sign before the harvest.',
  signature: 'Yours among the pear trees',
  pin: 'quince-7351',
  pdfName: 'Tenancy',
  largeFile: { name: 'Soil survey.bin', buffer: randomBytes(20_000_000) },
  reply: 'Signed with pleasure.',
  recallReason: 'A new version follows.',
};

/** Returns the file's path. Playwright takes many seconds to hand so large a buffer to a page. */
export async function largeFileOnDisk(): Promise<string> {
  const folder = await mkdtemp(join(tmpdir(), 'working-day-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  const path = join(folder, letter.largeFile.name);
  await writeFile(path, letter.largeFile.buffer);
  return path;
}

/** The link of the letter's row, not of the reply's. */
export const letterLink = (page: Page): Locator =>
  row(page, letter.subject).filter({ hasNotText: 'RE:' }).getByRole('link');

export const openMessage = (page: Page): Locator => page.locator('#contentRegion article');

/** The content of the file that `start` downloads. */
export async function downloadedBy(page: Page, start: () => Promise<void>): Promise<Buffer> {
  const [download] = await Promise.all([page.waitForEvent('download'), start()]);
  return readFile(await download.path());
}
