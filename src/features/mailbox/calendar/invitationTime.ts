// The library reads a zone without a VTIMEZONE as local time, and never finishes expanding some VTIMEZONE rules. So
// times are taken from it as plain text. A "clock time" is a time of day in some zone, counted as if it were UTC.
import type ICAL from 'ical.js';
import { localMidnight } from './Meeting';

export type Component = InstanceType<typeof ICAL.Component>;
export type Property = InstanceType<typeof ICAL.Property>;

interface Rule {
  freq?: string;
  bymonth?: unknown;
  byday?: unknown;
  until?: string;
}

const weekdays = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];
const nthWeekday = /^([+-]?[1-5])(SU|MO|TU|WE|TH|FR|SA)$/;

const rawValue = <T = string>(property: Property | null): T | undefined => property?.toJSON()[3];
const clockTime = (text = '') => Date.parse(`${text.slice(0, 19)}Z`);

/** A date or time in milliseconds since 1970, or NaN. A day, and a time in an unknown zone, are local. */
export function timeOf(property: Property | null, calendar: Component): number {
  const text = `${rawValue(property)}`;
  if (property?.type === 'date') return localMidnight(text);
  const zone = property?.getFirstParameter('tzid');
  const clock = clockTime(text);
  if (Number.isNaN(clock)) return Number.NaN;
  if (!zone || text.endsWith('Z')) return Date.parse(text);
  const offset = knownOffset(zone, clock) ?? declaredOffset(calendar, zone, clock);
  return offset === undefined ? Date.parse(text) : clock - offset;
}

/** Reads an offset such as "+05:30" or "GMT-04:00" as milliseconds. */
function readOffset(text = ''): number {
  const [, sign, hours = 0, minutes = 0] = /([+-])(\d\d):(\d\d)/.exec(text) ?? [];
  return (sign === '-' ? -1 : 1) * (Number(hours) * 60 + Number(minutes)) * 60_000;
}

/** Undefined for a zone that the browser does not know. */
function knownOffset(timeZone: string, clock: number): number | undefined {
  try {
    const format = new Intl.DateTimeFormat('en-US', { timeZone, timeZoneName: 'longOffset' });
    const offsetAt = (time: number) => readOffset(format.format(time));
    // The second look corrects the first if the offset changes between the two instants.
    return offsetAt(clock - offsetAt(clock));
  } catch {
    return undefined;
  }
}

/** The offset by the text's own VTIMEZONE. Undefined unless each of its rules is yearly, with one month and weekday. */
function declaredOffset(calendar: Component, zone: string, clock: number): number | undefined {
  const declaration = calendar
    .getAllSubcomponents('vtimezone')
    .find((one) => rawValue(one.getFirstProperty('tzid')) === zone);
  const observances = declaration?.getAllSubcomponents() ?? [];
  if (!observances.flatMap(rulesOf).every(isSimple)) return undefined;
  const changes = observances.flatMap((observance) => {
    const offset = readOffset(rawValue(observance.getFirstProperty('tzoffsetto')));
    return onsetsNear(observance, clock).map((onset) => ({ onset, offset }));
  });
  return changes.filter(({ onset }) => onset <= clock).sort((one, other) => other.onset - one.onset)[0]?.offset;
}

const rulesOf = (observance: Component) => observance.getAllProperties('rrule').map((one) => rawValue<Rule>(one) ?? {});

const isSimple = ({ freq, bymonth, byday }: Rule) =>
  freq === 'YEARLY' && typeof bymonth === 'number' && nthWeekday.test(`${byday}`);

/** The clock times at which an observance begins: its fixed ones, and those by rule in this year and the last. */
function onsetsNear(observance: Component, clock: number): number[] {
  const first = clockTime(rawValue(observance.getFirstProperty('dtstart')));
  const fixed = observance.getAllProperties('rdate').map((one) => clockTime(`${rawValue(one)}`));
  const year = new Date(clock).getUTCFullYear();
  const byRule = rulesOf(observance).flatMap((rule) => {
    const last = rule.until ? clockTime(rule.until) : Number.POSITIVE_INFINITY;
    return [year - 1, year].map((one) => onsetIn(one, rule, first)).filter((onset) => onset >= first && onset <= last);
  });
  return [first, ...fixed, ...byRule];
}

/** The rule's day in that year, at the time of day of `first`. A negative count starts from the month's end. */
function onsetIn(year: number, { bymonth, byday }: Rule, first: number): number {
  const [, count, weekday = ''] = nthWeekday.exec(`${byday}`) ?? [];
  const nth = Number(count);
  const date = new Date(first);
  date.setUTCFullYear(year, Number(bymonth) - (nth > 0 ? 1 : 0), 1);
  const daysToWeekday = (weekdays.indexOf(weekday) - date.getUTCDay() + 7) % 7;
  return date.setUTCDate(1 + daysToWeekday + 7 * (nth > 0 ? nth - 1 : nth));
}
