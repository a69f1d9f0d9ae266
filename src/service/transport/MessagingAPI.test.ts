import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import { MessagingAPI, type RequestSpec } from './MessagingAPI';
import { path } from './path';

const central = 'https://directory.example';
const portal = 'https://portal.example/acme';

beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: central, vpsUrl: portal, apiVersion: '/v1' });
  App.setPref({ token: '', keepLoggedIn: false });
});

afterEach(() => {
  vi.unstubAllGlobals();
  vent.destroy(heard);
  heard.length = 0;
  MessagingAPI.timeoutTime = 30_000;
  for (const name of ['temporarySessionToken', 'proxySessionToken', 'sessionToken', 'launchParameter'] as const)
    App[name] = undefined;
  for (const name of ['maintenanceMode', 'suspendedMode', 'isMaintenanceShown', 'isChoosingPortal'] as const)
    App[name] = undefined;
});

const heard: unknown[] = [];

/** What the completion gets, or undefined when nothing is delivered. */
async function ask(spec: RequestSpec): Promise<unknown> {
  let delivered: unknown;
  await MessagingAPI.handleRequest(MessagingAPI.request(spec), (answer) => {
    delivered = answer;
    heard.push('delivered');
  });
  return delivered;
}

it.each<[RequestSpec, string]>([
  [{ path: '/labels' }, `${portal}/api/v1/labels`],
  [{ path: '/public/ping' }, `${portal}/api/public/ping`],
  [{ path: '/profiler/7' }, `${portal}/api/profiler/7`],
  [{ path: '/public/ping', otherPortal: 'https://other.example' }, 'https://other.example/api/public/ping'],
  [{ path: '/user', base: 'central' }, `${central}/api/user`],
  [{ path: '/user/settings', json: {} }, `${portal}/api/v1/user/settings?{}`],
  [{ path: '/a', json: { guid: '5 #&' } }, `${portal}/api/v1/a?{%22guid%22:%225%20%23%26%22}`],
  [{ path: '/a', query: { page: 1, all: ['x', 'y z'], none: undefined } }, `${portal}/api/v1/a?page=1&all=x&all=y+z`],
  [{ path: '/a?time=5', query: { name: 'R&D #1+2' } }, `${portal}/api/v1/a?time=5&name=R%26D+%231%2B2`],
])('sends %j to its address', async (spec, address) => {
  const asked = stubFetch();
  await ask(spec);
  expect(asked[0]!.url).toBe(address);
});

it('puts the flags of the page before the query', async () => {
  const flags: Record<string, string> = { perfprofiler: 'null', executionmetrics: 'a b' };
  App.launchParameter = (name) => flags[name];
  const asked = stubFetch();
  await ask({ path: '/a', query: { page: 1 } });
  await ask({ path: '/a', answer: 'bytes' });
  vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 (Windows NT 10.0; Trident/7.0; rv:11.0) like Gecko' });
  await ask({ path: '/a' });
  expect(asked[0]!.url).toBe(`${portal}/api/v1/a?perfprofiler&executionmetrics=a%20b&page=1`);
  expect(asked[1]!.url).toBe(`${portal}/api/v1/a`);
  expect(asked[2]!.url).toMatch(/&timestamp\d{13}$/);
});

it('chooses the session by the kind of request', async () => {
  const asked = stubFetch();
  const sessions = async () => {
    asked.length = 0;
    await ask({ path: '/a' });
    await ask({ path: '/a', answer: 'bytes' });
    await ask({ path: '/a', base: 'central' });
    await ask({ path: '/a', otherPortal: 'https://other.example' });
    return asked.map(({ headers }) => headers.get('X-vp-session-token'));
  };
  expect(await sessions()).toEqual([null, null, null, null]);
  App.sessionToken = 'session';
  expect(await sessions()).toEqual(['session', 'session', null, null]);
  App.proxySessionToken = 'proxy';
  expect(await sessions()).toEqual(['proxy', 'session', null, null]);
  App.setPref({ token: 'stored' });
  expect(await sessions()).toEqual(['stored', 'stored', null, null]);
  App.temporarySessionToken = 'temporary';
  expect(await sessions()).toEqual(['temporary', 'temporary', 'temporary', null]);
  MessagingAPI.resetVPSUrl();
  App.temporarySessionToken = undefined;
  expect(await sessions()).toEqual([null, null, null, null]);
  expect(asked[0]!.url).toBe(`${central}/api/a`);
});

it('sends nothing where a value would climb to another operation', async () => {
  const asked = stubFetch();
  expect(await ask({ path: path`/data/${'..'}` })).toMatchObject({ responseStatus: { errorCode: 0 } });
  expect(asked).toEqual([]);
});

it('keeps what was typed in secret from those who hear of an answer', () => {
  stubFetch();
  const { echo } = MessagingAPI.request({ path: '/login', json: { username: 'petra', password: 'pw' } });
  expect(echo).toEqual({ username: 'petra' });
});

it('names the client to portals only, and spares the session in the background', async () => {
  const asked = stubFetch();
  await ask({ path: '/a', isBackground: true, headers: { 'x-vp-password': 'cHc=', Accept: 'text/html' } });
  App.setPref({ keepLoggedIn: true });
  await ask({ path: '/a', isBackground: true, base: 'central', method: 'POST', json: { userName: 'Ü' } });
  const [first, second] = asked.map(({ headers }) => Object.fromEntries(headers));
  expect(first).toMatchObject({
    'x-vp-client-name': 'WebApp',
    'x-vp-reset-session-expiry': 'false',
    accept: 'text/html',
  });
  expect(second).toEqual({ accept: 'application/json', 'content-type': 'application/json' });
  expect(asked.map(({ credentials }) => credentials)).toEqual(['include', 'include']);
  expect(await asked[1]!.json()).toEqual({ userName: 'Ü' });
});

const refusal = (errorCode: string) => ({ responseStatus: { errorCode, message: 'No' } });

it.each<[string, () => Response, unknown]>([
  ['a record', () => json({ a: 1 }), { a: 1 }],
  ['nothing to say', () => new Response(null, { status: 204 }), {}],
  ['a refusal', () => json(refusal('907'), 400), refusal('907')],
  [
    'an empty answer',
    () => new Response('', { statusText: 'OK' }),
    { responseStatus: { errorCode: 200, message: 'OK' } },
  ],
  [
    'a page in place of a record',
    () => new Response('<p>', { status: 502, statusText: 'Bad Gateway' }),
    { responseStatus: { errorCode: 502, message: 'Bad Gateway' } },
  ],
  ['an error without a reason', () => json({}, 500), { responseStatus: { errorCode: 500, message: '' } }],
])('delivers %s as one kind of record', async (_, answer, record) => {
  stubFetch(answer);
  expect(await ask({ path: '/a' })).toEqual(record);
});

it('tells a lost connection, a time limit and an abort apart', async () => {
  const failed = (message: string) => ({ responseStatus: { errorCode: 0, message } });
  stubFetch(() => Promise.reject(new TypeError('Failed to fetch')));
  expect(await ask({ path: '/a' })).toEqual(failed('error'));
  stubFetch(() => new Promise(() => {}));
  const handle = MessagingAPI.request({ path: '/a' });
  handle.request.abort();
  expect(await handle.answer).toEqual(failed('abort'));
  MessagingAPI.timeoutTime = 5;
  expect(await ask({ path: '/a' })).toEqual(failed('timeout'));
});

it.each([
  // code, status, notice shown, choosing a portal: what happens
  ['50', 200, false, true, ['online', 'maintenance']],
  ['50', 503, false, false, ['maintenance']],
  ['50', 503, false, true, ['delivered']],
  ['50', 503, true, false, ['delivered']],
  ['31', 200, true, true, ['online', 'suspended']],
  ['31', 403, false, true, ['delivered']],
  ['811', 200, false, false, ['online', 'expired', 'delivered']],
  ['811', 401, false, false, ['expired', 'delivered']],
])('handles code %s with status %i (notice shown: %s, choosing: %s)', async (code, status, shown, choosing, events) => {
  App.isMaintenanceShown = () => shown;
  App.isChoosingPortal = () => choosing;
  App.maintenanceMode = () => heard.push('maintenance');
  App.suspendedMode = () => heard.push('suspended');
  vent.on('update:online:status', () => heard.push('online'), heard);
  vent.on('api:session:expire', () => heard.push('expired'), heard);
  stubFetch(() => json(refusal(code), status));
  await ask({ path: '/a' });
  expect(heard).toEqual(events);
});

it('delivers bytes and pictures, and their refusals without acting on them', async () => {
  vent.on('api:session:expire', () => heard.push('expired'), heard);
  const asked = stubFetch(() => new Response(new Uint8Array([0, 128, 255])));
  expect(new Uint8Array((await ask({ path: '/a', answer: 'bytes' })) as ArrayBuffer)).toEqual(
    new Uint8Array([0, 128, 255]),
  );
  expect(await ask({ path: '/a', answer: 'image' })).toBe('data:image/png;base64, AID/');
  expect(asked[0]!.credentials).toBe('omit');
  stubFetch(() => json(refusal('811'), 404));
  expect(await ask({ path: '/a', answer: 'bytes' })).toEqual(refusal('811'));
  stubFetch(() => new Response('<p>', { status: 500 }));
  expect(await ask({ path: '/a', answer: 'image' })).toMatchObject({ responseStatus: { errorCode: 500 } });
  expect(heard).not.toContain('expired');
});

it('says nothing of an aborted download', async () => {
  stubFetch(() => new Promise(() => {}));
  const handle = MessagingAPI.request({ path: '/a', answer: 'bytes' });
  handle.request.abort();
  expect(await handle.answer).toBeUndefined();
});
