import { html, type TemplateResult } from 'lit-html';
import { fileLook } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';

export function fileIcon(file: AttachmentRecord): TemplateResult {
  const { icon, extension } = fileLook(file);
  // the icons of known types already include a label
  const letters = icon === 'file-icon-unknown' ? extension.slice(0, 4) : '';
  return html`<span class="file-icon ${icon}" aria-hidden="true">${letters}</span>`;
}
