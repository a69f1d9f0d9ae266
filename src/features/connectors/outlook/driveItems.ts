import { vent } from '#base/bus';
import { isRecent } from '#base/isRecent';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';
import type { OutlookDriveItem } from '#model/mail/outlook';
import { path } from '#service/transport/path';
import { openDownload } from '#widgets/files/download/openDownload';
import type { Graph } from './Graph';

export const newestFirst = <Item extends OutlookDriveItem>(items: Item[]): Item[] =>
  items.toSorted((one, other) => (other.lastModifiedDateTime ?? '').localeCompare(one.lastModifiedDateTime ?? ''));

export const isFile = ({ file }: OutlookDriveItem): boolean => Boolean(file);

/** Graph's download URLs are valid for an hour. An expired one would replace the application by an error page. */
const urlLifetime = 50 * 60_000;

/** `readAt` is when the item was read. */
export async function download(graph: Graph, item: OutlookDriveItem | undefined, readAt: number): Promise<void> {
  let current = item;
  if (item && !isRecent(readAt, urlLifetime)) {
    const driveId = item.parentReference?.driveId ?? '';
    const answer = await graph.get<OutlookDriveItem>(path`drives/${driveId}/items/${item.id}`);
    if (answer.error) {
      vent.pub('alert:event', { title: Locale.Mailbox.FAILED.DOWNLOAD, text: Locale.Mailbox.TRY_LATER });
      return;
    }
    current = answer;
  }
  const address = webAddress(current?.['@microsoft.graph.downloadUrl']);
  if (address) openDownload(address);
}
