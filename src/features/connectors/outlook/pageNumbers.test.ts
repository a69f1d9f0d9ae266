import { expect, it } from 'vitest';
import { parseNextLink } from './Graph';
import { mailPageNumbers } from './pageNumbers';

it.each([
  ['the first of three pages', 25, '%24top=25&%24skip=25', 60, [1, 25, 60, 3]],
  ['the second', 25, '$skip=50', 60, [2, 25, 60, 3]],
  ['the last', 10, undefined, 60, [3, 25, 60, 3]],
  ['an empty folder', 0, undefined, 0, [1, 25, 0, 1]],
  ['a folder of unknown size', 25, '$skip=25', 0, [1, 25, 50, 2]],
])('numbers %s', (_, count, query, total, [currentPage, pageSize, totalItems, totalPages]) => {
  const link = parseNextLink({ value: [], '@odata.nextLink': query && `https://graph.example/messages?${query}` });
  expect(mailPageNumbers(count, link, total)).toEqual({ currentPage, pageSize, totalItems, totalPages });
});
