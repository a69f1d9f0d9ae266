// Steps that many journeys and measurements take. Steps of a single feature belong beside its journeys.
import type { Locator, Page } from 'playwright-core';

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
export async function submitSignIn(page: Page, emailAddress: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Email address' }).fill(emailAddress);
  await page.keyboard.press('Enter');
  await page.locator('input[type=password]:visible').first().fill(password);
  await page.keyboard.press('Enter');
  await waitForMainPage(page);
}

export const waitForMainPage = (page: Page): Promise<void> => page.locator('.main-page').waitFor();

export const waitForSignInForm = (page: Page): Promise<void> => page.getByRole('button', { name: 'Next' }).waitFor();

export async function signOut(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Menu', exact: true }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await waitForSignInForm(page);
}

export const moduleLink = (page: Page, name: string): Locator =>
  page.locator('.SmartDashboardView').getByRole('link', { name });

/** The rows of the current list that contain `text`; all rows without it. */
export const row = (page: Page, text?: string): Locator => page.locator('#moduleListRegion .tile', { hasText: text });

/** Ticks a row's checkbox, which appears only under the pointer. */
export async function tickRow(page: Page, text: string): Promise<void> {
  await row(page, text).hover();
  await row(page, text).getByRole('checkbox').check();
}

export async function openFolder(page: Page, name: string): Promise<void> {
  await page.locator('#folder-list-container').getByRole('button').first().click();
  await page.getByRole('link', { name }).click();
}
