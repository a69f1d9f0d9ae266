/*
 * Date arithmetic in calendar days rather than hours, so that daylight saving changes do not shift the result. No
 * function modifies its argument.
 */

/** The date `days` days later, at the start of `hour`. */
const dayAt = (date: Date, days = 0, hour = 0) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, hour);

/** The start of the date's day. */
export const getToday = (date: Date): Date => dayAt(date);
export const getTodayNoon = (date: Date): Date => dayAt(date, 0, 12);
export const getTodayEvening = (date: Date): Date => dayAt(date, 0, 18);
export const getEndOfDay = (date: Date): Date => new Date(dayAt(date, 1).getTime() - 1);
export const getTomorrow = (date: Date): Date => dayAt(date, 1);
export const getYesterday = (date: Date): Date => dayAt(date, -1);

/** The start of the week, which begins on Sunday. */
export const getFirstDay = (date: Date): Date => dayAt(date, -date.getDay());
export const getFirstDayOfMonth = (date: Date): Date => new Date(date.getFullYear(), date.getMonth(), 1);
export const getFirstDayOfYear = (date: Date): Date => new Date(date.getFullYear(), 0, 1);

/** The same time of day, a week before. */
export const getLastWeek = (date: Date): Date => new Date(new Date(date).setDate(date.getDate() - 7));
export const getNextWeek = (date: Date): Date => new Date(new Date(date).setDate(date.getDate() + 7));

/** The same time of day on the first of the month before. */
export const getLastMonth = (date: Date): Date => new Date(new Date(date).setMonth(date.getMonth() - 1, 1));
export const getNextMonth = (date: Date): Date => new Date(new Date(date).setMonth(date.getMonth() + 1, 1));

/** The start of the same day a year earlier; 29 February becomes 1 March. */
export const getLastYear = (date: Date): Date => new Date(date.getFullYear() - 1, date.getMonth(), date.getDate());
export const getNextYear = (date: Date): Date => new Date(date.getFullYear() + 1, date.getMonth(), date.getDate());

/** The UTC format that calendar services expect: no zone suffix, and seven zeros as the fraction of a second. */
export const getISO8601 = (date: Date): string => `${date.toISOString().slice(0, 19)}.0000000`;
