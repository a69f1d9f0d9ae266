import { html, type TemplateResult } from 'lit-html';
import { fileLook, type NamedFile } from '#model/files/fileLook';

/** The label to write on an icon. The icons of known types already include one. */
export const iconLetters = (icon: string, extension: string): string =>
  icon === 'file-icon-unknown' ? extension.slice(0, 4) : '';

export function fileIcon(file: NamedFile): TemplateResult {
  const { icon, extension } = fileLook(file);
  return html`<span class="file-icon ${icon}" aria-hidden="true">${iconLetters(icon, extension)}</span>`;
}
