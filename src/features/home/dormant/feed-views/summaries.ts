/*
 * Gathers three numbers from two parallel requests: the mailbox supplies the message count
 * ready-made, while files and documents are counted here from one search for received attachments.
 */
import { isDocument } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { K7Mailbox } from '#service/k7/K7Mailbox';
import { search } from '../../feed/GlowhallTrackingData';
import { besideTheList } from './calendar';

/** The counters above the feed. One whose request fails is 0. */
export async function getTopSummariesData() {
  const filter = { associations: ['Received'], types: ['Normal', 'ESignature'] };
  // The promise wraps a callback and has no reject path, so a result without data becomes 0 and
  // cannot spoil the file counts.
  const [activeMessages, files = []] = await Promise.all([
    new Promise<number>((resolve) => K7Mailbox.getUnreadCount((result) => resolve(result.data?.activeMsgs ?? 0))),
    search<AttachmentRecord>((done) =>
      ServiceAttachment.searchAttachments({ ...besideTheList, pageSize: 100, filter }, done),
    ),
  ]);
  return {
    activeMessages,
    unReadFiles: files.filter((file) => !isDocument(file)).length,
    unsignedDocuments: files.filter((file) => isDocument(file) && !file.dateSigned).length,
  };
}
