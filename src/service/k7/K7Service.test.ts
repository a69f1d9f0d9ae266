/*
 * Drives the legacy mailbox, client and parser together, with only fetch replaced, and checks the
 * text that is sent and the results that come back. Commands start from a method or from a bus
 * event, and completion events are collected in one array. Portal, session and preferences are
 * global, so they are set again before each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { stubFetch } from '../testing/stubFetch';
import { MessagingAPI } from '../transport/MessagingAPI';
import { K7Mailbox } from './K7Mailbox';
import { K7RequestHandler, type LegacyRpcResult } from './K7RequestHandler';
import { K7Service } from './K7Service';

const address = 'https://portal.example/acme/services/api.aspx';
/**
 * Also serves as the context of its own listeners. It is emptied in place later because the
 * listeners push into this very array.
 */
const published: LegacyRpcResult[] = [];

beforeEach(() => {
  // Only Date is faked, which fixes the timestamp in the envelope while `vi.waitFor` can still
  // poll on real timers.
  vi.useFakeTimers({ toFake: ['Date'], now: 1_700_000_000_000 });
  // With this off, background commands carry the header `x-vp-reset-session-expiry`; the archive
  // test turns it on and expects the header to be gone.
  App.setPref({ keepLoggedIn: false });
  K7Service.updateAPIUrl(address);
  MessagingAPI.setSessionToken('session');
  K7Mailbox.bind();
  for (const event of ['api:delete:message:complete', 'api:get:archive:message:list:complete'] as const)
    vent.on(event, (result) => published.push(result), published);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  K7Mailbox.unbind();
  vent.destroy(published);
  published.length = 0;
});

/**
 * The data is inserted as raw text so that a case can contain a bare `new Date(...)`, which
 * JSON.stringify cannot produce. The code is stringified, so the text '0' keeps its quotes.
 */
const reply = (data: string, errCode: unknown = 0) =>
  `{"header":{"command":"any","errCode":${JSON.stringify(errCode)},"errDesc":"Why"},"data":${data}}`;

it('points both APIs at a portal, also after a reset', () => {
  MessagingAPI.resetVPSUrl();
  K7Service.updateAPIUrl(address);
  expect(MessagingAPI).toMatchObject({ vpsUrl: 'https://portal.example/acme', apiVersion: '/v1' });
  K7Service.updateAPIUrl();
  // Without an address only the command URL is cleared; the current API keeps its portal.
  expect([K7Service.apiUrl, MessagingAPI.vpsUrl]).toEqual([undefined, 'https://portal.example/acme']);
});

it('sends a command in its envelope', async () => {
  const requests = stubFetch(() => new Response(reply('{"activeMsgs":3}')));
  const result = await new Promise<LegacyRpcResult>((resolve) => K7Mailbox.getUnreadCount(resolve));
  expect(result).toEqual({ success: true, errCode: 0, errDesc: '', command: 'any', data: { activeMsgs: 3 } });
  expect(requests[0]).toMatchObject({ url: `${address}?getUnreadCount`, method: 'POST', credentials: 'omit' });
  expect(Object.fromEntries(requests[0]!.headers)).toEqual({
    'content-type': 'application/x-www-form-urlencoded; charset=UTF-8',
    'x-pelvorcmd': 'getUnreadCount',
    'x-vp-reset-session-expiry': 'false',
  });
  // Compared as text because the unquoted timestamp keeps the body from being valid JSON.
  expect(await requests[0]!.text()).toBe(
    '{"header":{"command":"getUnreadCount","timestamp":new Date(1700000000000),' +
      '"clientName":"Velpost.Mobile","clientVersion":"2.0.1","token":"session"},"data":{}}',
  );
});

it('sends the session that another tab has renewed, until the user signs out', async () => {
  const requests = stubFetch(() => new Response(reply('{}')));
  const sendCommand = () => new Promise((resolve) => K7Mailbox.getUnreadCount(resolve));
  // Plays the part of another tab: the stored token changes although this tab signed in with
  // "session".
  App.setPref({ token: 'renewed' });
  await sendCommand();
  App.setPref({ token: '' });
  K7Service.logout();
  await sendCommand();
  const bodies = await Promise.all(requests.map((request) => request.text()));
  // After the sign-out the token is an empty string and not missing, because `K7Service.token`
  // falls back to that.
  expect(bodies.map((body) => /"token":"(.*?)"/.exec(body)?.[1])).toEqual(['renewed', '']);
});

it('requests a page of the archive, and publishes it after the callback', async () => {
  App.setPref({ keepLoggedIn: true });
  const requests = stubFetch(() => new Response(reply('{"messages":[]}')));
  await new Promise<void>((resolve) =>
    vent.pub('api:get:archive:message:list', 2, 25, undefined, () => {
      // Nothing may be published yet at this point. The event follows in the same run of code,
      // before the awaited promise continues, so the check below needs no further waiting.
      expect(published).toEqual([]);
      resolve();
    }),
  );
  expect(published).toHaveLength(1);
  expect(requests[0]!.headers.has('x-vp-reset-session-expiry')).toBe(false);
  expect(await requests[0]!.text()).toContain(
    '"data":{"pageNum":2,"responseType":"basic","pageSize":25,' +
      '"filter":{"group":"archive","searchCriteria":""},"sort":{"type":"date","direction":"desc"}}}',
  );
});

it('does not purge by default, and tells a failed request from a lost connection', async () => {
  const requests = stubFetch(() => new Response('Sorry', { status: 500 }));
  vent.pub('api:delete:message');
  // Status 500 turns the reply into the text "Status 500", which does not parse and gives -1. A
  // lost connection would leave no reply and give -500. The event returns no promise, hence the
  // polling.
  await vi.waitFor(() => expect(published).toMatchObject([{ success: false, errCode: -1 }]));
  expect(await requests[0]!.text()).toContain('"data":{"guids":[],"purgeMsg":false}}');
});

// String.raw keeps the backslashes as they would travel. The subject does not begin with a
// bracket, so its date expression stays untouched, while the date in nested JSON gets quotes
// escaped to the depth of its neighbours.
it.each<[string, string, object]>([
  ['a code that is text', reply('{}', '0'), { success: true, errCode: 0, errDesc: '' }],
  ['an error response', reply('{}', 1001010), { success: false, errCode: 1001010, errDesc: 'Why' }],
  ['a bare date', reply('{"date":new Date(-5)}'), { data: { date: 'new Date(-5)' } }],
  [
    'a string that contains a date expression',
    reply(String.raw`{"subject":"My \"born\": new Date(5)","date":new Date(7)}`),
    { data: { subject: 'My "born": new Date(5)', date: 'new Date(7)' } },
  ],
  [
    'a date within JSON within JSON',
    reply(String.raw`{"more":"{\"a\":1,\"date\" : new Date(5)}"}`),
    { data: { more: '{"a":1,"date" : "new Date(5)"}' } },
  ],
  ['no JSON', '<html>', { success: false, errCode: -1, command: false }],
  ['no header', '{"data":{}}', { success: false, errCode: -1 }],
  ['nothing', '', { success: false, errCode: -500 }],
])('parses %s', (_, text, result) => {
  expect(K7RequestHandler.createResponse(text)).toMatchObject(result);
});

it('passes results through onRequestComplete', async () => {
  stubFetch(() => new Response(reply('{}', 1001010)));
  // This replacement never calls the completion, so a callback that runs anyway would prove a way
  // around the hook.
  const hook = vi.spyOn(K7RequestHandler, 'onRequestComplete').mockImplementation(() => {});
  const callback = vi.fn();
  vent.pub('api:archive:message', ['5a0c6a52-7a5e-4c55-9a0e-0d4f3b1c0001'], callback);
  // Waits for the hook first; checked right away, the missing callback would prove nothing.
  await vi.waitFor(() =>
    expect(hook).toHaveBeenCalledWith(expect.objectContaining({ errCode: 1001010 }), expect.anything()),
  );
  expect(callback).not.toHaveBeenCalled();
  // The shared cleanup does not restore spies, so this test does it itself.
  hook.mockRestore();
});
