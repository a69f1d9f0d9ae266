import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { launchOptions } from '../../scripts/chromium.mjs';

/** Options for `newPage`. The phone has a touch screen: use `tap()` where touch matters. */
export const sizes = {
  desktop: { viewport: { width: 1440, height: 900 } },
  tablet: { viewport: { width: 900, height: 1000 } },
  phone: { viewport: { width: 390, height: 844 }, hasTouch: true },
} satisfies Record<string, BrowserContextOptions>;

/** For `it.each(everySize)('… on a %s', async (name, size) => …)`. */
export const everySize = Object.entries(sizes);

/** `args` are further switches of Chromium. */
export function launchBrowser(...args: string[]): Promise<Browser> {
  const options = launchOptions();
  return chromium.launch({ ...options, args: [...options.args, ...args] });
}

/** Opens a page with cookies, storage and cache of its own. Relative addresses resolve against `origin`. */
export async function openPage(browser: Browser, origin: string, options?: BrowserContextOptions): Promise<Page> {
  const context = await browser.newContext({ baseURL: origin, locale: 'en-GB', ...sizes.desktop, ...options });
  context.setDefaultTimeout(60_000);
  return context.newPage();
}
