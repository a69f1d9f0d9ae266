import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import type { Device } from '#app/platform/Device';
import { recordEvents } from '#app/testing/recordEvents';
import { PayloadDispatcher } from './PayloadDispatcher';

const badge = 'folder:selector:counts:notification:updated';
const change = 'notification:payload:subscription';
const notice = 'handle:notification:message:event';

let payloads: PayloadDispatcher;
let take: () => unknown[][];

function takeAfter(milliseconds: number): unknown[][] {
  vi.advanceTimersByTime(milliseconds);
  return take();
}

beforeEach(() => {
  App.Device = { pausing: false, maxNotificationCount: 3 } as Device;
  vi.useFakeTimers();
  vi.stubGlobal('document', { hidden: true });
  App.Globals.route = { module: 'm' };
  payloads = new PayloadDispatcher((key) => key === 'cached');
  take = recordEvents(
    badge,
    change,
    notice,
    'notification:payload:usertracking',
    'refresh:module:list',
    'refresh:module:list:event',
    'refresh:messages:cache',
    'refresh:attachments:cache',
  );
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('publishes every tracking event after five seconds, then the merged notices 50 ms apart', () => {
  const event = { AssetGuid: 'a', AssetName: 'Clocks', UserEmail: 'rosa@example.com', Timestamp: '2026-03-05' };
  const events = ['messageReceived', 'messageReviewed', 'messagePrinted'].map((Type) => ({ ...event, Type }));
  for (const one of events) payloads.onUserTrackingPayload(one);
  const shown = (type: string) => [
    notice,
    { message: { type, guid: 'a', subject: 'Clocks', sender: event.UserEmail } },
  ];
  expect(takeAfter(4999)).toEqual([]);
  expect(takeAfter(50)).toEqual([
    ...events.map((one) => ['notification:payload:usertracking', one]),
    shown('messagePrinted'),
  ]);
  expect(takeAfter(1)).toEqual([shown('messageReviewed')]);
});

it.each([
  ['m', 'Message', [], [['refresh:module:list:event']]],
  ['m', 'ATTACHMENT', [['refresh:attachments:cache', 'asset']], []],
  ['m', 'tracking', [], []],
  ['o', 'tracking', [['refresh:module:list', true, 'pusher-background']], []],
] as const)('in module %s, handles a new item of kind %s', (module, Type, atOnce, later) => {
  App.Globals.route = { module };
  payloads.onNewAssetPayload({ Type });
  expect(takeAfter(2999)).toEqual([[badge, { [Type.toLowerCase()]: 1 }], ...atOnce]);
  expect(takeAfter(1)).toEqual(later);
});

it('waits ten times longer while the phone app is paused', () => {
  App.Device = { pausing: 1, pausingTimer: { buffering: 10, bufferingMax: 10 } } as Device;
  payloads.onNewAssetPayload({ Type: 'message' });
  expect(takeAfter(29_999)).toHaveLength(1);
  expect(takeAfter(1)).toEqual([['refresh:module:list:event']]);
});

it('flushes during a steady stream of notices', () => {
  const flushSeconds: number[] = [];
  for (let second = 1; second <= 50; second++) {
    payloads.onNewAssetPayload({ Type: 'message' });
    if (takeAfter(1000).length > 1) flushSeconds.push(second);
  }
  expect(flushSeconds).toEqual([23, 46]);
});

it('publishes all changes once, with their times, when the first guid’s timer fires', () => {
  const start = performance.now();
  payloads.onSubscriptionPayload({ AssetGuid: 'A-1' });
  vi.advanceTimersByTime(1000);
  payloads.onSubscriptionPayload({ AssetGuid: 'Cached' });
  expect(takeAfter(500)).toEqual([
    ['refresh:messages:cache', 'subscription'],
    [change, 'A-1', start],
    [change, 'Cached', start + 1000],
  ]);
  expect(takeAfter(60_000)).toEqual([]);
});

it('cancels the timer of an unsubscribed guid, whose change goes out with the next flush', () => {
  payloads.onSubscriptionPayload({ AssetGuid: 'A-1' });
  payloads.cleanSubscriptionBuffering(['a1']);
  expect(takeAfter(2000)).toEqual([]);
  payloads.onSubscriptionPayload({ AssetGuid: 'b' });
  expect(takeAfter(1500)).toEqual([
    [change, 'A-1', expect.any(Number)],
    [change, 'b', expect.any(Number)],
  ]);
});

it.each([[null], [undefined], ['text'], [[]], [{}], [{ Type: 7, AssetGuid: {} }]])('ignores the payload %j', (data) => {
  payloads.onUserTrackingPayload(data);
  payloads.onNewAssetPayload(data);
  payloads.onSubscriptionPayload(data);
  expect(takeAfter(60_000)).toEqual([]);
});

it('publishes nothing after it was cleared', () => {
  payloads.onUserTrackingPayload({ Type: 'messageSent' });
  payloads.onNewAssetPayload({ Type: 'message' });
  payloads.onSubscriptionPayload({ AssetGuid: 'a' });
  take();
  payloads.clear();
  expect(takeAfter(60_000)).toEqual([]);
});
