// Steps that many journeys and measurements take. Steps of a single feature belong beside its journeys.
import type { Frame, Locator, Page } from 'playwright-core';

/** How a service may write an empty list: `it.each(emptyLists)('… %s', async (_, settings) => …)` passes them to `control`. */
export const emptyLists = [
  ['as such', {}],
  ['as null', { empty: 'null' }],
] as const;

export const professional = 'professional@acme.example';
export const guest = 'guest@acme.example';
export const admin = 'admin@acme.example';
/** The password of every sample account. */
export const password = 'Quorvel-1';

/** Opens `address`, signs in through the form and waits for the main page. */
export async function signIn(page: Page, emailAddress = professional, address = '/acme/'): Promise<void> {
  await page.goto(address);
  await submitSignIn(page, emailAddress);
}

/** Signs in through the form that the page shows, and waits for the main page. */
export async function submitSignIn(page: Page | Frame, emailAddress: string): Promise<void> {
  const address = page.getByRole('textbox', { name: 'Email address' });
  await address.fill(emailAddress);
  await address.press('Enter');
  const secret = page.locator('input[type=password]:visible').first();
  await secret.fill(password);
  await secret.press('Enter');
  await waitForMainPage(page);
}

/** Signs in as somebody who wants to leave nothing at this browser. */
export async function signInOnce(page: Page, emailAddress: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Email address' }).fill(emailAddress);
  await page.keyboard.press('Enter');
  for (const name of [/Keep me/, /Remember me/]) await page.getByRole('switch', { name }).uncheck();
  await page.getByLabel('Password').fill(password);
  await page.getByRole('button', { name: 'Secure Login' }).click();
}

export const waitForMainPage = (page: Page | Frame): Promise<void> => page.locator('.main-page').waitFor();

export const waitForSignInForm = (page: Page | Frame): Promise<void> =>
  page.getByRole('button', { name: 'Next' }).waitFor();

export async function signOut(page: Page | Frame): Promise<void> {
  await page.getByRole('button', { name: 'Menu', exact: true }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await waitForSignInForm(page);
}

export const moduleLink = (page: Page, name: string): Locator =>
  page.locator('.SmartDashboardView').getByRole('link', { name });

/** The rows of the current list that contain `text`; all rows without it. */
export const row = (page: Page | Frame, text?: string): Locator =>
  page.locator('#moduleListRegion .tile', { hasText: text });

/** Ticks a row's checkbox, which appears only under the pointer. */
export async function tickRow(page: Page, text: string): Promise<void> {
  await row(page, text).hover();
  await row(page, text).getByRole('checkbox').check();
}

export async function openFolder(page: Page, name: string): Promise<void> {
  await page.locator('#folder-list-container').getByRole('button').first().click();
  await page.getByRole('link', { name }).click();
}

/** Holds back the page's requests to an address, or only those with this method, until the returned function is called. */
export async function hold(page: Page, address: string | RegExp, method?: string): Promise<() => void> {
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route(address, async (route) => {
    if (!method || route.request().method() === method) await released;
    await route.fallback();
  });
  return release;
}

/** Makes a host page present itself as the mail add-in. */
export const addInScript = `getPreference = () => ({ sourcePenCode: 'acme', mode: 'o365' })`;

/** Opens `address` in the frame of a host page, which runs `script`. */
export async function openInFrame(page: Page, address: string, { width = 1200, script = '' } = {}): Promise<Frame> {
  const body = `<script>${script}</script><iframe name="app" src="${address}" width="${width}" height="800"></iframe>`;
  await page.route('**/host.html', (route) => route.fulfill({ contentType: 'text/html', body }));
  await page.goto('/host.html');
  return page.frame('app')!;
}

/** Parts two taps on the same place. Otherwise they are a double tap, which never reaches what the first one has opened. */
export const partTaps = (page: Page): Promise<void> => page.waitForTimeout(500);
