import type { Page } from 'playwright-core';
import { expect, it, onTestFinished, vi } from 'vitest';
import { control, newPage, origin, professional, row, signIn, waitForSignInForm } from '../support/journey.ts';

const [purple, navy] = ['rgb(120, 20, 140)', 'rgb(0, 32, 79)'];

const styleOf = (page: Page, selector: string, property: string) =>
  page
    .locator(selector)
    .first()
    .evaluate((element, name) => getComputedStyle(element).getPropertyValue(name), property);

const pageColour = (page: Page) => expect.poll(() => styleOf(page, 'body', 'background-color'));

async function visit(address = '/acme/') {
  const page = await newPage();
  const requested: string[] = [];
  page.on('request', (request) => requested.push(request.url()));
  await page.goto(address);
  await waitForSignInForm(page);
  return { page, requested };
}

it('applies the public theme before the sign-in, and the signed-in one after it', async () => {
  await control('POST /settings', {
    public: { theme: { 'v6-DefaultBackgroundColor': purple, 'v6-DefaultFontPath': '/brand/fonts' } },
    service: { theme: { 'v6-DefaultBackgroundColor': navy } },
  });
  const { page, requested } = await visit();
  await pageColour(page).toBe(purple);
  await expect
    .poll(() => requested)
    .toEqual(expect.arrayContaining(['font', 'font_bold'].map((name) => `${origin()}/brand/fonts/${name}.woff2`)));

  await signIn(page);
  await pageColour(page).toBe(navy);
  expect(await page.locator('#custom-theme-css').count()).toBe(1);
  expect(await styleOf(page, 'body', 'font-family')).not.toContain('theme_font');

  // The theme gives no text colours, so each area picks one that can be read. The message stays dark on white.
  await row(page).first().getByRole('link').click();
  await page.locator('.msg-body').waitFor();
  expect(await styleOf(page, '.tile.mail:not(.active) .date', 'color')).toBe('rgb(255, 255, 255)');
  for (const selector of ['.tile.active .subject', '.msg-header .from', '.msg-body'])
    expect(await styleOf(page, selector, 'color'), selector).toBe('rgb(23, 33, 30)');
});

it.each([
  ['has no "v6-" key', { DefaultBackgroundColor: purple }, '/acme/', []],
  ['is for consumer portals', { 'v6-DefaultBackgroundColor': purple, ConsumerMode: 'true' }, '/acme/', []],
  ['is switched off in the address', { 'v6-DefaultBackgroundColor': purple }, '/acme/?x=DisableTheme', []],
  ['belongs to an ignored portal', { 'v6-DefaultBackgroundColor': purple }, '/acme/', ['acme']],
])('loads nothing for a theme that %s', async (_, theme, address, ignored) => {
  await control('POST /settings', { public: { theme } });
  await control('POST /deployment', { THEME_IGNORED_PORTALS: ignored });
  const { page, requested } = await visit(address);
  await page.waitForLoadState('networkidle');
  expect(requested.filter((url) => url.includes('buildTheme'))).toEqual([]);
  expect(await page.locator('#custom-theme-css, body.themed').count()).toBe(0);
});

it('shows the page without its theme if the code for it does not load', async () => {
  await control('POST /settings', { public: { theme: { 'v6-DefaultBackgroundColor': purple } } });
  const page = await newPage();
  await page.route('**/buildTheme-*', () => {});
  const request = page.waitForRequest('**/buildTheme-*');
  await page.goto('/acme/', { waitUntil: 'commit' });
  await request;
  await waitForSignInForm(page);
  await expect.poll(() => styleOf(page, '#secmsg', 'opacity')).toBe('1');
});

it('serves a built-in theme by name, whose hidden modules leave room in the bar', async () => {
  vi.stubEnv('THEME', 'CustomerTheme');
  onTestFinished(() => void vi.unstubAllEnvs());
  const page = await newPage({ viewport: { width: 1100, height: 900 } });
  await page.route('https://fonts.quorvel.example/**', (route) => route.abort());
  await signIn(page, professional);
  await expect.poll(() => styleOf(page, '.title-banner', 'background-color')).toBe(navy);
  await expect
    .poll(() =>
      page.locator('.main-dashboard a:visible').evaluateAll((links) => links.map((link) => link.getAttribute('rel'))),
    )
    .toEqual(['m', 'f', 'd', 's']);
});
