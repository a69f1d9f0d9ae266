import { expect, it } from 'vitest';
import {
  api,
  axeViolations,
  control,
  everySize,
  professional,
  row,
  sessionToken,
  signedInPage,
  waitForMainPage,
  waitForSignInForm,
} from '../support/journey.ts';
import { button, dismiss, gate, openSettings, save, savedChanges, switchToLargeGerman } from './steps.ts';

it('saves only the changed name and language, and switches the texts at once and for good', async () => {
  const page = await signedInPage();
  await openSettings(page, 'profile');
  await button(page, 'Save settings').click();
  await page.getByLabel('Language').selectOption('de');
  await page.getByLabel('First name').fill('');
  await page.keyboard.type('<Pia>');
  await page.keyboard.press('Enter');
  await dismiss(page, 'Die Einstellungen wurden aktualisiert.');
  expect(await savedChanges()).toEqual([{ firstName: 'Pia', language: 'de' }]);
  await page.locator('#toggleUserProfileButton').click();
  await page.getByRole('button', { name: 'Pia Probe' }).waitFor();
  await page.keyboard.press('Escape');
  await row(page, 'Passwort ändern').click();
  await page.getByRole('heading', { name: 'Guten Tag, Pia' }).waitFor();
  await page.locator('.Glowhall > header', { hasText: /(tag|woch) >/ }).waitFor();
  await row(page, 'Name und Sprache').click();

  await page.reload();
  await expect.poll(() => page.getByLabel('Vorname').inputValue()).toBe('Pia');
});

it('keeps typed and saved values when older settings arrive late', async () => {
  const page = await signedInPage();
  await openSettings(page, 'profile');
  const [fetched, released] = [gate(), gate()];
  await page.route('**/user/settings*', async (route) => {
    if (route.request().method() !== 'GET') return route.continue();
    const json = { ...(await (await route.fetch()).json()), language: 'fr' };
    fetched.resolve();
    await released.promise;
    await route.fulfill({ json });
  });
  await page.evaluate(`App.vent.pub('api:get:user:settings')`);
  await fetched.promise;
  await page.getByLabel('First name').fill('Pia');
  await save(page);
  await page.getByLabel('Last name').fill('Typed');
  released.resolve();
  // the language was changed on another page, so this one takes its texts too
  await expect.poll(() => page.getByLabel('Langue').inputValue()).toBe('fr');
  expect(await page.locator('#firstName').inputValue()).toBe('Pia');
  expect(await page.locator('#lastName').inputValue()).toBe('Typed');
});

it('shows each of two tabs what the other saves, and keeps what is typed there', async () => {
  const page = await signedInPage();
  await openSettings(page, 'profile');
  const other = await page.context().newPage();
  await other.goto(page.url());
  await other.getByLabel('Last name').fill('Prima');
  await page.getByLabel('Language').selectOption('de');
  await save(page, 'Die Einstellungen wurden aktualisiert.');
  await other.getByLabel('Nachname').press('Enter');
  await dismiss(other, 'Die Einstellungen wurden aktualisiert.');
  expect(await savedChanges()).toEqual([{ language: 'de' }, { lastName: 'Prima' }]);
  await expect.poll(() => page.getByLabel('Nachname').inputValue()).toBe('Prima');
});

it('leaves a message that is typed on another tab as it is when the language changes', async () => {
  const page = await signedInPage();
  await openSettings(page, 'profile');
  const other = await page.context().newPage();
  await other.goto('/acme/#m/am/c');
  await other.locator('#editor').click();
  await other.keyboard.type('Yours, Pera');
  for (const key of ['ArrowLeft', 'ArrowLeft']) await other.keyboard.press(key);
  await page.getByLabel('Language').selectOption('de');
  await save(page, 'Die Einstellungen wurden aktualisiert.');
  await other.getByRole('heading', { name: 'Neue sichere Nachricht' }).waitFor();
  await other.keyboard.type('t');
  expect(await other.locator('#editor').innerText()).toBe('Yours, Petra');
});

it('erases and overwrites nothing while the portal’s settings are unknown', async () => {
  const stored = { outOfOfficeEnabled: true, outOfOfficeMessage: 'Away' };
  await api('PUT /user/settings', stored, await sessionToken());
  await control('POST /rules', { path: '/svc/acme/api/v1/service/settings', status: 502, times: 99 });
  const page = await signedInPage();
  await openSettings(page, 'replies');
  await openSettings(page, 'notifications');
  await save(page, 'Please try again in a few minutes.');
  expect(await savedChanges()).toEqual([stored]);
});

it('explains a language that cannot be chosen', async () => {
  await control('POST /settings', { service: { localization: { enabled: false } } });
  const page = await signedInPage();
  await openSettings(page, 'profile');
  await page.getByLabel('Language').press('ArrowDown');
  await dismiss(page, 'Multilingual support disabled');
  expect(await page.getByLabel('Language').inputValue()).toBe('en');
});

it('saves a reply, a signature and the options without an entry, each by itself', async () => {
  const page = await signedInPage();
  await openSettings(page, 'replies');
  await page.getByLabel('Enable Out of Office reply').check();
  await page.getByLabel('Out of Office message').fill('Ask Jan <jan@acme.example>');
  await save(page);
  expect(await page.getByLabel('Out of Office message').inputValue()).toBe('Ask Jan <jan@acme.example>');

  await openSettings(page, 'tools');
  await page.getByLabel('Auto-retrieve').click();
  await save(page);
  await openSettings(page, 'email');
  for (const one of await page.getByRole('switch', { name: 'Gmail' }).all()) await one.check();
  await save(page, 'Options updated');
  expect(await page.evaluate('App.getPref()')).toMatchObject({
    'inline-setting-gmail': true,
    'inline-setting-office': false,
  });

  const other = await page.context().newPage();
  await other.goto('/acme/#m/am/');
  await row(other).first().waitFor();
  await openSettings(page, 'signature');
  await page.getByRole('textbox', { name: 'Signature options' }).click();
  await page.keyboard.press('Control+b');
  await page.keyboard.type('Yours, Petra');
  await save(page);
  expect(await savedChanges()).toEqual([
    { outOfOfficeEnabled: true, outOfOfficeMessage: 'Ask Jan &lt;jan@acme.example&gt;' },
    { autoRetrieveMessage: expect.any(Boolean) },
    { signatureHtml: expect.stringMatching(/^<p><b>Yours, Petra<\/b>/) },
  ]);
  for (const tab of [page, other]) {
    await tab.evaluate(() => location.assign('#m/am/c'));
    await tab.locator('.sub-module-signature').waitFor({ state: 'detached' });
    await tab.locator('#editor b', { hasText: 'Yours, Petra' }).waitFor();
  }
});

it('clears and refuses the reply and the signature where the portal has neither', async () => {
  const stored = { outOfOfficeEnabled: true, includeSignatureOnReplyForward: true, signatureHtml: '<p>P.</p>' };
  await api('PUT /user/settings', stored, await sessionToken());
  await control('POST /settings', { service: { basicEncryption: { enabled: true } } });
  const page = await signedInPage();
  for (const id of ['replies', 'signature']) {
    await openSettings(page, id);
    await save(page, 'Feature Unavailable');
  }
  await expect
    .poll(savedChanges)
    .toEqual([
      stored,
      { outOfOfficeEnabled: false, outOfOfficeMessage: '' },
      { includeSignatureOnReplyForward: false, signatureHtml: '' },
    ]);
});

it('keeps the text size from the expanded profile for the sign-in page', async () => {
  const page = await signedInPage();
  const rootSize = () => page.evaluate(() => getComputedStyle(document.documentElement).fontSize);
  await page.locator('#toggleUserProfileButton').click();
  await page.getByRole('button', { name: 'Petra Probe', expanded: false }).press('Enter');
  await button(page, 'A 18 px').click();
  await page.getByRole('button', { name: '18 px', pressed: true }).waitFor();
  expect([await rootSize(), await axeViolations(page)]).toEqual(['18px', []]);
  await page.getByRole('link', { name: 'Account settings' }).click();
  await page.getByLabel('First name').waitFor();

  await page.reload();
  await waitForMainPage(page);
  await page.locator('#toggleUserProfileButton').click();
  await button(page, 'Logout').click();
  await waitForSignInForm(page);
  await page.reload();
  await waitForSignInForm(page);
  expect(await rootSize()).toBe('18px');
});

it.each(everySize)('fits every page, in German at 20 px, on a %s', async (_, size) => {
  const page = await signedInPage(professional, size);
  await switchToLargeGerman(page);
  for (const id of ['profile', 'notifications', 'aliases', 'replies', 'signature', 'help', 'password']) {
    await openSettings(page, id, id === 'password' ? 'vd' : 'v');
    const overflow = await page.locator('.SettingsView').evaluate((view) => view.scrollWidth - view.clientWidth);
    expect([id, overflow, await axeViolations(page)]).toEqual([id, 0, []]);
  }
});

it('returns to the list from an unknown page', async () => {
  const page = await signedInPage();
  await page.evaluate(() => location.assign('#s/_/v/constructor'));
  await page.waitForURL(/#s\/_\/$/);
});
