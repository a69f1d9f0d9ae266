import { dateUtils } from '#base/dates/dateUtils';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';

const secondsPerDay = 86_400;
/** The service needs this long after the last chunk before it can show a file. */
const processingSeconds = 5;

/** An unfinished upload may still succeed: this page is sending it, or it began less than 24 hours ago. */
export const mayFinish = (file: UIAttachment): boolean =>
  Upload.stillUploading(file) ||
  dateUtils.isLessThanSecondsAgo(file.attachmentInfo.date ?? file.uploadDate, secondsPerDay);

/** This page has added the file, and the service cannot show it yet. */
export function isProcessing({ guid, dataFileGuid }: UIAttachment): boolean {
  const record = Upload.recordOf(dataFileGuid ?? guid);
  if (!record) return false;
  return !record.completed || dateUtils.isLessThanSecondsAgo(record.completedTime, processingSeconds);
}
