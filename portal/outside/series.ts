import type { CalendarEvent } from './Mailbox.ts';

const week = 7 * 24 * 3_600_000;

/** How many dates an iCalendar rule gives: a year of them unless it says so. Undefined if it isn't a weekly one. */
export function weeksOf(rule = ''): number | undefined {
  if (!rule.includes('FREQ=WEEKLY')) return undefined;
  return Number(/COUNT=(\d+)/.exec(rule)?.[1] ?? 52);
}

/** The dates of a series as they were planned. An event that isn't a series has none. */
export function datesOf(event: CalendarEvent): CalendarEvent[] {
  return Array.from({ length: event.weeks ?? 0 }, (_, index) => {
    const later = (time: string) => new Date(Date.parse(time) + index * week).toISOString();
    const start = later(event.start);
    return {
      ...event,
      id: `${event.id}_${start.replace(/[-:]|\.\d+/g, '')}`,
      weeks: undefined,
      plannedStart: start,
      start,
      end: later(event.end),
      attendees: event.attendees.map((attendee) => ({ ...attendee })),
    };
  });
}
