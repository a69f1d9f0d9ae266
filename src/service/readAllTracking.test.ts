import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { readAllTracking } from './readAllTracking';
import type { TrackingRecord } from './ServiceTracking';
import { json, stubFetch } from './testing/stubFetch';
import { failure } from './transport/answer';
import { MessagingAPI } from './transport/MessagingAPI';

beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: 'https://directory.example', vpsUrl: 'https://portal.example' });
  App.checkSessionExpiredAPI = ((_: unknown, retry: () => void) => retry()) as never;
});

afterEach(() => vi.unstubAllGlobals());

const page = (date: string, totalPages: number) => json({ results: [{ date }], totalPages });
const ofTotal = (dates: string, totalItems: number) =>
  json({ results: [...dates].map((date) => ({ date })), totalPages: 2, totalItems });
const refusal = (code: string) => json(failure(code, 'No'), 400);

it.each([
  ['joins all pages', [page('a', 3), page('b', 3), page('c', 3)], { results: [...'abc'].map((date) => ({ date })) }],
  [
    'joins them once where a new event has moved one onto the next page',
    [ofTotal('cb', 3), ofTotal('ba', 4)],
    { results: [...'cba'].map((date) => ({ date })) },
  ],
  ['takes "nothing found" as an empty result', [refusal('910')], { results: [] }],
  ['repeats a page after renewing the session', [refusal('811'), page('a', 1)], { results: [{ date: 'a' }] }],
  ['fails as a whole if a later page fails', [page('a', 2), refusal('1')], failure('1', 'No')],
])('%s', async (_, responses, expected) => {
  stubFetch(() => responses.shift()!);
  expect(await readAllTracking('message', { messageGuids: ['7'] })).toMatchObject(expected);
  expect(responses).toEqual([]);
});

it('cancels the running request when aborted', async () => {
  const reading = new AbortController();
  const requests = stubFetch(() => new Promise(() => {}));
  void readAllTracking('attachment', {}, reading.signal);
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  reading.abort();
  expect(requests[0]!.signal.aborted).toBe(true);
});

it.each([
  ['ends at the page that makes up the total', [['new', 'a'], ['b']], 4, 1, ['new', 'a', 'b', 'c']],
  [
    'reads on if new events come last',
    [
      ['a', 'b'],
      ['c', 'new'],
    ],
    4,
    2,
    ['a', 'b', 'c', 'new'],
  ],
  ['reads on if a known event is gone', [['new', 'a'], ['c']], 3, 2, ['new', 'a', 'c']],
])('of a history that is known, %s', async (_, pages, totalItems, requests, expected) => {
  const events = (dates: string[]) => dates.map((date) => ({ date })) as TrackingRecord[];
  const sent = stubFetch(() => json({ results: events(pages.shift()!), totalPages: 2, totalItems }));
  const answer = await readAllTracking('message', {}, undefined, events(['a', 'b', 'c']));
  expect([sent.length, answer]).toEqual([requests, { results: events(expected) }]);
});
