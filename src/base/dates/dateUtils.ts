import dayjs from 'dayjs';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import relativeTime from 'dayjs/plugin/relativeTime';

/** A date, timestamp or date string. A missing or invalid one formats as "" and fails every check. */
type AnyDate = Date | number | string | null | undefined;

const day = 86_400_000;
/** Also parses the "new Date(<milliseconds>)" format of older services. */
function read(date: AnyDate): dayjs.Dayjs {
  // Day.js installs each plugin only once.
  dayjs.extend(localizedFormat);
  dayjs.extend(relativeTime);
  const [, milliseconds] = /^new Date\((-?\d+)\)$/i.exec(String(date)) ?? [];
  return dayjs(milliseconds ? Number(milliseconds) : (date ?? null));
}
const write = (date: dayjs.Dayjs, pattern: string) => (Number.isNaN(date.valueOf()) ? '' : date.format(pattern));
const getDateTime = (date: AnyDate) => write(read(date), 'MMM DD YYYY, h:mmA');

/**
 * Formats a date for lists, shorter the more recent it is. `weekday` is a pattern prefixed to the month-and-day forms.
 */
function listDate(anyDate: AnyDate, weekday = ''): string {
  const date = read(anyDate);
  // Compares plain numbers: dayjs's own comparisons copy both dates, which is slow for a thousand of them.
  const now = new Date();
  const weekAgo = new Date(now).setDate(now.getDate() - 7);
  const isThisYear = date.year() === now.getFullYear();
  if (isThisYear && date.month() === now.getMonth() && date.date() === now.getDate()) return write(date, 'h:mmA');
  if (date.valueOf() > weekAgo && date.valueOf() < now.getTime()) return write(date, 'ddd h:mmA');
  return write(date, weekday + (isThisYear ? 'MMM DD, h:mmA' : 'MMM DD YYYY'));
}

/** Takes the library's name of a language that it knows already. Everybody else calls `setDateLanguage`. */
export const writeDatesIn = (language: string): void => void dayjs.locale(language);

/** Date formatting and checks, in local time and in the language set by `setDateLanguage`. */
export const dateUtils = {
  /** ISO 8601 in UTC, which sorts chronologically as a string. */
  toISO: (date: AnyDate): string => (read(date).isValid() ? read(date).toISOString() : ''),
  /** The language's long date with the time. */
  format: (date: AnyDate): string => write(read(date), 'LLL'),
  /** With a Day.js pattern, for a form that only one screen uses. */
  formatAs: (date: AnyDate, pattern: string): string => write(read(date), pattern),
  formatDate: getDateTime,
  getDateTime,
  /** The date of an open item, with its weekday. */
  getFullDate: (date: AnyDate): string => write(read(date), 'ddd MMM DD YYYY, h:mmA'),
  getWeekdayAndDate: (date: AnyDate): string => write(read(date), 'dddd > MMMM DD'),
  getPaddedFullDate: (date: AnyDate): string => write(read(date), 'ddd MMM DD YYYY, hh:mmA'),
  getShortDate: (date: AnyDate): string => listDate(date),
  getShortDateEx: (date: AnyDate): string => listDate(date, 'ddd, '),
  /** "2 hours ago", "in 3 days". */
  getFromNow: (date: AnyDate): string => (read(date).isValid() ? read(date).fromNow() : ''),

  /** For deadlines: the time alone once less than a day is left. */
  getDateWithTimeIfImminent(anyDate: AnyDate): string {
    const date = read(anyDate);
    if (date.isBefore(dayjs().add(1, 'day'))) return write(date, 'h:mmA');
    return write(date, date.isBefore(dayjs().add(1, 'year')) ? 'MMM DD' : 'MMM DD YYYY');
  },

  /** Whether the date is on today's calendar day, despite the name. */
  isLessThanOneDayAgo: (date: AnyDate): boolean => read(date).isSame(dayjs(), 'day'),
  isLessThanSecondsAgo: (date: AnyDate, seconds: number): boolean => Date.now() - read(date).valueOf() < seconds * 1000,
  isPastTime: (date: AnyDate): boolean => read(date).valueOf() <= Date.now(),
  /** Whole days until the date, negative for the past. */
  getDayFromNow: (date: AnyDate): number => Math.trunc((read(date).valueOf() - Date.now()) / day),

  /** The default deadline: 17:00 in `days` days, or the day after if that time has passed. */
  getDefaultTime(days: number): string {
    const deadline = dayjs().add(days, 'day').hour(17).minute(0).second(0);
    return (deadline.isBefore(dayjs()) ? deadline.add(1, 'day') : deadline).toISOString();
  },
};
