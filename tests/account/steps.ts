import type { Page } from 'playwright-core';
import { control } from '../support/journey.ts';

export async function openSettings(page: Page, id: string, action = 'v'): Promise<void> {
  await page.evaluate((hash) => location.assign(hash), `#s/_/${action}/${id}`);
  await page.locator(`.sub-module-${id}`).waitFor();
}

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Waits for an alert with this text, and closes it. */
export async function dismiss(page: Page, text: string): Promise<void> {
  const alert = page.getByRole('alertdialog').filter({ hasText: text });
  await alert.waitFor();
  await page.keyboard.press('Escape');
  await alert.waitFor({ state: 'hidden' });
}

export async function save(page: Page, expected = 'Settings updated successfully.'): Promise<void> {
  await button(page, 'Save settings').click();
  await dismiss(page, expected);
}

/** The bodies of the requests so far to a path that ends like this. */
export async function sentBodies(method: string, ending: string): Promise<Array<Record<string, unknown>>> {
  const requests: Array<{ method: string; path: string; body: never }> = await control('GET /requests');
  return requests.filter((one) => one.method === method && one.path.endsWith(ending)).map(({ body }) => body);
}

export const savedChanges = () => sentBodies('PUT', '/user/settings');

export const refuse = (method: string, path: string, errorCode: string, message = 'Not <b>now</b>.') =>
  control('POST /rules', { method, path: `/svc/acme/api/v1${path}`, errorCode, message });

/** The longest texts at the largest size. Ends on the profile page. */
export async function switchToLargeGerman(page: Page): Promise<void> {
  await page.evaluate(`App.setPref({ fontSize: '20px' })`);
  await openSettings(page, 'profile');
  await page.getByLabel('Language').selectOption('de');
  await save(page, 'Die Einstellungen wurden aktualisiert.');
  await page.reload();
  await page.getByLabel('Vorname').waitFor();
}

/** A promise that the test resolves. */
export function gate() {
  let resolve = () => {};
  const promise = new Promise<void>((done) => {
    resolve = done;
  });
  return { promise, resolve };
}
