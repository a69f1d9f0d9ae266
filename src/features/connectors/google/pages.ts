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

/** A query from the fields that have a value, in their order. */
export function queryOf(fields: Record<string, string | number | undefined>): string {
  const pairs = Object.entries(fields).flatMap(([name, value]) =>
    value ? `${name}=${encodeURIComponent(value)}` : [],
  );
  return `?${pairs.join('&')}`;
}
