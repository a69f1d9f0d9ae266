/*
 * Drives an `Account` through its public methods and bus events, on a fake clock and with `fetch`
 * stubbed. `connect` writes a token record into the preferences, builds the account and restores
 * it. The default stub counts refreshes and API calls apart and accepts only the token "new", so a
 * restored account is rejected until it has renewed its token. Tests change the refresh answer or
 * replace `fetch` to bring about refusals, outages and slow responses. The last tests call `send`
 * directly, without connecting first.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { type OauthTokenRecord, removeToken, storedToken, storeToken } from '../storedTokens';
import { Account } from './Account';
import type { Provider } from './Provider';
import { singlePage } from './paging';
import { readBytes, send } from './send';
import { answerSearch } from './serve';

// Encrypting the stored record needs real time.
vi.mock('#app/preferences/preferences', async (original) => ({
  ...(await original()),
  preferencesSaved: async () => {},
}));

const minutes = 60_000;
const api = { url: 'https://box.example/files' };
let account: Account;
let refreshes: number;
let calls: number;
let refreshAnswer: () => object | Promise<object>;
let refreshStatus: number;

/**
 * A string is stored as it is, which allows unreadable records; an object is laid over a default
 * token pair. Without a `check` in `provider`, the account counts as connected once this resolves.
 */
async function connect(record: OauthTokenRecord | string = {}, provider: Partial<Provider> = {}): Promise<void> {
  const boxHash =
    typeof record === 'string' ? record : JSON.stringify({ access_token: 'old', refresh_token: 'r', ...record });
  App.setPref({ boxHash });
  account = new Account({
    prefix: 'box',
    expireCounter: true,
    onRejection: 'replay',
    authorizeUrl: () => '',
    ...provider,
  });
  // Sends renewals to the URL that the `fetch` stub counts as a refresh. With the account as
  // context, `destroy` ends this subscription too.
  vent.on('refresh:resource', (_, __, answer) => answer({ url: 'refresh', method: 'POST' }), account);
  await account.restore();
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('navigator', {});
  refreshes = calls = 0;
  refreshStatus = 200;
  refreshAnswer = () => ({ AccessToken: 'new' });
  // Plain records, because reading a real response's body needs real time.
  const response = (status: number, body: object) => ({
    ok: status < 400,
    status,
    text: async () => JSON.stringify(body),
  });
  // The old token gets a 401, so one successful request takes two API calls with a refresh between
  // them.
  vi.stubGlobal('fetch', async (url: string, { headers }: { headers: Headers }) => {
    if (url === 'refresh') {
      refreshes++;
      return response(refreshStatus, await refreshAnswer());
    }
    calls++;
    return response(headers.get('Authorization') === 'Bearer new' ? 200 : 401, {});
  });
});

afterEach(() => {
  account.destroy();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// The first refresh comes after 1000 ms because the age of a restored token is unknown. The next
// follows two thirds of the lifetime later: 600 s gives 400 s, and the default of 3600 s gives 40
// minutes. Stopping one millisecond short pins the exact moment.
it.each([
  ['600', 400_000],
  [undefined, 40 * minutes],
])('renews a stored token after a second, then after two thirds of the lifetime %s', async (expires_in, delay) => {
  await connect({ expires_in });
  await vi.advanceTimersByTimeAsync(1000 + delay - 1);
  expect(refreshes).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(refreshes).toBe(2);
});

// Zero gives a delay of 0 and "soon" gives NaN. Neither is greater than 0, so no timer follows the
// refresh after the first second.
it.each([0, 'soon'])('sets no countdown for the lifetime %s', async (expires_in) => {
  await connect({ expires_in });
  await vi.advanceTimersByTimeAsync(600 * minutes);
  expect(refreshes).toBe(1);
});

// `keep` notes the time at which the token was taken in, and the comparison is strict: at exactly
// 30 minutes nothing happens, one millisecond later the token is renewed. The countdown is off, as
// it would refresh by itself.
it('renews on resume only a token that is older than 30 minutes', async () => {
  await connect({}, { expireCounter: false });
  for (const [wait, expected] of [
    [30 * minutes, 0],
    [1, 1],
  ] as const) {
    await vi.advanceTimersByTimeAsync(wait);
    vent.pub('oauth:resource:refresh');
    // Moves no time, but lets the pending promises run, so that a started refresh has reached
    // `fetch`.
    await vi.advanceTimersByTimeAsync(0);
    expect(refreshes).toBe(expected);
  }
});

// Under "replay" the first call and its three repetitions make four calls, with a refresh after
// each of the first three; the fourth rejection meets the limit. "refresh" tries one renewal
// without repeating the call, and "disconnect" tries none.
it.each([
  ['replay', { refreshes: 3, calls: 4 }],
  ['refresh', { refreshes: 1, calls: 1 }],
  ['disconnect', { refreshes: 0, calls: 1 }],
] as const)('gives up under the policy "%s" when no refresh brings a token', async (onRejection, expected) => {
  // A response without a token is a refusal and not an outage, so the caller gets the 401 and the
  // stored record is removed.
  refreshAnswer = () => ({ message: 'no' });
  await connect({}, { onRejection });
  expect(await account.request(api)).toMatchObject({ error: { code: 401 } });
  expect({ refreshes, calls }).toEqual(expected);
  expect([account.loggedIn, storedToken('box')]).toEqual([false, undefined]);
});

// A 502 from the refresh makes the renewal an "outage". The request then ends as unanswered, with
// error code 0, and the token is kept. Once the service is back, the same old token is rejected,
// renewed and accepted.
it('keeps the connection while the service that renews the token is down', async () => {
  await connect();
  refreshStatus = 502;
  expect(await account.request(api)).toMatchObject({ responseStatus: { errorCode: 0 } });
  expect([account.loggedIn, refreshes, calls]).toEqual([true, 1, 1]);
  refreshStatus = 200;
  expect(await account.request(api)).not.toHaveProperty('error');
});

it('does not let a running refresh bring the token back', async () => {
  await connect();
  // Ends the connection while the refresh is under way. `refreshCall` holds the signal of the old
  // connection, finds it aborted, and neither stores the new token nor starts a countdown.
  refreshAnswer = () => {
    account.clean();
    return { AccessToken: 'new' };
  };
  expect(await account.refresh()).not.toBe('renewed');
  expect(storedToken('box')).toBeUndefined();
  expect(vi.getTimerCount()).toBe(0);
});

it('sends nothing more that waits for its turn when the connection ends', async () => {
  await connect({}, { atOnce: 1 });
  // Never responds and fails only on abort, so the first request keeps the single place and the
  // second stays in the queue until `forget`.
  const fetch = vi.fn(
    (_: string, { signal }: RequestInit) => new Promise((_, fail) => signal!.addEventListener('abort', fail)),
  );
  vi.stubGlobal('fetch', fetch);
  const answers = Promise.all([account.request(api), account.request({ ...api, method: 'DELETE' })]);
  await vi.advanceTimersByTimeAsync(0);
  account.forget();
  const aborted = { responseStatus: { message: 'abort' } };
  expect(await answers).toMatchObject([aborted, aborted]);
  expect(fetch).toHaveBeenCalledOnce();
});

it('sends a request again that an overloaded provider has put off', async () => {
  // With the countdown on, a refresh after one second would also go through the replaced `fetch`
  // and spoil the count.
  await connect({}, { expireCounter: false });
  const busy = new Response('Busy', { status: 503, headers: { 'Retry-After': '5' } });
  const fetch = vi.fn(async () => Response.json({ subject: 'Hi' })).mockResolvedValueOnce(busy);
  vi.stubGlobal('fetch', fetch);
  const answer = account.request(api);
  await vi.advanceTimersByTimeAsync(4999);
  expect(fetch).toHaveBeenCalledOnce();
  await vi.advanceTimersByTimeAsync(1);
  expect(await answer).toMatchObject({ subject: 'Hi' });
});

it('waits for the successor of a refresh token that another tab has reserved', async () => {
  // Refuses the lock whose name ends in the refresh token "r", as if another tab held it, and
  // grants any other.
  const request = async (name: string, _: object, hold: (lock: object | null) => unknown) =>
    hold(name.endsWith(':r') ? null : {});
  vi.stubGlobal('navigator', { locks: { request } });
  await connect({}, { expireCounter: false });
  const refresh = account.refresh();
  await vi.advanceTimersByTimeAsync(3000);
  expect(refreshes).toBe(0);
  // Plays the other tab storing its result. The waiting refresh goes on with the refresh token
  // "next", whose lock is free, and keeps it because the answer brings no new one.
  storeToken('box', { access_token: 'theirs', refresh_token: 'next' });
  await vi.advanceTimersByTimeAsync(100);
  expect(await refresh).toBe('renewed');
  expect(storedToken('box')).toMatchObject({ access_token: 'new', refresh_token: 'next' });
});

// Finding its record removed, the account forgets its own token as well and sends no refresh.
it('does not store a token again that another tab has removed', async () => {
  await connect();
  removeToken('box');
  expect(await account.refresh()).toBe('refused');
  expect([refreshes, account.loggedIn, storedToken('box')]).toEqual([0, false, undefined]);
});

it('renews its own token after another tab has opened the sign-in page, which removes the stored one', async () => {
  await connect();
  // Clears only the record, whereas `removeToken` in the test before counts as a disconnection.
  // The account still holds its token, renews it and stores it again.
  App.setPref({ boxHash: undefined });
  expect(await account.refresh()).toBe('renewed');
  expect(storedToken('box')).toMatchObject({ access_token: 'new', refresh_token: 'r' });
});

it('renews a token that was stored before there was a list of the connected accounts', async () => {
  removeToken('box');
  // `token_type` and `clientId` are fields that `keep` sets itself. Having them in the record
  // already lets the account take it in while the list stays unset, which the next line verifies.
  await connect({ token_type: 'Bearer', clientId: '' });
  expect(App.getPref().connectedAccounts).toBeUndefined();
  expect(await account.refresh()).toBe('renewed');
});

// The first record is cut off and cannot be parsed. The second comes from the identity proxy, but
// its URL does not contain `authKey`, so `idProxyAuth` ignores it.
it.each([
  '{"access_token',
  JSON.stringify({ idproxy: true, access_token: 'a', idProviderUrl: 'https://other.example' }),
])('stays unconnected with the stored record %s', async (record) => {
  await connect(record, { authKey: 'login.box.example' });
  expect(await account.request(api)).toMatchObject({ error: { code: 'NotConnected' } });
  expect(calls).toBe(0);
});

// After "unknown" the token stays although the account is not confirmed. The search must then
// report a missing response, error code 0, and not an unconnected account.
it('does not offer to connect an account whose provider did not respond to the check', async () => {
  await connect({}, { check: async () => 'unknown' });
  const onSearched = vi.fn();
  vent.on('api:search:outlook:complete', onSearched, account);
  const page = () => singlePage([]);
  await answerSearch(account, 'api:search:outlook', {}, async () => page(), page);
  expect(onSearched.mock.lastCall).toMatchObject([{ responseStatus: { errorCode: 0 } }, {}]);
});

it('has what has failed loaded again once its provider is back, but no endless repetitions of what always fails', async () => {
  let isAway = false;
  const check = vi.fn(async () => (isAway ? ('unknown' as const) : {}));
  await connect({}, { check, expireCounter: false });
  vi.stubGlobal('fetch', async () => ({ ok: false, status: 503, headers: new Headers(), text: async () => '' }));
  // Fails like the first request, so each resume causes a new failure. Without `hasResumed` this
  // would go on forever.
  const load = vi.fn(() => void account.request(api));
  vent.on('app:resume', load, account);
  // In the second round `hasResumed` is still set, as no route event has cleared it. The resume
  // comes all the same, because a look during the outage found the provider away.
  for (const minutesAway of [2, 3]) {
    isAway = true;
    void account.request(api);
    await vi.advanceTimersByTimeAsync(minutesAway * minutes);
    expect(load).not.toHaveBeenCalled();
    isAway = false;
    await vi.advanceTimersByTimeAsync(60 * minutes);
    expect(load).toHaveBeenCalledOnce();
    load.mockClear();
  }
  check.mockClear();
  // The last failure led to one more look, which found the provider present and scheduled no
  // other.
  await vi.advanceTimersByTimeAsync(60 * minutes);
  expect(check).not.toHaveBeenCalled();
});

it.each([
  ['a record', undefined, 'application/json'],
  ['bytes', readBytes, null],
])('accepts the right type when it reads %s', async (_, read, expected) => {
  await connect();
  const fetch = vi.fn(async (_: string, __: RequestInit) => new Response());
  vi.stubGlobal('fetch', fetch);
  await send({ ...api, read });
  expect(new Headers(fetch.mock.lastCall?.[1].headers).get('Accept')).toBe(expected);
});

// The limit applies to each pause and not to the whole: three waits of 50 s add up to 150 s and
// succeed, while a single one of 61 s ends in a timeout.
it.each([
  ['waits as long as a slow response makes progress', [50_000, 50_000, 50_000], { subject: 'Hi' }],
  ['gives up on a response that stalls', [50_000, 61_000, 1], { responseStatus: { errorCode: 0, message: 'timeout' } }],
])('%s', async (_, waits, expected) => {
  const parts = ['{"sub', 'ject":', '"Hi"}'];
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    const body = new ReadableStream({
      start: (output) => signal?.addEventListener('abort', () => output.error()),
      async pull(output) {
        await new Promise((resolve) => setTimeout(resolve, waits.shift()));
        // The abort has already put the stream into its error state, where `enqueue` would throw.
        if (signal?.aborted) return;
        output.enqueue(new TextEncoder().encode(parts.shift()));
        if (parts.length === 0) output.close();
      },
    });
    return new Response(body);
  });
  const answer = send(api);
  await vi.advanceTimersByTimeAsync(200_000);
  expect(await answer).toMatchObject(expected);
});

// Both responses take 100 s. That is too long for a body of 100 characters, but within the time
// that three million characters are given.
it.each([
  ['gives up after a minute without a response', 100, { responseStatus: { errorCode: 0 } }],
  ['gives a large upload more time', 3_000_000, { status: 200 }],
])('%s', async (_, size, expected) => {
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    await new Promise((resolve) => setTimeout(resolve, 100_000));
    signal?.throwIfAborted();
    return new Response();
  });
  const answer = send({ ...api, method: 'POST', body: '-'.repeat(size) });
  await vi.advanceTimersByTimeAsync(100_000);
  expect(await answer).toMatchObject(expected);
});
