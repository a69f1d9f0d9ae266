import type { ResultPage } from '#service/transport/answer';
import type { NextLink } from './Graph';

type PageNumbers = Omit<ResultPage<unknown>, 'results'>;

export const mailPageSize = 25;

/** `totalItems` is 0 if the folder's size is unknown. */
export function mailPageNumbers(count: number, link: NextLink | undefined, totalItems: number): PageNumbers {
  const pageSize = link?.top || Math.max(count, mailPageSize);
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
