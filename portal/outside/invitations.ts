import ICAL from 'ical.js';
import type { Address, Attendee, CalendarEvent, Folder, Mail, Mailbox } from './Mailbox.ts';
import { datesOf, weeksOf } from './series.ts';

type Component = InstanceType<typeof ICAL.Component>;

function personOf(property: InstanceType<typeof ICAL.Property>): Address {
  const address = `${property.getFirstValue()}`.replace(/^mailto:/i, '');
  return { name: property.getFirstParameter('cn') ?? address, address };
}

/** How far the clocks of a zone are ahead at a time, in milliseconds. A zone without a known name is taken as UTC. */
function offsetOf(timeZone: string | undefined, time: number): number {
  try {
    const clock = new Date(time).toLocaleString('sv', { timeZone: timeZone ?? 'UTC' });
    return Date.parse(`${clock.replace(' ', 'T')}Z`) - time;
  } catch {
    return 0;
  }
}

/** Ignores the zone's rules, which the library may never finish expanding. */
function timeOf(event: Component, name: string): string {
  const [, { tzid }, , text] = event.getFirstProperty(name)!.toJSON();
  if (!text.includes('T')) return new Date(text).toISOString();
  const clock = Date.parse(`${text.slice(0, 19)}Z`);
  return new Date(clock - offsetOf(tzid, clock - offsetOf(tzid, clock))).toISOString();
}

const plannedStartOf = (event: Component) =>
  event.hasProperty('recurrence-id') ? timeOf(event, 'recurrence-id') : undefined;

function addEvent(mailbox: Mailbox, event: Component): CalendarEvent {
  const text = (name: string) => event.getFirstPropertyValue(name)?.toString();
  const organizer = event.getFirstProperty('organizer');
  return mailbox.addEvent({
    uid: text('uid'),
    subject: text('summary') ?? '',
    description: text('description'),
    location: text('location'),
    start: timeOf(event, 'dtstart'),
    end: timeOf(event, event.hasProperty('dtend') ? 'dtend' : 'dtstart'),
    isAllDay: event.getFirstProperty('dtstart')?.type === 'date',
    weeks: weeksOf(text('rrule')),
    plannedStart: plannedStartOf(event),
    organizer: organizer ? personOf(organizer) : undefined,
    attendees: event.getAllProperties('attendee').map((one) => ({ ...personOf(one), response: 'needsAction' })),
  });
}

const responses: Record<string, Attendee['response']> = {
  ACCEPTED: 'accepted',
  TENTATIVE: 'tentative',
  DECLINED: 'declined',
};

/** The event that the component is about: a single one, a series, or one date of a series. It is added if missing. */
function eventOf(mailbox: Mailbox, component: Component, method: unknown): CalendarEvent {
  const uid = component.getFirstPropertyValue('uid');
  const plannedStart = plannedStartOf(component);
  const isMeant = (event: CalendarEvent) => event.uid === uid && event.plannedStart === plannedStart;
  const event = mailbox.events.find(isMeant);
  if (event) return event;
  // only an invitation says everything about its event
  const date = method === 'REQUEST' ? undefined : mailbox.events.flatMap(datesOf).find(isMeant);
  return date ? mailbox.addEvent(date) : addEvent(mailbox, component);
}

/** Applies an iCalendar text to its event. Undefined if it can't be read. */
function applyCalendar(mailbox: Mailbox, text: string): Pick<Mail, 'eventId' | 'meetingType'> | undefined {
  try {
    const calendar = new ICAL.Component(ICAL.parse(text));
    const component = calendar.getFirstSubcomponent('vevent')!;
    const method = calendar.getFirstPropertyValue('method');
    const event = eventOf(mailbox, component, method);
    event.isCancelled ||= method === 'CANCEL';
    if (method !== 'REPLY') return { eventId: event.id, meetingType: method === 'CANCEL' ? 'cancel' : 'request' };

    const sender = component.getFirstProperty('attendee')!;
    const response = responses[sender.getFirstParameter('partstat')] ?? 'needsAction';
    const attendee = event.attendees.find(({ address }) => address === personOf(sender).address);
    if (attendee) attendee.response = response;
    return { eventId: event.id, meetingType: response };
  } catch {
    return undefined;
  }
}

/** Adds a received mail. An invitation, a reply or a cancellation also changes the calendar. */
export function receive(mailbox: Mailbox, folder: Folder, fields: Partial<Mail>): Mail {
  const mail = mailbox.addMail(folder, { ...fields, ...(fields.calendar && applyCalendar(mailbox, fields.calendar)) });
  // Outlook gives an invitation the text of its event, whereas Gmail hands out what was sent
  if (mailbox.provider === 'outlook' && mail.meetingType === 'request' && !mail.text)
    mail.html ??= mailbox.events.find(({ id }) => id === mail.eventId)?.description;
  return mail;
}
