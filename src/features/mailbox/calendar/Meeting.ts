import { allowedTags } from '#base/html/striptags';
import type { MailAddress, MailBody } from '#model/mail/BasicMail';

export const replies = ['accept', 'maybe', 'decline'] as const;
export type Reply = (typeof replies)[number];

/** "request" asks for an answer, and "event" is any meeting that says nothing about one. */
export type MeetingType = Reply | 'request' | 'cancel' | 'event';

export interface Attendee extends MailAddress {
  /** Absent for somebody who is not listed, such as the organizer. */
  status?: Reply | 'waiting';
}

export interface Notes extends MailBody {
  /** The elements that HTML notes keep. */
  tags?: readonly string[];
}

/** An event or an invitation of either provider. Everything in it but `eventId` is untrusted. */
export interface Meeting {
  /** The event in the user's calendar. An invitation may have none. */
  eventId?: string;
  /** Set by an iCalendar text only. */
  iCalUID?: string;
  /** Of an invitation to one date of a series, when that was planned to begin. All dates have the same `iCalUID`. */
  plannedStart?: number;
  /** Of an event, the user's own answer. Of an invitation, what its mail says. */
  type: MeetingType;
  ownAnswer?: Reply;
  canAnswer: boolean;
  isOrganizer?: boolean;
  isCancelled?: boolean;
  subject: string;
  /** Milliseconds since 1970, or NaN if unknown. An all-day event starts at local midnight. */
  start: number;
  end: number;
  isAllDay: boolean;
  from?: MailAddress;
  sentDate?: string | number;
  location: string;
  attendees: Attendee[];
  notes?: Notes;
}

export const asReply = (status: Attendee['status']): Reply | undefined => (status === 'waiting' ? undefined : status);

/** The start of the day that an ISO text names, in the user's time zone. */
export const localMidnight = (iso: string): number => Date.parse(`${iso.slice(0, 10)}T00:00:00`);

/** Google's and iCalendar's descriptions mix markup with significant line breaks. */
export function descriptionNotes(description = ''): Notes | undefined {
  const content = description.replace(/^[\r\n]+/, '').replace(/\r\n|\r|\n/g, '<br/>');
  return content ? { content, isHtml: true, tags: allowedTags } : undefined;
}
