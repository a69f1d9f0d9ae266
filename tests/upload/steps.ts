// What a user does to upload files. `addFiles` and `sendToGuest` publish what the sheet's file inputs and Send do.
import type { Locator, Page } from 'playwright-core';
import { goTo, openCompose } from '../compose/steps.ts';
import { guest } from '../support/steps.ts';

/** A path, or a file in memory. */
export type LocalFile = string | { name: string; mimeType: string; buffer: Buffer };

interface AppWindow {
  App: {
    vent: { pub(event: string, ...args: unknown[]): void; once(event: string, handler: () => void): void };
    getPref(): { token: string };
  };
}

export const tile = (page: Page, name: string): Locator =>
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

export const tokenOf = (page: Page): Promise<string> =>
  page.evaluate(() => (window as unknown as AppWindow).App.getPref().token);

async function callApi(page: Page, method: string, path: string, data: object) {
  const headers = { 'X-vp-session-token': await tokenOf(page) };
  return (await page.request.fetch(`/svc/acme/api/v1${path}`, { method, headers, data })).json();
}

/** Opens a new message, and returns its guid once uploads go to it. */
export async function startMessage(page: Page): Promise<string> {
  const created = page.waitForResponse('**/api/v1/messages');
  const isReady = await nextEvent(page, 'set:upload:message:guid');
  await openCompose(page);
  await isReady();
  return (await (await created).json()).messageGuid;
}

export async function addFiles(page: Page, files: LocalFile[], signable = false): Promise<void> {
  const input = await page.evaluateHandle(() =>
    Object.assign(document.body.appendChild(document.createElement('input')), { type: 'file', multiple: true }),
  );
  await input.asElement().setInputFiles(files as string[]);
  await input.evaluate((field, signable) => {
    for (const file of field.files ?? [])
      (window as unknown as AppWindow).App.vent.pub('add:attachment', {
        ...{ file, fileName: file.name, fileExt: '', dataFileGuid: crypto.randomUUID(), signable },
        ...{ fileSize: file.size, totalBytesLength: file.size, size: `${file.size} B` },
      });
    field.remove();
  }, signable);
}

export async function chooseInMenu(page: Page, name: string, option: RegExp): Promise<void> {
  await tile(page, name)
    .getByRole('button', { name: /^Actions/ })
    .click();
  await tile(page, name).locator('.tile-slide-in-menu').getByRole('button', { name: option }).click();
}

export async function removeFile(page: Page, name: string): Promise<void> {
  await chooseInMenu(page, name, /Delete/i);
  await tile(page, name).waitFor({ state: 'detached' });
}

export async function sendToGuest(page: Page, messageGuid: string, subject: string): Promise<void> {
  await callApi(page, 'PUT', `/messages/${messageGuid}/save`, { to: [guest], subject });
  await publish(page, 'message:sent', { messageGuid });
  await callApi(page, 'PUT', `/messages/${messageGuid}/send`, { password: '' });
  await publish(page, 'view:compose:on:send:message:success');
  await publish(page, 'view:compose:draft:popup:suppress');
  await goTo(page, 'm/am/');
}
