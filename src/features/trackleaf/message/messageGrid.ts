import { isSameAddress } from '#base/isSameAddress';
import { Locale } from '#locale/Locale';
import { fullName } from '#model/people/contactNames';
import { nameOf } from '#model/people/nameOf';
import { countText } from '#model/tracking/counts';
import type { TrackingRecord } from '#service/ServiceTracking';
import type { PersonRecord } from '#service/user/PersonRecord';
import {
  type Cell,
  type CellMark,
  type CellTip,
  type Grid,
  type GridRow,
  isDone,
  type MessageCellKind,
  messageCellKinds,
  messageColumns,
  note,
  recordsByCell,
  upper,
} from '../grid/Grid';
import { percentOf, type Total } from '../parts/totals';
import type { ShownMessage } from '../Sheet';
import { titled } from '../tooltips/tooltips';
import type { Viewer } from '../viewer';
import { hasTracking } from './loadMessage';
import { hasExpiryPassed, messageStatus } from './messageStatus';

const kindsByType: Record<string, MessageCellKind> = {
  MessageReviewed: 'reviewed',
  MessageReceived: 'retrieved',
  MessageReplied: 'replied',
  MessageForwarded: 'forward',
  MessagePrinted: 'printed',
  MessageDeleted: 'deleted',
};

/** The kinds that every user group may see of other people. */
const isReading = (kind: string) => kind === 'reviewed' || kind === 'retrieved';

/** The facts about a message and its viewer that the cells depend on. */
function situationOf(message: ShownMessage, viewer: Viewer) {
  const { record, kind, tracking = [] } = message;
  const { allowTracking = false, shareTracking = false, allowReply, allowForward } = record.messageOptions ?? {};
  const isSender = isSameAddress(record.sender?.email, viewer.email);
  return {
    message,
    viewer,
    isSender,
    allowTracking,
    shareTracking,
    frozen: { replied: allowReply === false, forward: allowForward === false } as {
      [kind in MessageCellKind]?: boolean;
    },
    status: messageStatus(record),
    isRecalled: kind === 'recall',
    isWithheld: !shareTracking && !isSender,
    isExpired: record.status === 'Expired' && !isSender,
    isPastExpiry: kind !== 'recall' && hasExpiryPassed(record),
    isPortalTracking: hasTracking(message, viewer.permissions),
    isAdvanced: viewer.permissions.isAdvancedTrackingEnabled,
    recordsOf: recordsByCell(tracking, kindsByType),
  };
}

type Situation = ReturnType<typeof situationOf>;

/** A message's participants grid and its totals, computed whole from what is known. */
export function messageGrid(message: ShownMessage, viewer: Viewer, productType = 0): Grid & { totals: Total[] } {
  const { sender, to = [], cc = [], bcc = [] } = message.record;
  const { PARTICIPANTS, FROM_SHORT } = Locale.Trackleaf;
  const situation = situationOf(message, viewer);
  const rowOf = (role: string) => (person: PersonRecord) => {
    const isCurrentUser = isSameAddress(person.email, viewer.email);
    const cells = messageCellKinds.map((kind) => cellOf(situation, kind, person.email, isCurrentUser));
    return { role, name: nameOf(person), email: person.email, isCurrentUser, cells };
  };
  const rows = [...to.map(rowOf('to:')), ...cc.map(rowOf('cc:')), ...bcc.map(rowOf('bcc:'))];
  const recipients = [...new Map(rows.map((row) => [row.email.toLowerCase(), row])).values()];
  const mayResend = mayResendNotice(situation);
  if (mayResend)
    for (const cell of rows.flatMap(({ cells }) => cells))
      if (isReading(cell.kind) && !isDone(cell)) cell.tip = { type: 'reminder' };
  const pending = recipients.filter(({ cells: [reviewed] }) => !isDone(reviewed!)).map(({ email }) => email);
  return {
    heading: `${rows.length + (sender ? 1 : 0)} ${PARTICIPANTS}`,
    columns: messageColumns(),
    sender: { role: FROM_SHORT, name: fullName(sender ?? {}), email: sender?.email },
    rows,
    reminders: mayResend ? { item: 'message', guid: message.guid, pending } : undefined,
    totals: totalsOf(situation, recipients, productType),
  };
}

function cellOf(situation: Situation, kind: MessageCellKind, email: string, isOwn: boolean): Cell {
  const base = baseMark(situation, kind, isOwn);
  const marks: CellMark[] = [];
  const records = visibleRecords(situation, kind, email, isOwn);
  const isOwnAct = isOwn && base !== 'disabled' && (situation.message.ownActs as Set<string>).has(kind);
  if (records.length > 0 || isOwnAct) marks.push('active');
  if (situation.frozen[kind] && base !== 'recall') marks.push('disable');
  if (base) marks.push(base);
  if (situation.isPastExpiry && base !== 'message-expired') marks.push('message-expired');
  if (!situation.isPortalTracking) marks.push('secure-email-disabled');

  const last = records.at(-1);
  if (!last) return { kind, marks, tip: isOwnAct ? undefined : explain(situation, kind, marks) };
  const isAnswer = kind === 'replied' || kind === 'forward';
  return { kind, marks, date: last.date, tip: isAnswer ? { type: 'answers', email, records } : { type: 'act', email } };
}

/** Why a cell cannot show everything; the first reason that applies. */
function baseMark(situation: Situation, kind: MessageCellKind, isOwn: boolean): CellMark | undefined {
  const { message, viewer, isAdvanced } = situation;
  if (situation.isRecalled) return 'recall';
  if (!situation.allowTracking || situation.isWithheld) return 'noShareTracking';
  if (!isAdvanced && !isReading(kind) && !isOwn) return 'disabled';
  if (!isAdvanced && viewer.isGuest && kind === 'forward') return 'disabled';
  if (message.isLocked) return 'password-locked';
  if (situation.isExpired) return 'message-expired';
  return message.record.status === 'Shredded' ? 'message-shredded' : undefined;
}

/** A person's records of one kind, as far as this viewer may see them. */
function visibleRecords(situation: Situation, kind: MessageCellKind, email: string, isOwn: boolean): TrackingRecord[] {
  const base = baseMark(situation, kind, isOwn);
  const isExpired = base === 'message-expired' || situation.isPastExpiry;
  const isRestricted = !situation.isAdvanced && (isExpired || (!isReading(kind) && !isOwn));
  return isRestricted || base === 'disabled' || base === 'message-shredded' ? [] : situation.recordsOf(email, kind);
}

/** Why a cell is not ticked, where there is more to say than "not yet". */
function explain(situation: Situation, kind: MessageCellKind, marks: CellMark[]): CellTip | undefined {
  const { TRACKING, READ_OPTIONS } = Locale.Trackleaf.Tooltips;
  const { UNABLE_FORWARD } = Locale.ViewCompose;
  if (marks.includes('disable'))
    return note(READ_OPTIONS[kind === 'replied' ? 'REPLY_FREEZE' : 'FORWARD_FREEZE'].ON_BODY);
  if (!situation.isPortalTracking) return note(TRACKING.SECURE_EMAIL_DISABLED);
  if (situation.isRecalled) return note(TRACKING.RECALLED.TITLE);
  if (situation.status === 'Expired') return note(Locale.Message.MESSAGE_EXPIRED);
  if (situation.status === 'Shredded') return note(Locale.Message.MESSAGE_SHREDDED);
  if (!situation.allowTracking) return note(TRACKING.DISABLEDTRACKING.TITLE);
  if (situation.isWithheld) return note(TRACKING.NOSHARETRACKING.TITLE);
  if (!marks.includes('disabled') || kind === 'reviewed' || kind === 'retrieved') return undefined;
  if (kind === 'forward') return { type: 'note', tip: { title: UNABLE_FORWARD.TITLE, content: UNABLE_FORWARD.BODY } };
  return { type: 'note', tip: titled(TRACKING.GUEST[upper(kind)]) };
}

/** Not before the tracking is known, or the notice would go to people who have read the message. */
function mayResendNotice({ message, viewer, isSender, allowTracking, isRecalled, status }: Situation): boolean {
  const { isMessageTrackingEnabled, isESignatureManualRemindersEnabled } = viewer.permissions;
  const isReadable = !isRecalled && !['Draft', 'Expired', 'Shredded'].includes(status);
  const isOffered = isMessageTrackingEnabled && isESignatureManualRemindersEnabled;
  return isOffered && isSender && allowTracking && isReadable && message.tracking !== undefined;
}

function totalsOf(situation: Situation, recipients: GridRow[], productType: number): Total[] {
  const { message, viewer, allowTracking, shareTracking } = situation;
  const { SECURE_MESSAGE_RETRIEVED_XFR, SECURE_MESSAGE_REPLIED_XFR, SECURE_MESSAGE_FORWARDED_XFR } = Locale.Trackleaf;
  const total = (kind: MessageCellKind, titles: Record<string, string>): Total => {
    const isCounted = ({ email, isCurrentUser }: GridRow) =>
      visibleRecords(situation, kind, email, isCurrentUser).length > 0;
    const count = recipients.filter(isCounted).length;
    const percent = percentOf(count, recipients.length);
    const isTold = message.tracking && allowTracking && shareTracking && (kind === 'retrieved' || !viewer.isGuest);
    return {
      kind,
      title: titles[productType] ?? titles[0]!,
      count: isTold ? countText(count, recipients.length) : Locale.Common.NOT_AVAILABLE,
      percent,
      label: `${Math.floor(percent)}%`,
    };
  };
  return [
    total('retrieved', SECURE_MESSAGE_RETRIEVED_XFR),
    total('replied', SECURE_MESSAGE_REPLIED_XFR),
    total('forward', SECURE_MESSAGE_FORWARDED_XFR),
  ];
}
