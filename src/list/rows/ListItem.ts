/** A row as every module list shows it; a module adds its own fields. Rows in the store are never written into. */
export interface ListItem {
  guid: string;
  /** The key of rows without a guid: contacts. */
  email?: string;
  date?: string | number;
  isChecked?: boolean;
  isRead?: boolean;
  showTrackingDetails?: boolean;
  /** The record shown must survive a background refresh. */
  skipSoftRefresh?: boolean;
  /** The row asks to connect an outside account and stands for no item. */
  connect?: boolean;
  attachments?: Array<{ guid: string }>;
  /** Of a file: "UniquePassword" keeps it from being shared. */
  attachmentOptions?: { fyeoType?: string };
  meta?: { isSelected?: boolean };
}

/** Rows under one heading. */
export interface ListGroup<Item extends ListItem = ListItem> {
  /** Groups made from a field have only a title. */
  id?: string;
  /** Without a title there is no heading. */
  title: string;
  /** The place among groups of the same kind. Groups without one keep the order in which they came. */
  order?: number;
  collection: readonly Item[];
}

export interface HeadingRow {
  guid: string;
  displayName: string;
  isHeading: true;
}

export type ListRow<Item extends ListItem = ListItem> = HeadingRow | (Item & { isHeading?: undefined });

/** What a row is found by. */
export const rowKey = (row: { guid?: string; email?: string }): string => row.guid || row.email || '';
export const groupKey = ({ id, title }: { id?: string; title: string }): string => id ?? title;
