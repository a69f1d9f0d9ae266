import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { addSlices } from '#app/store';
import { recordEvents } from '#app/testing/recordEvents';
import { vent } from '#base/bus';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import type { MessageListItem } from '#service/messages/MessageRecord';
import { ServiceNotification } from '#service/ServiceNotification';
import { failure } from '#service/transport/answer';
import type { ChannelListener } from './channel/Channel';
import { PusherController } from './PusherController';

const channels = vi.hoisted(() => [] as Array<{ name: string; listener: ChannelListener; isOpen: boolean }>);

vi.mock('./channel/Channel', () => ({
  Channel: class {
    isOpen = false;
    constructor(
      readonly name: string,
      readonly listener: ChannelListener,
    ) {
      channels.push(this);
    }
    open() {
      this.isOpen = true;
    }
    close() {
      this.isOpen = false;
    }
  },
}));

const heartbeatInterval = 800_000;
let controller: PusherController;
const operations = [
  'createSession',
  'removeSession',
  'createDeviceSession',
  'updateHeartbeat',
  'subscribe',
  'unsubscribe',
] as const;
let requests: unknown[][];
const takeRequests = () => requests.splice(0);

/** Expects exactly this one request, responds to it and returns its first argument. */
function respond(operation: (typeof operations)[number], response: object = {}): unknown {
  const sent = takeRequests();
  expect(sent.map(([name]) => name)).toEqual([operation]);
  (sent[0]!.at(-1) as (response: object) => void)(response);
  return sent[0]![1];
}

function signIn(token = 'first'): void {
  vent.pub('notification:init');
  respond('createSession', { notificationSessionToken: token });
}

const subscribing = (type: string, ...guids: string[]) => ({
  subscriptions: guids.map((subscriptionGuid) => ({ subscriptionType: type, subscriptionGuid })),
});
const openChannels = () => channels.filter(({ isOpen }) => isOpen).map(({ name }) => name);
const channel = () => channels.at(-1)!.listener;

beforeEach(() => {
  vi.useFakeTimers();
  Object.assign(App, { checkSessionExpiredAPI() {} });
  channels.length = 0;
  App.Globals.route = { module: 'm', guid: 'open' };
  App.Globals.currentViewingGuid = 'previewed';
  controller = new PusherController();
  requests = [];
  for (const name of operations)
    vi.spyOn(ServiceNotification, name).mockImplementation((...args: unknown[]) => void requests.push([name, ...args]));
});

afterEach(() => {
  controller.destroy();
  vi.useRealTimers();
});

it('sends what is wanted before the session exists in one request, each guid once', () => {
  const done = vi.fn();
  vent.pub('notification:subscribe', ['gone'], 'message');
  vent.pub('notification:unsubscribe', [], done);
  expect(done).toHaveBeenCalledOnce();
  vent.pub('notification:subscribe', ['A-1', '000000', '', 'b'], 'message');
  vent.pub('notification:subscribe', ['a1'], 'attachment');
  signIn();
  expect(respond('subscribe')).toEqual(subscribing('Message', 'A-1', 'b'));
  expect(openChannels()).toEqual(['first']);
});

it('sends every call in order, one request at a time', () => {
  signIn();
  vent.pub('notification:unsubscribe', [], () => vent.pub('notification:subscribe', ['cached'], 'message'));
  vent.pub('notification:subscribe', ['row'], 'message');
  vent.pub('notification:subscribe', ['file'], 'attachment');
  expect(respond('unsubscribe')).toEqual({ removeAll: true, subscriptions: [] });
  expect(respond('subscribe')).toEqual(subscribing('Message', 'row'));
  expect(respond('subscribe')).toEqual(subscribing('Attachment', 'file'));
  expect(respond('subscribe')).toEqual(subscribing('Message', 'cached'));
});

it('sends a guid again after its subscription failed', () => {
  signIn();
  vent.pub('notification:subscribe', ['a'], 'message');
  respond('subscribe', failure('500', ''));
  vent.pub('notification:subscribe', ['a'], 'message');
  respond('subscribe');
  vent.pub('notification:subscribe', ['a'], 'message');
  expect(takeRequests()).toEqual([]);
});

it('gathers the mailbox views’ guids into one request for each kind', () => {
  signIn();
  vent.pub('notification:resource:subscribe', 'a', 'message');
  vi.advanceTimersByTime(999);
  vent.pub('notification:resource:subscribe', ['b', 'c'], 'message');
  vent.pub('notification:resource:subscribe', 'f', 'attachment');
  vi.advanceTimersByTime(1000);
  expect(respond('subscribe')).toEqual(subscribing('Attachment', 'f'));
  expect(respond('subscribe')).toEqual(subscribing('Message', 'a', 'b', 'c'));
});

it('follows the cached page, but keeps a message subscribed while the list shows it', () => {
  const rows = (...guids: string[]) => guids.map((guid) => ({ guid, status: 'Active' }) as MessageListItem);
  addSlices({ currentList: currentListSlice });
  const collection = [{ guid: 'listed' }, { guid: 'recalled' }, { guid: 'mail', secureGuid: 'announced' }];
  currentListActions.setCurrentList([{ title: '', collection }]);
  signIn();
  vent.pub('notification:cache:message', rows('stays', 'recalled', 'listed', 'announced', 'unlisted'));
  respond('subscribe');

  const page = [...rows('new', 'stays'), { guid: 'recalled', status: 'Recalled' } as MessageListItem];
  vent.pub('notification:cache:message', page);
  expect(respond('unsubscribe')).toEqual({ removeAll: false, subscriptions: ['recalled', 'unlisted'] });
  expect(respond('subscribe')).toEqual(subscribing('Message', 'new'));
  vent.pub('notification:cache:message', page);
  expect(takeRequests()).toEqual([]);
});

it('still announces a recall that the cached page has shown first', () => {
  Object.assign(App, { Device: { pausing: false } });
  const takeEvents = recordEvents('notification:payload:subscription');
  signIn();
  vent.pub('notification:cache:message', [{ guid: 'a', status: 'Active' } as MessageListItem]);
  controller.payloads.onSubscriptionPayload({ AssetGuid: 'a' });
  vent.pub('notification:cache:message', [{ guid: 'a', status: 'Recalled' } as MessageListItem]);
  vi.advanceTimersByTime(30_000);
  expect(takeEvents()).toHaveLength(1);
});

it('renews a session that is gone, with all subscriptions, and catches up without another heartbeat', () => {
  const takeEvents = recordEvents('pusher:reconnected');
  signIn();
  channel().onSubscribed();
  vent.pub('notification:subscribe', ['a', 'b'], 'message');
  respond('subscribe', failure('815', ''));
  vi.advanceTimersByTime(heartbeatInterval);
  respond('updateHeartbeat', failure('815', ''));
  respond('createSession', { notificationSessionToken: 'second' });
  expect(respond('subscribe')).toEqual(subscribing('Message', 'a', 'b'));
  expect([openChannels(), takeEvents()]).toEqual([['second'], []]);
  channel().onSubscribed();
  expect([takeEvents(), takeRequests()]).toEqual([[['pusher:reconnected']], []]);
});

it('asks again whether it is gone once an expired session of the user has been renewed', () => {
  const checkSessionExpiredAPI = vi.fn();
  Object.assign(App, { checkSessionExpiredAPI });
  signIn();
  vi.advanceTimersByTime(heartbeatInterval);
  const refused = failure('811', '');
  respond('updateHeartbeat', refused);
  expect(checkSessionExpiredAPI).toHaveBeenCalledExactlyOnceWith(refused, expect.any(Function));
  checkSessionExpiredAPI.mock.calls[0]![1]();
  respond('updateHeartbeat', failure('815', ''));
  respond('createSession', { notificationSessionToken: 'second' });
  expect(openChannels()).toEqual(['second']);
});

it('fetches what was missed after an interruption, and checks the session', () => {
  const expected = [
    ['pusher:error:subscription', 'refused'],
    ['pusher:reconnected'],
    ['refresh:module:list:event'],
    ['notification:payload:subscription', 'open'],
    ['notification:payload:subscription', 'previewed'],
    ['refresh:glowhall:tracking'],
    ['refresh:attachments:cache', 'reconnect'],
    ['refresh:esignatures:cache', 'reconnect'],
    ['show:offline:alert'],
  ] as const;
  const takeEvents = recordEvents('refresh:messages:cache', ...new Set(expected.map(([name]) => name)));
  signIn();
  channel().onFailed('subscription', 'refused');
  expect(App.Globals.pusherDisabled).toBe(true);
  channel().onSubscribed();
  expect(App.Globals.pusherDisabled).toBe(false);
  respond('updateHeartbeat', failure(0, ''));
  expect(takeEvents()).toEqual(expected);
});

it('fetches what the page has read before the channel was subscribed', () => {
  const expected = [
    ['refresh:module:list', true, 'event'],
    ['notification:payload:subscription', 'open'],
    ['notification:payload:subscription', 'previewed'],
  ] as const;
  const others = ['pusher:reconnected', 'refresh:glowhall:tracking', 'refresh:attachments:cache'] as const;
  const takeEvents = recordEvents(...others, ...new Set(expected.map(([name]) => name)));
  signIn();
  expect(takeEvents()).toEqual([]);
  channel().onSubscribed();
  expect(takeEvents()).toEqual(expected);
});

it('counts a refused session as a connection error, and does not retry', () => {
  const takeEvents = recordEvents('pusher:error:connection');
  vent.pub('notification:init');
  respond('createSession', failure('500', ''));
  vi.advanceTimersByTime(heartbeatInterval);
  expect([App.Globals.pusherDisabled, takeEvents().length, takeRequests(), channels]).toEqual([true, 1, [], []]);
});

it.each([
  ['session:end', ['removeSession']],
  ['show:maintenance:mode', []],
  ['show:suspended:mode', []],
] as const)('stops at once on %s, and starts the next session afresh', (event, removals) => {
  signIn();
  vent.pub('notification:cache:message', [{ guid: 'a' } as MessageListItem]);
  vent.pub('notification:resource:subscribe', 'b', 'message');
  takeRequests();
  vent.pub(event);
  vent.pub('notification:destroy');
  expect(openChannels()).toEqual([]);
  expect(vi.getTimerCount()).toBe(0);
  expect(takeRequests().map(([name]) => name)).toEqual(removals);

  signIn('second');
  vent.pub('notification:subscribe:message:cache');
  vent.pub('notification:subscribe', ['c'], 'message');
  expect(respond('subscribe')).toEqual(subscribing('Message', 'c'));
});

it('opens no channel for a session that is created after the sign-out', () => {
  vent.pub('notification:init');
  vent.pub('session:end');
  respond('createSession', { notificationSessionToken: 'late' });
  expect([channels, vi.getTimerCount()]).toEqual([[], 0]);
});

it('adds the authentication key to a device session', () => {
  App.setPref({ authKey: 'key' });
  vent.pub('notification:init:device', { deviceType: 'Android', pushToken: 'push' });
  const options = { deviceType: 'Android', pushToken: 'push', authenticationToken: 'key', userTracking: true };
  expect(takeRequests()).toEqual([['createDeviceSession', options]]);
});
