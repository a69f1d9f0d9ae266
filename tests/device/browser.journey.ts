import { expect, it } from 'vitest';
import { addRecipient, openCompose, subject, typeInBody } from '../compose/steps.ts';
import {
  api,
  axeViolations,
  control,
  guest,
  newPage,
  password,
  professional,
  sessionToken,
  signedInPage,
} from '../support/journey.ts';
import { phones } from '../support/phoneShell.ts';

it('counts a sent message, and loads neither the phone’s code nor the banner', async () => {
  const token = await sessionToken();
  await api('PUT /user/extensions', { extensions: [{ name: 'sent-count-regular', value: '4' }] }, token);
  const page = await signedInPage();
  await openCompose(page);
  await addRecipient(page, guest);
  await subject(page).fill('Clocks');
  await typeInBody(page, 'All of them tick');
  await page.getByRole('button', { name: /^Send/ }).first().click();

  const count = async () => {
    const { extensions } = await api('GET /user/extensions', undefined, token);
    return Number(extensions.find(({ name }: { name: string }) => name === 'sent-count-regular').value);
  };
  await expect.poll(count).toBe(5);
  const loaded = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name));
  expect(loaded.filter((name) => /startPhone|SmartBanner/.test(name))).toEqual([]);
});

it('offers the app in a frame on a phone, until the banner is closed', async () => {
  const brand = { code: 'q', title: 'Quorvel', author: 'Quorvel Ltd', icon: 'q.svg', androidId: 'example.quorvel' };
  await control('POST /deployment', { STORE_APPS: [brand] });
  const page = await newPage(phones.Android);
  const body = `<!doctype html><html lang="en"><title>Host</title><body style="margin: 0">
    <iframe name="app" title="Messages" src="/acme/" style="display: block; border: 0; width: 100%; height: 100vh"></iframe>`;
  await page.route('**/host.html', (route) => route.fulfill({ contentType: 'text/html', body }));
  await page.route('**/images/brands/q.svg', (route) => route.fulfill({ path: 'public/images/quorvel-icon.svg' }));
  await page.goto('/host.html');
  const app = page.frameLocator('iframe');
  await app.getByRole('textbox', { name: 'Email address' }).fill(professional);
  await page.keyboard.press('Enter');
  await app.locator('input[type=password]:visible').fill(password);
  await page.keyboard.press('Enter');

  const banner = app.locator('.smartbanner');
  expect(await banner.getByRole('link', { name: 'VIEW' }).getAttribute('href')).toBe(
    'https://play.google.com/store/apps/details?id=example.quorvel',
  );
  const [above, below] = [(await banner.boundingBox())!, (await app.locator('.main-page').boundingBox())!];
  expect(below.y).toBeCloseTo(above.y + above.height);
  expect(below.y + below.height).toBeCloseTo(page.viewportSize()!.height);
  expect(await axeViolations(page.frame('app')!)).toEqual([]);

  await banner.getByRole('button', { name: 'Close' }).click();
  expect(await banner.isVisible()).toBe(false);
  await page.reload();
  await app.locator('meta[name=google-play-app]').waitFor({ state: 'attached' });
  expect(await banner.count()).toBe(0);
});
