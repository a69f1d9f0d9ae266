import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { FileListRow } from '#model/files/fileListRow';
import { isOwnAddress } from '#model/people/isOwnAddress';
import { fileNotices } from '#widgets/files/fileNotices';
import type { TrackingDetail } from '#widgets/message-tile/trackingDetails';

/** The uploader keeps access to a deleted file. */
const isGone = ({ status, uploadedBy }: FileListRow) => status === 'deleted' && !isOwnAddress(uploadedBy);

/** The alert for a row that does not open; undefined for one that does. */
export function openRefusal(row: FileListRow): AlertOptions | undefined {
  const { isSecureLargeFilesEnabled, defaultMessageFileSizeBytes, maxMessageFileSizeBytes } =
    App.portalPermissionsManager;
  if (!isSecureLargeFilesEnabled && row.fileSize >= Math.min(defaultMessageFileSizeBytes, maxMessageFileSizeBytes)) {
    const [, advice] = Locale.Lists.PROMO_TEXT.Files.disabled;
    return { title: Locale.FileList.DEACTIVATED_TITLE, message: fillHtml(advice?.text ?? '') };
  }
  return isGone(row) ? fileNotices.fileGone() : undefined;
}

/** The lines of a row's tracking details. */
export function getTrackingDetailsList(row: FileListRow): TrackingDetail[] {
  const { PREVIEWED, DOWNLOADED, PRINTED, RECALLED } = Locale.Tracking;
  const count = (value = '0', percentage?: number) => (isGone(row) ? { value: RECALLED } : { value, percentage });
  const noPreview = row.canPreview === false ? { value: Locale.Common.NOT_AVAILABLE } : undefined;
  return [
    { title: PREVIEWED, timeline: 'pv', ...(noPreview ?? count(row.previewedSummary, row.previewedPercentage)) },
    { title: DOWNLOADED, timeline: 'dl', ...count(row.downloadedSummary, row.downloadedPercentage) },
    { title: PRINTED, timeline: 'pt', ...(noPreview ?? count(row.printedSummary, row.printedPercentage)) },
  ];
}
