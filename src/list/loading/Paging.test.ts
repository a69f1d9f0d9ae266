import { expect, it } from 'vitest';
import { Paging } from './Paging';

const page = (currentPage: number, totalItems: number, count = 25) => ({
  currentPage,
  pageSize: 25,
  totalPages: Math.ceil(totalItems / 25),
  totalItems,
  results: Array.from({ length: count }, () => ({})),
});

it('counts pages itself when a response has no page number', () => {
  const paging = new Paging();
  paging.take(page(1, 75));
  paging.take(page(2, 75), 2);
  paging.take(page(-1, 75, 10), 3);
  expect([paging.totalItems, paging.next(60)]).toEqual([60, undefined]);
});

it('ignores a response without paging fields', () => {
  const paging = new Paging();
  paging.take({ results: [{}] });
  expect(paging.next(1)).toBeUndefined();
  paging.take(page(1, 75));
  paging.take({ results: [{}] }, 2);
  expect(paging.next(26)).toBe(2);
});

it('has no next page once everything is loaded, even after removals', () => {
  const paging = new Paging();
  paging.take(page(1, 50));
  paging.take(page(2, 50), 2);
  paging.remove(30);
  expect([paging.totalItems, paging.next(20)]).toEqual([20, undefined]);
});

it('steps back when items were deleted elsewhere', () => {
  const paging = new Paging();
  paging.take(page(1, 75));
  expect([paging.take(page(2, 70), 2), paging.next(25)]).toEqual([false, 1]);
});

it('reads each page once if the total only tells whether there is a next page', () => {
  const paging = new Paging();
  const asked: number[] = [];
  for (let next: number | undefined = 1; next && asked.length < 10; next = paging.next(asked.length * 25)) {
    const isLast = next === 3;
    paging.take({ ...page(next, isLast ? 60 : (next + 1) * 25, isLast ? 10 : 25), isEstimate: true }, next);
    asked.push(next);
  }
  expect(asked).toEqual([1, 2, 3]);
});

it.each([
  ['more items than it delivers', () => 60],
  ['another total for each page', (number: number) => 90 - 10 * number],
])('comes to an end if the service reports %s', (_, totalOf) => {
  const paging = new Paging();
  let requests = 0;
  for (let next: number | undefined = 1; next && requests < 100; next = paging.next(50)) {
    paging.take(page(next, totalOf(next)), next);
    requests += 1;
  }
  expect(requests).toBeLessThan(30);
});
