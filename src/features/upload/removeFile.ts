import { App } from '#app/App';
import { Folders, ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { Upload, type UploadFileRecord } from '#model/files/Upload';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { wordsOf } from '#service/transport/answer';
import { tellRefusal } from '#view/onRefusal';
import { checkFileComplete, deleteRecord, restoreRecord } from './records';
import { request } from './request';

/** Removes an upload of this page by its key or its server guid, or any other file of the open draft. */
export async function removeFile(guid: string): Promise<void> {
  const record = Upload.recordOf(guid);
  if (record) await removeUpload(record, guid);
  else if (guid && Upload.msgGuid && isDraftRoute()) {
    if (await deleteAtService(Upload.msgGuid, guid)) eventAttachmentRemoved([guid]);
  }
}

export function removeFilesOf(messageGuid: string): void {
  for (const record of Upload.recordsOf(messageGuid)) void removeUpload(record, record.dataFileGuid);
}

/** Resolves with whether the file was deleted. A refusal is shown to the user. */
export async function deleteAtService(messageGuid: string, attachmentGuid: string): Promise<boolean> {
  const { responseStatus } = await request<object>((done) =>
    ServiceAttachment.removeAttachment(messageGuid, attachmentGuid, done),
  );
  if (responseStatus)
    tellRefusal(responseStatus, {
      others: { title: Locale.Attachment.DELETE_ERROR_TITLE, text: wordsOf(responseStatus) },
    });
  return !responseStatus;
}

async function removeUpload(record: UploadFileRecord, guid: string): Promise<void> {
  const { dataFileGuid, messageGuid, attachmentGuid, deleted } = record;
  // The service would refuse a second delete.
  if (deleted && attachmentGuid) return;
  deleteRecord(record);
  if (messageGuid && attachmentGuid && !(await deleteAtService(messageGuid, attachmentGuid))) restoreRecord(record);
  else eventAttachmentRemoved([...new Set([guid, dataFileGuid])]);
}

/** `guids` are the names under which one file is known. */
function eventAttachmentRemoved(guids: string[]): void {
  for (const guid of guids) vent.pub('attachment:removed', guid);
  const viewed = App.Globals.currentViewingGuid;
  const viewedKey = Upload.recordOf(viewed)?.dataFileGuid ?? viewed;
  if (guids.some((guid) => isSameGuid(guid, viewedKey))) vent.pub('pdfviewer:close');
  checkFileComplete();
}

function isDraftRoute(): boolean {
  const { module, folder, action } = App.Globals.route ?? {};
  const isInDrafts = module === ModuleNames.Messages && folder === Folders[ModuleNames.Messages]?.byName.Draft;
  return isInDrafts || action === ModuleAction.Compose;
}
