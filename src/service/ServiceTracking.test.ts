import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { forgetAnswers } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { ServiceTracking, type TrackingRecord } from './ServiceTracking';
import { json, stubFetch } from './testing/stubFetch';
import { MessagingAPI } from './transport/MessagingAPI';

beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: 'https://directory.example', vpsUrl: 'https://portal.example' });
  App.setPref({ emailAddress: 'petra@acme.example' });
  forgetAnswers();
  ServiceTracking.bind();
});

afterEach(() => {
  vi.unstubAllGlobals();
  ServiceTracking.unbind();
  App.removePreference('emailAddress');
});

const feed = { pageSize: 100, filter: { types: ['MessageReplied', 'AttachmentEsigned'] } };
const rows = (count: number) =>
  Array.from({ length: count }, (_, i) => ({ trackingType: 'MessageReplied', date: `${i}` }));

/** Returns the first result of a feed search, cached or not, while the service has `count` events. */
const search = (count: number, params: object = feed): Promise<{ results: TrackingRecord[]; totalItems: number }> => {
  stubFetch(() => json({ results: rows(count), totalItems: count }));
  return new Promise((resolve) =>
    ServiceTracking.searchGlowUserTracking(params, (page) => !page.responseStatus && resolve({ results: [], ...page })),
  );
};

const notice = {
  ...{ Type: 'attachmentEsigned', AssetGuid: '7', AssetName: 'Clocks', Timestamp: '2020-07-31T09:00:00' },
  ...{ UserEmail: 'gustav@acme.example', UserName: 'Gustav' },
};
async function push(...types: string[]): Promise<void> {
  for (const Type of types) vent.pub('notification:payload:usertracking', { ...notice, Type });
  await new Promise((resolve) => setTimeout(resolve));
}

it.each([
  [3, 4],
  [100, 100],
])('prepends a pushed event to a cached feed of %i events', async (count, kept) => {
  await search(count);
  await push('attachmentEsigned', 'messagePrinted');
  const { results, totalItems } = await search(1);
  expect([results.length, totalItems]).toEqual([kept, count + 1]);
  expect(results.slice(0, 2)).toEqual([
    {
      ...{ trackingType: 'AttachmentEsigned', date: '2020-07-31T09:00:00Z' },
      ...{ attachmentGuid: '7', attachmentName: 'Clocks' },
      ...{ actorUserEmail: 'gustav@acme.example', actorUserName: 'Gustav' },
    },
    { trackingType: 'MessageReplied', date: '0' },
  ]);
});

it('prepends an event of any type, once, to a feed that was searched without types', async () => {
  const unfiltered = { pageSize: 100 };
  await search(1, unfiltered);
  await push('messagePrinted', 'messagePrinted');
  await push('messagePrinted');
  const { results } = await search(1, unfiltered);
  expect(results.map(({ trackingType }) => trackingType)).toEqual(['MessagePrinted', 'MessageReplied']);
});

const time = Date.UTC(2020, 6, 31, 9);

it.each(['2020-07-31T09:00:00', '2020-07-31T09:00:00Z', `/Date(${time})/`])('reads the time %s as UTC', (Timestamp) => {
  expect(Date.parse(ServiceTracking.processTracking({ ...notice, Timestamp }).date)).toBe(time);
});

it('searches again after a page without rows', async () => {
  stubFetch(() => json({ currentPage: 1 }));
  await new Promise((resolve) => ServiceTracking.searchGlowUserTracking(feed, resolve));
  expect((await search(1)).totalItems).toBe(1);
});

it('caches only the feed search, and only for the same user', async () => {
  await search(0);
  expect((await search(1)).totalItems).toBe(1);
  await search(2, { ...feed, noCache: true });
  await search(3, { ...feed, pageSize: 25 });
  expect((await search(4)).totalItems).toBe(1);
  App.setPref({ emailAddress: 'gustav@acme.example' });
  expect((await search(5)).totalItems).toBe(5);
});
