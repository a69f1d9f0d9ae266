import { expect, it } from 'vitest';
import { goTo } from '../compose/steps.ts';
import { bare } from '../realtime/channel.ts';
import { control, guest, newPage, professional, row, signInOnce } from '../support/journey.ts';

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
