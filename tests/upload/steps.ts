// What a user does to upload files.
import { createHash } from 'node:crypto';
import type { Frame, Locator, Page } from 'playwright-core';
import { addRecipient, openCompose, sendButton, subject, typeInBody, waitUntilClosed } from '../compose/steps.ts';
import { guest } from '../support/steps.ts';
import { sheet } from '../trackleaf/steps.ts';

/** A path, or a file in memory. */
export type LocalFile = string | { name: string; mimeType: string; buffer: Buffer };

interface AppWindow {
  App: {
    vent: { pub(event: string, ...args: unknown[]): void; once(event: string, handler: () => void): void };
    getPref(): { token: string };
  };
}

export const tile = (page: Page | Frame, name: string): Locator =>
  page.locator('#contentRegion .FileListItemView', { hasText: name });

export const publish = (page: Page, event: string, payload?: unknown): Promise<void> =>
  page.evaluate(([name, value]) => (window as unknown as AppWindow).App.vent.pub(name, value), [
    event,
    payload,
  ] as const);

/** Subscribes now; the returned function waits for the next publish of the event. */
export async function nextEvent(page: Page, event: string): Promise<() => Promise<void>> {
  const handle = await page.evaluateHandle(
    (name) => ({
      published: new Promise<void>((done) => (window as unknown as AppWindow).App.vent.once(name, () => done())),
    }),
    event,
  );
  return () => handle.evaluate(({ published }) => published);
}

export const sha256 = (bytes: Buffer): string => createHash('sha256').update(bytes).digest('hex');

export const tokenOf = (page: Page): Promise<string> =>
  page.evaluate(() => (window as unknown as AppWindow).App.getPref().token);

/** Opens a new message, and returns its guid once uploads go to it. */
export async function startMessage(page: Page): Promise<string> {
  const created = page.waitForResponse('**/api/v1/messages');
  const isReady = await nextEvent(page, 'set:upload:message:guid');
  await openCompose(page);
  await isReady();
  return (await (await created).json()).messageGuid;
}

/** Chooses files with a button of the sheet, which must be visible: as secure files, or as documents for signature. */
export async function addFiles(page: Page, files: LocalFile[], signable = false): Promise<void> {
  const panel = sheet(page).locator(`.DOZ-tl-module-compose-${signable ? 'esignature' : 'attachment'}`);
  const foldButton = panel.getByRole('heading').locator('[aria-expanded]');
  if ((await foldButton.getAttribute('aria-expanded')) === 'false') await foldButton.click();
  const chooser = page.waitForEvent('filechooser');
  await panel.locator('.add-files').click();
  await (await chooser).setFiles(files as string[]);
}

export async function chooseInMenu(page: Page | Frame, name: string, option: RegExp): Promise<void> {
  await tile(page, name)
    .getByRole('button', { name: /^Actions/ })
    .click();
  await tile(page, name).locator('.tile-slide-in-menu').getByRole('button', { name: option }).click();
}

export async function removeFile(page: Page, name: string): Promise<void> {
  await chooseInMenu(page, name, /Delete/i);
  await tile(page, name).waitFor({ state: 'detached' });
}

export async function sendToGuest(page: Page, title: string): Promise<void> {
  await addRecipient(page, guest);
  await subject(page).fill(title);
  await typeInBody(page, 'Hello');
  await sendButton(page).click();
  await waitUntilClosed(page);
}
