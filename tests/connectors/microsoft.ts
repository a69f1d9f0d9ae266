// Steps with a Microsoft account, for journeys and measurements.
import type { Page } from 'playwright-core';
import type { Application } from '../../src/app/App.ts';
import { professional, waitForMainPage } from '../support/steps.ts';

export type AppWindow = { App: Application };

export async function signInWith(
  provider: 'Microsoft' | 'Google',
  page: Page,
  emailAddress = professional,
): Promise<void> {
  await page.goto('/acme/');
  await page.getByRole('textbox', { name: 'Email address' }).fill(emailAddress);
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Other ways to log in' }).click();
  await page.getByRole('button', { name: provider }).last().click();
  await page.getByRole('button', { name: emailAddress }).click();
  await waitForMainPage(page);
}

export const signInWithMicrosoft = (page: Page, emailAddress?: string): Promise<void> =>
  signInWith('Microsoft', page, emailAddress);

export const waitForOutlookFolders = (page: Page) =>
  page.waitForFunction(() => Boolean((window as unknown as AppWindow).App.outlookController?.folderRoute));

/** Connects the account with the button below the list. */
export async function connectOutlook(page: Page): Promise<void> {
  await page.getByRole('button', { name: /^Offline with/ }).click();
  await page.locator('.connected-resource').getByRole('button', { name: 'Connect' }).first().click();
  await waitForOutlookFolders(page);
}

/** The names of the encrypted preferences. */
export const storedSecrets = (page: Page): Promise<string[]> =>
  page.evaluate(() => Object.keys(localStorage).flatMap((key) => key.match(/^secret:(.*)/)?.[1] ?? []));

/** Publishes a request. Resolves to its callback's answer or, for a list's search, to its page. */
// biome-ignore lint/suspicious/noExplicitAny: tests access arbitrary response fields
export const request = (page: Page, event: string, ...args: unknown[]): Promise<any> =>
  page.evaluate(
    ([event, args]) =>
      new Promise((resolve) => {
        const vent = (window as unknown as AppWindow).App.vent as unknown as {
          on(event: string, handler: (...args: unknown[]) => void): void;
          pub(event: string, ...args: unknown[]): void;
        };
        if (!event.startsWith('api:search:')) return vent.pub(event, ...args, resolve);
        vent.on(`${event}:complete`, (answer, echo) => echo === args[0] && resolve(answer));
        vent.pub(event, ...args);
      }),
    [event, args] as const,
  );
