// Steps that the journeys of compose share.
import { randomBytes } from 'node:crypto';
import type { Frame, Locator, Page } from 'playwright-core';
import { makePng } from '../../portal/bytes/png.ts';

export const screen = (page: Page | Frame): Locator => page.locator('.DOZ-Compose');
export const field = (page: Page, name: 'To' | 'Cc' | 'Bcc'): Locator =>
  page.getByRole('combobox', { name, exact: true });
export const subject = (page: Page): Locator => page.getByRole('textbox', { name: 'Subject' });
export const body = (page: Page | Frame): Locator => screen(page).locator('#editor');
export const notice = (page: Page | Frame): Locator => page.getByRole('alertdialog');

/** The addresses in a field, in order. */
export const recipients = (page: Page, name: 'to' | 'cc' | 'bcc' = 'to'): Promise<Array<string | null>> =>
  page.locator(`.acBubble[c="${name}"]`).evaluateAll((bubbles) => bubbles.map((one) => one.getAttribute('data')));

/** Follows a route inside the page, as a link does. */
export async function goTo(page: Page, route: string): Promise<void> {
  await page.evaluate(`location.hash = ${JSON.stringify(route)}`);
}

/** Opens a compose route and waits until the screen takes input. */
export async function openCompose(page: Page, route = 'm/am/c/'): Promise<void> {
  await goTo(page, route);
  await subject(page).waitFor();
}

export async function addRecipient(page: Page, address: string, name: 'To' | 'Cc' | 'Bcc' = 'To'): Promise<void> {
  await field(page, name).fill(address);
  await page.keyboard.press('Enter');
}

export async function typeInBody(page: Page | Frame, text: string): Promise<void> {
  await body(page).click();
  await body(page).pressSequentially(text);
}

export const sendButton = (page: Page | Frame): Locator => page.getByRole('button', { name: 'Send Secure' });

export const press = (page: Page | Frame, name: string): Promise<void> =>
  page.getByRole('button', { name, exact: true }).click();

/** Waits until the compose has closed, as it does after a send, and its route has been left. */
export async function waitUntilClosed(page: Page | Frame): Promise<void> {
  await screen(page).waitFor({ state: 'detached' });
  await page.waitForURL(({ hash }) => !/^#\w+\/[\w-]*\/(c|r|ra|f)\//.test(hash));
}

/** As a phone does with a page that is put away. */
export const hidePage = (page: Page): Promise<void> =>
  page.evaluate(() => {
    Object.defineProperty(document, 'hidden', { value: true, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  });

export const showPage = (page: Page): Promise<void> =>
  page.evaluate(() => {
    Object.defineProperty(document, 'hidden', { value: false, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  });

/** Whether the browser keeps work of the user, beyond the end of the page. */
export const keepsWork = (page: Page): Promise<boolean> =>
  page.evaluate(() => Object.keys(localStorage).some((key) => key.includes('kept:')));

/** The address of a picture, 30 pixels wide, that is too long for the browser's storage. Readers stop at its end, whatever follows. */
export function largePicture(): string {
  const bytes = Buffer.concat([makePng(30, 20, () => [0, 0, 99]), randomBytes(3_000_000)]);
  return `data:image/png;base64,${bytes.toString('base64')}`;
}

/** Whether the browser would ask before a reload, since something is unsaved. */
export const objectsToUnload = (page: Page): Promise<boolean> =>
  page.evaluate(() => !dispatchEvent(new Event('beforeunload', { cancelable: true })));
