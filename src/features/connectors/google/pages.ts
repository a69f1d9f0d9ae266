import { Locale } from '#locale/Locale';
import type { ResultPage } from '#service/transport/answer';
import { placeholderPage } from '../account/paging';

export const defaultPageSize = 25;

export const connectPage = () =>
  placeholderPage({ guid: '000000', date: null, subject: Locale.Google.CONNECT, body: { content: '' } });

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
