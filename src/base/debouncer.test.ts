import { afterEach, expect, it, vi } from 'vitest';
import { debouncer } from './debouncer';

afterEach(() => void vi.useRealTimers());

it('runs once, after the last of many calls and with its arguments', () => {
  vi.useFakeTimers();
  const run = vi.fn();
  const put = debouncer(run);
  for (const call of [1, 2, 3, 4, 5]) {
    put(call);
    vi.advanceTimersByTime(call < 5 ? 25 : 199);
  }
  expect(run).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(run.mock.calls).toEqual([[5]]);
});
