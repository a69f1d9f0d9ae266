import { afterEach, expect, it, vi } from 'vitest';
import { startCountDownTimer } from './startCountDownTimer';

afterEach(() => void vi.useRealTimers());

function countDown(seconds: number) {
  vi.useFakeTimers({ now: 1_700_000_000_500 });
  const heard: Array<string | false> = [];
  const stop = startCountDownTimer(new Date(Date.now() + seconds * 1000), (left) => heard.push(left));
  return { heard, stop };
}

it('counts down to the end, and stops when asked', () => {
  const { heard } = countDown(65);
  vi.advanceTimersByTime(100_000);
  expect([heard[0], ...heard.slice(-3)]).toEqual(['0:1:4', '0:0:1', '0:0:0', false]);
  expect(heard.length).toBe(66);

  const stopped = countDown(90_061);
  vi.advanceTimersByTime(1000);
  stopped.stop();
  vi.advanceTimersByTime(5000);
  expect(stopped.heard).toEqual(['25:1:0']);
});

it('follows the clock when a second comes late', () => {
  const { heard } = countDown(65);
  vi.setSystemTime(Date.now() + 60_000);
  vi.advanceTimersByTime(1000);
  vi.setSystemTime(Date.now() + 60_000);
  vi.advanceTimersByTime(5000);
  expect(heard).toEqual(['0:0:4', '0:0:0', false]);
});
