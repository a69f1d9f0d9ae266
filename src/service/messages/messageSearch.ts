import { App } from '#app/App';
import { vent } from '#base/bus';
import { isGuid } from '#base/guid';
import { searchArchive } from '../k7/searchArchive';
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
import type { StoredAnswer } from '../transport/storedAnswer';
import type { MessageListItem } from './MessageRecord';

type Page = ResultPage<MessageListItem>;

declare module '../transport/storedAnswer' {
  interface StoredAnswers {
    /** The first page of the inbox, or of the default label if labels are enabled. */
    messagelist: Page;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** The label that replaces the inbox when labels are enabled. */
    defaultLabelGuid?: string;
  }
}

/** A label search covers the inbox, sent messages and drafts, but not the trash. */
const labelFilter = (guids: string[]) => ({ LabelGuids: guids, types: ['Inbox', 'Sent', 'Draft'] });
const inboxFilter: SearchFilter = { types: 'Inbox' };

/** Converts a filter to the service's format. A `folderId` that is a guid identifies a label. */
function sentFilter({ folderId = '', LabelGuids, types, ...rest }: SearchFilter): SearchFilter {
  const labels = LabelGuids ?? (isGuid(folderId) ? [folderId] : undefined);
  if (labels) return { ...labelFilter(labels), ...rest };
  const isInbox = String(types) === 'Inbox' && Object.keys(rest).length === 0;
  return isInbox ? inboxFilter : { types, ...rest };
}

/** Whether the request is for the page shown at startup. */
function isFirstPage({ page, pageSize, filter = {} }: ListRequestParams): boolean {
  const isLabelled = App.portalPermissionsManager?.isLabelsEnabled;
  const first = isLabelled ? labelFilter([App.getPref().defaultLabelGuid ?? '']) : inboxFilter;
  return page === 1 && pageSize === 25 && writeJsv(sentFilter(filter)) === writeJsv(first);
}

/** The cache of the first page. Each write also publishes "notification:cache:message". */
function storedMessages(): StoredAnswer<Page> {
  const stored = storedPage('messagelist');
  return {
    read: stored.read,
    write(page) {
      stored.write(page);
      vent.pub('notification:cache:message', page.results ?? []);
    },
  };
}

/** `call` is a hint to the service about the purpose of the search. */
const search = (call: string, params: ListRequestParams) => ({
  path: '/messages/search',
  query: searchQuery({ ...params, extra: { ...params.extra, call } }),
  isBackground: isOwnSearch(params, call),
  echo: { ...params },
});

const searchOperations = {
  searchMessages: operation<Page>()('api:search:messages', (params: ListRequestParams) => ({
    ...search('regular', { ...params, filter: params.filter && sentFilter(params.filter) }),
    echo: { ...params },
  })),
  /** Refreshes the cached first page of the inbox for the next startup. */
  searchMessagesRefresh: operation<Page>()(
    'api:search:messages:refresh',
    (extra?: SearchExtra) => search('refresh', { page: 1, pageSize: 25, filter: inboxFilter, extra }),
    { stored: () => ({ ...storedMessages(), read: () => undefined }) },
  ),
  /** For the home page. Skips the request if the cached first page holds all the messages. */
  searchGlowMessages: operation<Page>()('api:search:glow:messages', (params: ListRequestParams) =>
    search('glow', params),
  ),
  searchMessagesDetour: operation<Page>()('api:search:messages:detour', (params: ListRequestParams) =>
    search('detour', params),
  ),
  /** Fetches those of the messages in `filter.messageGuids` that are in the filter's folder, if it has one. */
  searchMessagesSingle: operation<Page>()(
    'api:search:messages:single',
    ({ filter, sort }: Pick<ListRequestParams, 'filter' | 'sort'>) =>
      search('single', {
        page: 1,
        pageSize: filter?.messageGuids?.length || 1,
        filter: filter && sentFilter(filter),
        sort,
      }),
  ),
  getCampaignMessages: operation<Page>()(
    'api:get:campaign:messages',
    ({ campaignGuid, page = 1, pageSize = 25, filter, sort }: ListRequestParams & { campaignGuid: string }) =>
      search('campaign', { page, pageSize, filter: { ...filter, campaignGuid }, sort }),
  ),
  getMessageList: operation<object>()(
    'api:get:message:list',
    (pageNumber: number, pageSize: number, group: string, searchCriteria: string, type: string, direction: string) => ({
      path: '/messages/list',
      json: { pageNumber, pageSize, filter: { group, searchCriteria }, sort: { type, direction } },
    }),
  ),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof searchOperations> {
    /** The rows of a first page that was just cached. */
    'notification:cache:message': [messages: MessageListItem[]];
  }
}

export const messageSearch = service(searchOperations, (plain) => {
  const searchList = withStoredPage(plain.searchMessages, {
    place: (params) => (isFirstPage(params) ? storedMessages() : undefined),
    publish: (page, request) => vent.pub('api:search:messages:complete', page, request),
  });
  const running: { list?: AbortController; guids?: AbortController } = {};

  return {
    searchMessages(params, callback) {
      if (String(params.filter?.types) === 'Archive')
        return searchArchive(params, (answer) =>
          complete(searchOperations.searchMessages, answer, { ...params }, callback),
        );
      if (params.softRefresh) return searchList(params, callback);
      // list searches and lookups by guid run concurrently; each aborts only the previous one of its kind
      const kind = params.filter?.messageGuids ? 'guids' : 'list';
      running[kind]?.abort();
      running[kind] = searchList(params, callback);
      return running[kind];
    },

    searchGlowMessages(params, callback) {
      const known = findStored(params.filter?.messageGuids, storedMessages().read());
      if (!known) return plain.searchGlowMessages(params, callback);
      complete(searchOperations.searchGlowMessages, known, { ...params, isCached: true }, callback);
      return undefined;
    },
  };
});
