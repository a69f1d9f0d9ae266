import type { AlertOptions } from '#app/alert';
import { dateUtils } from '#base/dates/dateUtils';
import { isRecent } from '#base/isRecent';
import { isAttachmentOwner } from '#model/files/attachmentRules';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import { fileNotices } from './fileNotices';

const secondsPerDay = 86_400;
/** Milliseconds. The service needs this long after the last chunk before it can show a file. */
const processingTime = 5000;

/** An unfinished upload may still succeed: this page is sending it, or it began less than 24 hours ago. */
export const mayFinish = (file: UIAttachment): boolean =>
  !file.meta.uploadFailed &&
  (Upload.stillUploading(file) ||
    dateUtils.isLessThanSecondsAgo(file.attachmentInfo.date ?? file.uploadDate, secondsPerDay));

/** Tells the sender to send it again, and others to ask for it. */
export const failedNotice = (file: UIAttachment): AlertOptions =>
  isAttachmentOwner(file) ? fileNotices.ownerUploadFailed() : fileNotices.uploadFailed();

/** Why the service cannot show a file that this page has added, if it can't yet. */
export function processingNotice(file: UIAttachment, notice = fileNotices.uploading()): AlertOptions | undefined {
  if (file.meta.uploadFailed) return failedNotice(file);
  const record = Upload.recordOf(file.dataFileGuid ?? file.guid);
  if (!record) return undefined;
  const isProcessing = !record.completed || isRecent(Number(record.completedTime), processingTime);
  return isProcessing ? notice : undefined;
}
