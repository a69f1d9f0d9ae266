// Steps that talk to the connectors over the page's bus.
import type { Page } from 'playwright-core';
import { professional, row } from '../support/steps.ts';

// biome-ignore lint/suspicious/noExplicitAny: a test reads the members that it expects
export type Json = any;

/** Publishes a request and resolves to what its callback gets. */
export const ask = (page: Page, event: string, ...args: unknown[]): Promise<Json> =>
  page.evaluate(
    (request) => new Promise((resolve) => (window as Json).App.vent.pub(...request, resolve)),
    [event, ...args],
  );

/** Publishes an event and resolves to the arguments of the next `awaited` event. */
export const publishAndAwait = (page: Page, awaited: string, ...event: unknown[]): Promise<Json[]> =>
  page.evaluate(
    ([awaited, event]) =>
      new Promise<Json[]>((resolve) => {
        const { vent } = (window as Json).App;
        vent.once(awaited, (...args: unknown[]) => resolve(args));
        vent.pub(...event);
      }),
    [awaited, event] as const,
  );

export const publish = (page: Page, ...event: unknown[]): Promise<void> =>
  page.evaluate((event) => void (window as Json).App.vent.pub(...event), event);

export const search = async (page: Page, list: string, request: object = {}): Promise<Json> =>
  (await publishAndAwait(page, `api:search:${list}:complete`, `api:search:${list}`, request))[0];

/** Waits until the page is back from a provider and the account is connected. */
export async function finishConnecting(page: Page, prefix: string): Promise<void> {
  await page.waitForFunction((prefix) => {
    let isConnected = false;
    (window as Json).App?.vent.pub(`${prefix}:status:check`, (status: boolean) => {
      isConnected = status;
    });
    return isConnected;
  }, prefix);
  await row(page).first().waitFor();
}

/** Connects the sample person's Google account on a signed-in page, through the authorize page. */
export async function connectGoogle(page: Page): Promise<void> {
  await publish(page, 'google:connect');
  await page.locator(`button[value="${professional}"]`).click();
  await finishConnecting(page, 'google');
}
