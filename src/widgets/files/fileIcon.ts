import { html, type TemplateResult } from 'lit-html';
import { fileLook, type NamedFile } from '#model/files/fileLook';

export function fileIcon(file: NamedFile): TemplateResult {
  const { icon, extension } = fileLook(file);
  // the icons of known types already include a label
  const letters = icon === 'file-icon-unknown' ? extension.slice(0, 4) : '';
  return html`<span class="file-icon ${icon}" aria-hidden="true">${letters}</span>`;
}
