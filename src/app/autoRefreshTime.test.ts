import { expect, it } from 'vitest';
import { refreshInterval } from './autoRefreshTime';

it.each([
  [599, 10],
  [600, 60],
  [3599, 60],
  [3600, 600],
])('after %i seconds of polling, waits %i seconds', (elapsed, interval) => {
  expect(refreshInterval(performance.now() - elapsed * 1000)).toBe(interval * 1000);
});
