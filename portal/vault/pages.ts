import type { Call } from '../routes.ts';
import type { Filter } from './jsv.ts';
import type { Message } from './Vault.ts';

/** The requested page of search results. `row` is called only for the items on that page. */
export function pageOf<T, R>({ query }: Call, found: T[], row: (one: T) => R) {
  const currentPage = Math.max(1, Number(query.get('page')) || 1);
  const pageSize = Math.max(1, Number(query.get('pageSize')) || 25);
  const start = (currentPage - 1) * pageSize;
  return {
    currentPage,
    pageSize,
    results: found.slice(start, start + pageSize).map(row),
    totalItems: found.length,
    totalPages: Math.ceil(found.length / pageSize),
  };
}

/** Whether every search word occurs in the texts, ignoring case. */
export function hasWords(typed: string, texts: () => string[]): boolean {
  const words = typed.toLowerCase().split(/\s+/).filter(Boolean);
  if (!words.length) return true;
  const text = texts().join('\n').toLowerCase();
  return words.every((word) => text.includes(word));
}

/** Applies the filter criteria common to messages and files: extensions, date range and search words. */
export function meets(
  filter: Filter,
  { extensions }: Pick<Message, 'extensions'>,
  date: string,
  texts: () => string[],
): boolean {
  const name = filter.one('searchExtensionNameCriteria');
  const value = filter.one('searchExtensionValueCriteria');
  const hasExtension = extensions.some((one) => (!name || one.name === name) && (!value || one.value === value));
  if ((name || value) && !hasExtension) return false;

  const time = Date.parse(date);
  if (time < Date.parse(filter.one('earliestDate')) || time > Date.parse(filter.one('latestDate'))) return false;

  return hasWords(filter.one('searchCriteria'), texts);
}

/** Sorts in place by date: newest first, unless `direction` is ascending. */
export const inOrder = <T>(found: T[], date: (one: T) => string, direction = ''): T[] => {
  const sign = direction.toLowerCase().startsWith('asc') ? -1 : 1;
  return found.sort((a, b) => sign * date(b).localeCompare(date(a)));
};
