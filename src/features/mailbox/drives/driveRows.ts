import type { ListItem } from '#list/rows/ListItem';
import type { ConnectPlaceholderItem } from '#model/mail/ConnectorAnswer';
import type { OutlookDriveItem } from '#model/mail/outlook';

export type DriveType = 'onedrive' | 'sharepoint';
export type DriveEntry = OutlookDriveItem | ConnectPlaceholderItem;

export interface DriveTileRecord extends ListItem {
  type: DriveType | 'connect';
  /** The file name. */
  subject: string;
  date?: string;
  /** OneDrive: who created the file; empty if an application did. */
  name?: string;
  /** SharePoint: the library that holds the file. */
  uploader?: string;
  /** The text after the last dot of the file name, or the whole name. */
  fileType?: string;
}

function fileRow(item: OutlookDriveItem, type: DriveType): DriveTileRecord {
  const subject = item.name ?? '';
  return {
    guid: item.id,
    type,
    subject,
    date: item.lastModifiedDateTime,
    fileType: subject.split('.').at(-1),
    ...(type === 'onedrive' ? { name: item.createdBy?.user?.displayName ?? '' } : { uploader: item.driveName }),
  };
}

/** The connector sends all files whatever the search, so `keyword` is applied here, to the file names. */
export function driveRows(entries: DriveEntry[], type: DriveType, keyword = ''): DriveTileRecord[] {
  const prompt = entries.find((entry) => 'connect' in entry);
  if (prompt) return [{ guid: 'connect', type: 'connect', connect: true, subject: prompt.subject }];
  const wanted = keyword.trim().toLowerCase();
  return (entries as OutlookDriveItem[])
    .map((item) => fileRow(item, type))
    .filter(({ subject }) => subject.toLowerCase().includes(wanted));
}
