import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { getAttachmentsInfo } from '#model/files/attachmentsInfo';
import { isDocument } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { isMessage, type Sheet, type ShownMessage } from '../Sheet';

/** The service may go on reporting a sent document as uploading. */
export const forReading = (file: AttachmentRecord): AttachmentRecord =>
  isDocument(file) && file.status === 'Uploading' ? { ...file, status: 'Completed' } : file;

/** Hands a message's files to the lists, also when it has none, so that no earlier files stay. */
export function listMessageFiles({ guid, record, isLocked, extension }: ShownMessage): void {
  if (extension) return;
  const { attachments = [], status, fyeoPassword = '' } = record;
  const model = {
    attachments: attachments.map(forReading),
    ...(status && { messageStatus: status }),
    isLocked,
    isViewMessage: true,
  };
  vent.pub('render:attachments', { messageGuid: guid, model, readonly: true, fyeoPassword });
}

/** Brings back the message under a preview, and its files if the lists hold others by now. */
export function resetToCurrentOptions(sheet: Sheet): void {
  sheet.closeFile();
  const { shown } = sheet;
  if (isMessage(shown) && !isSameGuid(shown.guid, getAttachmentsInfo().messageGuid)) listMessageFiles(shown);
}
