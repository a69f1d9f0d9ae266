/*
 * Computes the participants grid as plain data, with a row for each recipient and a cell for each
 * kind of act. `fileGrid` gathers the facts about the item and its viewer once, in `situationOf`;
 * `rowOf` adds the recipient's part, and `cellOf` settles each cell. A cell is decided in a fixed
 * order: a decline, then a disabling restriction, then a record or own act, then any other
 * restriction, and for open signing cells `openSigningCell`. The pending reminders are read back
 * from the finished cells, so they agree with the tooltips.
 */
import { dateUtils } from '#base/dates/dateUtils';
import { isSameGuid } from '#base/guid';
import { isSameAddress } from '#base/isSameAddress';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { knownName } from '#model/people/contactNames';
import { nameOf } from '#model/people/nameOf';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { PersonRecord } from '#service/user/PersonRecord';
import {
  type Cell,
  type CellMark,
  type CellTip,
  type FileCellKind,
  type Grid,
  type GridRow,
  note,
  recordsByCell,
  upper,
} from '../grid/Grid';
import type { ShownFile } from '../Sheet';
import { titled } from '../tooltips/tooltips';
import type { Viewer } from '../viewer';

/**
 * The order is that of the columns, and the cells of a row follow it too. A kind needs a title in
 * the tooltips under its upper-case name.
 */
const fileKinds = ['reviewed', 'previewed', 'downloaded', 'shared', 'printed', 'deleted'] as const;
const documentKinds = ['reminded', 'previewed', 'downloaded', 'esigned', 'printed', 'deleted'] as const;

const declineType = 'AttachmentEsignDeclined';
/**
 * A decline lands in the same cell as a signature, so code that reads the "esigned" records has to
 * tell the two apart by their type.
 */
const kindsByType: Record<string, FileCellKind> = {
  ReminderSent: 'reminded',
  AttachmentReviewed: 'reviewed',
  AttachmentPreviewed: 'previewed',
  AttachmentDownloaded: 'downloaded',
  AttachmentPrinted: 'printed',
  AttachmentEsigned: 'esigned',
  [declineType]: 'esigned',
};

/** A cell's mark, and the tooltip that gives the reason for it. */
type Restriction = [mark: CellMark, tip?: CellTip];

/** Every message that carried the file was recalled. */
function isRecalled({ guid, shares = [] }: AttachmentRecord): boolean {
  const own = shares.filter(({ assetGuid }) => isSameGuid(assetGuid, guid));
  // Without the length check, a file with no shares would count as recalled, because `every` is
  // true of an empty list. One share that was not recalled keeps the item available.
  return own.length > 0 && own.every(({ unshareReason }) => unshareReason === 'Recalled by Message');
}

/** The facts about a file and its viewer that the cells depend on. */
function situationOf(file: ShownFile, details: AttachmentRecord, viewer: Viewer) {
  const { FILE_TRACKING, DOCUMENT_TRACKING } = Locale.Trackleaf.Tooltips;
  const { isMessageTrackingEnabled, isESignatureManualRemindersEnabled } = viewer.permissions;
  const { tracking, signatures, isDocument } = file;
  const { totalEsigned, totalESignaturesRequired } = details.trackingSummary ?? {};
  const isOwner = isSameAddress(details.uploadedBy, viewer.email);
  // The latest decline by anyone. One is enough to end the signing for all signers.
  const decliner = tracking?.findLast(({ trackingType }) => trackingType === declineType)?.actorUserEmail;
  const isGone = details.status === 'Deleted' || isRecalled(details) || dateUtils.isPastTime(details.expiryDate);
  // Here the tracking has to be switched on explicitly, so missing options rule out reminders. In
  // `restrictionOf`, only an explicit false closes the cells.
  const isRemindable = isDocument && details.attachmentOptions?.trackingEnabled && !isGone && !decliner;
  // An empty list is known, undefined is not. Until both are known, a reminder could be offered
  // for someone who has already signed or declined.
  const isKnown = tracking !== undefined && signatures !== undefined;
  // `isCompleted` needs a real counter, so that two missing ones do not pass as equal; 0 of 0 is
  // complete. `mayRemind` concerns the item as a whole, while the viewer's own row and the
  // deadline are checked for each cell.
  return {
    file,
    details,
    viewer,
    isOwner,
    decliner,
    texts: isDocument ? DOCUMENT_TRACKING : FILE_TRACKING,
    isPastDeadline: dateUtils.isPastTime(details.eSignatureDeadline),
    isCompleted: totalEsigned !== undefined && totalEsigned === totalESignaturesRequired,
    mayRemind: Boolean(
      isOwner && isRemindable && isKnown && isMessageTrackingEnabled && isESignatureManualRemindersEnabled,
    ),
    recordsOf: recordsByCell(tracking ?? [], kindsByType),
  };
}

type Situation = ReturnType<typeof situationOf>;

/** A recipient's part in the item. `isSigner` is undefined while a document's signers are unknown. */
interface Recipient {
  email: string;
  isOwn: boolean;
  isSigner: boolean | undefined;
  hasSigned: boolean;
}

/** The participants grid of a file or document, computed whole from what is known. */
export function fileGrid(file: ShownFile, details: AttachmentRecord, viewer: Viewer): Grid {
  const { PARTICIPANTS, RECIPIENTS, FROM_SHORT } = Locale.Trackleaf;
  const { recipients = [], uploadedBy } = details;
  const situation = situationOf(file, details, viewer);
  const kinds: readonly FileCellKind[] = file.isDocument ? documentKinds : fileKinds;
  const rows = recipients.map((person) => rowOf(situation, kinds, person));
  // A row counts once, even if both of its signing cells offer a reminder.
  const isPending = ({ cells }: GridRow) => cells.some(({ tip }) => tip?.type === 'reminder');
  const pending = rows.filter(isPending).map(({ email }) => email);
  // Shown if `knownName` finds no name: the address, or a general text where the portal hides
  // addresses.
  const unknown = viewer.permissions.isHideEmailEnabled ? Locale.Message.UNKNOWN_EMAIL : uploadedBy;
  const { FILE_TRACKING, DOCUMENT_TRACKING } = Locale.Trackleaf.Tooltips;
  const columns = file.isDocument
    ? documentKinds.map((kind) => ({ kind, tip: { content: DOCUMENT_TRACKING[upper(kind)].TITLE } }))
    : fileKinds.map((kind) => ({ kind, tip: { content: FILE_TRACKING[upper(kind)].TITLE } }));
  // The heading counts the recipients without the sender. `reminders` is present whenever
  // reminding is allowed, even with nobody pending.
  return {
    heading: `${rows.length} ${file.isDocument ? PARTICIPANTS : RECIPIENTS}`,
    columns,
    sender: { role: FROM_SHORT, name: knownName(uploadedBy) || unknown, email: uploadedBy },
    rows,
    reminders: situation.mayRemind ? { item: 'document', guid: details.guid, pending } : undefined,
  };
}

function rowOf(situation: Situation, kinds: readonly FileCellKind[], person: PersonRecord): GridRow {
  const { ESIGN_DOC_TO, ESIGN_DOC_CC, SHARED_SHORT } = Locale.Trackleaf;
  const { file, viewer, recordsOf } = situation;
  const { email } = person;
  // An entry without a user takes the viewer as its default, so it matches only the viewer's own
  // row.
  const signature = file.signatures?.find(({ user = viewer }) => isSameAddress(user.email, email));
  const isSigning = ({ trackingType }: { trackingType: string }) => trackingType !== declineType;
  // `isSigner` stays undefined without a list of signers, which keeps unknown signers from being
  // treated as mere viewers. For `hasSigned` either source will do: a signing date, or a record in
  // the signed cell that is not a decline.
  const recipient: Recipient = {
    email,
    isOwn: isSameAddress(email, viewer.email),
    isSigner: file.signatures && signature !== undefined,
    hasSigned: Boolean(signature?.signedDate) || recordsOf(email, 'esigned').some(isSigning),
  };
  const signingRole = signature ? ESIGN_DOC_TO : ESIGN_DOC_CC;
  // A document's role stays empty while the signers are unknown; otherwise everyone would appear
  // as a CC at first.
  return {
    role: file.isDocument ? (file.signatures ? signingRole : '') : SHARED_SHORT,
    name: nameOf(signature?.user ?? person),
    email,
    isCurrentUser: recipient.isOwn,
    cells: kinds.map((kind) => cellOf(situation, kind, recipient)),
  };
}

function cellOf(situation: Situation, kind: FileCellKind, recipient: Recipient): Cell {
  const { email, isOwn } = recipient;
  const records = situation.recordsOf(email, kind);
  // Only the "esigned" cell can find one. It is settled before anything else, so a viewer who
  // declined sees that mark even if `ownActs` holds "esigned".
  const decline = records.findLast(({ trackingType }) => trackingType === declineType);
  if (decline) {
    const text = Locale.Trackleaf.ESIGN_DECLINED.ACTOR + dateUtils.getShortDate(decline.date);
    return { kind, marks: ['declined'], date: decline.date, tip: { type: 'sentence', email, text } };
  }
  const [mark, reason] = restrictionOf(situation, kind, recipient) ?? [];
  const marks = mark ? [mark] : [];
  const last = records.at(-1);
  // Ticks the viewer's cell before a record exists, and therefore without a date. The cast lets
  // `has` accept kinds that are never own acts; they are simply not found.
  const isOwnAct = isOwn && (situation.file.ownActs as Set<string>).has(kind);
  // Only "disabled" hides a record. Other marks follow the tick: a download whose tracking is not
  // shared gives `active` and then `noShareTracking`.
  if (mark !== 'disabled' && (last || isOwnAct))
    return { kind, marks: ['active', ...marks], date: last?.date, tip: { type: 'act', email } };
  // Sends only unmarked signing cells onward, and also narrows `kind` to the two that
  // `openSigningCell` accepts.
  if (mark || (kind !== 'reminded' && kind !== 'esigned')) return { kind, marks, tip: reason };
  return openSigningCell(situation, kind, recipient);
}

/** Why a cell does not apply, whatever the records say; the first reason that holds. */
function restrictionOf(situation: Situation, kind: FileCellKind, recipient: Recipient): Restriction | undefined {
  const { TRACKING, FILE_TRACKING, DOCUMENT_TRACKING } = Locale.Trackleaf.Tooltips;
  const { file, details, texts, isOwner } = situation;
  const { isMessageTrackingEnabled, isAdvancedTrackingEnabled } = situation.viewer.permissions;
  const { trackingEnabled, trackingShared, fyeoType } = details.attachmentOptions ?? {};
  // Reasons that close the whole grid are tested before those of a single kind, so the tooltip
  // names the broadest one.
  if (!isMessageTrackingEnabled) {
    const text = file.isDocument
      ? DOCUMENT_TRACKING.SECURE_EMAIL_DISABLED_DOCUMENT
      : TRACKING.SECURE_EMAIL_DISABLED_FILE;
    return ['secure-email-disabled', note(text)];
  }
  if (trackingEnabled === false) return ['noShareTracking', note(texts.DISABLEDTRACKING.TITLE)];
  // The owner still sees the tracking that is withheld from the others.
  if (trackingShared === false && !isOwner) return ['noShareTracking', note(texts.NOSHARETRACKING.TITLE)];
  if ((kind === 'previewed' || kind === 'printed') && details.canPreview === false)
    return ['disabled', note(FILE_TRACKING[upper(kind)].DISABLED)];
  // Sharing needs advanced tracking in every row, but printing and deleting need it only in the
  // rows of other people.
  const isAdvancedKind = kind === 'shared' || ((kind === 'printed' || kind === 'deleted') && !recipient.isOwn);
  if (isAdvancedKind && !isAdvancedTrackingEnabled)
    return ['disabled', { type: 'note', tip: titled(lookUp(texts.GUEST, upper(kind))) }];
  if (kind === 'shared' && fyeoType === 'UniquePassword') return ['disabled', note(FILE_TRACKING.SHARED.DISABLED)];
  if ((kind === 'reminded' || kind === 'esigned') && recipient.isSigner === false) {
    const { UNSIGNED, DISABLEDTRACKINGS } = DOCUMENT_TRACKING;
    const { email } = recipient;
    // A viewer who may remind others reads a sentence about this person; anyone else, and a viewer
    // in their own row, gets a general note.
    return situation.mayRemind && !recipient.isOwn
      ? ['disabled', { type: 'sentence', email, text: UNSIGNED.UNABLE_FOR_REMINDER }]
      : ['disabled', note(DISABLEDTRACKINGS.ESIGNATURE_VIEWER)];
  }
  return undefined;
}

/** A signer's reminded or signed cell that is not ticked: either it is too late, or the owner may send a reminder. */
function openSigningCell(situation: Situation, kind: 'reminded' | 'esigned', recipient: Recipient): Cell {
  const { ESIGN_DECLINED, Tooltips } = Locale.Trackleaf;
  const { UNSIGNED, DISABLEDTRACKINGS } = Tooltips.DOCUMENT_TRACKING;
  const { decliner, isPastDeadline, isCompleted } = situation;
  const { email, isOwn, hasSigned } = recipient;
  // Nobody is offered a reminder to themselves.
  const mayRemind = situation.mayRemind && !isOwn;
  const disabled = (tip: CellTip): Cell => ({ kind, marks: ['disabled'], tip });
  // the list of signers can know of a signature before the tracking does
  if (hasSigned && kind === 'esigned') return { kind, marks: ['active'], tip: { type: 'act', email } };
  // Comes after the test for a signature, so a signed cell keeps its tick when somebody else
  // declines. The tooltip here is about the recipient, and the one of the reminded cell is about
  // the decliner.
  if (decliner && kind === 'esigned') return disabled({ type: 'sentence', email, text: ESIGN_DECLINED.RECIPIENTS });
  if (decliner)
    return disabled({ type: 'sentence', email: decliner, text: ` ${DISABLEDTRACKINGS.ESIGNATURE_DECLINED}` });
  // Only the reminded cell gets this far with a signature, as the signed one has returned above.
  if (hasSigned) return disabled(note(DISABLEDTRACKINGS.ESIGNATURE_SIGNED));
  // Once all have signed, a past deadline no longer disables the cell.
  if (isPastDeadline && !isCompleted)
    return disabled(
      note(mayRemind ? UNSIGNED.UNABLE_FOR_REMINDER_DEADLINE : DISABLEDTRACKINGS.ESIGNATURE_DEADLINE_PASSED),
    );
  // The deadline is tested again because a completed document passes the check above: its cell
  // stays empty and offers nothing.
  return { kind, marks: [], tip: mayRemind && !isPastDeadline ? { type: 'reminder' } : undefined };
}
