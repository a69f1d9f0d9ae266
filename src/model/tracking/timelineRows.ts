import { App } from '#app/App';
import { dateUtils } from '#base/dates/dateUtils';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import type { TrackingRecord } from '#service/ServiceTracking';
import type { PersonRecord } from '#service/user/PersonRecord';
import { getContactName, personAt } from '../people/contactNames';
import { trueName } from '../people/trueName';
import { getTrackingId } from './trackingAliases';

/** The item whose history is shown. Its record is missing until it has loaded. */
export type TrackedItem =
  | { kind: 'message'; guid: string; record?: MessageAnswer }
  | { kind: 'file' | 'document'; guid: string; record?: AttachmentRecord };

export interface TimelineRow {
  /** A key of `Locale.TimelineTracking`. */
  action: string;
  /** One for each icon: a merged row has "reviewed" and "received". */
  trackingClasses: string[];
  email: string;
  name: string;
  date: string;
  /** The recipients of a reply or forward. */
  recipients: PersonRecord[];
}

interface RowOptions {
  /** The route's sub-action, which may narrow the history to one kind of event. */
  subAction?: string | null;
  /** Lists every record, where the screen merges those of one reading. */
  printMode?: boolean;
}

const readingTypes = ['MessageReviewed', 'MessageReceived'];
const answerTypes = ['MessageReplied', 'MessageForwarded'];
const fileSendingTypes = ['AttachmentSent', 'AttachmentEsignSent'];

/** The event type that a sub-action narrows an item's history to. False means all types. */
export const narrowedType = ({ kind }: TrackedItem, subAction?: string | null): string | false =>
  getTrackingId(subAction, kind === 'message' ? 'message' : 'file');

/** The name of the user or of a contact. For anybody else it is the name that the service reports, unless the portal hides addresses. */
export function actorName({ actorUserEmail = '', actorUserName }: TrackingRecord): string {
  if (!personAt(actorUserEmail) && actorUserName && !App.portalPermissionsManager.isHideEmailEnabled)
    return trueName(actorUserName, actorUserEmail);
  return getContactName(actorUserEmail) || actorUserEmail;
}

/** An item's history, newest first. */
export function timelineRows(
  item: TrackedItem,
  records: TrackingRecord[],
  { subAction, printMode }: RowOptions = {},
): TimelineRow[] {
  const type = narrowedType(item, subAction);
  const isListed = item.kind === 'message' ? messageEventFilter(item.record) : fileEventFilter(item.kind);
  const rows = records.filter((record) => (!type || record.trackingType === type) && isListed(record)).map(toRow);
  return (printMode ? rows : mergeReadings(rows)).sort((one, other) => other.date.localeCompare(one.date));
}

function messageEventFilter({ to = [], cc = [], bcc = [] }: MessageAnswer = {}) {
  const { isAdvancedTrackingEnabled } = App.portalPermissionsManager;
  const recipients = new Set([...to, ...cc, ...bcc].map(({ email }) => email.toLowerCase()));
  return ({ trackingType, actorUserEmail = '', ownerUserEmail = '' }: TrackingRecord): boolean => {
    if (trackingType === 'MessageSent') return false;
    if (!isAdvancedTrackingEnabled && !readingTypes.includes(trackingType)) return false;
    const owner = ownerUserEmail.toLowerCase();
    return recipients.has(owner) || actorUserEmail.toLowerCase() === owner || trackingType === 'MessageRecalled';
  };
}

function fileEventFilter(kind: 'file' | 'document') {
  const unlisted = kind === 'document' ? [...fileSendingTypes, 'AttachmentReviewed'] : fileSendingTypes;
  return ({ trackingType }: TrackingRecord): boolean => !unlisted.includes(trackingType);
}

function toRow(record: TrackingRecord): TimelineRow {
  const { trackingType, actorUserEmail = '', relatedMessageRecipients } = record;
  const trackingClass = trackingType.toLowerCase().replace(/message|attachment/, '');
  return {
    action: trackingType,
    trackingClasses: [trackingClass === 'previewed' ? 'preview' : trackingClass],
    email: actorUserEmail,
    name: actorName(record),
    date: dateUtils.toISO(record.date),
    recipients: (answerTypes.includes(trackingType) && relatedMessageRecipients) || [],
  };
}

/** Opening a message is tracked twice, so one person's readings within a clock minute become one row. */
function mergeReadings(rows: TimelineRow[]): TimelineRow[] {
  const firstReadings = new Map<string, TimelineRow>();
  const merged: TimelineRow[] = [];
  for (const row of rows) {
    const isReading = readingTypes.includes(row.action);
    const key = `${row.email.toLowerCase()} ${Math.floor(Date.parse(row.date) / 60_000)}`;
    const first = isReading ? firstReadings.get(key) : undefined;
    if (first) {
      first.action = 'MessageReceivedMessageReviewed';
      first.trackingClasses = ['reviewed', 'received'];
      continue;
    }
    if (isReading) firstReadings.set(key, row);
    merged.push(row);
  }
  return merged;
}
