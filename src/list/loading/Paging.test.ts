import { expect, it } from 'vitest';
import { Paging } from './Paging';

const page = (currentPage: number, totalPages: number, count = 25) => ({
  currentPage,
  pageSize: 25,
  totalPages,
  totalItems: 25 * totalPages,
  results: Array.from({ length: count }, () => ({})),
});

it('counts by itself where an answer does not number its page', () => {
  const paging = new Paging();
  paging.take(page(1, 3));
  paging.take(page(2, 3), 2);
  paging.take(page(-1, 3, 10), 3);
  expect(paging).toMatchObject({ totalItems: 60, totalPages: 3, next: undefined });
});

it('stays where it is when an answer says nothing of pages', () => {
  const paging = new Paging();
  paging.take({ results: [{}] });
  expect(paging.next).toBeUndefined();
  paging.take(page(1, 3));
  paging.take({ results: [{}] }, 2);
  expect(paging.next).toBe(2);
});

it('has no more to ask for once all is there, however much is removed', () => {
  const paging = new Paging();
  paging.take(page(1, 2));
  paging.take(page(2, 2), 2);
  paging.remove(30);
  expect(paging).toMatchObject({ totalItems: 20, totalPages: 1, next: undefined });
  paging.remove(21);
  expect(paging.totalItems).toBe(20);
});
