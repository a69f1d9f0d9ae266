/*
 * Runs the application in its automation build and checks what the script does for each setting in
 * automation.local.json. scriptedPage prepares a page with faked settings and shortened intervals
 * and has to finish before the page is opened, because both take effect while it loads. withFlags
 * derives settings from the shared example, and a table pairs sets of flags with the check for
 * their visible result. Where the script should leave something alone, afterWaitsFor first gives
 * it time to act, so that an untouched field means something.
 */
import type { BrowserContextOptions, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import example from '../../automation.example.json' with { type: 'json' };
import type { Flags, LocalSettings } from '../../src/features/tooling/automation/localSettings.ts';
import { control, guest, newPage, origin, professional, row, sizes, useBuildMode } from '../support/journey.ts';

useBuildMode('automation');

/**
 * Used when a caller passes no options. Options that are passed replace this object as a whole and
 * are not merged with it, as with the sizes and the Android agent below.
 */
const windows = {
  userAgent: 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 Chrome/130.0.0.0 Safari/537.36',
};

/** A page whose intervals run ten times as fast, and whose `automation.local.json` has these settings, or is missing. */
async function scriptedPage(settings?: LocalSettings, options: BrowserContextOptions = windows): Promise<Page> {
  const page = await newPage(options);
  // Must be registered before the caller opens the page, or the first load would ask the server
  // for the file. Without settings the answer is a 404, the case of a developer who has no such
  // file.
  await page.route('/automation.local.json', (route) => route.fulfill(settings ? { json: settings } : { status: 404 }));
  // Shortens the script's waits, except the one for the preview: the page's first route would close that again.
  await page.addInitScript(`{
    const original = setInterval;
    setInterval = (callback, delay) => original(callback, delay === 4000 ? delay : delay / 10);
  }`);
  return page;
}

/**
 * The flags object replaces the one in the example, so a flag that is not named is absent and not
 * copied from there. Opening the first message and compose are off unless a test asks for them.
 * Signing in still happens when its flags are absent, which is why the tests that stop it set them
 * to false.
 */
const withFlags = (flags: Partial<Flags>): LocalSettings => ({
  ...example,
  flags: { shouldSelectFirstMail: false, shouldComposeNewMesage: false, ...flags },
});

/** Resolves once the script's own waits have had their turn on the visible element. */
async function afterWaitsFor(page: Page, selector: string): Promise<void> {
  // The element has to be visible first, so that the wait below starts from the same condition as
  // the script's own.
  await page.locator(selector).waitFor();
  // Uses the page's own waiting function. With intervals ten times as fast, 5000 means half a
  // second. The selector is placed between single quotes, so it must not contain one.
  await page.evaluate(
    `new Promise((callback) => automation.waitFor({ selector: '${selector}', interval: 5000, callback }))`,
  );
}

/**
 * Builds a check for the table below: the selector is fixed here and the page is handed in later.
 * Without a text, the selector alone decides.
 */
const shows = (selector: string, hasText?: string) => (page: Page) => page.locator(selector, { hasText }).waitFor();
const compose = (page: Page) => page.getByRole('textbox', { name: 'Subject' });
const address = (page: Page) => page.locator('#penLogin_user');

it.each(['desktop', 'phone'] as const)('opens the message and then compose on a %s, with no theme', async (size) => {
  // A striking theme is stored on purpose, so that its absence below is a result and not just a
  // missing setting.
  await control('POST /settings', { public: { theme: { 'v6-DefaultBackgroundColor': '#ff0000' } } });
  const page = await scriptedPage(example, sizes[size]);
  const routes: string[] = [];
  // Listens before the page is opened so that no route is missed. Changes of the hash are reported
  // here too.
  page.on('framenavigated', (frame) => routes.push(frame.url()));
  await page.goto('/acme/');
  await compose(page).waitFor();
  // Compose is the last route, so the one before it must be the chosen message, whose GUID appears
  // in routes without hyphens.
  expect(routes.at(-2)).toContain(example.account.mailGuidToSelect.replaceAll('-', ''));
  expect(await page.locator('body.themed, #custom-theme-css').count()).toBe(0);
  const icon = await page.request.get((await page.locator('#favicon').getAttribute('href'))!);
  // Comparing both values as one list shows the address and the content type together if either is
  // wrong.
  expect([icon.url(), icon.headers()['content-type']]).toEqual([expect.stringContaining('favicon_dev'), 'image/png']);
});

// Each entry holds a title, the flags to change and a check. The check starts as soon as the page
// has been opened, so it has to do its own waiting.
it.each<[string, Partial<Flags>, (page: Page) => Promise<unknown>]>([
  [
    'forwards the message',
    { shouldSelectFirstMail: true, shouldForwardMail: true },
    async (page) => {
      await expect.poll(() => compose(page).inputValue()).toMatch(/^fw.*boiler/i);
    },
  ],
  [
    'publishes "print:message"',
    { shouldPrintMessage: true },
    async (page) => {
      // A row shows that the application is running, so App.vent can be used. The handler must be
      // attached before the click that leads to the event.
      await row(page).first().waitFor();
      // The title carries the event out to where the test can poll it. The closing 0 makes the
      // result of the script a plain number, whatever the call before it returns.
      await page.evaluate(`App.vent.on('print:message', () => { document.title = 'Printed'; }); 0`);
      await row(page, 'The boiler').first().click();
      await expect.poll(() => page.title()).toBe('Printed');
    },
  ],
  ['opens the dashboard', { shouldSelectDashboard: true }, shows('.SlideInDashboardView')],
  [
    'opens Apps instead of the message',
    { shouldSelectFirstMail: true, shouldSelectApps: true },
    shows('.AppsHelpMeChoose'),
  ],
  [
    'opens the add-in’s page',
    { shouldSelectApps: true, shouldSelectOutlookInstall: true },
    (page) => page.waitForURL(/outlookToolbar/),
  ],
  ['opens the settings', { shouldLoadSettingsPage: true }, (page) => page.waitForURL(/#s\/.*profile/)],
  [
    'marks the add-in pane',
    { shouldSimulateO365Mode: true },
    shows('body.office-365-iframe.message-selected .main-page'),
  ],
  ['previews the attachment', { shouldSimulateActityUI: true }, shows('.preview-canvas')],
  ['shows the partner', { shouldLoadPartnerLogos: true }, shows('#portalBannerContainer', example.partner.name)],
  ['shows the customer', { shouldLoadCustomerImages: true }, shows('#portalBannerContainer', example.customer.title)],
  [
    'counts the notices from 2',
    { shouldSimulateNotification: true, shouldPortalLogin: false },
    async (page) => {
      // With the portal login off, the script stops before the password is submitted, which leaves
      // room to attach a listener first.
      await afterWaitsFor(page, '#penLogin_password');
      // Listening and clicking happen in one script, so the first notice cannot pass between the
      // two. Once keeps later notices out of the result.
      const firstNotice = await page.evaluate(`new Promise((resolve) => {
        App.vent.once('custom:alert:event', ({ message }) => resolve(message));
        document.querySelector('.btn-submit').click();
      })`);
      expect(firstNotice).toBe('2 messages sent');
      // The number may have moved on by now, so any count is accepted here; the start at 2 has
      // been checked already.
      await page
        .getByText(/^\d+ messages sent$/)
        .first()
        .waitFor();
    },
  ],
  [
    'fills in nothing',
    { shouldFillCredentials: false },
    async (page) => {
      // Without this wait, an empty field could just mean that the script had not got to it yet.
      await afterWaitsFor(page, '#penLogin_user');
      expect(await address(page).inputValue()).toBe('');
    },
  ],
  [
    'leaves the address to submit',
    { shouldSSOLogin: false },
    async (page) => {
      await afterWaitsFor(page, '#penLogin_user');
      // The address is filled in but not sent. After Next, the script is left to deal with the
      // password alone until the list appears.
      expect(await address(page).inputValue()).toBe(professional);
      await page.getByRole('button', { name: 'Next' }).click();
      await row(page).first().waitFor();
    },
  ],
  [
    'leaves the password to submit',
    { shouldPortalLogin: false },
    async (page) => {
      await afterWaitsFor(page, '#penLogin_password');
      // No password is typed here, so reaching the list shows that the script had filled it in.
      await page.locator('.btn-submit:visible').click();
      await row(page).first().waitFor();
    },
  ],
])('%s', async (_, flags, check) => {
  const page = await scriptedPage(withFlags(flags));
  await page.goto('/acme/');
  await check(page);
});

it('shows all attachments of the message', async () => {
  const files = ['A.pdf', 'B.pdf', 'C.pdf', 'D.pdf'];
  const { messageGuid } = await control('POST /messages', { from: guest, to: [professional], subject: 'Four', files });
  // Selects the message made above in place of the one in the example, since this test needs four
  // attachments.
  const account = { ...example.account, mailGuidToSelect: messageGuid };
  const page = await scriptedPage({ ...withFlags({ shouldSelectFirstMail: true }), account });
  await page.goto('/acme/');
  await page.locator('#contentRegion .attachment-list-buttons [aria-expanded="true"]').waitFor();
});

it('picks the account’s portal from the list of the account’s API server', async () => {
  // The wanted portal comes second, so a script that simply took the first would end up in globex.
  await control('POST /people', { emailAddress: professional, portals: ['globex', 'acme'] });
  const account = { ...example.account, apiServer: `${origin()}/staging`, WEB_VPS: true };
  const page = await scriptedPage({ ...withFlags({}), account });
  // Blocks the usual address, so the list of portals can only come through the account's own
  // server.
  await page.route('/api/**', (route) => route.abort());
  // Maps that server back to the real one: /staging/api/x is fetched as /api/x. A continued
  // request goes to the network and does not meet the block above.
  await page.route('/staging/**', (route) => route.continue({ url: route.request().url().replace('/staging', '') }));
  // Starts without a portal in the address, so acme in the final URL is the script's choice.
  await page.goto('/');
  await row(page).first().waitFor();
  expect(page.url()).toContain('/acme/');
  expect(await page.evaluate('WEB_VPS')).toBe(true);
});

it('fills in nothing without local settings, but links the registration steps and draws the ruler', async () => {
  // Passing undefined makes the settings file answer 404, and the second argument replaces the
  // Windows agent with an Android one.
  const page = await scriptedPage(undefined, {
    userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/130.0.0.0 Safari/537.36',
  });
  await page.goto('/acme/?consumerMode');
  await afterWaitsFor(page, '#penLogin_user');
  expect(await address(page).inputValue()).toBe('');
  // Holds in spite of the Android user agent given above.
  expect(await page.evaluate('App.isMobilePlatform')).toBe(false);

  await page.evaluate('drawRuler()');
  expect((await page.locator('.responsive-ruler .horizontal .tablet').boundingBox())?.width).toBe(1024);

  await page.locator('#registerButton').click();
  // The selector matches steps whose inline style shows a pointer, so this is the second of the
  // linked steps, not of all steps.
  await page.locator('.registration-steps li[style*="pointer"]').nth(1).click();
  await page.getByRole('textbox', { name: /code/i }).waitFor();
});
