import { type AttachmentSource, formatAttachment } from '#model/files/UIAttachment';
import { onDownloadAttachment } from './download/downloadAttachment';
import { downloadWhenSigned } from './download/downloadDocument';
import { isDownloadForbidden } from './fileContext';
import { fileNotices, showNotice } from './fileNotices';
import { unlock } from './filePasswords';

/**
 * Downloads a file that has no tile. Asks for a protected file's password unless one is passed in, and asks before a
 * document that others have still to sign.
 */
export function downloadFile(attachment: AttachmentSource, fyeoPassword?: string): void {
  if (isDownloadForbidden(attachment)) {
    showNotice(fileNotices.fyeoDownload());
    return;
  }
  unlock(formatAttachment({ attachment, fyeoPassword }), (file) => {
    if (!file.isEsignature || file.esignatureCompleted || file.eSignatureRequired) onDownloadAttachment(file);
    else downloadWhenSigned(file, { 907: fileNotices.documentGone() });
  });
}
