import { isOwnAddress } from '#model/people/isOwnAddress';
import { nameOf } from '#model/people/nameOf';
import type { TrackingRecord } from '#service/ServiceTracking';

/** One recipient of a reply or forward. */
export interface AnswerLine {
  name: string;
  date: string;
  /** Set on the first line of a message that the viewer can open. */
  messageGuid?: string | undefined;
}

const maxLines = 10;

/**
 * What the viewer may know of one person's replies or forwards: the recipients of those that the viewer took part in.
 * `date` is the first record's, and is set only if that record's recipients are withheld.
 */
export function answerLines(records: TrackingRecord[]): { date: string | undefined; lines: AnswerLine[] } {
  const isReply = ({ trackingType }: TrackingRecord) => trackingType === 'MessageReplied';
  const isVisible = (record: TrackingRecord) =>
    isOwnAddress(record.actorUserEmail) ||
    isOwnAddress(record.ownerUserEmail) ||
    (isReply(record) && (record.relatedMessageRecipients ?? []).some(({ email }) => isOwnAddress(email)));

  const lines = records.filter(isVisible).flatMap((record) => {
    const mayOpen = isReply(record) || isOwnAddress(record.actorUserEmail);
    return (record.relatedMessageRecipients ?? []).map((person, index) => ({
      name: nameOf(person),
      date: record.date,
      messageGuid: mayOpen && index === 0 ? record.relatedMessageGuid : undefined,
    }));
  });
  const [first] = records;
  const showsDate = first && (!isVisible(first) || lines.length === 0);
  return { date: showsDate ? first.date : undefined, lines: lines.slice(0, maxLines) };
}
