import { bareGuid } from '#base/guid';
import { ownAddress } from '../session/storedSession';
import type { Answer, ResultPage } from './answer';
import type { Echo } from './MessagingAPI';
import type { Callback } from './operation';
import type { ListRequestParams } from './search';
import { type StoredAnswer, type StoredAnswers, storedAnswer } from './storedAnswer';

type Search<Row, Params> = (params: Params, callback?: Callback<ResultPage<Row>>) => AbortController | undefined;

interface PageCache<Row, Params> {
  /** The cache entry for a request, or undefined unless it asks for the list's first page. */
  place(params: Params): StoredAnswer<ResultPage<Row>> | undefined;
  /** Publishes the cached page on the bus. */
  publish(page: ResultPage<Row>, request: Echo): void;
}

const day = 86_400_000;
/** Milliseconds to let a cached page render before it is refetched. */
const refetchDelay = 100;

/** The cache entry for a list's first page, scoped to the signed-in user. */
export const storedPage = <K extends keyof StoredAnswers>(key: K): StoredAnswer<StoredAnswers[K]> =>
  storedAnswer(key, { lifetime: day, user: ownAddress() });

/**
 * Adds stale-while-revalidate caching to a search: it returns the cached first page, then refetches it. Both responses
 * are published on the bus; the callback gets only the first.
 *
 *     service(fileOperations, (plain) => ({
 *       searchFiles: withStoredPage(plain.searchFiles, {
 *         place: (params) => (isFirstPage(params) ? storedPage('filelist') : undefined),
 *         publish: (page, request) => vent.pub('api:search:files:complete', page, request),
 *       }),
 *     }))
 */
export function withStoredPage<Row, Params extends ListRequestParams>(
  search: Search<Row, Params>,
  { place, publish }: PageCache<Row, Params>,
): Search<Row, Params> {
  const ask: Search<Row, Params> = (params, callback) => {
    const stored = place(params);
    return search(params, (answer, request) => {
      if (!answer.responseStatus) stored?.write(answer);
      callback?.(answer, request);
    });
  };

  return (params, callback) => {
    const cached = params.forceRefresh ? undefined : place(params)?.read();
    if (!cached) return ask(params, callback);

    const request = { ...(params as ListRequestParams), isCached: true };
    const handle = new AbortController();
    let waiting = callback;
    setTimeout(() => {
      if (handle.signal.aborted) return;
      const call = ask(params, waiting);
      handle.signal.addEventListener('abort', () => call?.abort());
    }, refetchDelay);
    try {
      callback?.(cached, request);
      waiting = undefined;
    } catch (error) {
      // keep the callback, so that it is retried with the fresh page
      console.error(error);
    }
    publish(cached, request);
    return handle;
  };
}

/** Returns the rows with these guids as one page, or undefined unless the cached pages hold them all. */
export function findStored<Row extends { guid: string }>(
  guids: string[] | undefined,
  ...pages: Array<ResultPage<Row> | undefined>
): Answer<ResultPage<Row>> | undefined {
  const wanted = new Set(guids?.map(bareGuid));
  const results = pages.flatMap((page) => page?.results ?? []).filter(({ guid }) => wanted.has(bareGuid(guid)));
  const count = results.length;
  // a file that became a document may be on both pages, and only one of its rows is current
  const found = new Set(results.map(({ guid }) => bareGuid(guid)));
  if (count === 0 || count !== guids?.length || count !== found.size) return undefined;
  return { currentPage: 1, pageSize: count, results, totalItems: count, totalPages: 1 };
}
