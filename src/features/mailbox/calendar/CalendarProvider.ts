import type { MailAccount } from '#app/routing/route';
import type { Locale } from '#locale/Locale';
import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import type { CalendarRow } from './calendarRow';
import type { Meeting, Reply } from './Meeting';

/** The outcome of an answer to an event, whether it was given on the event's page or in its row. */
export interface AnswerOutcome {
  eventId: string;
  reply: Reply;
  hasFailed: boolean;
  /** The updated event and its row, if the provider sends it back. */
  updated?: { meeting: Meeting; row: CalendarRow };
}

/** Everything in which the calendar of one provider differs from the other's. */
export interface CalendarProvider {
  prefix: MailAccount;
  listName: string;
  listClass: string;
  tileClass: string;
  icon: string;
  /** The route key of the future events. */
  upcomingFolder: string;
  texts(): typeof Locale.Outlook | typeof Locale.Google;
  isEnabled(): boolean;
  isConnected(): boolean;
  /** Converts an event of a list page. Undefined for one that is not listed. */
  toRow(event: object): CalendarRow | undefined;

  readEvent(eventId: string, calendarId?: string): Promise<ConnectorAnswer<Meeting>>;
  answerEvent(reply: Reply, eventId: string): Promise<unknown>;
  /** Subscribes on the bus, with `context` as the owner. */
  onAnswered(listener: (outcome: AnswerOutcome) => void, context: object): void;
}
