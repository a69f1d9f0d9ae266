/*
 * Serves calendar requests from the mailbox's one list of events. Every route that lists events
 * ends in listEvents, which filters, sorts and pages them, and viewCalendar first insists on a
 * window. respond makes the three handlers that record the owner's answer to a meeting. There is a
 * single fixed calendar, and its id only has to match the path.
 */
import { type Call, Refusal } from '../../routes.ts';
import type { Attendee, Mailbox } from '../Mailbox.ts';
import { eventRecord } from './records.ts';
import { accepted, byId, type GraphRoutes, noContent, pageOf } from './wire.ts';

const calendars = [{ id: 'AAMk-calendar_AAA=', name: 'Calendar' }];

/** Lists the events that overlap the request's window, or all if it has none. Outlook hides declined events. */
function listEvents(mailbox: Mailbox, call: Call, path: string) {
  const { query } = call;
  const [from, until] = [query.get('startDateTime'), query.get('endDateTime')];
  // Touching is not overlapping: an event from 9 to 10 is outside a window from 10 to 11. Times
  // are compared as text and so need one common format. The filter's new array keeps the sorting
  // and reversing away from the mailbox.
  const events = mailbox.events
    .filter(({ start, end }) => (!from || end > from) && (!until || start < until))
    .sort((one, other) => one.start.localeCompare(other.start));
  if (query.get('$orderby')?.endsWith(' desc')) events.reverse();
  const records = events.map((event) => eventRecord(mailbox, event));
  // Declined events go before the paging, so they take up no room on a page.
  const listed = records.filter(({ responseStatus }) => responseStatus?.response !== 'declined');
  return pageOf(call, path, listed);
}

/** Graph lists the occurrences of recurring events only within a window. */
function viewCalendar(mailbox: Mailbox, call: Call, path: string) {
  if (!call.query.has('startDateTime') || !call.query.has('endDateTime'))
    throw new Refusal('ErrorInvalidParameter', 'This request requires a time window.');
  return listEvents(mailbox, call, path);
}

const respond = (response: Attendee['response']) => (mailbox: Mailbox, call: Call) => {
  const { attendees, needsNoAnswer } = byId(mailbox.events, call.params.id);
  // Only an explicit false counts as answering silently; a missing sendResponse is treated as a
  // wish to send.
  if (needsNoAnswer && call.body.sendResponse !== false)
    throw new Refusal('ErrorInvalidRequest', "The meeting organizer hasn't requested a response.");
  // A repeated answer overwrites the earlier one. An owner who is not on the list is added with
  // the answer.
  const own = attendees.find(({ address }) => address === mailbox.owner.address);
  if (own) own.response = response;
  else attendees.push({ ...mailbox.owner, response });
  return accepted;
};

export const calendarRoutes: GraphRoutes = {
  'GET /me/calendars': (_, call) => pageOf(call, 'me/calendars', calendars),
  'GET /me/calendars/{id}/events': (mailbox, call) =>
    listEvents(mailbox, call, `me/calendars/${byId(calendars, call.params.id).id}/events`),
  'GET /me/calendar/calendarView': (mailbox, call) => viewCalendar(mailbox, call, 'me/calendar/calendarView'),
  'GET /me/calendarView': (mailbox, call) => viewCalendar(mailbox, call, 'me/calendarView'),
  'GET /me/events': (mailbox, call) => listEvents(mailbox, call, 'me/events'),
  'GET /me/events/{id}': (mailbox, { params }) => eventRecord(mailbox, byId(mailbox.events, params.id)),
  'DELETE /me/events/{id}': ({ events }, { params }) => {
    // Changes the mailbox's own array in place. The event must come from this very array, since an
    // index of -1 would cut off the last event.
    events.splice(events.indexOf(byId(events, params.id)), 1);
    return noContent;
  },
  'POST /me/events/{id}/accept': respond('accepted'),
  'POST /me/events/{id}/tentativelyAccept': respond('tentative'),
  'POST /me/events/{id}/decline': respond('declined'),
};
