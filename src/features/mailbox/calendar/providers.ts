import { ModuleNames, type RouteRecord } from '#app/routing/route';
import type { CalendarProvider } from './CalendarProvider';
import { googleCalendar } from './googleCalendar';
import { outlookCalendar } from './outlookCalendar';

const calendars = {
  [ModuleNames.OutlookCalendar]: outlookCalendar,
  [ModuleNames.GoogleCalendar]: googleCalendar,
};

/** The provider of a calendar's route. */
export const calendarOf = ({ module }: RouteRecord): CalendarProvider => calendars[module as keyof typeof calendars];
