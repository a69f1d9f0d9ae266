import { bareGuid } from '#base/guid';
import { Data } from '../user/userSettings';
import type { Answer, ResultPage } from './answer';
import type { Echo } from './MessagingAPI';
import type { Callback } from './operation';
import type { ListRequestParams } from './search';
import { type StoredAnswer, type StoredAnswers, storedAnswer } from './storedAnswer';

type Search<Row, Params> = (params: Params, callback?: Callback<ResultPage<Row>>) => AbortController | undefined;

interface PageCache<Row, Params> {
  /** Where the answer to a request is stored: nowhere, unless the request asks for the list's first page. */
  place(params: Params): StoredAnswer<ResultPage<Row>> | undefined;
  /** Tells the bus of the stored page. */
  tell(page: ResultPage<Row>, request: Echo): void;
}

const day = 86_400_000;
/** Milliseconds in which a stored page can be drawn before the list is asked for again. */
const drawingTime = 100;

/** The place of a list's first page, from which only the same user gets it back. */
export const storedPage = <K extends keyof StoredAnswers>(key: K): StoredAnswer<StoredAnswers[K]> =>
  storedAnswer(key, { lifetime: day, user: Data.settings?.emailAddress });

/**
 * A search that answers with the page it found last time, and then asks again. The bus hears of both answers, the
 * callback of the first only.
 *
 *     service(fileOperations, (plain) => ({
 *       searchFiles: withStoredPage(plain.searchFiles, {
 *         place: (params) => (isFirstPage(params) ? storedPage('filelist') : undefined),
 *         tell: (page, request) => vent.pub('api:search:files:complete', page, request),
 *       }),
 *     }))
 */
export function withStoredPage<Row, Params extends ListRequestParams>(
  search: Search<Row, Params>,
  { place, tell }: PageCache<Row, Params>,
): Search<Row, Params> {
  const ask: Search<Row, Params> = (params, callback) => {
    const stored = place(params);
    return search(params, (answer, request) => {
      if (!answer.responseStatus) stored?.write(answer);
      callback?.(answer, request);
    });
  };

  return (params, callback) => {
    const known = params.forceRefresh ? undefined : place(params)?.read();
    if (!known) return ask(params, callback);

    const request = { ...(params as ListRequestParams), isCached: true };
    const handle = new AbortController();
    let waiting = callback;
    setTimeout(() => {
      if (handle.signal.aborted) return;
      const call = ask(params, waiting);
      handle.signal.addEventListener('abort', () => call?.abort());
    }, drawingTime);
    try {
      callback?.(known, request);
      waiting = undefined;
    } catch (error) {
      // it gets another chance with the fresh page
      console.error(error);
    }
    tell(known, request);
    return handle;
  };
}

/** The rows with these guids as one page, if the stored pages have them all. */
export function findStored<Row extends { guid: string }>(
  guids: string[] | undefined,
  ...pages: Array<ResultPage<Row> | undefined>
): Answer<ResultPage<Row>> | undefined {
  const wanted = new Set(guids?.map(bareGuid));
  const results = pages.flatMap((page) => page?.results ?? []).filter(({ guid }) => wanted.has(bareGuid(guid)));
  const count = results.length;
  if (count === 0 || count !== guids?.length) return undefined;
  return { currentPage: 1, pageSize: count, results, totalItems: count, totalPages: 1 };
}
