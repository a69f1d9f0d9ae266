import { App } from '#app/App';
import { isInCampaigns } from '#app/routing/currentRoute';
import { isComposition } from '#app/routing/route';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { getAttachmentsInfo, setAttachmentRemoving } from '#model/files/attachmentsInfo';
import { fileChangesOf } from '#model/files/FileChanges';
import { Upload, type UploadFileRecord } from '#model/files/Upload';
import { serviceErrorText } from '#service/transport/answer';
import { tellRefusal } from '#view/onRefusal';
import { removeStoredFile } from '#widgets/files/draft/storedFiles';
import { checkFileComplete, deleteRecord, isOfCurrentMessage, restoreRecord } from './records';
import { sessionSignal } from './request';

/**
 * Removes an upload of this page by its key or its server guid, or any other file of the open draft. Resolves with
 * false if the service has refused.
 */
export async function removeFile(guid: string): Promise<boolean> {
  const record = Upload.recordOf(guid);
  // uploaded for an earlier message, which keeps it
  const isLinked = record && isSameGuid(guid, record.attachmentGuid) && !isOfCurrentMessage(record);
  if (record && !isLinked) return removeUpload(record, guid);
  if (!guid || !Upload.msgGuid || !isInDraft()) return true;
  return removeAtService(Upload.msgGuid, guid, [guid]);
}

export async function removeFilesOf(messageGuid: string): Promise<boolean> {
  const removals = Upload.recordsOf(messageGuid).map((record) => removeUpload(record, record.dataFileGuid));
  return (await Promise.all(removals)).every(Boolean);
}

async function removeUpload(record: UploadFileRecord, guid: string): Promise<boolean> {
  const { dataFileGuid, messageGuid, attachmentGuid, deleted } = record;
  if (deleted && attachmentGuid) return true;
  const names = [...new Set([guid, dataFileGuid])];
  deleteRecord(record);
  if (messageGuid && attachmentGuid) {
    const isRemoved = await removeAtService(messageGuid, attachmentGuid, names);
    if (!isRemoved) restoreRecord(record);
    return isRemoved;
  }
  // a placeholder that still arrives is deleted by the flow that waits for it
  eventAttachmentRemoved(names);
  return true;
}

/** The tile stays until the service confirms: the file could otherwise leave with the message unseen. */
async function removeAtService(messageGuid: string, attachmentGuid: string, names: string[]): Promise<boolean> {
  setAttachmentRemoving(attachmentGuid, true);
  const isRemoved = await fileChangesOf(messageGuid).run(attachmentGuid, () =>
    deleteAtService(messageGuid, attachmentGuid),
  );
  if (isRemoved) eventAttachmentRemoved(names);
  else setAttachmentRemoving(attachmentGuid, false);
  return isRemoved;
}

/** Resolves with whether the draft is without the file. A refusal is shown to the user. */
export async function deleteAtService(messageGuid: string, attachmentGuid: string): Promise<boolean> {
  const failure = await removeStoredFile(messageGuid, attachmentGuid, sessionSignal());
  if (failure)
    tellRefusal(failure.responseStatus, {
      others: { title: Locale.Attachment.DELETE_ERROR_TITLE, text: serviceErrorText(failure.responseStatus) },
    });
  return !failure;
}

/** `guids` are the names under which one file is known. */
function eventAttachmentRemoved(guids: string[]): void {
  for (const guid of guids) vent.pub('attachment:removed', guid);
  const viewed = App.Globals.currentViewingGuid;
  const viewedKey = Upload.recordOf(viewed)?.dataFileGuid ?? viewed;
  if (guids.some((guid) => isSameGuid(guid, viewedKey))) vent.pub('pdfviewer:close');
  checkFileComplete();
}

/** The route of a campaign does not tell whether it has been sent, after which its files stay. */
function isInDraft(): boolean {
  const isUnsentCampaign = isInCampaigns() && !getAttachmentsInfo().isViewMessage;
  return isUnsentCampaign || isComposition(App.Globals.route ?? {});
}
