import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { Application } from '#app/App';
import {
  api,
  control,
  everySize,
  hold,
  newPage,
  origin,
  password,
  professional,
  sessionToken,
  signedInPage,
  sizes,
  waitForMainPage,
  waitForSignInForm,
} from '../support/journey.ts';
import { phones } from '../support/phoneShell.ts';

async function enterAddress(page: Page, address: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Email address' }).fill(address);
  await page.keyboard.press('Enter');
}

async function submitForm(page: Page, address = professional, switchesOff: RegExp[] = []): Promise<void> {
  await enterAddress(page, address);
  for (const name of switchesOff) await page.getByRole('switch', { name }).uncheck();
  await page.getByLabel('Password').fill(password);
  await page.getByRole('button', { name: 'Secure Login' }).click();
  await waitForMainPage(page);
}

const preferences = (page: Page) => page.evaluate(() => (window as unknown as { App: Application }).App.getPref());

async function signOut(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await waitForSignInForm(page);
}

it.each(everySize)('asks for the address, then for the password, on a %s', async (_, size) => {
  const page = await newPage(size);
  await page.goto('/acme/');
  await enterAddress(page, professional);
  await page.getByLabel('Password').fill('wrong');
  await page.keyboard.press('Enter');
  const notice = page.getByRole('alertdialog');
  await notice.getByText('incorrect').waitFor();
  expect(await notice.getByText(professional).isVisible()).toBe(true);
  await page.keyboard.press('Escape');
  await notice.waitFor({ state: 'detached' });

  // The password field has the focus again, and what is typed replaces the wrong one.
  await page.keyboard.type(password);
  await page.keyboard.press('Enter');
  await waitForMainPage(page);
  expect(await preferences(page)).toMatchObject({ firstName: 'Petra', emailAddress: professional });
});

it('leaves nothing of a wrong password on a phone, where a tap would continue it', async () => {
  const page = await newPage({ ...sizes.phone, userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/120.0 Mobile' });
  const signIn = async (typed: string) => {
    await page.getByLabel('Password').tap();
    await page.keyboard.type(typed);
    await page.getByRole('button', { name: 'Secure Login' }).tap();
  };
  await page.goto('/acme/');
  await enterAddress(page, professional);
  await signIn('wrong');
  await page.getByRole('button', { name: 'OK' }).tap();
  await page.getByRole('alertdialog').waitFor({ state: 'detached' });
  await signIn(password);
  await waitForMainPage(page);
});

it('keeps the second click of a double click on “Next” from the step that has appeared', async () => {
  const page = await newPage();
  await page.goto('/acme/');
  await page.getByRole('textbox', { name: 'Email address' }).fill(professional);
  await page.getByRole('button', { name: 'Next' }).click();
  const rememberMe = page.getByRole('switch', { name: 'Remember me' });
  await rememberMe.waitFor();
  // the pointer has not moved
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  expect(await rememberMe.isChecked()).toBe(true);
  await page.keyboard.type(password);
  await page.keyboard.press('Enter');
  await waitForMainPage(page);
});

it.each([
  ['begun on a desktop', sizes.desktop, 4],
  ['begun on a phone', phones.Android, 4],
  ['submitted', sizes.desktop, password.length + 1],
])('takes a password that is %s while the address is still looked up', async (_, size, early) => {
  const page = await newPage(size);
  await page.goto('/acme/');
  const answer = await hold(page, /discovery/);
  await enterAddress(page, professional);
  const keys = [...password, 'Enter'];
  for (const key of keys.slice(0, early)) await page.keyboard.press(key);
  expect(await page.getByRole('textbox', { name: 'Email address' }).inputValue()).toBe(professional);
  answer();
  for (const key of keys.slice(early)) await page.keyboard.press(key);
  await waitForMainPage(page);
});

it.each<[string, string, string, (page: Page) => Promise<unknown>]>([
  ['the page had filled in the address', `/acme/?email=${professional}`, '', waitForSignInForm],
  ['the portal of the address has opened', '/', professional, (page) => page.waitForURL('/acme/**')],
  [
    'a mistyped address has led to the registration',
    '/acme/',
    'petra@acme.invalid',
    (page) => page.getByLabel('First name').waitFor(),
  ],
  [
    'the address belongs to a Google account',
    '/acme/',
    'noor@lighthouse.example',
    async (page) => {
      await page.getByRole('button', { name: 'Other ways to log in' }).click();
      await page.getByRole('button', { name: 'Use my Email Address' }).click();
    },
  ],
  ['the connection has failed', '/acme/', professional, (page) => page.locator('.banner.icon-offline').waitFor()],
])('leaves nothing of a password in a field when %s while it was typed', async (_, start, address, goOn) => {
  await control('POST /settings', { public: { consumerMode: { enabled: true } } });
  const page = await newPage();
  if (address === professional && start === '/acme/') await page.route(/discovery/, (route) => route.abort());
  await page.goto(start);
  const answer = await hold(page, /discovery/);
  if (address) await enterAddress(page, address);
  else await waitForSignInForm(page);
  await page.keyboard.type('Quor');
  answer();
  await goOn(page);
  await page.keyboard.type('vel');
  const valuesOf = (fields: string) =>
    page.locator(fields).evaluateAll((found) => found.map((field) => (field as HTMLInputElement).value).join());
  expect(await valuesOf('input:not([type=password])')).not.toMatch(/Quor|vel/);
  expect(await valuesOf('[type=password]')).not.toContain('Quor');
});

it('takes what is corrected inside the address, and what is composed with an input method', async () => {
  const page = await newPage();
  await page.goto('/acme/');
  const field = page.getByRole('textbox', { name: 'Email address' });
  await field.pressSequentially('wamda@acme.example');
  await page.keyboard.press('Home');
  for (const key of ['ArrowRight', 'ArrowRight', 'Delete', 'n']) await page.keyboard.press(key);
  await page.keyboard.press('Home');
  const devtools = await page.context().newCDPSession(page);
  for (const text of ['g', 'gu', 'gue'])
    await devtools.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await page.keyboard.insertText('gue.');
  expect(await field.inputValue()).toBe('gue.wanda@acme.example');
});

it('stays on its own host after a sign-out at a URL whose path names another', async () => {
  const page = await newPage();
  await page.goto(`${origin()}//other.example/?t=x`);
  await waitForSignInForm(page);
  await Promise.all([
    page.waitForEvent('load'),
    page.evaluate(() => (window as unknown as { App: Application }).App.logout()),
  ]);
  await waitForSignInForm(page);
  expect(page.url()).toBe(`${origin()}//other.example/`);
});

it('stays signed in after a reload only with “Keep me logged in”, and without the address that the link filled in', async () => {
  const page = await newPage();
  await page.goto(`/acme/?e=${professional}`);
  await submitForm(page);
  expect(page.url()).not.toContain(professional);
  await page.waitForFunction(() => (window as unknown as { App: Application }).App.getPref().authKey);
  await page.reload();
  await waitForMainPage(page);

  await signOut(page);
  await submitForm(page, professional, [/Keep me/]);
  await page.reload();
  await waitForSignInForm(page);
});

it('asks for the password of whoever enters another address on the start page than that of the user who stayed logged in', async () => {
  const page = await signedInPage();
  await page.goto('/');
  await enterAddress(page, 'wanda@acme.example');
  await page.waitForURL('**/acme/**');
  await waitForSignInForm(page);
  await page.reload();
  await waitForSignInForm(page);
  expect(await page.getByRole('textbox', { name: 'Email address' }).inputValue()).toBe('wanda@acme.example');

  await page.goBack();
  await enterAddress(page, professional);
  await waitForMainPage(page);
  await page.goto('/acme/?e=wanda@acme.example');
  await waitForMainPage(page);
});

it('signs in at the identity provider of a single sign-on portal', async () => {
  const page = await newPage();
  await page.goto('/globex/');
  await page.getByRole('button', { name: 'ines@globex.example' }).click();
  await waitForMainPage(page);
  expect(await preferences(page)).toMatchObject({ firstName: 'Ines', ssouser: true });
  expect(page.url()).not.toContain('t=');
});

it.each<[string, string, (page: Page) => Promise<unknown>]>([
  ['the identity provider', 'globex', (page) => page.getByRole('button', { name: 'ines@globex.example' }).click()],
  [
    'a link with a session',
    'acme',
    async (page) => {
      const session = await sessionToken();
      const { token } = await api('POST /data', { data: JSON.stringify({ SessionToken: session }) }, session);
      await page.goto(`/acme/?Token=${token}`);
    },
  ],
])('keeps no key after a sign-in by %s where the portal forbids to stay logged in', async (_, portal, enter) => {
  const keepMeLoggedIn = { enabled: false };
  await control('POST /settings', { portal, public: { keepMeLoggedIn }, service: { keepMeLoggedIn } });
  const page = await newPage();
  await page.goto(`/${portal}/`);
  await enter(page);
  await waitForMainPage(page);
  expect((await preferences(page)).authKey).toBeFalsy();
  await page.reload();
  // the provider remembers its user
  if (portal === 'globex') await waitForMainPage(page);
  else await waitForSignInForm(page);
  expect((await preferences(page)).authKey).toBeFalsy();
});

it('offers the provider that was used last, and the other ways to sign in, which return to the same route', async () => {
  const page = await newPage();
  await page.goto('/acme/#f/a/');
  await enterAddress(page, 'noor@lighthouse.example');
  await page.getByRole('button', { name: 'Login with Google' }).waitFor();
  await page.getByRole('button', { name: 'Other ways to log in' }).click();
  await page.getByRole('button', { name: 'Use my Email Address' }).click();
  expect(await page.getByLabel('Password').isVisible()).toBe(true);
  await page.getByRole('button', { name: 'Other ways to log in' }).click();
  await page.getByRole('button', { name: 'Google' }).click();
  await page.getByRole('button', { name: 'noor@lighthouse.example' }).click();
  await waitForMainPage(page);
  expect(await preferences(page)).toMatchObject({ firstName: 'Noor', ssoType: 'google' });
  expect(new URL(page.url()).hash).toBe('#f/a/');
});

it('renews an expired session without rebuilding the page', async () => {
  const page = await newPage();
  await page.clock.install();
  await page.goto('/acme/');
  await submitForm(page);
  await page.waitForFunction(() => (window as unknown as { App: Application }).App.getPref().authKey);
  const { token } = await preferences(page);
  const main = await page.locator('.main-page').elementHandle();
  await control('DELETE /sessions');

  // The session is checked every ten minutes.
  await page.clock.fastForward('10:01');
  await page.waitForFunction((old) => (window as unknown as { App: Application }).App.getPref().token !== old, token);
  expect(await main?.evaluate((element) => element.isConnected)).toBe(true);
});

it('clears the user’s data and session on sign-out', async () => {
  const page = await newPage();
  await page.goto('/acme/');
  await submitForm(page, professional, [/Remember me/]);
  const before = await preferences(page);
  await signOut(page);
  expect(await page.getByRole('textbox', { name: 'Email address' }).inputValue()).toBe('');
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toMatch(/Petra|Offer/);
  const headers = { 'X-vp-session-token': `${before.token}` };
  expect((await fetch(`${origin()}/svc/acme/api/v1/user/settings`, { headers })).status).toBe(401);

  await submitForm(page, 'guest@acme.example');
  expect(await preferences(page)).toMatchObject({ firstName: 'Gustav', emailAddress: 'guest@acme.example' });
});
