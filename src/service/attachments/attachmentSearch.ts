import { vent } from '#base/bus';
import type { ResultPage } from '../transport/answer';
import { writeJsv } from '../transport/jsv';
import { complete, type OperationEvents, operation, service } from '../transport/operation';
import { findStored, storedPage, withStoredPage } from '../transport/pageCache';
import {
  isOwnSearch,
  type ListRequestParams,
  type SearchExtra,
  type SearchFilter,
  searchQuery,
} from '../transport/search';
import type { AttachmentRecord } from './AttachmentRecord';

type Page = ResultPage<AttachmentRecord>;
type OneItem = Pick<ListRequestParams, 'filter' | 'sort'>;

declare module '../transport/storedAnswer' {
  interface StoredAnswers {
    /** The first page of all files. */
    filelist: Page;
    /** The first page of all documents for signature. */
    esignlist: Page;
  }
}

/** Files and documents for signature share one endpoint, so a filter without `types` gets default types. */
const withTypes = (defaults: string[], { types = defaults, ...rest }: SearchFilter = {}): SearchFilter => ({
  types,
  ...rest,
});

const firstPage = (type: string): ListRequestParams => ({
  page: 1,
  pageSize: 25,
  filter: { types: [type], associations: ['Sent', 'Received'] },
});

const isFirstPage = (type: string, { page, pageSize, filter, sort }: ListRequestParams) =>
  writeJsv({ page, pageSize, filter: withTypes([type], filter), sort }) === writeJsv(firstPage(type));

/** `call` is a hint to the service about the purpose of the search. */
const search = (call: string | undefined, params: ListRequestParams, ...types: string[]) => ({
  path: '/attachments/search',
  query: searchQuery({
    ...params,
    filter: types.length ? withTypes(types, params.filter) : params.filter,
    sort: params.sort ?? { type: 'sentOn', direction: 'desc' },
    extra: call ? { ...params.extra, call } : undefined,
  }),
  isBackground: isOwnSearch(params, call),
  echo: { ...params },
});

const searchOperations = {
  searchAttachments: operation<Page>()('api:search:attachments', (params: ListRequestParams) =>
    search('regular', params, 'Normal'),
  ),
  searchESignatures: operation<Page>()('api:search:esignatures', (params: ListRequestParams) =>
    search('regular', params, 'ESignature'),
  ),
  /** Refreshes the cached first page for the next startup. */
  searchAttachmentsRefresh: operation<Page>()(
    'api:search:attachments:refresh',
    (extra?: SearchExtra) => search('refresh', { ...firstPage('Normal'), extra }),
    { stored: () => ({ ...storedPage('filelist'), read: () => undefined }) },
  ),
  searchESignaturesRefresh: operation<Page>()(
    'api:search:esignatures:refresh',
    (extra?: SearchExtra) => search('refresh', { ...firstPage('ESignature'), extra }),
    { stored: () => ({ ...storedPage('esignlist'), read: () => undefined }) },
  ),
  /** Fetches the files that the filter identifies. */
  searchAttachmentsSingle: operation<Page>()('api:search:attachments:single', ({ filter, sort }: OneItem) =>
    search('single', { page: 1, pageSize: Math.max(filter?.attachmentGuids?.length ?? 0, 2), filter, sort }, 'Normal'),
  ),
  searchESignaturesSingle: operation<Page>()('api:search:esignatures:single', ({ filter, sort }: OneItem) =>
    search(
      'single',
      { page: 1, pageSize: Math.max(filter?.attachmentGuids?.length ?? 0, 2), filter, sort },
      'ESignature',
    ),
  ),
  searchFiles: operation<Page>()('api:search:files', (params: ListRequestParams) =>
    search(undefined, params, 'Normal', 'ESignature'),
  ),
  /** Finds the file with this digest. */
  searchAttachmentsHash: operation<Page>()(
    'api:search:attachments:hash',
    ({ hashAlgorithm, hashValue }: { hashAlgorithm: string; hashValue: string }) =>
      search(undefined, { page: 1, pageSize: 25, filter: { hashAlgorithm, hashValue } }),
  ),
  /** For the home page. Skips the request if the cached first pages hold all the files. */
  searchGlowAttachments: operation<Page>()('api:search:glow:attachments', (params: ListRequestParams) =>
    search('glow', params),
  ),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof searchOperations> {}
}

export const attachmentSearch = service(searchOperations, (plain) => ({
  searchAttachments: withStoredPage(plain.searchAttachments, {
    place: (params) => (isFirstPage('Normal', params) ? storedPage('filelist') : undefined),
    publish: (page, request) => vent.pub('api:search:attachments:complete', page, request),
  }),
  searchESignatures: withStoredPage(plain.searchESignatures, {
    place: (params) => (isFirstPage('ESignature', params) ? storedPage('esignlist') : undefined),
    publish: (page, request) => vent.pub('api:search:esignatures:complete', page, request),
  }),

  searchGlowAttachments(params, callback) {
    const files = storedPage('filelist').read();
    const documents = storedPage('esignlist').read();
    const known = files && documents && findStored(params.filter?.attachmentGuids, files, documents);
    if (!known) return plain.searchGlowAttachments(params, callback);
    complete(searchOperations.searchGlowAttachments, known, { ...params, isCached: true }, callback);
    return undefined;
  },
}));
