import { App } from '#app/App';
import '#app/preferences/preferences';
import { vent } from '#base/bus';
import { isGuid } from '#base/guid';
import { searchArchive } from '../legacy/searchArchive';
import type { ResultPage } from '../transport/answer';
import { writeJsv } from '../transport/jsv';
import { complete, type OperationEvents, operation, service } from '../transport/operation';
import { findStored, storedPage, withStoredPage } from '../transport/pageCache';
import { type ListRequestParams, type SearchExtra, type SearchFilter, searchQuery } from '../transport/search';
import type { StoredAnswer } from '../transport/storedAnswer';
import type { MessageListItem } from './MessageRecord';

type Page = ResultPage<MessageListItem>;

declare module '../transport/storedAnswer' {
  interface StoredAnswers {
    /** The first page of the inbox, or of the label that takes its place. */
    messagelist: Page;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** The label that takes the place of the inbox. */
    defaultLabelGuid?: string;
  }
}

/** Messages are listed by label wherever they lie, but not from the trash. */
const labelFilter = (guids: string[]) => ({ LabelGuids: guids, types: ['Inbox', 'Sent', 'Draft'] });
const inboxFilter: SearchFilter = { types: 'Inbox' };

/** The filter as the service knows it: folders by their types, and labels, which are the folders with a guid. */
function sentFilter({ folderId = '', LabelGuids, types, ...rest }: SearchFilter): SearchFilter {
  const labels = LabelGuids ?? (isGuid(folderId) ? [folderId] : undefined);
  if (labels) return { ...labelFilter(labels), ...rest };
  const isInbox = String(types) === 'Inbox' && Object.keys(rest).length === 0;
  return isInbox ? inboxFilter : { types, ...rest };
}

/** Whether the request asks for the page that is on screen after a start. */
function isFirstPage({ page, pageSize, filter = {} }: ListRequestParams): boolean {
  const isLabelled = App.portalPermissionsManager?.isLabelsEnabled;
  const first = isLabelled ? labelFilter([App.getPref().defaultLabelGuid ?? '']) : inboxFilter;
  return page === 1 && pageSize === 25 && writeJsv(sentFilter(filter)) === writeJsv(first);
}

/** Whoever follows the messages on screen hears of each new first page. */
function storedMessages(): StoredAnswer<Page> {
  const stored = storedPage('messagelist');
  return {
    read: stored.read,
    write(page) {
      stored.write(page);
      vent.pub('notification:cache:message', page.results);
    },
  };
}

/** `call` tells the service what the search is for. */
const search = (call: string, params: ListRequestParams) => ({
  path: '/messages/search',
  query: searchQuery({ ...params, extra: { ...params.extra, call } }),
  echo: { ...params },
});

const searchOperations = {
  searchMessages: operation<Page>()('api:search:messages', (params: ListRequestParams) => ({
    ...search('regular', { ...params, filter: params.filter && sentFilter(params.filter) }),
    echo: { ...params },
  })),
  /** Fetches the first page of the inbox anew, for the next start. */
  searchMessagesRefresh: operation<Page>()(
    'api:search:messages:refresh',
    (extra?: SearchExtra) => search('refresh', { page: 1, pageSize: 25, filter: inboxFilter, extra }),
    { stored: () => ({ ...storedMessages(), read: () => undefined }) },
  ),
  /** For the home page: a message that the stored first page holds is not asked for. */
  searchGlowMessages: operation<Page>()('api:search:glow:messages', (params: ListRequestParams) => ({
    ...search('glow', params),
    isBackground: true,
  })),
  searchMessagesDetour: operation<Page>()('api:search:messages:detour', (params: ListRequestParams) => ({
    ...search('detour', params),
    isBackground: true,
  })),
  /** The messages that the filter names, one or several. */
  searchMessagesSingle: operation<Page>()(
    'api:search:messages:single',
    ({ filter, sort }: Pick<ListRequestParams, 'filter' | 'sort'>) => ({
      ...search('single', { page: 1, pageSize: filter?.messageGuids?.length || 1, filter, sort }),
      isBackground: true,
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
    /** The rows of a first page that was just stored. */
    'notification:cache:message': [messages: MessageListItem[]];
  }
}

/** Lists of messages. */
export const messageSearch = service(searchOperations, (plain) => {
  const searchList = withStoredPage(plain.searchMessages, {
    place: (params) => (isFirstPage(params) ? storedMessages() : undefined),
    tell: (page, request) => vent.pub('api:search:messages:complete', page, request),
  });
  const running: { list?: AbortController; guids?: AbortController } = {};

  return {
    searchMessages(params, callback) {
      if (String(params.filter?.types) === 'Archive')
        return searchArchive(params, (answer) =>
          complete(searchOperations.searchMessages, answer, { ...params }, callback),
        );
      if (params.softRefresh) return searchList(params, callback);
      // a list and the lookups of a mail view run side by side, and each ends its own predecessor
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
