import { createHash } from 'node:crypto';
import type { BrowserContextOptions, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { goTo, notice, press } from '../compose/steps.ts';
import { axeViolations, control, guest, professional, signedInPage, sizes } from '../support/journey.ts';
import { drawnPage } from './steps.ts';

const text = 'One clock, wound weekly. '.repeat(100);
const buffer = Buffer.from(text);

const authentic = (page: Page) => page.getByRole('heading', { name: 'Document is Authentic' });
const noRecord = (page: Page) => page.getByRole('heading', { name: 'We have no record of this document' });
const chooser = (page: Page) => page.getByLabel('or click here to select a file');

const choose = (page: Page, buffer: Buffer) =>
  chooser(page).setInputFiles({ name: 'Unknown', mimeType: 'application/octet-stream', buffer });

async function openAudit(size?: BrowserContextOptions): Promise<Page> {
  const files = [{ name: 'Clock.txt', base64: buffer.toString('base64') }];
  await control('POST /messages', { from: guest, to: [professional], files });
  await control('POST /uploads', { chunkSize: 1000 });
  const page = await signedInPage(professional, size);
  await goTo(page, 'd/au/');
  await chooser(page).waitFor();
  return page;
}

it('finds a file by its typed hash, with each algorithm', async () => {
  const page = await openAudit(sizes.phone);
  const algorithms = { SHA2_256: 'sha256', SHA2_512: 'sha512', SHA3_256: 'sha3-256', SHA3_512: 'sha3-512' };
  for (const [name, algorithm] of Object.entries(algorithms)) {
    await press(page, 'advanced feature');
    await page.getByPlaceholder('Copy your hash here').fill(createHash(algorithm).update(buffer).digest('hex'));
    await page.getByRole('combobox', { name: 'Select Hash Type' }).selectOption(name);
    if (name === 'SHA2_256') expect(await axeViolations(page)).toEqual([]);
    await press(page, 'Validate Hash');
    await authentic(page).waitFor();
    await press(page, 'Audit another document');
  }
});

it('renews an expired session in the middle of a run, and tells of a lost connection', async () => {
  const page = await openAudit();
  await page.route(/upload\/hash/, (route) => route.abort());
  await choose(page, buffer);
  await notice(page).getByText('unable to connect').waitFor();
  await press(page, 'OK');
  await chooser(page).waitFor();

  await page.unrouteAll();
  await choose(page, Buffer.from('Another clock'));
  await noRecord(page).waitFor();
  await press(page, 'Close');
  await control('POST /rules', { path: '/svc/acme/api/v1/upload/hash/*', errorCode: '811', status: 401 });
  await choose(page, buffer);
  await press(page, 'View document');
  await drawnPage(page, 1).waitFor();
  expect(page.url()).toContain('#f/a/v/');
});

it('refuses the route where the portal does not permit the audit', async () => {
  await control('POST /settings', { service: { enableHashValidation: { enabled: false } } });
  const page = await signedInPage();
  await goTo(page, 'd/au/');
  await page.waitForURL(({ hash }) => hash.startsWith('#d/') && !hash.includes('au'));
  expect(await page.locator('.AuditHolder').count()).toBe(0);
});
