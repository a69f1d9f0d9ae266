import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { axeViolations, control, everySize, professional, row, signedInPage, sizes } from '../support/journey.ts';
import { button, dismiss, gate, refuse, switchToLargeGerman } from './steps.ts';

const userAgent = (system: string) => `Mozilla/5.0 (${system}) AppleWebKit/537.36 Chrome/120.0 Safari/537.36`;
const devices = {
  Windows: { userAgent: userAgent('Windows NT 10.0; Win64; x64') },
  Mac: { userAgent: userAgent('Macintosh; Intel Mac OS X 10_15_7') },
  Linux: { userAgent: userAgent('X11; Linux x86_64') },
  iPhone: { ...sizes.phone, userAgent: userAgent('iPhone; CPU iPhone OS 17_0 like Mac OS X') },
};

async function openApps(device: Parameters<typeof signedInPage>[1]): Promise<Page> {
  const page = await signedInPage(professional, device);
  await page.evaluate(() => location.assign('#a/a'));
  await page.locator('.AppsListFooterView').waitFor();
  return page;
}

/** The distinguishing word of each app's name. */
const shortNames = async (page: Page, selector: string) =>
  (await page.locator(selector).allTextContents()).map((name) => name.replace(/Microsoft |Google /, '').split(' ')[0]);
const listed = (page: Page) => shortNames(page, '.AppsListItemView .subject');
const inChooser = (page: Page) => shortNames(page, '.AppsHelpMeChoose h3');

it.each([
  ['Windows', 7, ['Office', 'Chrome', 'Edge', 'Windows'], ['Office', 'Chrome', 'Edge']],
  ['Mac', 7, ['Chrome', 'Mac'], ['Mac', 'Chrome']],
  ['Linux', 7, ['Chrome'], []],
  ['iPhone', 2, ['iOS'], ['Android', 'iOS']],
] as const)('offers the apps for %s', async (device, count, installable, chosen) => {
  const page = await openApps(devices[device]);
  await expect.poll(() => row(page).count()).toBe(count);
  expect(await shortNames(page, '.AppsListItemView:has(.btn) .subject')).toEqual(installable);
  await button(page, 'Help me choose ...').click();
  await page.getByRole('heading', { name: 'Apps & Extensions' }).waitFor();
  expect(await inChooser(page)).toEqual(chosen);
});

it('filters the list by folder', async () => {
  const page = await openApps(devices.Linux);
  const folders = {
    Windows: ['Office', 'Chrome', 'Edge', 'Windows'],
    Mac: ['Chrome', 'Mac'],
    Mobile: ['Android', 'iOS'],
    Linux: ['Chrome'],
  };
  for (const [folder, apps] of Object.entries(folders)) {
    await page.locator('#folder-list-container').getByRole('button').first().click();
    await page.getByRole('link', { name: folder, exact: true }).click();
    await expect.poll(() => listed(page)).toEqual(apps);
  }
});

it('leaves out apps that are off or have an unsafe address', async () => {
  const unsafe = { enabled: true, downloadLink: 'javascript:alert(1)' };
  const universalAccess = {
    outlookToolbar: unsafe,
    chromeExtension: { enabled: false },
    edgeExtension: { enabled: false },
    android: unsafe,
    blackBerry: { enabled: true, downloadLink: 'https://store.example/bb' },
  };
  await control('POST /settings', { service: { universalAccess, menu: { help: { link: 'javascript:alert(1)' } } } });
  const page = await openApps(devices.Windows);
  expect(await listed(page)).toEqual(['Edge', 'Mac', 'iOS', 'Windows']);
  await button(page, 'Mobile').press('Enter');
  expect(await page.locator('.platforms button').allInnerTexts()).toEqual(['Mac', 'Mobile']);
  expect(await inChooser(page)).toEqual(['iOS', 'BlackBerry']);
  expect(await page.getByRole('link', { name: 'BlackBerry' }).getAttribute('href')).toBe('https://store.example/bb');

  await page.evaluate(() => location.assign('#a/a/v/anything'));
  expect(await page.locator('.download-outlook').isDisabled()).toBe(true);
  expect(await page.locator('a[href^=javascript]').count()).toBe(0);
});

it('withdraws an app when fresh settings replace the stored ones', async () => {
  const page = await openApps(devices.Windows);
  await control('POST /settings', { service: { universalAccess: { outlookToolbar: { enabled: false } } } });
  const released = gate();
  await page.route('**/v1/service/settings*', (route) => released.promise.then(() => route.continue()));
  await page.reload();
  const addIn = page.locator('.AppsListView, .footer-apps').getByText('Microsoft Office Add-in');
  await expect.poll(() => addIn.count()).toBe(2);
  released.resolve();
  await expect.poll(() => addIn.count()).toBe(0);
  expect(await listed(page)).toContain('Chrome');
});

it('leads from the chooser to the add-in, and sends its activation message', async () => {
  const page = await openApps(devices.Windows);
  await page.locator('.footer-apps').getByRole('link', { name: 'Microsoft Office Add-in' }).waitFor();
  await page.getByRole('link', { name: 'Install now: Microsoft Office Add-in' }).press('Enter');
  expect(await page.getByRole('link', { name: 'Download' }).getAttribute('href')).toMatch(/\/apps\/mail-add-in$/);
  expect(await page.locator('.online-help-link').innerText()).toMatch(/\/help$/);

  const activate = page.getByRole('button', { name: /^Activate with Acme/ });
  await refuse('POST', '/user/activationmessage', '500');
  await activate.press('Enter');
  await dismiss(page, 'Not <b>now</b>.');
  await activate.press('Enter');
  await dismiss(page, `successfully sent to ${professional}`);
  expect(await control(`GET /mails?to=${professional}`)).toMatchObject([
    { subject: expect.stringMatching(/^Activate/) },
  ]);
});

it.each(everySize)('fits the list and both pages, in German at 20 px, on a %s', async (_, size) => {
  const page = await signedInPage(professional, { ...size, ...devices.Windows });
  await switchToLargeGerman(page);
  const screens = { '#a/a': '.AppsListView', '#a/a/v/help': '.AppsHelpMeChoose', '#a/a/v/outlook': '.sub-page' };
  for (const [address, selector] of Object.entries(screens)) {
    await page.evaluate((hash) => location.assign(hash), address);
    await page.locator(selector).waitFor();
    const overflow = await page.locator(selector).evaluate((view) => view.scrollWidth - view.clientWidth);
    expect([address, overflow, await axeViolations(page)]).toEqual([address, 0, []]);
  }
});
