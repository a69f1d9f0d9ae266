// The phone app's native shell, simulated inside a page: its plugins, and the events that a phone would cause.
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { BrowserContextOptions, Page, Route } from 'playwright-core';
import { inject } from 'vitest';
import { sizes } from './browser.ts';
import { newPage, origin } from './journey.ts';

type Platform = 'Android' | 'iOS';

/** Options for `newPage`, which give the phone's browser. */
export const phones = {
  Android: {
    ...sizes.phone,
    userAgent: 'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 Chrome/126.0.0.0 Mobile Safari/537.36',
  },
  iOS: {
    ...sizes.phone,
    userAgent:
      'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 Version/17.5 Mobile/15E148 Safari/604.1',
  },
} satisfies Record<Platform, BrowserContextOptions>;

interface Intent {
  clipItems?: Array<{ uri: string; extension?: string }>;
}

interface ShellOptions {
  platform: Platform;
  /** The text of each readable file, by address. */
  files?: Record<string, string>;
  launchIntent?: Intent;
  contacts?: object[];
}

/** Where the phone itself serves the app. It is another origin than the service's, as on a real phone. */
const appOrigin = 'https://localhost';

/** Answers with a file of the app, and with nothing else. */
async function serveApp(route: Route): Promise<void> {
  const { pathname } = new URL(route.request().url());
  const path = join(inject('outDir'), pathname === '/' ? 'index.html' : pathname);
  if (pathname === '/config/ssourl.js') {
    const PUSHER_URL = `${origin().replace('http', 'ws')}/channel`;
    const settings = { SSO_URL: origin(), PUSHER_URL, CDN_URL: origin() };
    const lines = Object.entries(settings).map(([name, value]) => `var ${name} = '${value}';\n`);
    const shared = await (await fetch(origin() + pathname)).text();
    await route.fulfill({ contentType: 'text/javascript', body: shared + lines.join('') });
  } else await route.fulfill(existsSync(path) ? { path } : { status: 404 });
}

/** A blank page of the phone app. Its address is `/`. The record of the shell's calls survives reloads. */
export async function newPhoneApp(options: ShellOptions) {
  const page = await newPage({
    ...phones[options.platform],
    baseURL: appOrigin,
    permissions: ['local-network-access'],
  });
  await page.context().route(`${appOrigin}/**`, serveApp);
  return { page, phone: await installPhoneShell(page, options) };
}

async function installPhoneShell(page: Page, options: ShellOptions) {
  const calls: Array<[name: string, ...args: unknown[]]> = [];
  await page.exposeFunction('recordShellCall', (...call: (typeof calls)[number]) => calls.push(call));
  await page.addInitScript(createShell, options);

  async function trigger(name: string, value?: unknown): Promise<void> {
    const send = `shellHandlers[${JSON.stringify(name)}](${JSON.stringify(value)})`;
    await page.evaluate(`void ${send}`);
  }
  const dispatch = (name: string) => page.evaluate((type) => void document.dispatchEvent(new Event(type)), name);

  return {
    /** The arguments of each call of a plugin function, without the callbacks. */
    calls: (name: string) => calls.filter(([called]) => called === name).map(([, ...args]) => args),
    push: (message: string, foreground: boolean) =>
      trigger('notification', { message, additionalData: { foreground } }),
    share: (clipItems: Intent['clipItems']) => trigger('intent', { clipItems }),
    openFile: (address: string) => page.evaluate(`handleOpenURL(${JSON.stringify(address)})`),
    /** Answers the open fingerprint prompt. */
    touch: (isAccepted: boolean) => trigger('fingerprint', isAccepted),
    pause: () => dispatch('pause'),
    resume: () => dispatch('resume'),
    async turn(): Promise<void> {
      const { width, height } = page.viewportSize()!;
      await page.setViewportSize({ width: height, height: width });
      await page.evaluate(() => screen.orientation.dispatchEvent(new Event('change')));
    },
  };
}

/** The shell as the script that a phone build loads. To call its plugins, use `newPhoneApp`. */
export const shellScript = (options: ShellOptions): string => `(${createShell})(${JSON.stringify(options)})`;

/** Runs in the page, so it can use nothing else of this file. */
function createShell({ platform, files = {}, launchIntent = {}, contacts = [] }: ShellOptions): void {
  type Callback = (value?: unknown) => void;
  const record = (...call: unknown[]) =>
    void (window as unknown as { recordShellCall(...call: unknown[]): void }).recordShellCall(...call);
  const answer = (callback: Callback, value?: unknown) => void setTimeout(callback, 0, value);
  const shellHandlers: Record<string, Callback> = {};

  const prompt = (request: unknown, ok: Callback, fail: Callback) => {
    shellHandlers.fingerprint = (isAccepted) => (isAccepted ? ok() : fail());
    record('fingerprint', request);
  };

  const pushHandle = {
    on(event: string, handler: Callback) {
      shellHandlers[event] = handler;
      if (event === 'registration') answer(handler, { registrationId: 'push-token' });
    },
    unregister(ok: Callback) {
      record('push.unregister');
      answer(ok);
    },
  };

  /** Like the plugin's own objects, it is no `File`: only the shell's `FileReader` can read it. */
  const pluginFile = (name: string, blob: Blob): object => ({
    name,
    size: blob.size,
    type: 'text/plain',
    blob,
    slice: (start?: number, end?: number) => pluginFile(name, blob.slice(start, end)),
  });
  class PluginFileReader extends FileReader {
    override readAsArrayBuffer(file: Blob & { blob?: Blob }) {
      super.readAsArrayBuffer(file.blob ?? file);
    }
  }

  const android = {
    FingerprintAuth: {
      isAvailable: (ok: Callback) =>
        answer(ok, { isAvailable: true, isHardwareDetected: true, hasEnrolledFingerprints: true }),
      encrypt: prompt,
    },
    plugins: {
      intent: {
        setNewIntentHandler: (handler: Callback) => Object.assign(shellHandlers, { intent: handler }),
        getCordovaIntent: (ok: Callback) => answer(ok, launchIntent),
      },
    },
  };
  const ios = { plugins: { touchid: { isAvailable: (ok: Callback) => answer(ok), verifyFingerprint: prompt } } };

  Object.assign(window, platform === 'Android' ? android : ios, {
    shellHandlers,
    device: { platform, version: platform === 'Android' ? '14' : '17.5', uuid: 'phone-1' },
    cordova: {
      InAppBrowser: { open: (...args: unknown[]) => record('open', ...args) },
      plugins: { printer: { print: (html: string) => record('print', html) } },
    },
    PushNotification: {
      init(options: object) {
        record('push.init', options);
        return pushHandle;
      },
    },
    FileReader: PluginFileReader,
    resolveLocalFileSystemURL(address: string, ok: Callback, fail: Callback) {
      const text = files[address];
      if (text === undefined) return answer(fail, { code: 1 });
      const file = pluginFile(address.split('/').at(-1)!, new Blob([text]));
      answer(ok, { file: (read: Callback) => answer(read, file) });
    },
  });
  Object.defineProperty(navigator, 'contacts', {
    value: { find: (_: string[], ok: Callback) => answer(ok, contacts) },
  });

  // The shell calls a "deviceready" listener even if it is added after the event.
  const addEventListener = document.addEventListener.bind(document);
  document.addEventListener = (...[type, listener, options]: Parameters<typeof addEventListener>) => {
    if (type === 'deviceready') answer(listener as Callback);
    else addEventListener(type, listener, options);
  };
}
