import ICAL from 'ical.js';
import type { Address, CalendarEvent, Folder, Mail, Mailbox } from './Mailbox.ts';

function personOf(property: InstanceType<typeof ICAL.Property>): Address {
  const address = `${property.getFirstValue()}`.replace(/^mailto:/i, '');
  return { name: property.getFirstParameter('cn') ?? address, address };
}

const timeOf = (time: InstanceType<typeof ICAL.Time>) =>
  time.isDate ? `${time}T00:00:00.000Z` : time.toJSDate().toISOString();

/** The event of an iCalendar text, added unless the calendar has its UID. Undefined if the text can't be read. */
function addInvitedEvent(mailbox: Mailbox, calendar: string): CalendarEvent | undefined {
  try {
    const component = new ICAL.Component(ICAL.parse(calendar)).getFirstSubcomponent('vevent')!;
    const { uid, summary, description, location, startDate, endDate, attendees } = new ICAL.Event(component);
    const organizer = component.getFirstProperty('organizer');
    return (
      mailbox.events.find((event) => event.uid === uid) ??
      mailbox.addEvent({
        uid,
        subject: summary ?? '',
        description: description ?? undefined,
        location: location ?? undefined,
        start: timeOf(startDate),
        end: timeOf(endDate),
        isAllDay: startDate.isDate,
        organizer: organizer ? personOf(organizer) : undefined,
        attendees: attendees.map((attendee) => ({ ...personOf(attendee), response: 'needsAction' })),
      })
    );
  } catch {
    return undefined;
  }
}

/** Adds a received mail. An invitation also puts its event into the calendar. */
export function receive(mailbox: Mailbox, folder: Folder, fields: Partial<Mail>): Mail {
  const event = fields.calendar ? addInvitedEvent(mailbox, fields.calendar) : undefined;
  return mailbox.addMail(folder, { ...fields, eventId: event?.id });
}
