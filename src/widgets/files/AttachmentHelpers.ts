import { type AttachmentSource, formatAttachment } from '#model/files/UIAttachment';
import { askFilePassword } from './askFilePassword';
import { onDownloadAttachment } from './download/downloadAttachment';
import { showEsignOrDownload } from './download/downloadDocument';
import { isDownloadForbidden } from './fileContext';
import { fileNotices, showNotice } from './fileNotices';

export const showFYEOpopup = askFilePassword;

/** Says that an FYEO item cannot be printed or shared. */
export const showFYEOUnableFeature = (): void => showNotice(fileNotices.fyeo());

const showDownloadFYEOAttachmentPopup = (): void => showNotice(fileNotices.fyeoDownload());

/** Downloads the file behind a list row. */
export function downloadAttachmentFromList(attachment: AttachmentSource): void {
  const request = { ...formatAttachment({ attachment }), isFromList: true };
  if (isDownloadForbidden(request)) showDownloadFYEOAttachmentPopup();
  else if (request.eSignatureRequired) showEsignOrDownload(request);
  else onDownloadAttachment(request);
}
