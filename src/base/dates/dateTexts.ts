import dayjs from 'dayjs';
import { dateUtils } from './dateUtils';

type AnyDate = Date | number | string;

/** "Sat Dec 26 2026, 1:05PM", in every language. */
export const formatTime = (date: Date): string => `${date.toDateString()}, ${dayjs(date).locale('en').format('h:mmA')}`;

function byAge(anyDate: AnyDate, patterns: { today: string; thisYear: string; earlier: string }): string {
  const date = dayjs(anyDate);
  if (date.isSame(dayjs(), 'day')) return date.format(patterns.today);
  return date.format(date.isSame(dayjs(), 'year') ? patterns.thisYear : patterns.earlier);
}

export const convertWeekDate = (date: AnyDate): string => dayjs(date).format('ddd h:mmA');

const convertShortDate = (date: AnyDate): string =>
  byAge(date, { today: 'h:mmA', thisYear: 'MMM DD, h:mmA', earlier: 'MMM DD YYYY' });

export const convertShortDateEx = (date: AnyDate): string =>
  byAge(date, { today: 'h:mmA', thisYear: 'ddd, MMM DD, h:mmA', earlier: 'ddd, MMM DD YYYY' });

/** Like `convertShortDate`, with the translated word for "Today" before a time of today. */
export const convertDate = (date: AnyDate, today: string): string =>
  dateUtils.isLessThanOneDayAgo(date) ? `${today} ${convertShortDate(date)}` : convertShortDate(date);

/** The time alone for a date after the start of today, otherwise the long date. */
export const fromUtc = (date: AnyDate): string =>
  dayjs(date).isAfter(dayjs().startOf('day')) ? dayjs(date).format('h:mm:ss a') : dateUtils.format(date);

/** "03/07/16", in every language. */
export const getDate = (date: AnyDate): string => dayjs(date).format('MM/DD/YY');

export const withinSameMinute = (one: AnyDate, other: AnyDate): boolean => dayjs(one).isSame(other, 'minute');

/** For sample data: an ISO date between `days` days ago and tomorrow. */
export const getRandomDateFromDaysAgo = (days: number): string =>
  dayjs()
    .add(Math.random() * (days + 1) - days, 'day')
    .toISOString();

/** Parses the "new Date(<milliseconds>)" of the legacy API. Any other text is returned unchanged. */
export function fixLegacyDate(text: string): Date | string {
  const [, milliseconds] = /^new Date\((-?\d+)\)$/i.exec(text) ?? [];
  return milliseconds ? new Date(Number(milliseconds)) : text;
}
