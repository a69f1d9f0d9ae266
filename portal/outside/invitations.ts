import ICAL from 'ical.js';
import type { Address, Attendee, CalendarEvent, Folder, Mail, Mailbox } from './Mailbox.ts';

type Component = InstanceType<typeof ICAL.Component>;

function personOf(property: InstanceType<typeof ICAL.Property>): Address {
  const address = `${property.getFirstValue()}`.replace(/^mailto:/i, '');
  return { name: property.getFirstParameter('cn') ?? address, address };
}

/** Ignores the zone's rules, which the library may never finish expanding: a time in any zone is taken as UTC. */
function timeOf(event: Component, name: string): string {
  const text: string = event.getFirstProperty(name)!.toJSON()[3];
  return new Date(text.includes('T') ? `${text.slice(0, 19)}Z` : text).toISOString();
}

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
    organizer: organizer ? personOf(organizer) : undefined,
    attendees: event.getAllProperties('attendee').map((one) => ({ ...personOf(one), response: 'needsAction' })),
  });
}

const responses: Record<string, Attendee['response']> = {
  ACCEPTED: 'accepted',
  TENTATIVE: 'tentative',
  DECLINED: 'declined',
};

/** Applies an iCalendar text to the event with its UID, which is added if missing. Undefined if it can't be read. */
function applyCalendar(mailbox: Mailbox, text: string): Pick<Mail, 'eventId' | 'meetingType'> | undefined {
  try {
    const calendar = new ICAL.Component(ICAL.parse(text));
    const component = calendar.getFirstSubcomponent('vevent')!;
    const uid = component.getFirstPropertyValue('uid');
    const event = mailbox.events.find((one) => one.uid === uid) ?? addEvent(mailbox, component);
    const method = calendar.getFirstPropertyValue('method');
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
