/*
 * Follows links that the portal mails, for a new password, a registration and an alias, and signs
 * in to the console. Where no form triggers the mail, `ask` calls the API directly; `mailedLink`
 * then gives the address to open for a recipient. The tests share one server, whose state is reset
 * before each of them.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, inject, it } from 'vitest';
import { control, mailedLink, newPage, sizes, useBrowser } from './browser';

useBrowser();
beforeEach(() => control('reset'));

const password = 'Quorvel-1';
/**
 * This and `isAsked` check by waiting: they reject on a timeout if the element does not appear, so
 * awaiting them is the assertion.
 */
const isIn = (page: Page) => page.locator('.main-page').waitFor();
const isAsked = (page: Page) => page.getByRole('button', { name: 'Next' }).waitFor();

/** Asks the portal for something that it mails. */
async function ask(path: string, record: object, token = ''): Promise<{ sessionToken: string }> {
  // The token stays empty for calls made without a session.
  const headers = { 'Content-Type': 'application/json', 'X-vp-session-token': token };
  const body = JSON.stringify(record);
  // The status is not looked at and the body is parsed as JSON, so `sessionToken` is there only if
  // the reply to the call contains one, as that to `/login` does.
  return (await fetch(`${inject('origin')}/svc/acme/api/v1${path}`, { method: 'POST', headers, body })).json();
}

it.each(Object.entries(sizes))('gives a new password to whoever forgot the old one, on a %s', async (_, size) => {
  const emailAddress = 'tamsin@lighthouse.example';
  const { page } = await newPage(size);
  await page.goto('/acme/');
  const address = page.getByRole('textbox', { name: 'Email address' });
  await address.fill(emailAddress);
  await page.keyboard.press('Enter');
  await page.getByText('Forgot your password?').click();
  await page.getByRole('button', { name: 'Email me instructions' }).click();
  await page.getByText('Instructions on how to reset').waitFor();

  await page.goto(await mailedLink(emailAddress));
  await page.getByLabel('New password').fill('Harbour-7');
  await page.getByLabel('Confirm password').fill('Harbour-7');
  await page.keyboard.press('Enter');
  await page.getByText('Password reset successful').waitFor();
  // Escape leaves the notice, after which the same `address` locator finds the field of the
  // sign-in form again.
  await page.keyboard.press('Escape');
  await address.fill(emailAddress);
  await page.keyboard.press('Enter');
  // `exact` keeps labels such as "New password" and "Confirm password" from matching.
  await page.getByLabel('Password', { exact: true }).fill('Harbour-7');
  await page.keyboard.press('Enter');
  await isIn(page);
});

it('signs in whoever confirms a registration, and asks for no code after a reload', async () => {
  const emailAddress = 'pending@harbour.example';
  await ask('/public/users/registration/resendconfirmation', { emailAddress });
  const { page } = await newPage();
  await page.goto(await mailedLink(emailAddress));
  await page.getByRole('button', { name: 'Complete registration' }).click();
  await page.getByText('Activation successful').waitFor();
  await page.keyboard.press('Escape');
  await isIn(page);
  // A reload drops whatever the page held in memory, so the second `isIn` shows that the session
  // outlives it.
  await page.reload();
  await isIn(page);
});

it('joins a second address to an account by the password of its own', async () => {
  // An alias is added on behalf of a signed-in user, so the token of this login goes into the next
  // call.
  const { sessionToken } = await ask('/login', { username: 'professional@acme.example', password, cookieless: true });
  const emailAlias = 'bruno@birnbaum.example';
  await ask('/user/aliases', { emailAlias }, sessionToken);
  const { page } = await newPage();
  // The mail is looked up under the alias, not under the address that asked for it.
  await page.goto(await mailedLink(emailAlias));
  await page.getByLabel('Your Alias account Password').fill(password);
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Log in to Master account' }).click();
  await isAsked(page);
  // This looks at the whole address, query and hash included.
  expect(page.url()).not.toContain('ic=');
});

it('signs partners in to the console of a portal, and knows them at the next visit', async () => {
  const { page } = await newPage();
  await page.goto('/acme/#admin');
  await page.getByLabel('Username').fill('admin@acme.example');
  await page.keyboard.press('Enter');
  // The keys go to whatever has the focus, so this relies on the page moving it to the password
  // field after Enter.
  await page.keyboard.type(password);
  await page.keyboard.press('Enter');
  await isIn(page);
  await page.reload();
  await isIn(page);
  // The class is read after the reload, so it shows that the visitor is back in the console and
  // not just signed in.
  expect(await page.evaluate(() => document.body.className)).toContain('is-acx');
});
