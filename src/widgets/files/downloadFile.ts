import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { fileLook, isDocument } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { saveFile } from '#service/attachments/saveFile';
import type { Failure } from '#service/transport/answer';
import { onRefusal } from '#view/onRefusal';
import { askFilePassword } from './askFilePassword';

/** Downloads a file. Prompts for a protected file's password unless one is passed in. */
export function downloadFile(file: AttachmentRecord, typed?: string): void {
  const isFyeo = file.attachmentOptions?.fyeoType === 'UniquePassword';
  if (isFyeo && !App.portalPermissionsManager.isAllowDownloadOnFYEOEnabled) {
    const { FEATURE_UNABLE_TITLE, DOWNLOAD_ATTACHMENT_FEATURE_UNABLE_TEXT } = Locale.Attachment.FYEO;
    vent.pub('alert:event', { title: FEATURE_UNABLE_TITLE, text: DOWNLOAD_ATTACHMENT_FEATURE_UNABLE_TEXT });
    return;
  }
  const needsNoConfirmation = !isDocument(file) || file.eSignatureRequired || isComplete(file);
  const fetch = (password: string) =>
    needsNoConfirmation ? fetchFile(file, password) : askWhenIncomplete(file, password);
  if (typed === undefined) askFilePassword(file.attachmentOptions, fetch);
  else fetch(typed);
}

const isComplete = ({ trackingSummary }: AttachmentRecord) =>
  trackingSummary !== undefined && trackingSummary.totalEsigned === trackingSummary.totalESignaturesRequired;

/** Asks before downloading a partly signed document. Refetches the status first, since the list's may be stale. */
function askWhenIncomplete(file: AttachmentRecord, password: string): void {
  ServiceAttachment.getAttachmentDetails({ guid: file.guid, password }, (answer) => {
    if (answer.responseStatus) {
      const { TITLE, MESSAGE } = Locale.ESIGNATURE.ESIGN_EXPIRED_OR_RECALLED;
      onRefusal(answer, () => askWhenIncomplete(file, password), { 907: { title: TITLE, text: MESSAGE } });
      return;
    }
    if (isComplete(answer)) {
      fetchFile(file, password);
      return;
    }
    const { CONTENT, DOWNLOAD_TEXT, CANCEL_TEXT } = Locale.Attachment.DOWNLOAD_BEFORE_COMPLETE;
    vent.pub('confirm:event', {
      title: ' ',
      text: CONTENT,
      confirmText: DOWNLOAD_TEXT,
      cancelText: CANCEL_TEXT,
      callback: (isConfirmed) => isConfirmed && fetchFile(file, password),
    });
  });
}

function fetchFile(file: AttachmentRecord, password: string): void {
  const fail = (answer: Failure) => {
    const { INCORRECT_PASSWORD_FILE_TITLE, INCORRECT_PASSWORD } = Locale.ViewMessage.FYEO;
    const wrong = { title: INCORRECT_PASSWORD_FILE_TITLE, text: INCORRECT_PASSWORD };
    const { ATTACHMENT_DELETED, ATTACHMENT_DOWNLOAD_FAILED } = Locale.Trackleaf;
    const gone = { title: ATTACHMENT_DELETED, text: ATTACHMENT_DOWNLOAD_FAILED };
    onRefusal(answer, () => fetchFile(file, password), { 38: wrong, 803: wrong, 907: password ? wrong : gone });
  };
  ServiceAttachment.createAttachmentDownloadToken({ attachmentGuid: file.guid, password }, (answer) => {
    if (answer.responseStatus) fail(answer);
    else
      ServiceAttachment.downloadAttachmentWithToken({ token: answer.downloadToken }, (fetched) => {
        if (fetched.responseStatus) fail(fetched);
        // e-signature documents are stored as PDF, whatever their original format
        else saveFile(fetched.blob, isDocument(file) ? `${fileLook(file).name}.pdf` : file.fileName);
      });
  });
}
