import type { GoogleAttendee, GoogleCalendarList, GoogleEvent } from '#model/mail/google';
import type { Call, Routes } from '../../routes.ts';
import type { Address, Attendee, CalendarEvent, Mailbox } from '../Mailbox.ts';
import { accountOf, found } from './wire.ts';

/** A second calendar, without events, whose id needs encoding. */
const holidays = { id: 'en#holiday@calendar.example', summary: 'Holidays' };

function eventsOf(mailbox: Mailbox, { params: { calendar = '' } }: Call): CalendarEvent[] {
  if (calendar === holidays.id) return [];
  return found(['primary', mailbox.owner.address].includes(calendar) ? mailbox.events : undefined);
}

const eventOf = (mailbox: Mailbox, call: Call) =>
  found(eventsOf(mailbox, call).find(({ id }) => id === call.params.id));

function googleEvent({ owner }: Mailbox, event: CalendarEvent): GoogleEvent {
  const time = (iso: string) => (event.isAllDay ? { date: iso.slice(0, 10) } : { dateTime: iso });
  const person = ({ name, address }: Address) => ({
    email: address,
    displayName: name,
    ...(address === owner.address && { self: true }),
  });
  return {
    id: event.id,
    iCalUID: event.uid,
    status: 'confirmed',
    summary: event.subject,
    description: event.description,
    location: event.location,
    start: time(event.start),
    end: time(event.end),
    organizer: person(event.organizer),
    attendees: event.attendees.map((attendee) => ({ ...person(attendee), responseStatus: attendee.response })),
  };
}

export const calendarRoutes: Routes = {
  'GET /calendar/v3/users/me/calendarList': (call): GoogleCalendarList => {
    const { address } = accountOf(call).owner;
    return { items: [{ id: address, summary: address }, holidays] };
  },
  'GET /calendar/v3/calendars/{calendar}/events': (call) => {
    const mailbox = accountOf(call);
    const { timeMin, timeMax, iCalUID } = Object.fromEntries(call.query);
    const isWanted = ({ start, end, uid }: CalendarEvent) =>
      (!timeMin || end > timeMin) && (!timeMax || start < timeMax) && (!iCalUID || uid === iCalUID);
    const events = eventsOf(mailbox, call).filter(isWanted);
    return { items: events.map((event) => googleEvent(mailbox, event)) };
  },
  'GET /calendar/v3/calendars/{calendar}/events/{id}': (call) => {
    const mailbox = accountOf(call);
    return googleEvent(mailbox, eventOf(mailbox, call));
  },
  'PATCH /calendar/v3/calendars/{calendar}/events/{id}': (call) => {
    const mailbox = accountOf(call);
    const event = eventOf(mailbox, call);
    const given: GoogleAttendee[] = call.body.attendees ?? [];
    const attendees = new Map<string, Attendee>(
      call.body.attendeesOmitted ? event.attendees.map((attendee) => [attendee.address, attendee]) : [],
    );
    for (const { email, responseStatus = 'needsAction' } of given)
      attendees.set(email, { name: attendees.get(email)?.name ?? '', address: email, response: responseStatus });
    event.attendees = [...attendees.values()];
    return googleEvent(mailbox, event);
  },
};
