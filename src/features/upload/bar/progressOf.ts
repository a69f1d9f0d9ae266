import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';

type TrackedFile = Pick<UIAttachment, 'dataFileGuid' | 'status' | 'totalBytesLength'>;

export const isUploaded = ({ dataFileGuid, status }: TrackedFile): boolean =>
  status === 'completed' || Upload.recordOf(dataFileGuid)?.completed === true;

/** How many of the files are still on their way, and the share of all bytes sent. Failed files don't count. */
export function progressOf(files: readonly TrackedFile[]): { remaining: number; percent: number } {
  let remaining = 0;
  let totalBytes = 0;
  let sentBytes = 0;
  for (const file of files) {
    const record = Upload.recordOf(file.dataFileGuid);
    if (record?.uploadFailed || record?.deleted) continue;
    const size = file.totalBytesLength === '?' ? 0 : file.totalBytesLength;
    totalBytes += size;
    sentBytes += isUploaded(file) ? size : Math.min(size, record?.currentBytes ?? 0);
    if (!isUploaded(file)) remaining++;
  }
  return { remaining, percent: totalBytes > 0 ? Math.round((100 * sentBytes) / totalBytes) : 0 };
}
