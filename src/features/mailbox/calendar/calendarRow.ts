import type { ListItem } from '#list/rows/ListItem';
import { trueName } from '#model/people/trueName';
import type { Meeting, Reply } from './Meeting';

/** A row of either calendar list. `guid` is the event's id. */
export interface CalendarRow extends ListItem {
  /** Who set the event up. */
  name: string;
  subject: string;
  location: string;
  /** The user's answer to somebody else's event. */
  responseType?: Reply;
  canAnswer: boolean;
  /** Google only. */
  calendarId?: string;
}

export function calendarRow(meeting: Meeting): CalendarRow {
  const { eventId = '', from, subject, start, location, ownAnswer, isOrganizer } = meeting;
  return {
    guid: eventId,
    name: from ? trueName(from.name, from.address) || from.address : '',
    subject,
    date: start,
    location,
    responseType: isOrganizer ? undefined : ownAnswer,
    canAnswer: !isOrganizer,
  };
}

export const connectRow = (subject: string): CalendarRow => ({
  guid: '000000',
  connect: true,
  name: '',
  subject,
  location: '',
  canAnswer: false,
});
