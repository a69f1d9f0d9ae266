import { afterEach, expect, it, vi } from 'vitest';
import * as texts from './dateTexts';

afterEach(() => vi.useRealTimers());

it('formats dates by their age', () => {
  vi.setSystemTime(new Date(2024, 5, 12, 15));
  const dates = [new Date(2024, 5, 12, 0, 5), new Date(2024, 0, 2, 13, 7), new Date(2023, 5, 12)];
  const [today, january] = dates as [Date, Date];
  expect(dates.map((date) => texts.convertDate(date, 'Today'))).toEqual([
    'Today 12:05AM',
    'Jan 02, 1:07PM',
    'Jun 12 2023',
  ]);
  expect(dates.map(texts.convertShortDateEx)).toEqual(['12:05AM', 'Tue, Jan 02, 1:07PM', 'Mon, Jun 12 2023']);
  expect(texts.convertWeekDate(january)).toBe('Tue 1:07PM');
  expect(texts.getDate(january)).toBe('01/02/24');
  expect(texts.formatTime(today)).toBe('Wed Jun 12 2024, 12:05AM');
  expect([today, january].map(texts.fromUtc)).toEqual(['12:05:00 am', 'January 2, 2024 1:07 PM']);
  expect([59_999, 60_000].map((later) => texts.withinSameMinute(today, +today + later))).toEqual([true, false]);
  expect(Math.abs(Date.parse(texts.getRandomDateFromDaysAgo(3)) - +new Date(2024, 5, 11, 15))).toBeLessThanOrEqual(
    2 * 86_400_000,
  );
  expect(['new Date(-5)', 'soon'].map(texts.fixLegacyDate)).toEqual([new Date(-5), 'soon']);
});
