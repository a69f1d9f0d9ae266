import type { EventName } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { ResultPage } from '#service/transport/answer';
import type { ListRequestParams } from '#service/transport/search';
import type { Account } from '../account/Account';
import { placeholderPage, singlePage } from '../account/paging';
import { isRefusedForNow } from '../account/send';
import { type SearchAnswer, serveSearch } from '../account/serve';

export const defaultPageSize = 25;

const connectPage = () =>
  placeholderPage({ guid: '000000', date: null, subject: Locale.Google.CONNECT, body: { content: '' } });

/** Subscribes a list's search. A list to which the user has not given access is empty, and says why. */
export function serveList(
  account: Account,
  event: EventName,
  search: (request: ListRequestParams) => Promise<SearchAnswer>,
  unconnectedPage: () => ResultPage<unknown> = connectPage,
): void {
  const searchPermitted = async (request: ListRequestParams) => {
    const answer = await search(request);
    const hasAccess = answer.error?.code !== 403 || isRefusedForNow(answer);
    return hasAccess ? answer : { ...singlePage([]), custom: [{ text: Locale.Google.NO_ACCESS }] };
  };
  serveSearch(account, event, searchPermitted, unconnectedPage);
}

/** Google gives no totals, so a list counts exactly one more page for as long as there is a next one. */
export function countedPage<Row>(results: Row[], page: number, pageSize: number, hasNext: boolean): ResultPage<Row> {
  return {
    currentPage: page,
    pageSize,
    results,
    totalItems: (page - 1) * pageSize + results.length + (hasNext ? pageSize : 0),
    totalPages: hasNext ? page + 1 : page,
    isEstimate: true,
  };
}

/** A query from the fields that have a value, in their order. */
export function queryOf(fields: Record<string, string | number | undefined>): string {
  const pairs = Object.entries(fields).flatMap(([name, value]) =>
    value ? `${name}=${encodeURIComponent(value)}` : [],
  );
  return `?${pairs.join('&')}`;
}
