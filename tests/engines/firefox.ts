// Firefox without a window, driven by WebDriver BiDi.
import { once } from 'node:events';
import { WebSocket } from 'ws';
import { type Driver, startProgram, stepTimeout, temporaryFolder, windowSize } from './Driver.ts';

export async function launchFirefox(): Promise<Driver> {
  const profile = await temporaryFolder();
  const args = ['--headless', '--no-remote', '--profile', profile, '--remote-debugging-port', '0'];
  const address = await startProgram('FIREFOX', args, { HOME: profile }).waitForOutput(/ws:\/\/\S+/);
  const send = await connect(`${address}/session`);

  await send('session.new', { capabilities: { alwaysMatch: { unhandledPromptBehavior: { file: 'dismiss' } } } });
  const { context } = await send('browsingContext.create', { type: 'tab' });
  await send('browsingContext.setViewport', { context, viewport: windowSize });

  async function evaluate(expression: string) {
    const outcome = await send('script.evaluate', { expression, target: { context }, awaitPromise: false });
    if (outcome.exceptionDetails) throw new Error(outcome.exceptionDetails.text);
    return outcome.result;
  }

  return {
    open: (url) => send('browsingContext.navigate', { context, url, wait: 'interactive' }),
    back: () => send('browsingContext.traverseHistory', { context, delta: -1 }),
    evaluate: async (expression) => (await evaluate(expression)).value,
    perform: (source) => send('input.performActions', { context, actions: [source] }),
    async setFile(inputSelector, path) {
      const { sharedId } = await evaluate(`document.querySelector(${JSON.stringify(inputSelector)})`);
      await send('input.setFiles', { context, element: { sharedId }, files: [path] });
    },
    screenshot: async () => (await send('browsingContext.captureScreenshot', { context })).data,
  };
}

/** Returns a function that sends a command and waits for its result. */
async function connect(address: string) {
  const socket = new WebSocket(address);
  socket.on('message', (data) => {
    const response = JSON.parse(String(data));
    socket.emit(`response ${response.id}`, response);
  });
  socket.on('error', (error) => console.error('The connection to Firefox failed:', error));
  await once(socket, 'open');

  let lastId = 0;
  return async function send(method: string, params: object) {
    const id = ++lastId;
    socket.send(JSON.stringify({ id, method, params }));
    const [response] = await once(socket, `response ${id}`, { signal: AbortSignal.timeout(stepTimeout) });
    if (response.error) throw new Error(`${method}: ${response.error}, ${response.message}`);
    return response.result;
  };
}
