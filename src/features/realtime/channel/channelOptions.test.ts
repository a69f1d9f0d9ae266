import { expect, it } from 'vitest';
import { channelOptions } from './channelOptions';

it.each([
  ['', 'http://localhost:8080', 'localhost', 8080, '/channel', false],
  ['', 'https://app.example', 'app.example', 443, '/channel', true],
  ['wss://push.example', 'http://localhost:8080', 'push.example', 443, '', true],
  ['wss://push.example:8443/live/', 'https://app.example', 'push.example', 8443, '/live', true],
  ['ws://push.example', 'http://localhost:8080', 'push.example', 80, '', false],
  ['ws://push.example:6001', 'https://app.example', 'push.example', 6001, '', true],
  ['ws://push.example', 'file:///app/index.html', 'push.example', 443, '', true],
])('reads "%s" on %s', (address, page, wsHost, port, wsPath, forceTLS) => {
  const expected = { wsHost, wsPort: port, wssPort: port, wsPath, forceTLS };
  expect(channelOptions(address, new URL(page))).toMatchObject(expected);
});

it.each([
  ['push.example', 'https://app.example'],
  ['https://push.example', 'https://app.example'],
  ['', 'file:///app/index.html'],
])('rejects "%s" on %s', (address, page) => {
  expect(channelOptions(address, new URL(page))).toBeUndefined();
});
