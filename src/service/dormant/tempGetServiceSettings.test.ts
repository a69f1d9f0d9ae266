/*
 * Runs the settings reader against a stubbed fetch and a fake clock, so that batching, caching and
 * refreshing can be stepped through by the millisecond. Each response carries the number of
 * requests made so far as its version, which tells a cached answer from a new one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { forgetAnswers } from '#app/preferences/preferences';
import { json, stubFetch } from '../testing/stubFetch';
import { MessagingAPI } from '../transport/MessagingAPI';
import { tempGetServiceSettings } from './tempGetServiceSettings';

let requests: Request[];

/** Resolves with the response. Real time passes only for the response body. */
async function read(names: string): Promise<unknown> {
  const answer = new Promise((resolve) => tempGetServiceSettings({ serviceGuid: '5', names }, resolve));
  // The call above has already started its 10 ms batch timer, so advancing by exactly that much
  // sends the request.
  await vi.advanceTimersByTimeAsync(10);
  return answer;
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  MessagingAPI.ssoUrl = 'https://directory.example';
  requests = stubFetch(({ url }) => json({ names: new URL(url).searchParams.get('names'), version: requests.length }));
  forgetAnswers();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('answers every caller, with one request for each query', async () => {
  // All three calls start before the clock moves, so the third finds the key "a-5" already waiting
  // and joins the first call's request.
  expect(await Promise.all([read('a'), read('b'), read('a')])).toMatchObject([
    { names: 'a' },
    { names: 'b' },
    { names: 'a' },
  ]);
  expect(requests).toHaveLength(2);
});

it('answers from the cache and refreshes it once the calls have paused', async () => {
  await read('c');
  expect([await read('c'), await read('c')]).toMatchObject([{ version: 1 }, { version: 1 }]);
  expect(requests).toHaveLength(1);
  // Each cached read restarts the 5000 ms refresh timer; once it fires, the refresh waits another
  // 10 ms for its batch.
  await vi.advanceTimersByTimeAsync(5010);
  expect(requests).toHaveLength(2);
});

it('prefers the session of a link to the one in memory', async () => {
  Object.assign(App, { proxySessionToken: 'link', sessionToken: 'memory' });
  await read('d');
  Object.assign(App, { proxySessionToken: undefined, sessionToken: undefined });
  expect(new URL(requests[0]!.url).searchParams.get('token')).toBe('link');
});

// A day is exactly the cache's lifetime, and an entry whose age equals the lifetime already counts
// as expired.
it.each([
  ['a day', () => vi.setSystemTime(Date.now() + 86_400_000)],
  ['a sign-out', forgetAnswers],
])('asks again after %s', async (names, pass) => {
  await read(names);
  pass();
  expect(await read(names)).toMatchObject({ version: 2 });
});
