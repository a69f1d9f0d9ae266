/*
 * Answers calendar requests in Google's format from the events of a mailbox. Each calendar route
 * finds the account first, then the stored events, and converts them only for the answer. A weekly
 * series is stored as one event, and its dates are worked out on demand. Changing such a date
 * stores it as an event of its own, which from then on takes the place of the computed one. The
 * map route stands apart and draws a fixed picture.
 */
import type { GoogleAttendee, GoogleCalendarList, GoogleEvent } from '#model/mail/google';
import { makePng } from '../../bytes/png.ts';
import { Bytes, type Call, Refusal, type Routes } from '../../routes.ts';
import type { Address, Attendee, CalendarEvent, Mailbox } from '../Mailbox.ts';
import { datesOf } from '../series.ts';
import { accountOf, found, pageOf } from './wire.ts';

/** A second calendar, without events, whose id needs encoding. */
const holidays = { id: 'en#holiday@calendar.example', summary: 'Holidays' };

/**
 * The main calendar answers to "primary" and to the owner's address, which is the id that the
 * calendar list gives. For an unknown id, `found` gets undefined, just as for a missing event.
 */
function eventsOf(mailbox: Mailbox, { params: { calendar = '' } }: Call): CalendarEvent[] {
  if (calendar === holidays.id) return [];
  return found(['primary', mailbox.owner.address].includes(calendar) ? mailbox.events : undefined);
}

/** The events with the dates of each series in its place. A date that was changed has an event of its own. */
function withDates(events: CalendarEvent[]): CalendarEvent[] {
  // Compares the planned start, since a moved date has a new `start` but keeps its plan. If the
  // second of three dates was moved, its computed version is dropped and the first and third stay.
  const isUnchanged = (date: CalendarEvent) =>
    events.every(({ uid, plannedStart }) => uid !== date.uid || plannedStart !== date.plannedStart);
  return events.flatMap((event) => (event.weeks ? datesOf(event).filter(isUnchanged) : event));
}

function eventOf(mailbox: Mailbox, call: Call): CalendarEvent {
  const events = eventsOf(mailbox, call);
  // The stored events are needed as well, because `withDates` replaces a series by its dates and
  // its own id would not be found. A computed date is found only if `datesOf` gives it the same id
  // each time.
  return found([...events, ...withDates(events)].find(({ id }) => id === call.params.id));
}

function googleEvent({ owner, events }: Mailbox, event: CalendarEvent): GoogleEvent {
  const { uid, weeks, plannedStart } = event;
  // An all-day event sends just the first ten characters of the ISO time, which are its date.
  const time = (iso: string) => (event.isAllDay ? { date: iso.slice(0, 10) } : { dateTime: iso });
  const person = ({ name, address }: Address) => ({
    email: address,
    displayName: name,
    ...(address === owner.address && { self: true }),
  });
  return {
    id: event.id,
    iCalUID: event.uid,
    status: event.isCancelled ? 'cancelled' : 'confirmed',
    summary: event.subject,
    description: event.description,
    location: event.location,
    start: time(event.start),
    end: time(event.end),
    ...(weeks && { recurrence: [`RRULE:FREQ=WEEKLY;COUNT=${weeks}`] }),
    ...(plannedStart && {
      recurringEventId: events.find((one) => one.uid === uid && one.weeks)?.id ?? uid,
      originalStartTime: time(plannedStart),
    }),
    created: event.created,
    creator: person(event.organizer),
    organizer: person(event.organizer),
    attendees: event.attendees.map((attendee) => ({
      ...person(attendee),
      ...(attendee.address === event.organizer.address && { organizer: true }),
      responseStatus: attendee.response,
    })),
  };
}

/** The same streets and marker for every place. */
function drawMap(): Buffer {
  return makePng(600, 360, (x, y) => {
    // The marker is tested first so that it covers the street behind it.
    if (Math.hypot(x - 300, y - 180) < 14) return [179, 38, 30];
    // Streets are 12 pixels wide, every 120 across and every 100 down. The shift by 24 puts rows
    // at 76, 176 and 276, so the middle one (176 to 187) passes under the marker at 180.
    const isStreet = x % 120 < 12 || (y + 24) % 100 < 12;
    return isStreet ? [255, 255, 255] : [221, 229, 222];
  });
}

export const mapRoutes: Routes = { 'GET /maps/api/staticmap': () => new Bytes(drawMap(), 'image/png') };

export const calendarRoutes: Routes = {
  'GET /calendar/v3/users/me/calendarList': (call): GoogleCalendarList => {
    const { address } = accountOf(call, 'calendar').owner;
    return pageOf([{ id: address, summary: address, primary: true }, holidays], call.query, { most: 250 });
  },
  'GET /calendar/v3/calendars/{calendar}/events': (call) => {
    const mailbox = accountOf(call, 'calendar');
    const { timeMin, timeMax, iCalUID, orderBy, singleEvents } = Object.fromEntries(call.query);
    if (orderBy === 'startTime' && singleEvents !== 'true')
      throw new Refusal('badRequest', 'Only single events can be sorted by their start.');
    // Keeps events that overlap the range: one that ends exactly at `timeMin` or starts exactly at
    // `timeMax` is out. The times are compared as text, which needs the same ISO format in UTC on
    // both sides.
    const isWanted = ({ start, end, uid, isCancelled }: CalendarEvent) =>
      !isCancelled && (!timeMin || end > timeMin) && (!timeMax || start < timeMax) && (!iCalUID || uid === iCalUID);
    const stored = eventsOf(mailbox, call);
    // Series must be expanded before filtering, or one whose first date is past would lose its
    // later dates. A cancelled date first displaces its computed version and is then filtered out
    // itself. The filter also makes a new array, so sorting leaves the mailbox's order alone.
    const events = (singleEvents === 'true' ? withDates(stored) : stored).filter(isWanted);
    events.sort((one, other) => one.start.localeCompare(other.start));
    const { items, nextPageToken } = pageOf(events, call.query, { usual: 250, most: 2500 });
    return { items: items.map((event) => googleEvent(mailbox, event)), nextPageToken };
  },
  'GET /calendar/v3/calendars/{calendar}/events/{id}': (call) => {
    const mailbox = accountOf(call, 'calendar');
    return googleEvent(mailbox, eventOf(mailbox, call));
  },
  'PATCH /calendar/v3/calendars/{calendar}/events/{id}': (call) => {
    const mailbox = accountOf(call, 'calendar');
    const event = eventOf(mailbox, call);
    const given: GoogleAttendee[] = call.body.attendees ?? [];
    // With `attendeesOmitted`, the given people are merged into the stored ones: if A and B are
    // stored and only B is sent, A stays. Otherwise the given list replaces the stored one.
    const attendees = new Map<string, Attendee>(
      call.body.attendeesOmitted ? event.attendees.map((attendee) => [attendee.address, attendee]) : [],
    );
    for (const { email, responseStatus = 'needsAction' } of given)
      attendees.set(email, { name: attendees.get(email)?.name ?? '', address: email, response: responseStatus });
    event.attendees = [...attendees.values()];
    // A computed date isn't in the mailbox yet, and its new responses would be lost with this
    // request unless it is stored.
    if (!mailbox.events.includes(event)) mailbox.events.push(event);
    return googleEvent(mailbox, event);
  },
};
