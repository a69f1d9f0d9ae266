import { Upload } from '#model/files/Upload';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import { readDraft } from '#service/messages/sentDraft';

/**
 * Notes the subject in the records of the files that are still uploading. It is read at once, because a file that fails
 * later often does so for want of a connection.
 */
export async function nameSentMessage(messageGuid: string): Promise<void> {
  const records = Upload.recordsOf(messageGuid).filter(({ dataFileGuid }) => Upload.stillUploading({ dataFileGuid }));
  if (records.length === 0) return;
  for (const record of records) record.sentWith = '';
  const { subject = '' }: MessageAnswer = await readDraft(messageGuid);
  for (const record of records) record.sentWith = subject;
}
