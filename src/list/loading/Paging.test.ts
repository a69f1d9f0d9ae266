import { expect, it } from 'vitest';
import { Paging } from './Paging';

const page = (currentPage: number, totalPages: number, count = 25) => ({
  currentPage,
  pageSize: 25,
  totalPages,
  totalItems: 25 * totalPages,
  results: Array.from({ length: count }, () => ({})),
});

it('counts pages itself when a response has no page number', () => {
  const paging = new Paging();
  paging.take(page(1, 3));
  paging.take(page(2, 3), 2);
  paging.take(page(-1, 3, 10), 3);
  expect(paging).toMatchObject({ totalItems: 60, totalPages: 3, next: undefined });
});

it('ignores a response without paging fields', () => {
  const paging = new Paging();
  paging.take({ results: [{}] });
  expect(paging.next).toBeUndefined();
  paging.take(page(1, 3));
  paging.take({ results: [{}] }, 2);
  expect(paging.next).toBe(2);
});

it('has no next page once everything is loaded, even after removals', () => {
  const paging = new Paging();
  paging.take(page(1, 2));
  paging.take(page(2, 2), 2);
  paging.remove(30);
  expect(paging).toMatchObject({ totalItems: 20, totalPages: 1, next: undefined });
  paging.remove(21);
  expect(paging.totalItems).toBe(20);
});
