import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { Channel } from './Channel';

class FakeEmitter {
  readonly handlers = new Map<string, (value?: unknown) => void>();
  bind(name: string, handler: () => void) {
    this.handlers.set(name, handler);
  }
  emit(name: string, value?: unknown) {
    this.handlers.get(name)?.(value);
  }
}

class FakeClient {
  readonly connection = Object.assign(new FakeEmitter(), { state: 'connecting' });
  readonly subscribed = new FakeEmitter();
  readonly connect = vi.fn();
  readonly disconnect = vi.fn();
  readonly subscribe = () => this.subscribed;
  constructor() {
    client = this;
  }
}

vi.mock('pusher-js', () => ({ default: FakeClient }));

let client: FakeClient | undefined;
let channel: Channel;
const listener = { onPayload: vi.fn(), onSubscribed: vi.fn(), onFailed: vi.fn() };

beforeEach(() => {
  vi.stubGlobal('PUSHER_KEY', 'key');
  vi.stubGlobal('location', new URL('https://app.example'));
  client = undefined;
  channel = new Channel('token', listener);
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

it.each([
  ['without a key', { PUSHER_KEY: '' }],
  ['in the Firefox extension', { browser: { runtime: { id: 'id' } }, navigator: { userAgent: 'Firefox/128' } }],
])('fails without connecting %s', async (_, globals) => {
  for (const [name, value] of Object.entries(globals)) vi.stubGlobal(name, value);
  await channel.open();
  expect([client, listener.onFailed.mock.calls]).toEqual([undefined, [['connection', undefined]]]);
});

it('fails without connecting in a host that says it is the Firefox extension', async () => {
  App.FirefoxExtension = true;
  await channel.open();
  App.FirefoxExtension = false;
  expect([client, listener.onFailed.mock.calls]).toEqual([undefined, [['connection', undefined]]]);
});

it('does not connect when it was closed while the library loaded', async () => {
  const opening = channel.open();
  channel.close();
  await opening;
  expect(client).toBeUndefined();
});

it('reports each outage once', async () => {
  await channel.open();
  client?.connection.emit('error', 'cut');
  client?.connection.emit('unavailable');
  client?.subscribed.emit('pusher:subscription_succeeded');
  client?.connection.emit('unavailable');
  expect(listener.onFailed.mock.calls).toEqual([
    ['connection', 'cut'],
    ['connection', undefined],
  ]);
});

it.each([
  ['unavailable', 1],
  ['connected', 0],
])('when told to reconnect in the state %s, makes %i attempts', async (state, attempts) => {
  await channel.open();
  client!.connection.state = state;
  channel.reconnectNow();
  expect(client?.connect).toHaveBeenCalledTimes(attempts);
});
