import { dateUtils } from '#base/dates/dateUtils';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';

const secondsPerDay = 86_400;
/** The service needs this long after the last chunk before it can show a file. */
const processingSeconds = 5;

const startOf = ({ attachmentInfo, uploadDate }: UIAttachment) => attachmentInfo.date ?? uploadDate;

/** An unfinished upload may still succeed: this page is sending it, or it began less than 24 hours ago. */
export const isRecentUpload = (file: UIAttachment): boolean =>
  Upload.stillUploading(file) || dateUtils.isLessThanSecondsAgo(startOf(file), secondsPerDay);

/** The stricter form of `isRecentUpload`: it began on today's calendar date. */
export const isTodaysUpload = (file: UIAttachment): boolean =>
  Upload.stillUploading(file) || dateUtils.isLessThanOneDayAgo(startOf(file));

/** This page has added the file, and the service does not have all of it yet. */
export function isTransferring({ guid, dataFileGuid, isRetrieving }: UIAttachment): boolean {
  const record = Upload.recordOf(dataFileGuid ?? guid);
  return isRetrieving || (record !== undefined && !record.completed);
}

/** Like `isTransferring`, and also true in the first seconds after the transfer. */
export function isProcessing(file: UIAttachment): boolean {
  const { completedTime } = Upload.recordOf(file.dataFileGuid ?? file.guid) ?? {};
  return isTransferring(file) || dateUtils.isLessThanSecondsAgo(completedTime, processingSeconds);
}
