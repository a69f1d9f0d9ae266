import { expect, it } from 'vitest';
import { dismiss, openCampaign } from '../campaigns/steps.ts';
import { draftRoute } from '../compose/sentMessages.ts';
import { goTo, openCompose, typeInBody } from '../compose/steps.ts';
import { bare } from '../realtime/channel.ts';
import { control, guest, newPage, professional, row, signInOnce } from '../support/journey.ts';

it('lets the session end by itself while a draft is open that the page cannot read again', async () => {
  const page = await newPage();
  await page.clock.install();
  await page.goto('/acme/');
  await signInOnce(page, professional);
  await row(page).first().waitFor();
  await openCompose(page, await draftRoute());
  await typeInBody(page, 'Tick');
  await control('POST /rules', { method: 'GET', path: '/svc/acme/api/v1/messages/*', errorCode: '37', times: 999 });
  await page.clock.runFor('00:21');
  await page.waitForLoadState('networkidle');
  const reads: Array<string | undefined> = [];
  page.on('request', (request) => {
    const isRead = request.method() === 'GET' && /\/messages\/\w{8}/.test(request.url());
    if (isRead) reads.push(request.headers()['x-vp-reset-session-expiry']);
  });
  await expect.poll(() => page.clock.runFor('00:21').then(() => reads.length)).toBeGreaterThan(1);
  expect(new Set(reads)).toEqual(new Set(['false']));
});

it.each([
  ['the messages', '', ['messages/search', 'labels', 'tracking/counts', 'notifications/subscription']],
  ['the files', 'f/a/', ['attachments/search', 'notifications/subscription']],
  ['a running campaign', 'c/_/v/', ['campaigns/search']],
])('lets the session end by itself when its user has walked away from %s', async (_, route, refreshed) => {
  const { campaignGuid } = await control('POST /campaigns', { name: 'Spring', recipients: 2, status: 'InProgress' });
  const page = await newPage();
  // after midnight, a list is loaded anew
  await page.clock.install({ time: new Date().setHours(23, 30) });
  await page.goto('/acme/');
  await signInOnce(page, professional);
  await row(page).first().waitFor();
  if (route) await goTo(page, route.endsWith('v/') ? `${route}${bare(campaignGuid)}/` : route);

  const extending = new Set<string>();
  const others = new Set<string>();
  page.on('request', (request) => {
    const path = /\/api\/v1\/([^?]*)/.exec(request.url())?.[1];
    const isExtending = request.headers()['x-vp-reset-session-expiry'] !== 'false';
    if (path) (isExtending ? extending : others).add(path);
  });
  const waitHalfAnHour = () => page.clock.runFor('31:00');
  // what the user has opened still loads
  await expect
    .poll(() => {
      extending.clear();
      return waitHalfAnHour().then(() => [...extending]);
    })
    .toEqual([]);
  others.clear();
  await control('POST /messages', { from: guest, to: [professional], subject: 'Chimes', files: ['Clocks.pdf'] });
  await expect
    .poll(() => waitHalfAnHour().then(() => [...others, ...extending]), { timeout: 60_000 })
    .toEqual(expect.arrayContaining(refreshed));
  expect([...extending]).toEqual([]);
});

it('lets the session end by itself while the connection comes and goes, and a file never arrives', async () => {
  const file = { from: guest, to: [professional], files: ['Clocks.pdf'] };
  const { attachmentGuids } = await control('POST /messages', file);
  const page = await newPage();
  await page.goto('/acme/');
  await signInOnce(page, professional);
  await row(page).first().waitFor();
  await page.route('**/attachments/download/**', (route) => route.abort());
  await goTo(page, `f/a/v/${bare(attachmentGuids[0])}/`);
  await page.locator('#contentRegion').getByText('An error occurred').waitFor();
  const downloads: Array<string | undefined> = [];
  page.on('request', (request) => {
    if (/\/download(token|\/)/.test(request.url())) downloads.push(request.headers()['x-vp-reset-session-expiry']);
  });
  const interrupt = `for (const name of ['offline', 'online']) dispatchEvent(new Event(name))`;
  await expect.poll(() => page.evaluate(interrupt).then(() => downloads.length)).toBeGreaterThan(3);
  expect(new Set(downloads)).toEqual(new Set(['false']));
});

it('prolongs the session by a refused save of what was typed, but not by its repetitions', async () => {
  const { campaignGuid } = await control('POST /campaigns', { name: 'Spring', recipients: 2 });
  const page = await newPage();
  await page.clock.install();
  await page.goto('/acme/');
  await signInOnce(page, professional);
  await row(page).first().waitFor();
  await openCampaign(page, campaignGuid);
  const refusal = { method: 'PUT', path: '/svc/acme/api/v1/campaigns/*', errorCode: '17', message: 'Not this word' };
  await control('POST /rules', { ...refusal, times: 999 });
  const saves: Array<string | undefined> = [];
  page.on('request', (request) => {
    const isSave = request.method() === 'PUT' && request.url().includes('/campaigns/');
    if (isSave) saves.push(request.headers()['x-vp-reset-session-expiry']);
  });
  const name = page.getByRole('textbox', { name: 'Campaign Name' });
  await name.fill('Winter');
  await expect.poll(() => page.clock.runFor('00:11').then(() => saves.length)).toBeGreaterThan(2);
  expect(saves.slice(0, 3)).toEqual([undefined, 'false', 'false']);
  await dismiss(page, 'Not this word');
  saves.length = 0;
  await name.press('End');
  await expect.poll(() => page.clock.runFor('00:11').then(() => saves)).toContain(undefined);
});
