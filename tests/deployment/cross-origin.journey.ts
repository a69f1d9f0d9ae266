import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { InlineConfig } from 'vite';
import { expect, inject, it, onTestFinished } from 'vitest';
import { closePreview, drawnPage, inkOf, openFile, openMessage } from '../preview/steps.ts';
import { deliver, waitForChannel } from '../realtime/channel.ts';
import {
  admin,
  control,
  guest,
  newPage,
  origin,
  professional,
  row,
  signIn,
  takeConsoleErrors,
  waitForSignInForm,
} from '../support/journey.ts';
import { phones, shellScript } from '../support/phoneShell.ts';
import { buildApp } from '../support/service.ts';
import { addFiles, sendToGuest, startMessage, tile } from '../upload/steps.ts';
import { serveSite } from './staticSite.ts';

interface SeenRequest {
  headers: Record<string, string>;
}

async function openSite(outDir = inject('outDir'), settings: Record<string, string> = {}) {
  const site = await serveSite(outDir, {
    // as copied from the browser's address field
    SSO_URL: `${origin()}/`,
    PUSHER_URL: `${origin().replace('http', 'ws')}/channel`,
    ...settings,
  });
  onTestFinished(site.stop);
  return site;
}

/** Makes a build that the test alone uses, and returns its folder. */
async function ownBuild(name: string, config: InlineConfig): Promise<string> {
  const outDir = `${inject('outDir')}-${name}`;
  onTestFinished(() => rmSync(outDir, { recursive: true, force: true }));
  await buildApp({ ...config, build: { outDir } });
  return outDir;
}

it('works as a static site, with the service on another origin', async () => {
  const site = await openSite();
  const page = await newPage({ baseURL: site.origin });
  await signIn(page);

  await waitForChannel(professional);
  await deliver('Sundials', { from: guest, to: [professional], files: ['Prices.pdf'] });
  await openMessage(page, 'Sundials');
  await page.getByText('All of them tick').waitFor();

  await openFile(page, 'Prices');
  await expect.poll(async () => (await inkOf(drawnPage(page, 1))).dark).toBeGreaterThan(0);
  await closePreview(page);

  await startMessage(page);
  await addFiles(page, [{ name: 'Notes.txt', mimeType: 'text/plain', buffer: Buffer.from('Wind them weekly') }]);
  await tile(page, 'Notes').waitFor();
  await sendToGuest(page, 'Notes on the sundials');

  const recipient = await newPage({ baseURL: site.origin });
  await signIn(recipient, guest);
  await row(recipient).first().waitFor();
  await openMessage(recipient, 'Notes on the sundials');

  expect(new URL(page.url()).origin).toBe(site.origin);
  expect(new Set(site.pageRequests), 'requests that only the service could answer').toEqual(new Set(['/acme/']));
  expect(takeConsoleErrors(page)).toEqual([]);

  const guide = readFileSync('docs/deployment.md', 'utf8');
  const sent = (await control<SeenRequest[]>('GET /requests')).flatMap(({ headers }) => Object.keys(headers));
  const undocumented = sent.filter((name) => name.startsWith('x-') && !guide.includes(`\`${name}\``));
  expect(undocumented, 'headers that the service must allow').toEqual([]);
});

it('lists the licences that are no package’s, and the source that a licence asks for', () => {
  const licenses = readFileSync(join(inject('outDir'), 'licenses.txt'), 'utf8');
  expect(licenses).toContain(readFileSync('src/view/styles/icons-license.txt', 'utf8'));
  expect(licenses).toMatch(/^## ical\.js .*\n\nSource: https:.*\/ical\.js\n/m);
});

it('lets an administrator manage users, with the directory and the console on other hosts', async () => {
  const envDir = mkdtempSync(join(tmpdir(), 'settings-'));
  onTestFinished(() => rmSync(envDir, { recursive: true }));
  writeFileSync(join(envDir, '.env.local'), 'SCRIPT_ORIGINS="https://a.example https://console.example"\n');
  const ADMIN_CONSOLE_URL = 'https://console.example/console.js';
  const site = await openSite(await ownBuild('console', { envDir }), { ADMIN_CONSOLE_URL });
  // The browser sends the directory's cookie only if both have one domain. Their ports may differ.
  const page = await newPage({ baseURL: site.origin.replace('127.0.0.1', 'localhost') });
  await page.route(ADMIN_CONSOLE_URL, (route) => route.fulfill({ path: 'portal/console/acx-module.js' }));
  await signIn(page, admin);
  await row(page, 'Manage Users').getByRole('link').click();
  await page.getByRole('cell', { name: guest }).waitFor();
  expect(takeConsoleErrors(page)).toEqual([]);
});

it('starts as the phone app from a phone build, which loads the native shell', async () => {
  const site = await openSite(await ownBuild('phone', { mode: 'phone' }));
  const page = await newPage({ ...phones.Android, baseURL: site.origin });
  const body = shellScript({ platform: 'Android' });
  await page.route('**/cordova.js', (route) => route.fulfill({ contentType: 'text/javascript', body }));
  await page.goto('/');
  await waitForSignInForm(page);
  expect(await page.evaluate('[App.platform, document.body.classList.contains("is-in-app")]')).toEqual([
    'mobile',
    true,
  ]);
  expect(site.pageRequests, 'addresses that no file of the app answers').toEqual(['/']);
});
