import { webAddress } from '#base/webAddress';
import type { OutlookDriveItem } from '#model/mail/outlook';
import { openDownload } from '#widgets/files/download/openDownload';

export const newestFirst = <Item extends OutlookDriveItem>(items: Item[]): Item[] =>
  items.toSorted((one, other) => (other.lastModifiedDateTime ?? '').localeCompare(one.lastModifiedDateTime ?? ''));

export const isFile = ({ file }: OutlookDriveItem): boolean => Boolean(file);

export function download(item: OutlookDriveItem | undefined): void {
  const address = webAddress(item?.['@microsoft.graph.downloadUrl']);
  if (address) openDownload(address);
}
