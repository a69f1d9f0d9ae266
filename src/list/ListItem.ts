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
  attachments?: Array<{ guid: string }>;
  meta?: { isSelected?: boolean };
}

/** Rows under one heading. */
export interface ListGroup<Item extends ListItem = ListItem> {
  /** Groups made from a field have only a title. */
  id?: string;
  title: string;
  collection: Item[];
}

export interface HeadingRow {
  guid: string;
  displayName: string;
  isHeading: true;
}

export type ListRow<Item extends ListItem = ListItem> = HeadingRow | (Item & { isHeading?: undefined });
