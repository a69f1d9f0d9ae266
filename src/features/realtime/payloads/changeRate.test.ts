import { expect, it } from 'vitest';
import { countNotice, initialRate } from './changeRate';

it.each([
  ['two notices are no storm', [0, 1], 1500],
  ['three within 15 s are one', [0, 7, 14], 5000],
  ['a window that has run out detects no storm', [0, 20, 21, 22, 23], 1500],
  ['a storm outlasts a short pause', [0, 1, 2, 3, 170], 5000],
  ['three quiet minutes end it', [0, 1, 2, 3, 184], 1000],
  ['and let the next one be detected', [0, 200, 201, 202, 203], 5000],
])('%s', (_, seconds, wait) => {
  const rate = seconds.map((second) => second * 1000).reduce((last, now) => countNotice(last, now), initialRate);
  expect(rate.times.initial).toBe(wait);
});
