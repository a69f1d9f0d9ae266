import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dateUtils } from './dateUtils';
import { setDateLanguage } from './setDateLanguage';

const at = (text: string) => vi.useFakeTimers({ now: new Date(text), toFake: ['Date'] });

beforeEach(() => void at('2016-03-16T15:05'));
afterEach(async () => {
  vi.useRealTimers();
  await setDateLanguage('en');
});

it.each([
  ['2016-03-16T09:00', '9:00AM', '9:00AM', '9:00AM'],
  ['2016-03-16T23:00', '11:00PM', '11:00PM', '11:00PM'],
  ['2016-03-13T09:00', 'Sun 9:00AM', 'Sun 9:00AM', '9:00AM'],
  ['2016-03-09T15:04', 'Mar 09, 3:04PM', 'Wed, Mar 09, 3:04PM', '3:04PM'],
  ['2016-03-17T15:06', 'Mar 17, 3:06PM', 'Thu, Mar 17, 3:06PM', 'Mar 17'],
  ['2017-03-16T15:06', 'Mar 16 2017', 'Thu, Mar 16 2017', 'Mar 16 2017'],
  ['2015-12-31T15:06', 'Dec 31 2015', 'Thu, Dec 31 2015', '3:06PM'],
  ['', '', '', ''],
  [undefined, '', '', ''],
])('shortens %s', (date, short, withWeekday, deadline) => {
  expect(dateUtils.getShortDate(date)).toBe(short);
  expect(dateUtils.getShortDateEx(date)).toBe(withWeekday);
  expect(dateUtils.getDateWithTimeIfImminent(date)).toBe(deadline);
});

it('parses dates, timestamps and strings, and formats them in the current language', async () => {
  const date = new Date('2016-03-07T15:05');
  const old = `new Date(${date.getTime()})`;
  for (const form of [date, date.getTime(), date.toISOString(), '2016-03-07T15:05:00.0000000', old])
    expect(dateUtils.getDateTime(form)).toBe('Mar 07 2016, 3:05PM');
  expect(dateUtils.format(date)).toBe('March 7, 2016 3:05 PM');
  expect(dateUtils.getFromNow(date)).toBe('9 days ago');
  await Promise.all([setDateLanguage('fr'), setDateLanguage('de')]);
  expect(dateUtils.format(date)).toBe('7. März 2016 15:05');
  expect(dateUtils.getFromNow(date)).toBe('vor 9 Tagen');
  await setDateLanguage('zh');
  expect(dateUtils.format(date)).toBe('2016年3月7日下午3点05分');
});

it('recognizes today and past times', () => {
  const now = new Date();
  expect(dateUtils.isPastTime(now)).toBe(true);
  expect(dateUtils.isPastTime('2016-03-16T15:06')).toBe(false);
  expect(dateUtils.isPastTime(undefined)).toBe(false);
  expect(dateUtils.isLessThanSecondsAgo('2016-03-16T15:04:30', 30)).toBe(false);
  expect(dateUtils.isLessThanSecondsAgo('2016-03-16T15:04:31', 30)).toBe(true);
  expect(dateUtils.isLessThanSecondsAgo('2016-03-18', 30)).toBe(true);
  expect(dateUtils.getDayFromNow('2016-03-18T15:04')).toBe(1);
  expect(dateUtils.getDayFromNow('2016-03-14T15:05')).toBe(-2);
  at('2016-03-16T00:01');
  expect(dateUtils.isLessThanOneDayAgo('2016-03-15T23:59')).toBe(false);
  expect(dateUtils.isLessThanOneDayAgo('2016-03-16T00:00')).toBe(true);
});

it.each([
  ['2016-03-16T09:00', 0, '2016-03-16T17:00'],
  ['2016-03-16T18:30', 0, '2016-03-17T17:00'],
  ['2016-03-16T18:30', 30, '2016-04-15T17:00'],
])('at %s, computes the default deadline %i days ahead', (now, days, deadline) => {
  at(now);
  expect(dateUtils.getDefaultTime(days)).toBe(new Date(deadline).toISOString());
});
