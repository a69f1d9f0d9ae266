// Everything that a journey imports. The files that a worker runs share its service and its browser. The service is reset
// before each test; after it, its pages are closed, and it fails if one of them logged an error or threw.
import { mkdirSync, rmSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Browser, BrowserContext, BrowserContextOptions, Page } from 'playwright-core';
import type { Plugin } from 'vite';
import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, type TestContext } from 'vitest';
import { launchBrowser, openPage } from './browser.ts';
import { buildApp, type Service, startService } from './service.ts';
import { password, professional, row, waitForMainPage } from './steps.ts';

export { axeViolations } from './accessibility.ts';
export { everySize, sizes } from './browser.ts';
export * from './steps.ts';

/** A journey's pages live for seconds, too short for optimized code to repay its compilation. */
const withoutOptimizer = '--js-flags=--no-maglev --no-turbofan';

/** Serves files as they are. Compressing them anew for each page takes longer than sending them within one machine. */
const uncompressed: Plugin = {
  name: 'uncompressed',
  configurePreviewServer({ middlewares }) {
    middlewares.use((request, _, next) => {
      delete request.headers['accept-encoding'];
      next();
    });
  },
};

let browser: Browser;
/** Of the current file: the worker's, or one with the file's own build. */
let service: Service;
let workerService: Service | undefined;
const errorsByContext = new Map<BrowserContext, string[]>();

/**
 * Chromium logs every refused or aborted request and socket, which many journeys cause on purpose. It also
 * logs a frame that the channel's library had queued just before a sign-out closed the socket.
 */
const isFailedRequest = (error: string) =>
  /^(Failed to load resource|WebSocket connection to|WebSocket is already in CLOSING)/.test(error);

let ownBuild: { mode: string; root: string; outDir: string } | undefined;

/**
 * Runs the file's journeys against a build of their own, made in this Vite mode and from the sources in `root`. Call it
 * at the top of the file.
 */
export function useBuildMode(mode: string, root = '.'): void {
  ownBuild = { mode, root, outDir: resolve(`${inject('outDir')}-${mode}`) };
}

async function startOwnService({ mode, root, outDir }: NonNullable<typeof ownBuild>): Promise<Service> {
  await buildApp({ mode, root, configFile: resolve('vite.config.ts'), build: { outDir } });
  return startService(outDir, uncompressed);
}

/** A handler of `route` that still waits for an answer throws when its page closes. Nobody would catch that. */
async function closeContext(context: BrowserContext): Promise<void> {
  const behavior = 'ignoreErrors';
  await Promise.all([context, ...context.pages()].map((one) => one.unrouteAll({ behavior })));
  await context.close();
}

/** Prints what each page shows, and saves a picture of it. */
async function reportPages({ id, name }: TestContext['task']): Promise<void> {
  const folder = 'node_modules/.cache/failed-journeys';
  mkdirSync(folder, { recursive: true });
  const pages = browser.contexts().flatMap((context) => context.pages());
  for (const [index, page] of pages.entries()) {
    const path = `${folder}/${id}-${index + 1}.png`;
    // a page that hangs must not hide the journey's own error
    const timeout = 5000;
    const shown = await page.ariaSnapshot({ timeout }).catch(String);
    const picture = await page.screenshot({ path, timeout }).then(() => path, String);
    console.error(`${name}, page ${index + 1}: ${page.url()}\n${picture}\n${shown}`);
  }
}

/** For `eachFile.ts`, since the worker evaluates this file only once. */
export function registerHooks(): void {
  beforeAll(async () => {
    if (!browser?.isConnected()) browser = await launchBrowser(withoutOptimizer);
    if (ownBuild) service = await startOwnService(ownBuild);
    else {
      workerService ??= await startService(inject('outDir'), uncompressed);
      service = workerService;
    }
  });

  beforeEach(async () => {
    await control('POST /reset');
  });

  afterEach(async ({ task }) => {
    const errors = [...errorsByContext.values()].flat().filter((error) => !isFailedRequest(error));
    errorsByContext.clear();
    if (task.result?.state === 'fail' || errors.length > 0) await reportPages(task);
    await Promise.all(browser.contexts().map(closeContext));
    expect(errors, 'errors in the browser console').toEqual([]);
  });

  afterAll(async () => {
    if (!ownBuild) return;
    if (service !== workerService) await service.stop();
    rmSync(ownBuild.outDir, { recursive: true, force: true });
    ownBuild = undefined;
  });
}

export const origin = (): string => service.origin;
export const control: Service['control'] = (...request) => service.control(...request);
export const api: Service['api'] = (...request) => service.api(...request);

/** A blank page of a first-time visitor. `options` is one of `sizes`, or any other options of a browser context. */
export async function newPage(options?: BrowserContextOptions): Promise<Page> {
  const page = await openPage(browser, service.origin, options);
  const errors: string[] = [];
  const context = page.context();
  errorsByContext.set(context, errors);
  context.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  context.on('weberror', (failure) => errors.push(String(failure.error())));
  return page;
}

/** A new page that shows the user's inbox with its first rows. For an empty inbox, use `newPage` and `resumeSession`. */
export async function signedInPage(emailAddress = professional, options?: BrowserContextOptions): Promise<Page> {
  const page = await newPage(options);
  await resumeSession(page, emailAddress);
  await row(page).first().waitFor();
  return page;
}

/**
 * Opens `address` in a browser where the user has stayed signed in since an earlier visit, and waits for the main page.
 * It takes half the time of `signIn`, which uses the form.
 */
export async function resumeSession(
  page: Page,
  emailAddress = professional,
  address = '/acme/',
  otherPreferences: object = {},
): Promise<void> {
  const token = await sessionToken(emailAddress);
  const { authenticationToken } = await api('GET /user/authenticationtoken', undefined, token);
  const { extensions } = await api('GET /user/extensions', undefined, token);
  const preferences = {
    emailAddress,
    keepLoggedIn: true,
    // The page encrypts a key that it finds in plain text.
    authKey: authenticationToken,
    hasLogin: (extensions ?? []).some(({ name }: { name: string }) => name === 'has-login'),
    // Makes the page ask for the rights again, as after a sign-in.
    isAdminUser: true,
    ...otherPreferences,
  };
  const items = { portal_list: '{"acme":true}', acme: JSON.stringify(preferences) };
  const storing = await page.addInitScript((stored) => Object.assign(localStorage, stored), items);
  await page.goto(address);
  await storing.dispose();
  await waitForMainPage(page);
}

/**
 * Returns the errors that the page has logged or thrown, failed requests and content policy violations included.
 * Errors that were taken no longer fail the test.
 */
export const takeConsoleErrors = (page: Page): string[] => errorsByContext.get(page.context())?.splice(0) ?? [];

/**
 * Ends all sessions with the page's next request to `address`. Ended before, they can be missed by a request that the
 * page makes by itself, whose notice then covers what the journey wants to press.
 */
export const endSessionsAt = (page: Page, address: string | RegExp): Promise<unknown> =>
  page.route(address, (route) => control('DELETE /sessions').then(() => route.fallback()), { times: 1 });

/** Signs in without a page, and returns the session token for `api`. */
export async function sessionToken(username = professional): Promise<string> {
  return (await api('POST /login', { username, password })).sessionToken;
}

/** What the service holds in the user's trash, as text. */
export const inTrash = async (): Promise<string> =>
  JSON.stringify(await api('GET /messages/search?filter={types:[Trash]}', undefined, await sessionToken()));

/** The link in the latest mail to this address. */
export async function mailedLink(emailAddress: string): Promise<string> {
  return (await control(`GET /mails?to=${encodeURIComponent(emailAddress)}`)).at(-1).link;
}
