import { ModuleNames, type RouteRecord } from '#app/routing/route';
import type { CalendarProvider } from './CalendarProvider';
import { googleCalendar } from './googleCalendar';
import { outlookCalendar } from './outlookCalendar';

export const calendarOf = ({ module }: RouteRecord): CalendarProvider =>
  module === ModuleNames.GoogleCalendar ? googleCalendar : outlookCalendar;
