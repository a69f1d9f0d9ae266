import { App } from '#app/App';
import { vent } from '#base/bus';
import { base64ToBytes } from '#base/bytes';
import { fetchPrivate } from '#base/fetchPrivate';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { fileChangesOf } from '#model/files/FileChanges';
import { type Base64File, type RemoteFile, Upload, type UploadFileRecord } from '#model/files/Upload';
import type { AttachmentPlaceholder } from '#service/messages/oneMessage';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { hasAnswered, type ResponseStatus, serviceErrorText } from '#service/transport/answer';
import { storeType } from '#widgets/files/draft/storedFiles';
import { applyDefaultDeadline } from './documents';
import { completeRecord, failRecord, identifyRecord, signalOf } from './records';
import { deleteAtService, removeFile } from './removeFile';
import { inTurn, request, sessionSignal } from './request';
import { sendChunks } from './transfer/sendChunks';

/** Resolves once the draft has the file. With false if it will never have it, unless the user has removed the file. */
export async function uploadChosenFile(record: UploadFileRecord): Promise<boolean> {
  // Read before the wait: a file that is moved to the documents meanwhile gets its type from the move.
  const isDocument = record.signable;
  const placeholder = await preCreate(record);
  if (typeof placeholder === 'boolean') return placeholder;
  identifyRecord(record, placeholder.attachmentGuid);
  void transfer(record, placeholder, isDocument);
  return true;
}

/** Resolves like `uploadChosenFile`. */
export async function uploadFetchedFile(record: UploadFileRecord, source: Base64File | RemoteFile): Promise<boolean> {
  const file = await bytesOf(source, signalOf(record)).catch(() => undefined);
  if (!Upload.stillUploading(record)) return true;
  Object.assign(record, { file, fileSize: file?.size ?? 0, totalBytesLength: file?.size ?? 0 });

  const placeholder = await preCreate(record);
  if (typeof placeholder === 'boolean') {
    // The file never got a tile of its own, from which the user could remove it.
    if (record.uploadFailed) await removeFile(record.dataFileGuid);
    return placeholder;
  }
  identifyRecord(record, placeholder.attachmentGuid, placeholder.attachmentGuid);
  if (source.originalGuid) vent.pub('attachment:removed', source.originalGuid);
  vent.pub('add:base64:attachment', record);
  void transfer(record, placeholder, false);
  return true;
}

async function bytesOf(source: Base64File | RemoteFile, signal: AbortSignal): Promise<Blob | undefined> {
  if ('data' in source) return new Blob([base64ToBytes(source.data)], { type: source.mime });
  const response = await fetchPrivate(source.file, { signal });
  return response.ok ? response.blob() : undefined;
}

/** Announces the file to the service. Resolves with false if that has failed, and with true if the file was removed. */
async function preCreate(record: UploadFileRecord): Promise<AttachmentPlaceholder | boolean> {
  const messageGuid = await messageGuidOf(record);
  if (!messageGuid || !record.file) return fail(record);

  const { fileName, totalBytesLength } = record;
  const announce = () =>
    request<{ attachmentPlaceholders?: AttachmentPlaceholder[] }>((done) =>
      ServiceMessage.preCreateAttachments(messageGuid, [{ fileName, totalBytesLength }], done),
    );
  const answer = await inTurn(async () => {
    if (!Upload.stillUploading(record)) return undefined;
    const first = await announce();
    // if only the answer was lost, the first placeholder stays empty, and is deleted before the message is sent
    return !hasAnswered(first) && Upload.stillUploading(record) ? announce() : first;
  });
  if (!answer) return fail(record);
  if (answer.responseStatus) return onPreCreateRefused(record, answer.responseStatus);
  const placeholder = answer.attachmentPlaceholders?.[0];
  if (!placeholder) return fail(record);
  return record.deleted ? deleteAtService(messageGuid, placeholder.attachmentGuid) : placeholder;
}

function fail(record: UploadFileRecord, reason?: string): boolean {
  failRecord(record, reason);
  return record.deleted === true;
}

/** Waits only if the file was taken before there was any message. */
async function messageGuidOf(record: UploadFileRecord): Promise<string | undefined> {
  if (record.messageGuid || !Upload.stillUploading(record)) return record.messageGuid;
  return new Promise((resolve) => {
    vent.once('set:upload:message:guid', resolve, record);
    signalOf(record).addEventListener('abort', () => {
      vent.destroy(record);
      resolve(undefined);
    });
  });
}

function onPreCreateRefused(record: UploadFileRecord, status: ResponseStatus): boolean {
  const code = Number(status.errorCode);
  if (!Upload.stillUploading(record) || (code !== 1080 && code !== 1081)) return fail(record, serviceErrorText(status));
  refuseLargeFile(record, (code === 1081 && App.portalPermissionsManager.maxMessageFileSizeBytesDisplay) || '');
  return false;
}

function refuseLargeFile(record: UploadFileRecord, maximumSize: string): void {
  const { TITLE, MESSAGE } = Locale.Trackleaf.ATTACHMENTS_SECURE_EMAIL_DISABLE;
  vent.pub('confirm:event', {
    title: TITLE,
    message: fillHtml(MESSAGE, { '{size}': maximumSize }),
    confirmText: Locale.ViewCompose.BLACKLIST_WORD.CONFIRM,
    showCancelButton: false,
  });
  vent.pub('remove:attachment', record.dataFileGuid);
}

/** A document is complete only when it also has its type, so that it cannot be sent as a plain file. */
async function transfer(record: UploadFileRecord, placeholder: AttachmentPlaceholder, isDocument: boolean) {
  if (placeholder.fileName !== record.fileName) failRecord(record);
  if (!Upload.stillUploading(record)) return;
  record.attachmentData = placeholder;
  const { messageGuid, dataFileGuid } = record;
  const typed = isDocument && inTurn(() => makeDocument(record, placeholder.attachmentGuid));
  if (typed) void fileChangesOf(messageGuid).add(typed, dataFileGuid);
  await Promise.all([sendChunks(record, placeholder), typed]);
  if (Upload.stillUploading(record)) completeRecord(record);
}

/** Resolves with false if the service has refused the type. */
async function makeDocument(record: UploadFileRecord, attachmentGuid: string): Promise<boolean> {
  const failure = await storeType({ attachmentGuid, signal: sessionSignal() }, true);
  if (failure) return fail(record, serviceErrorText(failure.responseStatus));
  if (!Upload.stillUploading(record)) return true;
  const deadline = await applyDefaultDeadline(attachmentGuid);
  if (deadline) vent.pub('attachment:set:deadline', attachmentGuid, deadline);
  return true;
}
