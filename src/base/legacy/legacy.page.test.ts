/*
 * Pins down the exact results of the old helpers for cookies, markup, classes and dates.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { classUtils } from './classUtils';
import { deleteCookie, getCookie, setCookie } from './cookies';
import * as texts from './dateTexts';
import { decodeHtml } from './decodeHtml';

// Gives the other tests the real clock back after the date test has set it.
afterEach(() => vi.useRealTimers());

it('stores, reads and deletes a cookie whose value holds separators', () => {
  setCookie('note', 'a=b; path=/x');
  // This name ends in "note", so a search for "note=" anywhere in the cookies could hit it.
  setCookie('footnote', 'other');
  expect(getCookie('note')).toBe('a=b; path=/x');
  deleteCookie('note');
  expect([getCookie('note'), getCookie('footnote')]).toEqual(['', 'other']);
  deleteCookie('footnote');
});

// The ampersand stays encoded, or `&amp;lt;` would be one step from a bracket. A value that is no
// string gives an empty one.
it('decodes angle brackets only', () => {
  expect([decodeHtml('&LT;b&gt; &amp;lt;'), decodeHtml(5)]).toEqual(['<b> &amp;lt;', '']);
});

it('reads properties from the class and copies inherited ones', () => {
  // The prototype stands in for the class. `getClassname` passes over the object's own value,
  // while in `extend` that value wins.
  const tile = Object.assign(Object.create({ className: 'Tile', size: 1 }), { className: 'own' });
  expect(classUtils.getClassname(tile)).toBe('Tile');
  expect(classUtils.extend({ kept: true }, tile)).toEqual({ kept: true, className: 'own', size: 1 });
});

it('formats dates by their age', () => {
  vi.setSystemTime(new Date(2024, 5, 12, 15));
  // Months count from zero, so 5 is June. The three are from today, this year and last year.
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
  // 59,999 ms after 12:05:00 is still 12:05; one more is 12:06.
  expect([59_999, 60_000].map((later) => texts.withinSameMinute(today, +today + later))).toEqual([true, false]);
  // Allows anything from June 9 to June 13, 15:00.
  expect(Math.abs(Date.parse(texts.getRandomDateFromDaysAgo(3)) - +new Date(2024, 5, 11, 15))).toBeLessThanOrEqual(
    2 * 86_400_000,
  );
  expect(['new Date(-5)', 'soon'].map(texts.fixLegacyDate)).toEqual([new Date(-5), 'soon']);
});
