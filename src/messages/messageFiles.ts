/*
 * Lists a message's attachments and downloads the one whose name is clicked. A download takes two
 * requests: the file's guid and the password buy a token, and the token fetches the blob, which is
 * saved under the file's name. A refusal of either goes to `onRefusal`, together with a way to
 * start over.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '../app/App';
import '../app/alert';
import '../app/permissionManagers';
import { vent } from '../base/bus';
import { convertBytes } from '../base/bytes';
import { Locale } from '../locale/Locale';
import type { AttachmentRecord } from '../service/AttachmentRecord';
import { ServiceAttachment } from '../service/ServiceAttachment';
import { saveFile } from '../service/saveFile';
import { FileUtils, fileUtils } from '../view/FileUtils';
import { onRefusal } from './onRefusal';

interface Files {
  attachments: AttachmentRecord[];
  /** Nothing can be fetched before the message is there and open. */
  isClosed: boolean;
  /** What opened the message. */
  password: string;
  /**
   * These files can be downloaded only where the portal's permission allows it.
   */
  isFyeo: boolean;
}

/** The files of a message, to be downloaded. */
export function messageFiles({ attachments, isClosed, password, isFyeo }: Files): TemplateResult | typeof nothing {
  // Spares the page an empty list element.
  if (attachments.length === 0) return nothing;
  const tile = (file: AttachmentRecord) => {
    const { extention } = new FileUtils({ fileName: file.fileName });
    return html`
      <li class="attachment tile FileListItemView">
        <span class="file-icon ${fileUtils.getFileIcon(extention)}"></span>
        <button class="name line" ?disabled=${isClosed} @click=${() => download(file, password, isFyeo)}>${file.fileName}</button>
        <small class="line">${convertBytes(file.fileSize, true)}</small>
      </li>`;
  };
  return html`<ul>${attachments.map(tile)}</ul>`;
}

function download(file: AttachmentRecord, password: string, isFyeo: boolean): void {
  // Checked on the click, before any request: the button is not disabled for such a file, and the
  // alert explains why nothing is downloaded.
  if (isFyeo && !App.portalPermissionsManager.isAllowDownloadOnFYEOEnabled) {
    const { FEATURE_UNABLE_TITLE, DOWNLOAD_ATTACHMENT_FEATURE_UNABLE_TEXT } = Locale.Attachment.FYEO;
    vent.pub('alert:event', { title: FEATURE_UNABLE_TITLE, text: DOWNLOAD_ATTACHMENT_FEATURE_UNABLE_TEXT });
    return;
  }
  // Starts from the beginning even when the second request failed, so the permission is checked
  // again and a new token is asked for.
  const retry = () => download(file, password, isFyeo);
  ServiceAttachment.createAttachmentDownloadToken({ attachmentGuid: file.guid, password }, (answer) => {
    // `onRefusal` calls `retry` only for error code 811, once the session is renewed. Code 0
    // brings the offline alert, and other codes show the service's message.
    if (answer.responseStatus) onRefusal(answer, retry);
    else
      ServiceAttachment.downloadAttachmentWithToken({ token: answer.downloadToken }, (fetched) => {
        if (fetched.responseStatus) onRefusal(fetched, retry);
        else saveFile(fetched.blob, file.fileName);
      });
  });
}
