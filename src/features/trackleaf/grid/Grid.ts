import { Locale } from '#locale/Locale';
import type { TrackingRecord } from '#service/ServiceTracking';
import type { Tip } from '../tooltips/tooltips';

export type MessageCellKind = 'reviewed' | 'retrieved' | 'replied' | 'forward' | 'printed' | 'deleted';
export type FileCellKind =
  'reviewed' | 'reminded' | 'previewed' | 'downloaded' | 'esigned' | 'shared' | 'printed' | 'deleted';
export type CellKind = MessageCellKind | FileCellKind;

/** The marks are class names, which portals' themes rely on. */
export type CellMark =
  /** The person did it. */
  | 'active'
  | 'declined'
  /** Frozen by the sender. */
  | 'disable'
  /** Does not apply to this person, this viewer or this item. */
  | 'disabled'
  | 'recall'
  | 'noShareTracking'
  | 'password-locked'
  | 'message-expired'
  | 'message-shredded'
  /** The portal has no tracking. */
  | 'secure-email-disabled';

/** What a cell's tooltip tells. Names and sentences are plain text. */
export type CellTip =
  | { type: 'note'; tip: Tip }
  /** Who did it; the cell has the date. */
  | { type: 'act'; email: string }
  /** A person's name, followed by the rest of a sentence. */
  | { type: 'sentence'; email: string; text: string }
  /** A person's replies or forwards. */
  | { type: 'answers'; email: string; records: TrackingRecord[] }
  /** Offers to notify the row's person again. */
  | { type: 'reminder' };

export interface Cell {
  kind: CellKind;
  /** The first decides the cell's sign and words. None: it has not happened yet. */
  marks: CellMark[];
  /** When it happened. */
  date?: string | undefined;
  tip?: CellTip | undefined;
}

export interface GridPerson {
  /** "to:", "cc:", "FR:" and the like. */
  role: string;
  name: string;
  email: string | undefined;
}

export interface GridRow extends GridPerson {
  email: string;
  isCurrentUser: boolean;
  cells: Cell[];
}

export interface Column {
  kind: CellKind;
  /** Explains the column. */
  tip: Tip;
}

/** Who can be notified again about an item. */
export interface Reminders {
  item: 'message' | 'document';
  guid: string;
  /** Those who have not read or signed it. */
  pending: string[];
}

/** Who did what with an item: a row for each recipient, and a cell for each thing they can do. */
export interface Grid {
  /** "4 Participants". */
  heading: string;
  columns: Column[];
  sender: GridPerson;
  rows: GridRow[];
  reminders?: Reminders | undefined;
}

export const note = (content: string): CellTip => ({ type: 'note', tip: { content } });

export const isDone = ({ marks }: Cell): boolean => marks[0] === 'active';

export const messageCellKinds = ['reviewed', 'retrieved', 'replied', 'forward', 'printed', 'deleted'] as const;

/** The columns of a message or an unencrypted mail. */
export const messageColumns = (): Column[] =>
  messageCellKinds.map((kind) => ({ kind, tip: { content: Locale.Trackleaf.Tooltips.TRACKING[upper(kind)].TITLE } }));

/** A kind as the text table spells it. */
export const upper = <Text extends string>(text: Text) => text.toUpperCase() as Uppercase<Text>;

/** The address without punctuation, for a class name. Different addresses can share it, so never match by it. */
export const uniqueEmail = (email: string): string => email.replace(/[+.'"@`|!#$%&*/=?^_{}~]/g, '');

/** Groups tracking records by person and kind of cell, keeping their order. Records without either are left out. */
export function recordsByCell(
  records: TrackingRecord[],
  kinds: Record<string, CellKind | undefined>,
): (email: string, kind: CellKind) => TrackingRecord[] {
  const groups = new Map<string, TrackingRecord[]>();
  const keyOf = (email: string, kind: CellKind) => `${kind} ${email.toLowerCase()}`;
  for (const record of records) {
    const kind = kinds[record.trackingType];
    // a reminder concerns the person who got it, not the one who sent it
    const email = kind === 'reminded' ? record.ownerUserEmail : record.actorUserEmail;
    if (!kind || !email) continue;
    const key = keyOf(email, kind);
    if (groups.has(key)) groups.get(key)!.push(record);
    else groups.set(key, [record]);
  }
  return (email, kind) => groups.get(keyOf(email, kind)) ?? [];
}
