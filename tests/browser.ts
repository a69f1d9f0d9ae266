import { type Browser, chromium, type Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject } from 'vitest';

export const sizes = { desktop: { width: 1440, height: 900 }, phone: { width: 390, height: 844 } };

let browser: Browser;

/** One browser for the journeys of a file. */
export function useBrowser(): void {
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: inject('chromium') });
  });
  afterAll(() => browser?.close());
}

/**
 * A page of its own, as a new visitor's. `complaints` gathers what the console reports as an error, with violations of
 * the content policy among them.
 */
export async function newPage(viewport = sizes.desktop): Promise<{ page: Page; complaints: string[] }> {
  const context = await browser.newContext({ baseURL: inject('origin'), viewport, locale: 'en-GB' });
  const page = await context.newPage();
  const complaints: string[] = [];
  page.on('console', (message) => message.type() === 'error' && complaints.push(message.text()));
  page.on('pageerror', (error) => complaints.push(String(error)));
  return { page, complaints };
}

/** Speaks to the local service's control interface. */
export async function control(path: string, body: object = {}): Promise<void> {
  const response = await fetch(`${inject('origin')}/control/${path}`, { method: 'POST', body: JSON.stringify(body) });
  expect(response.status).toBe(200);
}

/** The link of the last mail that the local service would have sent to the address. */
export async function mailedLink(emailAddress: string): Promise<string> {
  const mails = await fetch(`${inject('origin')}/control/mails?to=${emailAddress}`);
  return (await mails.json()).at(-1).link;
}
