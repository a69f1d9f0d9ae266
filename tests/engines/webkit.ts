// WebKitGTK's MiniBrowser on a virtual display, driven by WebDriver.
import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
import { onTestFinished } from 'vitest';
import { type Driver, eventually, startProgram, stepTimeout, temporaryFolder, windowSize } from './Driver.ts';

/**
 * Starts the display, then the driver on it, then a session, each of which needs the one before.
 */
export async function launchWebKit(): Promise<Driver> {
  // Without a window manager, the focus is in the window under the pointer, which rests in the middle of the screen.
  const screen = `${windowSize.width}x${windowSize.height}x24`;
  // With `-displayfd 1`, Xvfb picks a free display and prints its number to standard output, where
  // the next line reads it.
  const xvfb = startProgram('XVFB', ['-displayfd', '1', '-screen', '0', screen, '-nolisten', 'tcp']);
  const display = await xvfb.waitForOutput(/^\d+$/);

  const port = await freePort();
  const env = { DISPLAY: `:${display}`, GDK_BACKEND: 'x11', HOME: await temporaryFolder() };
  startProgram('WEBKIT_DRIVER', [`--port=${port}`], env);

  // Unwraps the `value` that WebDriver puts around each answer. Without a body, `JSON.stringify`
  // gives undefined, so a GET request carries none.
  async function request(method: string, path: string, body?: object) {
    const signal = AbortSignal.timeout(stepTimeout);
    const response = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: JSON.stringify(body), signal });
    const { value } = await response.json();
    if (!response.ok) throw new Error(`${path}: ${value.error}, ${value.message}`);
    return value;
  }

  // The driver's process may not be listening yet, so its status is asked for until it answers.
  await eventually(() => request('GET', '/status'));
  const capabilities = { alwaysMatch: { timeouts: { script: stepTimeout } } };
  const session = `/session/${(await request('POST', '/session', { capabilities })).sessionId}`;
  // If this fails, the browser still ends with its display.
  onTestFinished(() => request('DELETE', session).catch(console.error));
  const post = (path: string, body: object) => request('POST', session + path, body);
  await post('/window/rect', windowSize);

  return {
    open: (url) => post('/url', { url }),
    back: () => post('/back', {}),
    evaluate: (expression) => post('/execute/sync', { script: `return ${expression}`, args: [] }),
    perform: (source) => post('/actions', { actions: [source] }),
    async setFile(inputSelector, path) {
      // WebDriver returns an element as an object whose single value is the reference, so the key
      // need not be named.
      const [element] = Object.values(await post('/element', { using: 'css selector', value: inputSelector }));
      await post(`/element/${element}/value`, { text: path });
    },
    screenshot: () => request('GET', `${session}/screenshot`),
  };
}

/**
 * Port 0 lets the system choose a free port. The server is closed before the number is returned,
 * so that the driver can take it.
 */
async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  await once(server.close(), 'close');
  return port;
}
