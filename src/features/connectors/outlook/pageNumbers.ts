import type { ResultPage } from '#service/transport/answer';
import type { NextLink } from './Graph';

type PageNumbers = Omit<ResultPage<unknown>, 'results'>;

export const mailPageSize = 25;

/** `folderTotal` is 0 if the folder's size is unknown or does not apply, as in a search for a text. */
export function mailPageNumbers(count: number, link: NextLink | undefined, folderTotal: number): PageNumbers {
  const pageSize = (link?.skiptoken ? count : link?.top) || Math.max(count, mailPageSize);
  const totalItems = link?.skiptoken ? count : folderTotal;
  const totalPages = Math.ceil(totalItems / pageSize);
  if (!link)
    return totalItems
      ? { currentPage: totalPages, pageSize, totalItems, totalPages }
      : { currentPage: 1, pageSize, totalItems: count, totalPages: 1 };
  const next = link.skip ?? count;
  const currentPage = Math.floor(next / pageSize);
  return totalItems
    ? { currentPage, pageSize, totalItems, totalPages }
    : { currentPage, pageSize, totalItems: next + pageSize, totalPages: currentPage + 1 };
}

/** Graph gives no total for events, so the list is told of one more page whenever `nextCount` events may follow. */
export const calendarPageNumbers = (page: number, pageSize: number, count: number, nextCount = 0): PageNumbers => ({
  currentPage: page,
  pageSize,
  totalItems: (page - 1) * pageSize + count + nextCount,
  totalPages: nextCount ? page + 1 : page,
  isEstimate: true,
});
