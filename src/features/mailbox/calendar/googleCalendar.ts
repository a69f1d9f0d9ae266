import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { answerOf } from '#model/mail/ConnectorAnswer';
import type { GoogleAttendee, GoogleEvent } from '#model/mail/google';
import type { CalendarProvider } from './CalendarProvider';
import { type CalendarRow, calendarRow } from './calendarRow';
import { type Attendee, asReply, descriptionNotes, localMidnight, type Meeting, replies } from './Meeting';

const statuses = new Map<unknown, Attendee['status']>([
  ['accepted', 'accept'],
  ['tentative', 'maybe'],
  ['declined', 'decline'],
  ['needsAction', 'waiting'],
]);

const personOf = ({ displayName = '', email = '' }: GoogleAttendee) => ({ name: displayName, address: email });
const ownEntry = ({ attendees }: GoogleEvent) => attendees?.find(({ self }) => self);
const timeOf = ({ dateTime, date = '' }: GoogleEvent['start'] = {}) =>
  dateTime ? Date.parse(dateTime) : localMidnight(date);

export function googleMeeting(event: GoogleEvent): Meeting {
  const own = ownEntry(event);
  const status = statuses.get(own?.responseStatus);
  // An event without guests has no attendee entry for its organizer.
  const isOrganizer = Boolean(own ? own.organizer : event.organizer?.self);
  const isCancelled = event.status === 'cancelled';
  return {
    eventId: event.id,
    type: status === 'waiting' ? 'request' : (status ?? 'event'),
    ownAnswer: asReply(status),
    canAnswer: !isOrganizer && !isCancelled,
    isOrganizer,
    isCancelled,
    subject: event.summary ?? '',
    start: timeOf(event.start),
    end: timeOf(event.end),
    isAllDay: !event.end?.dateTime,
    from: event.creator && personOf(event.creator),
    sentDate: event.created,
    location: event.location ?? '',
    attendees: (event.attendees ?? []).map((one) => ({ ...personOf(one), status: statuses.get(one.responseStatus) })),
    notes: descriptionNotes(event.description),
  };
}

function toRow(event: GoogleEvent): CalendarRow {
  const own = ownEntry(event);
  const canAnswer = own !== undefined && (!own.organizer || own.responseStatus === 'needsAction');
  return { ...calendarRow(googleMeeting(event)), canAnswer, calendarId: event.calendarId };
}

export const googleCalendar: CalendarProvider = {
  prefix: 'google',
  listName: 'GoogleListController',
  listClass: 'GoogleCalendarListView',
  tileClass: 'GoogleCalendarListItemView',
  icon: 'icon-calendar-google',
  upcomingFolder: 'gu',
  texts: () => Locale.Google,
  isEnabled: () => App.portalPermissionsManager.isGoogleConnectivityEnabled,
  isConnected: () => App.googleController?.loggedIn === true,
  toRow,

  async readEvent(guid, calendarId) {
    const cid = calendarId && encodeURIComponent(calendarId);
    const answer = await answerOf<GoogleEvent>((done) => vent.pub('google:get:event', { guid, cid }, done));
    return answer.error ? answer : googleMeeting(answer);
  },

  answerEvent: (reply, id) =>
    answerOf((done) => vent.pub(`google:${reply}:event:message`, { id, event: { id } }, done)),

  onAnswered(listener, context) {
    for (const reply of replies)
      vent.on(
        `google:${reply}:event:message:complete`,
        (answer, eventId) => {
          const event = answer as GoogleEvent;
          if (answer.error) listener({ eventId, reply, hasFailed: true });
          else if (event.id === eventId)
            listener({
              eventId,
              reply,
              hasFailed: false,
              updated: { meeting: googleMeeting(event), row: toRow(event) },
            });
        },
        context,
      );
  },
};
