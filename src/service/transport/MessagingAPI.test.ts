/*
 * Runs the HTTP transport against a stubbed fetch and checks both ends of a request: the URL,
 * headers and credentials that go out, and the answer, bus events or App callbacks that come back.
 * Most tests go through one helper, which sends a request and returns what its completion callback
 * got. App, the bus and MessagingAPI are shared by all tests, so the hooks select a portal before
 * each one and clear tokens, callbacks and subscriptions after it.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import { type FileContent, MessagingAPI, type RequestSpec } from './MessagingAPI';
import { path } from './path';
import { followUser } from './repetitions';

const central = 'https://directory.example';
const portal = 'https://portal.example/acme';

// The portal must differ from the directory, or portal requests would count as central and lose
// their version and session header. Setting both again also undoes resetVPSUrl, which clears the
// portal and the version.
beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: central, vpsUrl: portal, apiVersion: '/v1' });
  App.setPref({ token: '', keepLoggedIn: false });
});

afterEach(() => {
  vi.unstubAllGlobals();
  // The array is also the third argument of each vent.on here, so it identifies the subscriptions
  // to remove. It is emptied in place because the handlers hold this same array.
  vent.destroy(calls);
  calls.length = 0;
  MessagingAPI.timeoutTime = 30_000;
  for (const name of ['temporarySessionToken', 'proxySessionToken', 'sessionToken', 'launchParameter'] as const)
    App[name] = undefined;
  for (const name of ['maintenanceMode', 'suspendedMode', 'isMaintenanceShown', 'isChoosingPortal'] as const)
    App[name] = undefined;
});

const calls: unknown[] = [];

/** Returns what the completion callback receives, or undefined if it is not called. */
async function ask(spec: RequestSpec): Promise<unknown> {
  // Stays undefined when handleRequest skips the callback, as it does for a diverted answer or an
  // aborted download.
  let delivered: unknown;
  await MessagingAPI.handleRequest(MessagingAPI.request(spec), (answer) => {
    delivered = answer;
    calls.push('delivered');
  });
  return delivered;
}

// The directory, another portal, /public/ping and profiler paths get no version. A GET sends its
// json as the whole query, in which addressOf escapes just %, #, & and +. So "5 #&" becomes "5
// %23%26" there, and the URL parser of Request then turns the space into %20 and the quotes into
// %22. A query record goes through URLSearchParams instead, which writes a space as "+".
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
])('builds the URL for %j', async (spec, address) => {
  const requests = stubFetch();
  await ask(spec);
  expect(requests[0]!.url).toBe(address);
});

it('puts the profiling flags of the page before the query', async () => {
  // The text "null" counts as a flag without a value, so the bare name is sent.
  const flags: Record<string, string> = { perfprofiler: 'null', executionmetrics: 'a b' };
  App.launchParameter = (name) => flags[name];
  const requests = stubFetch();
  await ask({ path: '/a', query: { page: 1 } });
  await ask({ path: '/a', answer: 'bytes' });
  // The Trident part makes flags() append the current time in milliseconds, which has 13 digits,
  // so that no two URLs are served from the cache.
  vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 (Windows NT 10.0; Trident/7.0; rv:11.0) like Gecko' });
  await ask({ path: '/a' });
  expect(requests[0]!.url).toBe(`${portal}/api/v1/a?perfprofiler&executionmetrics=a%20b&page=1`);
  expect(requests[1]!.url).toBe(`${portal}/api/v1/a`);
  expect(requests[2]!.url).toMatch(/&timestamp\d{13}$/);
});

// Each step leaves the earlier tokens set, so a changed header shows which token takes precedence.
// The directory gets nothing but the temporary token, and another portal gets none at all.
it('chooses the session token by the kind of request', async () => {
  const requests = stubFetch();
  const sessions = async () => {
    // Empties the array that the stub keeps pushing to. A new array would stay empty.
    requests.length = 0;
    await ask({ path: '/a' });
    await ask({ path: '/a', answer: 'bytes' });
    await ask({ path: '/a', base: 'central' });
    await ask({ path: '/a', otherPortal: 'https://other.example' });
    return requests.map(({ headers }) => headers.get('X-vp-session-token'));
  };
  expect(await sessions()).toEqual([null, null, null, null]);
  App.sessionToken = 'session';
  expect(await sessions()).toEqual(['session', 'session', null, null]);
  App.proxySessionToken = 'proxy';
  expect(await sessions()).toEqual(['proxy', 'proxy', null, null]);
  App.setPref({ token: 'stored' });
  expect(await sessions()).toEqual(['stored', 'stored', null, null]);
  App.temporarySessionToken = 'temporary';
  expect(await sessions()).toEqual(['temporary', 'temporary', 'temporary', null]);
  // Without a portal, vpsUrl falls back to the directory, so the first three requests count as
  // central. The stored token is still set but is not sent there.
  MessagingAPI.resetVPSUrl();
  App.temporarySessionToken = undefined;
  expect(await sessions()).toEqual([null, null, null, null]);
  expect(requests[0]!.url).toBe(`${central}/api/a`);
});

it('does not send a request whose path has a dot segment', async () => {
  const requests = stubFetch();
  // addressOf throws inside the try block of send, before fetch is reached, so the caller gets an
  // ordinary failure with code 0 instead of an exception.
  expect(await ask({ path: path`/data/${'..'}` })).toMatchObject({ responseStatus: { errorCode: 0 } });
  expect(requests).toEqual([]);
});

it('names the setting to check when a page answers in place of the directory', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  stubFetch(() => new Response('<!doctype html>'));
  await ask({ path: '/public/services/single', base: 'central' });
  await ask({ path: '/labels' });
  // Both answers are unreadable pages with status 200, but the message appears once, since the
  // portal's answer to /labels does not log it.
  expect(log.mock.calls).toEqual([[expect.stringMatching(`${central}.* SSO_URL`)]]);
  log.mockRestore();
});

it('omits secrets from the echoed request', () => {
  stubFetch();
  const { echo } = MessagingAPI.request({ path: '/login', json: { username: 'petra', password: 'pw' } });
  expect(echo).toEqual({ username: 'petra' });
});

it('sends the client name to portals only, and does not extend the session for background requests', async () => {
  const requests = stubFetch();
  await ask({ path: '/a', isBackground: true, headers: { 'x-vp-password': 'cHc=', Accept: 'text/html' } });
  // Staying signed in makes skipCheckResetSessionExpiry return false, so the second background
  // request lacks the expiry header. The exact comparison below also shows that the directory gets
  // no client name.
  App.setPref({ keepLoggedIn: true });
  await ask({ path: '/a', isBackground: true, base: 'central', method: 'POST', json: { userName: 'Ü' } });
  const [first, second] = requests.map(({ headers }) => Object.fromEntries(headers));
  expect(first).toMatchObject({
    'x-vp-client-name': 'WebApp',
    'x-vp-reset-session-expiry': 'false',
    accept: 'text/html',
  });
  expect(second).toEqual({ accept: 'application/json', 'content-type': 'application/json' });
  expect(requests.map(({ credentials }) => credentials)).toEqual(['include', 'include']);
  expect(await requests[1]!.json()).toEqual({ userName: 'Ü' });
});

it.each(['POST', 'PUT'] as const)(
  'does not extend the session by a repeated %s, unless it has other content',
  async (method) => {
    // followUser returns its own stop function, which has to run even if an expectation fails.
    onTestFinished(followUser());
    const requests = stubFetch();
    // The body without its secrets is part of the key that isRepeated gets, next to the method and
    // address. The second "a" therefore counts as a background request, while "b" does not.
    for (const guid of ['a', 'a', 'b']) await ask({ path: '/a', method, json: { guid, password: 'pw' } });
    expect(requests.map(({ headers }) => headers.get('x-vp-reset-session-expiry'))).toEqual([null, 'false', null]);
  },
);

/**
 * Codes from the service are strings, whereas those that the transport derives from the HTTP
 * status are numbers, as in 502 below.
 */
const refusal = (errorCode: string) => ({ responseStatus: { errorCode, message: 'No' } });

// Old date texts are converted by field name: "new Date(-1)" in a deadline becomes the last
// millisecond of 1969, but the same notation in a subject or body stays. A refusal keeps its own
// code despite status 400. Without a readable record or a responseStatus, the HTTP status and its
// text take their place.
it.each<[string, () => Response, unknown]>([
  ['a record', () => json({ a: 1 }), { a: 1 }],
  [
    "an older service's record",
    () =>
      json({
        uploadDate: 'new Date(0)',
        rows: [{ eSignatureDeadline: 'new Date(-1)', messageOptions: { fyeoType: 'uniquePassword' } }],
        attachments: [{ type: 'esignature', status: 'COMPLETED', attachmentOptions: { fyeoType: 'penpass' } }],
        status: 'InReview',
        subject: 'new Date(0)',
        fileName: 'Offer \u202efdp.exe',
        body: '"date":"new Date(0)", "fyeoType":"disabled"',
      }),
    {
      uploadDate: '1970-01-01T00:00:00.000Z',
      rows: [{ eSignatureDeadline: '1969-12-31T23:59:59.999Z', messageOptions: { fyeoType: 'UniquePassword' } }],
      attachments: [{ type: 'ESignature', status: 'Completed', attachmentOptions: { fyeoType: 'penPass' } }],
      status: 'InReview',
      subject: 'new Date(0)',
      fileName: 'Offer fdp.exe',
      body: '"date":"new Date(0)", "fyeoType":"disabled"',
    },
  ],
  [
    'a message that lacks lists',
    () => json({ responseStatus: null, results: [{ sender: { email: null }, to: null, labels: null }] }),
    { results: [{ sender: {}, to: [], cc: [], bcc: [], attachments: [] }] },
  ],
  ['a 204 response', () => new Response(null, { status: 204 }), {}],
  ['an error response', () => json(refusal('907'), 400), refusal('907')],
  [
    'an empty answer',
    () => new Response('', { statusText: 'OK' }),
    { responseStatus: { errorCode: 200, message: 'OK' } },
  ],
  [
    'an HTML error page',
    () => new Response('<p>', { status: 502, statusText: 'Bad Gateway' }),
    { responseStatus: { errorCode: 502, message: 'Bad Gateway' } },
  ],
  ['an error without a reason', () => json({}, 500), { responseStatus: { errorCode: 500, message: '' } }],
])('normalises %s', async (_, answer, record) => {
  stubFetch(answer);
  expect(await ask({ path: '/a' })).toEqual(record);
});

it('distinguishes a network error, a timeout and an abort', async () => {
  const failed = (message: string) => ({ responseStatus: { errorCode: 0, message } });
  stubFetch(() => Promise.reject(new TypeError('Failed to fetch')));
  expect(await ask({ path: '/a' })).toEqual(failed('error'));
  stubFetch(() => new Promise(() => {}));
  const handle = MessagingAPI.request({ path: '/a' });
  // Aborting without a reason gives "abort". The timer aborts with a private symbol, by which send
  // recognises a timeout.
  handle.request.abort();
  expect(await handle.answer).toEqual(failed('abort'));
  MessagingAPI.timeoutTime = 5;
  expect(await ask({ path: '/a' })).toEqual(failed('timeout'));
});

// "online" needs a successful status and comes before the diversion. With status 200, choosing a
// portal does not hold back the notice; with 503 it does, and the caller gets the answer. A notice
// already showing lets code 50 through but not 31. Code 811 is published and delivered as well.
it.each([
  // error code, HTTP status, maintenance notice shown, choosing a portal, expected events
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
  App.maintenanceMode = () => calls.push('maintenance');
  App.suspendedMode = () => calls.push('suspended');
  vent.on('update:online:status', () => calls.push('online'), calls);
  vent.on('api:session:expire', () => calls.push('expired'), calls);
  stubFetch(() => json(refusal(code), status));
  await ask({ path: '/a' });
  expect(calls).toEqual(events);
});

it('delivers files and images, and passes their errors on without global handling', async () => {
  vent.on('api:session:expire', () => calls.push('expired'), calls);
  const requests = stubFetch(() => new Response(new Uint8Array([0, 128, 255])));
  const { blob, data } = (await ask({ path: '/a', answer: 'bytes' })) as FileContent;
  for (const bytes of [await blob.arrayBuffer(), data!]) expect([...new Uint8Array(bytes)]).toEqual([0, 128, 255]);
  // The bytes 0, 128 and 255 split into the 6-bit groups 0, 8, 3 and 63, which Base64 writes as
  // "AID/".
  expect(await ask({ path: '/a', answer: 'image' })).toBe('data:image/png;base64, AID/');
  expect(requests[0]!.credentials).toBe('omit');
  stubFetch(() => json(refusal('811'), 404));
  // send returns a download's answer before isDiverted runs, so code 811 publishes no expiry here.
  expect(await ask({ path: '/a', answer: 'bytes' })).toEqual(refusal('811'));
  stubFetch(() => new Response('<p>', { status: 500 }));
  expect(await ask({ path: '/a', answer: 'image' })).toMatchObject({ responseStatus: { errorCode: 500 } });
  expect(calls).not.toContain('expired');
});

it('delivers a file that is too large for the memory, for saving', async () => {
  const page = { headers: { 'Content-Type': 'text/html' } };
  stubFetch(() => new Response('<p>', page));
  // Fails a single read, the one in fileContent, which then leaves data undefined. The blob is
  // built without that read and so keeps its 3 bytes, under the fixed type instead of text/html.
  vi.spyOn(Blob.prototype, 'arrayBuffer').mockRejectedValueOnce(new DOMException('', 'NotReadableError'));
  const { blob, data } = (await ask({ path: '/a', answer: 'bytes' })) as FileContent;
  expect([blob.size, blob.type, data]).toEqual([3, 'application/octet-stream', undefined]);
});

it('delivers nothing for an aborted download', async () => {
  stubFetch(() => new Promise(() => {}));
  const handle = MessagingAPI.request({ path: '/a', answer: 'bytes' });
  handle.request.abort();
  // A JSON request would get a failure with the message "abort" here; a download resolves to
  // undefined, so no completion callback runs.
  expect(await handle.answer).toBeUndefined();
});

it('remembers the paths of the last 100 requests', async () => {
  stubFetch();
  // request() records the path before anything is awaited, so the order is that of the calls. The
  // 101 entries push out those of earlier tests and then /item/0. The query, and the token in it,
  // is not recorded.
  await Promise.all(
    Array.from({ length: 101 }, (_, index) => ask({ path: `/item/${index}`, query: { token: 'secret' } })),
  );
  const paths = MessagingAPI.historyCall.map(({ cmd }) => cmd);
  expect([paths.length, paths[0], paths.at(-1)]).toEqual([100, '/item/1', '/item/100']);
});
