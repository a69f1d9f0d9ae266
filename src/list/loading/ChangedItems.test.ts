import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { provide } from '#app/App';
import { failure } from '#service/transport/answer';
import { ChangedItems } from './ChangedItems';

const asked: Array<(answer: object) => void> = [];
const taken: unknown[] = [];
let changes: ChangedItems<{ guid: string }>;

beforeEach(() => {
  vi.useFakeTimers();
  provide({ checkSessionExpiredAPI() {} });
  changes = new ChangedItems(
    (_, done) => asked.push(done as () => void),
    (items) => taken.push(...items.values()),
  );
});
afterEach(() => {
  changes.destroy();
  asked.length = taken.length = 0;
  vi.useRealTimers();
});

it('asks for a hundred at a time, and takes what it gets if one request fails', async () => {
  const guids = Array.from({ length: 250 }, (_, index) => `${index}`);
  const counts: number[] = [];
  const many = new ChangedItems<{ guid: string }>(
    (some, done) => {
      counts.push(some.length);
      const answer = some.includes('0') ? failure('500', '') : { results: some.map((guid) => ({ guid })) };
      (done as (answer: object) => void)(answer);
    },
    (items) => taken.push(...items.keys()),
  );
  void many.lookUp(guids);
  await vi.advanceTimersByTimeAsync(5000);
  expect([counts, taken]).toEqual([[100, 100, 100, 50], guids.slice(100)]);
});

it('asks once more after a failure, so that a row does not stay as it was', async () => {
  void changes.lookUp(['a']);
  asked[0]!(failure(0, 'error'));
  await vi.advanceTimersByTimeAsync(5000);
  asked[1]!({ results: [{ guid: 'a' }] });
  await vi.advanceTimersByTimeAsync(0);
  expect(taken).toEqual([{ guid: 'a' }]);

  void changes.lookUp(['a']);
  for (const request of [2, 3]) {
    asked[request]!(failure('500', ''));
    await vi.advanceTimersByTimeAsync(60_000);
  }
  expect([asked.length, taken.length]).toEqual([4, 1]);
});
