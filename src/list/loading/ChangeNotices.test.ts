import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ChangeNotices } from './ChangeNotices';

const ask = vi.fn();
let notices: ChangeNotices;

beforeEach(() => {
  vi.useFakeTimers();
  ask.mockClear();
  notices = new ChangeNotices(ask);
});
afterEach(() => {
  notices.destroy();
  vi.useRealTimers();
});

it('sends one request for a burst of changes', () => {
  for (const guid of ['a', 'b', 'a']) notices.add(guid);
  vi.runAllTimers();
  notices.add('c');
  vi.runAllTimers();
  expect(ask.mock.calls).toEqual([[['a', 'b']], [['c']]]);
});

it('backs off while changes keep arriving, and resets after a minute without any', () => {
  let passed = 0;
  for (const [pause, wait] of [
    [0, 100],
    [10, 1000],
    [10, 3000],
    [10, 5000],
    [10, 5000],
    [61, 100],
  ] as const) {
    vi.advanceTimersByTime(pause * 1000 - passed);
    ask.mockClear();
    notices.add('a');
    vi.advanceTimersByTime(wait - 1);
    expect(ask).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(ask).toHaveBeenCalledOnce();
    passed = wait;
  }
});

it('sends no request after destroy', () => {
  notices.add('a');
  notices.destroy();
  vi.runAllTimers();
  expect(ask).not.toHaveBeenCalled();
});
