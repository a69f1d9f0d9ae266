import { afterEach, expect, it, vi } from 'vitest';
import { startCountDownTimer } from './startCountDownTimer';

afterEach(() => void vi.useRealTimers());

function countDown(seconds: number) {
  vi.useFakeTimers({ now: 1_700_000_000_500 });
  const calls: Array<string | false> = [];
  const stop = startCountDownTimer(new Date(Date.now() + seconds * 1000), (left) => calls.push(left));
  return { calls, stop };
}

it('counts down to the end, and stops when asked', () => {
  const { calls } = countDown(65);
  vi.advanceTimersByTime(100_000);
  expect([calls[0], ...calls.slice(-3)]).toEqual(['0:1:4', '0:0:1', '0:0:0', false]);
  expect(calls.length).toBe(66);

  const stopped = countDown(90_061);
  vi.advanceTimersByTime(1000);
  stopped.stop();
  vi.advanceTimersByTime(5000);
  expect(stopped.calls).toEqual(['25:1:0']);
});

it('stays accurate when a tick is delayed', () => {
  const { calls } = countDown(65);
  vi.setSystemTime(Date.now() + 60_000);
  vi.advanceTimersByTime(1000);
  vi.setSystemTime(Date.now() + 60_000);
  vi.advanceTimersByTime(5000);
  expect(calls).toEqual(['0:0:4', '0:0:0', false]);
});
