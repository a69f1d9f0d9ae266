/*
 * Runs the notification channel end to end: HTTP calls cause events in the service, and WebSocket
 * clients collect the frames that result. `listen` signs a person in, creates a session and
 * subscribes its channel; `deliver` then sends a message for the session to hear about. Each check
 * drains the frames through `take`, so it sees only what arrived since the one before.
 */
import { once } from 'node:events';
import { afterEach, expect, it, vi } from 'vitest';
import { WebSocket } from 'ws';
import { shippedChannelKey } from '../deployment.ts';
import { useService } from '../testing/testClient.ts';

const service = useService();
const [petra, gustav, wanda] = ['professional@acme.example', 'guest@acme.example', 'wanda@acme.example'];
const api = '/svc/acme/api/v1';

// The heartbeat test moves the clock, which must not carry over into other tests.
afterEach(() => void vi.useRealTimers());

function connect(key = shippedChannelKey()) {
  // Replacing only "http" also turns "https" into "wss".
  const socket = new WebSocket(`${service.origin().replace('http', 'ws')}/channel/app/${key}?protocol=7`);
  const frames: Array<{ event: string; data: Record<string, unknown> }> = [];
  socket.on('message', (text) => {
    const { event, data } = JSON.parse(`${text}`);
    // The server sends `data` as JSON text within the JSON frame, hence the second parse.
    frames.push({ event, data: JSON.parse(data) });
  });
  const send = (event: string, data = {}) => socket.send(JSON.stringify({ event, data }));

  /** The frames since the last call. The response to a ping shows that all of them have arrived. */
  async function take() {
    send('pusher:ping');
    // Frames keep their order, so whatever the server sent before the pong is already here. The
    // previous call removed its own pong, which therefore cannot end this wait early.
    await vi.waitFor(() => expect(frames.at(-1)?.event).toBe('pusher:pong'));
    return frames.splice(0).slice(0, -1);
  }
  return { socket, frames, send, take };
}

/** Creates a notification session and subscribes its channel. */
async function listen(emailAddress: string, options: object = {}) {
  const token = await service.signIn(emailAddress);
  const session = await service.call('POST', `${api}/notifications`, options, { token });
  // The session token goes into each body, because the routes find the session by it. A GET has no
  // body.
  const call = (method: string, path: string, body = {}) =>
    service.call(method, api + path, method === 'GET' ? undefined : { ...session, ...body }, { token });
  const client = connect();
  // A socket that is still connecting cannot send.
  await once(client.socket, 'open');
  client.send('pusher:subscribe', { channel: session.notificationSessionToken });
  // Discards the frames of the connection setup, so that tests see only later ones.
  await client.take();
  const subscribe = (...guids: string[]) =>
    call('POST', '/notifications/subscription', {
      subscriptions: guids.map((subscriptionGuid) => ({ subscriptionType: 'Message', subscriptionGuid })),
    });
  const takeField = async (field: string) => (await client.take()).map(({ data }) => data[field]);
  return { ...client, call, subscribe, takeField, channel: session.notificationSessionToken };
}

const deliver = (more: object = {}) =>
  service.call('POST', '/control/messages', { from: petra, to: [gustav], subject: 'Clocks', ...more });
const files = ['a.txt', 'b.txt', { name: 'c.pdf', type: 'ESignature' }];

it('greets, ignores broken frames, and stops sending after an unsubscribe', async () => {
  const client = await listen(petra);
  // Invalid JSON, JSON that is no object, and a subscription without data. The event expected
  // below shows that the socket outlives all three.
  for (const frame of ['{', 'null', '{"event":"pusher:subscribe"}']) client.socket.send(frame);
  const event = { emailAddress: petra, event: 'Anything', data: { a: 1 } };
  await service.call('POST', '/control/channel/events', [event, { ...event, emailAddress: gustav }]);
  expect(await client.take()).toEqual([{ event: 'Anything', data: { a: 1 } }]);

  client.send('pusher:unsubscribe', { channel: client.channel });
  // The pong shows that the server has handled the unsubscribe before the next event is published.
  await client.take();
  await service.call('POST', '/control/channel/events', event);
  expect(await client.take()).toEqual([]);
});

it('closes a socket with a wrong key', async () => {
  const { socket, frames } = connect('wrong');
  const [code] = await once(socket, 'close');
  expect([code, frames]).toMatchObject([4001, [{ event: 'pusher:error', data: { code: 4001 } }]]);
});

it('cuts sockets without a closing frame, and refuses new ones until a reset', async () => {
  // The listener for `close` must be in place before the cut, or the event could be missed.
  const closed = once((await listen(petra)).socket, 'close');
  await service.call('POST', '/control/channel/cut', { refuseFor: 600_000 });
  // 1006 is what a client reports when the connection ends without a closing frame.
  expect((await closed)[0]).toBe(1006);
  // The session outlives its socket: it is still listed, with no sockets.
  expect(await service.call('GET', '/control/channel')).toMatchObject([{ emailAddress: petra, sockets: 0 }]);
  await expect(once(connect().socket, 'open')).rejects.toThrow();
  // The refusal would last ten minutes, so only the reset can explain the connection that follows.
  await service.call('POST', '/control/reset');
  await once(connect().socket, 'open');
});

it('announces each wanted kind of new item once, to the recipients only', async () => {
  const all = { newAssetNotificationFilters: ['message', 'attachment', 'esignature'] };
  const clients = [
    await listen(gustav, all),
    await listen(gustav, { newAssetNotificationFilters: ['esignature'] }),
    await listen(petra, all),
  ];
  await deliver({ files });
  // Both sessions of the recipient get the same delivery, each through its own filters. The sender
  // gets nothing despite wanting every kind.
  const kinds = await Promise.all(clients.map(({ takeField }) => takeField('Type')));
  expect(kinds).toEqual([['Message', 'Attachment', 'ESignature'], ['ESignature'], []]);
});

it('sends tracking events to those who may see them, but not for their own actions', async () => {
  const tracking = { enableUserTrackingNotifications: true };
  const [sender, reader, stranger] = await Promise.all([petra, gustav, wanda].map((one) => listen(one, tracking)));
  const { messageGuid } = await deliver({ files, acts: { [gustav]: ['read', 'sign'] } });
  // The sending itself shows up only as `myMessageSent`; the other three are the recipient's
  // actions.
  expect(await sender!.takeField('Type')).toEqual([
    'myMessageSent',
    'messageReviewed',
    'messageReceived',
    'attachmentEsigned',
  ]);
  // The recipient's own reading and signing are absent here.
  expect((await reader!.take()).map(({ data }) => data)).toMatchObject([
    { Type: 'messageSent', AssetGuid: messageGuid, AssetName: 'Clocks', UserEmail: petra, UserName: 'Petra Probe' },
    { Type: 'attachmentEsignSent', AssetName: 'c.pdf' },
  ]);
  expect(await stranger!.take()).toEqual([]);

  // Without tracking, the sender does not learn that the message was read.
  await deliver({ allowTracking: false, acts: { [gustav]: ['read'] } });
  expect(await sender!.takeField('Type')).toEqual(['myMessageSent']);
});

it('announces a change once for each subscribed guid, and only to those who have the item', async () => {
  // The delivery precedes the sessions, so its own announcements reach none of them.
  const { messageGuid, attachmentGuids } = await deliver({ files });
  const document = attachmentGuids[2];
  const [sender, reader, stranger] = [await listen(petra), await listen(gustav), await listen(wanda)];
  // The message guid goes in without dashes, yet the payload below is expected to have them.
  for (const client of [sender, stranger]) await client.subscribe(messageGuid.replaceAll('-', ''), document);

  await reader.call('GET', `/messages/${messageGuid}`);
  // Opening the message changes the message and its document, and each is announced once.
  expect(await sender.takeField('AssetGuid')).toEqual([messageGuid, document]);
  // Ending a subscription takes plain guids, whereas starting one takes objects.
  await sender.call('DELETE', '/notifications/subscription', { subscriptions: [messageGuid] });
  await reader.call('POST', `/messages/${messageGuid}/tracking/print`);
  await sender.call('PUT', `/attachments/${document}/deadline`, { eSignatureDeadline: '2099-01-01' });
  // Printing changed the message, which is no longer subscribed, so only the new deadline is
  // announced.
  expect(await sender.takeField('AssetGuid')).toEqual([document]);
  expect(await stranger.take()).toEqual([]);
});

it('ends a session that has had no heartbeat for twenty minutes', async () => {
  const { call } = await listen(petra);
  const heartbeatAfter = async (minutes: number) => {
    // Each step starts from the time already moved, so the second heartbeat comes 38 minutes after
    // the start. It succeeds only because the first one renewed the session; the gap of 21 minutes
    // then exceeds the limit.
    vi.setSystemTime(Date.now() + minutes * 60_000);
    return (await call('PUT', '/notifications/heartbeat')).responseStatus?.errorCode;
  };
  expect([await heartbeatAfter(19), await heartbeatAfter(19), await heartbeatAfter(21)]).toEqual([
    undefined,
    undefined,
    '815',
  ]);
});
