import type { AttachmentOptions } from '#service/attachments/AttachmentRecord';

/** The row fields common to all module lists. Modules add their own. Rows in the store are immutable. */
export interface ListItem {
  guid: string;
  /** The key of contact rows, which have no guid. */
  email?: string;
  date?: string | number;
  isChecked?: boolean;
  isRead?: boolean;
  showTrackingDetails?: boolean;
  /** A background refresh keeps the existing row instead of replacing it with this one. */
  skipSoftRefresh?: boolean;
  /** The row is a prompt to connect an external account, not an item. */
  connect?: boolean;
  attachments?: Array<{ guid: string }>;
  /** Files only. A `fyeoType` of "UniquePassword" prevents sharing. */
  attachmentOptions?: AttachmentOptions;
  /** "deleted" marks a document that no longer exists. Its row has no menu. */
  signed?: string | boolean;
  meta?: { isSelected?: boolean };
}

/** Rows under one heading. */
export interface ListGroup<Item extends ListItem = ListItem> {
  /** Absent when grouping by a field; the title is then the key. */
  id?: string;
  /** Without a title there is no heading. */
  title: string;
  /** Sort position. Groups without one keep their arrival order. */
  order?: number;
  collection: readonly Item[];
}

export interface HeadingRow {
  guid: string;
  displayName: string;
  isHeading: true;
}

export type ListRow<Item extends ListItem = ListItem> = HeadingRow | (Item & { isHeading?: undefined });

export const rowKey = (row: { guid?: string; email?: string }): string => row.guid || row.email || '';
export const groupKey = ({ id, title }: { id?: string; title: string }): string => id ?? title;
