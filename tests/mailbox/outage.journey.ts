/*
 * Lets requests fail at chosen moments and checks that the page recovers by itself or after a
 * reconnect. Failures come either from rules posted to the service or from Playwright routes that
 * abort requests in the browser. A failure has to be in place before the step that sends the
 * request, and has to be lifted before the test waits for the recovered content.
 */
import type { Page } from 'playwright-core';
import { describe, expect, it } from 'vitest';
import { goTo } from '../compose/steps.ts';
import { waitForOutlookFolders } from '../connectors/microsoft.ts';
import { control, guest, newPage, professional, resumeSession, row } from '../support/journey.ts';
import { resumeMailbox } from './resumeMailbox.ts';
import { mailBody, openRow, providers } from './steps.ts';

/** The browser loses its connection, which returns once the page has noticed that. */
async function reconnect(page: Page): Promise<void> {
  // Refresh is clicked while offline to make the page notice the loss. Going online before the
  // notice shows could let the page miss the outage, and then nothing would make it load again.
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Refresh', exact: true }).first().click();
  await page.getByText('You are not connected').waitFor();
  await page.context().setOffline(false);
}

describe.each(providers)('%s', (provider) => {
  it.each([
    ['gives no answer', 'Grr-argh', { drop: true }],
    ['is overloaded', 'Service Unavailable', { status: 503 }],
  ])('fills the calendar after a time in which only the provider %s', async (_, notice, failure) => {
    const page = await newPage();
    // The clock is replaced before the page opens, so that the timers of the page obey `runFor`
    // below.
    await page.clock.install();
    await resumeMailbox(page, provider);
    // The rule comes after the inbox has loaded, so only the calendar meets the failure. With 1000
    // uses it outlasts the tries made here, and it is the DELETE below that ends the outage.
    await control('POST /rules', { path: '/outside/*', times: 1000, ...failure });
    let tries = 0;
    page.on('request', (request) => request.url().includes('/outside/') && tries++);
    // For Outlook this gives `oc/ou`, for Google `gc/gu`. `showCalendar` would not do here, since
    // it waits for an event that cannot arrive yet.
    await goTo(page, `${provider[0]}c/${provider[0]}u`);
    await page.getByText(notice).waitFor();
    // Each poll moves the clock of the page on by ten seconds before it looks, so long pauses
    // between tries pass quickly.
    const later = <T>(see: () => T) => page.clock.runFor(10_000).then(see);
    // the page has tried again at once, since the connection stands, and then in vain
    await expect.poll(() => later(() => tries)).toBeGreaterThan(6);
    await control('DELETE /rules');
    await expect.poll(() => later(() => row(page, 'Team breakfast').count())).toBe(1);
  });

  it('shows the picture of a mail that got lost on the way', async () => {
    const page = await newPage();
    const html = '<img src="cid:dot" alt="Dot">';
    const picture = 'data:image/png;base64,';
    const files = [{ name: 'dot.png', type: 'image/png', contentId: 'dot', text: 'PNG' }];
    await control('POST /mailbox', { provider, owner: professional, from: guest, subject: 'Dot', html, files });
    await resumeMailbox(page, provider);
    // Just the first request is aborted, so the next try gets through.
    await page.route(/\/attachments/, (route) => route.abort(), { times: 1 });
    // The wait starts before the click, or the failure could happen unheard.
    const isLost = page.waitForEvent('requestfailed');
    await openRow(page, 'Dot');
    await isLost;
    await reconnect(page);
    await expect.poll(() => mailBody(page).getByAltText('Dot').getAttribute('src')).toContain(picture);
  });
});

it('offers the answers to an invitation whose event could not be looked up', async () => {
  const page = await newPage();
  let lost = 0;
  // This route has no `times`, so it blocks the lookup until `unroute` below.
  await page.route(/iCalUID=budget/, (route) => {
    lost++;
    return route.abort();
  });
  await resumeMailbox(page, 'google');
  // The lookup has failed before the mail is opened, so the card is drawn without its result.
  await expect.poll(() => lost).toBe(1);
  await openRow(page, 'Budget meeting');
  await page.locator('.meeting-card').waitFor();
  const accept = page.locator('.meeting-card').getByRole('button', { name: 'Accept' });
  expect(await accept.count()).toBe(0);
  // The route has to go first, or the lookup after the reconnect would fail as well.
  await page.unroute(/iCalUID=budget/);
  await reconnect(page);
  await accept.waitFor();
});

it.each([
  ['list of accounts', /\/user\/resources$/],
  ['tokens', /\/resources\/outlook\/connect/],
])('connects an account again whose %s got lost at the start', async (_, address) => {
  await control('POST /people', { emailAddress: professional, provider: 'Microsoft' });
  const page = await newPage();
  // The request belongs to the start of the session, so the route must stand before
  // `resumeSession`.
  await page.route(address, (route) => route.abort(), { times: 1 });
  await resumeSession(page, professional, '/acme/', { connectedAccounts: 'outlook', ssoType: 'microsoft' });
  await waitForOutlookFolders(page);
});
