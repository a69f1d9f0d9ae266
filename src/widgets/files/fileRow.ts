import { html, type TemplateResult } from 'lit-html';
import { convertBytes } from '#base/bytes';
import { fileLook, isDocument } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';

/** One attachment of a message. Clicking its name calls `onOpen`. */
export function fileRow(file: AttachmentRecord, onOpen: () => void): TemplateResult {
  const { name, icon, extension } = fileLook(file);
  // the icons of known types already include a label
  const letters = icon === 'file-icon-unknown' ? extension.slice(0, 4) : '';
  return html`
    <li class="attachment">
      <span class="file-icon ${icon}" aria-hidden="true">${letters}</span>
      <button class="name line" @click=${onOpen}>${name}</button>
      <small class="line ${isDocument(file) ? 'icon-ribbon-b' : ''}">${convertBytes(file.fileSize, true)}</small>
    </li>`;
}
