import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { stubFetch } from '../testing/stubFetch';
import { MessagingAPI } from '../transport/MessagingAPI';
import { K7Mailbox } from './K7Mailbox';
import { K7RequestHandler, type LegacyRpcResult } from './K7RequestHandler';
import { K7Service } from './K7Service';

const address = 'https://portal.example/acme/services/api.aspx';
const told: LegacyRpcResult[] = [];

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: 1_700_000_000_000 });
  App.setPref({ keepLoggedIn: false });
  K7Service.updateAPIUrl(address);
  MessagingAPI.setSessionToken('session');
  K7Mailbox.bind();
  for (const event of ['api:delete:message:complete', 'api:get:archive:message:list:complete'] as const)
    vent.on(event, (result) => told.push(result), told);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  K7Mailbox.unbind();
  vent.destroy(told);
  told.length = 0;
});

const reply = (data: string, errCode: unknown = 0) =>
  `{"header":{"command":"any","errCode":${JSON.stringify(errCode)},"errDesc":"Why"},"data":${data}}`;

it('switches the whole program to a portal, also after the last one was forgotten', () => {
  MessagingAPI.resetVPSUrl();
  K7Service.updateAPIUrl(address);
  expect(MessagingAPI).toMatchObject({ vpsUrl: 'https://portal.example/acme', apiVersion: '/v1' });
  K7Service.updateAPIUrl();
  expect([K7Service.apiUrl, MessagingAPI.vpsUrl]).toEqual([undefined, 'https://portal.example/acme']);
});

it('sends a command in its envelope', async () => {
  const asked = stubFetch(() => new Response(reply('{"activeMsgs":3}')));
  const result = await new Promise<LegacyRpcResult>((answered) => K7Mailbox.getUnreadCount(answered));
  expect(result).toEqual({ success: true, errCode: 0, errDesc: '', command: 'any', data: { activeMsgs: 3 } });
  expect(asked[0]).toMatchObject({ url: `${address}?getUnreadCount`, method: 'POST', credentials: 'omit' });
  expect(Object.fromEntries(asked[0]!.headers)).toEqual({
    'content-type': 'application/x-www-form-urlencoded; charset=UTF-8',
    'x-pelvorcmd': 'getUnreadCount',
    'x-vp-reset-session-expiry': 'false',
  });
  expect(await asked[0]!.text()).toBe(
    '{"header":{"command":"getUnreadCount","timestamp":new Date(1700000000000),' +
      '"clientName":"Velpost.Mobile","clientVersion":"2.0.1","token":"session"},"data":{}}',
  );
});

it('asks for the archive page by page, and tells the page after the callback', async () => {
  App.setPref({ keepLoggedIn: true });
  const asked = stubFetch(() => new Response(reply('{"messages":[]}')));
  await new Promise<void>((answered) =>
    vent.pub('api:get:archive:message:list', 2, 25, undefined, () => {
      expect(told).toEqual([]);
      answered();
    }),
  );
  expect(told).toHaveLength(1);
  expect(asked[0]!.headers.has('x-vp-reset-session-expiry')).toBe(false);
  expect(await asked[0]!.text()).toContain(
    '"data":{"pageNum":2,"responseType":"basic","pageSize":25,' +
      '"filter":{"group":"archive","searchCriteria":""},"sort":{"type":"date","direction":"desc"}}}',
  );
});

it('deletes nothing for good unless told to, and tells a failed request', async () => {
  const asked = stubFetch(() => new Response('Sorry', { status: 500 }));
  vent.pub('api:delete:message');
  await vi.waitFor(() => expect(told).toMatchObject([{ success: false, errCode: -500, command: 'unknown' }]));
  expect(await asked[0]!.text()).toContain('"data":{"guids":[],"purgeMsg":false}}');
});

it.each<[string, string, object]>([
  ['a code that is text', reply('{}', '0'), { success: true, errCode: 0, errDesc: '' }],
  ['a refusal', reply('{}', 1001010), { success: false, errCode: 1001010, errDesc: 'Why' }],
  ['a bare date', reply('{"date":new Date(-5)}'), { data: { date: 'new Date(-5)' } }],
  [
    'a text that speaks of dates',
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
])('reads %s', (_, text, result) => {
  expect(K7RequestHandler.createResponse(text)).toMatchObject(result);
});

it('delivers through the hook', async () => {
  stubFetch(() => new Response(reply('{}', 1001010)));
  const hook = vi.spyOn(K7RequestHandler, 'onRequestComplete').mockImplementation(() => {});
  const callback = vi.fn();
  vent.pub('api:archive:message', ['5a0c6a52-7a5e-4c55-9a0e-0d4f3b1c0001'], callback);
  await vi.waitFor(() =>
    expect(hook).toHaveBeenCalledWith(expect.objectContaining({ errCode: 1001010 }), expect.anything()),
  );
  expect(callback).not.toHaveBeenCalled();
  hook.mockRestore();
});
