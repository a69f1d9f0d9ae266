import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import { MessagingAPI } from '../transport/MessagingAPI';
import type { ListRequestParams } from '../transport/search';
import { Data } from '../user/userSettings';
import { attachmentSearch } from './attachmentSearch';

const all = { associations: ['Sent', 'Received'] };
const first = { page: 1, pageSize: 25, filter: all };

beforeEach(() => {
  // a stored page is followed by a request, which would reach into the next test
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  MessagingAPI.vpsUrl = 'https://portal.example';
  App.setPref({ filelist: false, esignlist: false });
  Data.settings = { emailAddress: 'petra@acme.example' };
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  Data.settings = undefined;
});

const newest = '{type:sentOn,direction:desc}';

it.each<[string, () => unknown, object]>([
  [
    'files',
    () => attachmentSearch.searchAttachments({ page: 2, pageSize: 25, filter: all, extra: { source: 'search' } }),
    {
      page: '2',
      pageSize: '25',
      filter: '{types:[Normal],associations:[Sent,Received]}',
      extra: '{source:search,call:regular}',
    },
  ],
  [
    'the types that are asked for',
    () => attachmentSearch.searchESignatures({ filter: { types: ['Normal', 'ESignature'] } }),
    { filter: '{types:[Normal,ESignature]}', extra: '{call:regular}' },
  ],
  [
    'one document',
    () => attachmentSearch.searchESignaturesSingle({ filter: { attachmentGuids: ['7'] } }),
    { page: '1', pageSize: '2', filter: '{types:[ESignature],attachmentGuids:[7]}', extra: '{call:single}' },
  ],
  ['files and documents', () => attachmentSearch.searchFiles({}), { filter: '{types:[Normal,ESignature]}' }],
  [
    'a digest',
    () => attachmentSearch.searchAttachmentsHash({ hashAlgorithm: 'SHA2_256', hashValue: 'ba78' }),
    { page: '1', pageSize: '25', filter: '{hashAlgorithm:SHA2_256,hashValue:ba78}' },
  ],
])('searches for %s', (_, search, query) => {
  const asked = stubFetch();
  search();
  expect(Object.fromEntries(new URL(asked[0]!.url).searchParams)).toEqual({ sort: newest, ...query });
});

/** What a search answers first, when the service would say `name`. */
const found = (name: string, params: ListRequestParams, search = attachmentSearch.searchAttachments) => {
  stubFetch(() => json({ currentPage: params.page, results: [{ guid: name }] }));
  return new Promise((done) => search(params, (answer) => done(!answer.responseStatus && answer.results[0]?.guid)));
};

it('keeps the first page of all files, and nothing else in its place', async () => {
  expect(await found('first', first)).toBe('first');
  for (const [name, other] of Object.entries<ListRequestParams>({
    second: { ...first, page: 2 },
    words: { ...first, filter: { ...all, searchCriteria: 'clock' } },
    named: { ...first, filter: { ...all, attachmentGuids: ['7'] } },
    month: { ...first, filter: { ...all, earliestDate: '2026-01-01' } },
    documents: { ...first, filter: { ...all, types: ['ESignature'] } },
    sent: { ...first, filter: { associations: ['Sent'] } },
  }))
    expect(await found(name, other)).toBe(name);
  expect(await found('documents', first, attachmentSearch.searchESignatures)).toBe('documents');
  expect(await found('later', { ...first, filter: { ...all, searchCriteria: '' } })).toBe('first');
  expect(await found('forced', { ...first, forceRefresh: true })).toBe('forced');
  expect(await found('later', first)).toBe('forced');
  Data.settings = { emailAddress: 'gustav@acme.example' };
  expect(await found('his', first)).toBe('his');
});

it.each(['attachments', 'esignatures'] as const)('tells the stored and then the fresh page of %s', async (kind) => {
  const told: unknown[] = [];
  vent.on(`api:search:${kind}:complete`, (_, { isCached }) => told.push(isCached), told);
  const search = kind === 'attachments' ? attachmentSearch.searchAttachments : attachmentSearch.searchESignatures;
  await found('first', first, search);
  await found('second', first, search);
  vi.runAllTimers();
  await vi.waitFor(() => expect(told).toEqual([undefined, true, undefined]));
  vent.destroy(told);
});

it('answers the home page from both stored first pages, or not at all', async () => {
  const page = (...guids: string[]) => json({ currentPage: 1, results: guids.map((guid) => ({ guid })) });
  const ask = (...attachmentGuids: string[]) =>
    new Promise((done) => attachmentSearch.searchGlowAttachments({ filter: { attachmentGuids } }, done));
  stubFetch(() => page('f-1', 'f-2'));
  await new Promise((done) => attachmentSearch.searchAttachmentsRefresh({}, done));
  const asked = stubFetch(() => page('d-1'));
  await ask('f-1');
  expect(asked).toHaveLength(1);
  await new Promise((done) => attachmentSearch.searchESignaturesRefresh({}, done));

  const told = vi.fn();
  vent.on('api:search:glow:attachments:complete', told, told);
  expect(await ask('d1', 'f2')).toMatchObject({ results: [{ guid: 'f-2' }, { guid: 'd-1' }], totalItems: 2 });
  expect(told).toHaveBeenCalledTimes(1);
  expect(asked).toHaveLength(2);
  await ask('f1', 'f3');
  expect(asked).toHaveLength(3);
  vent.destroy(told);
});
