import { html, type TemplateResult } from 'lit-html';
import { convertBytes } from '../base/bytes';
import { Locale } from '../locale/Locale';
import type { AttachmentRecord } from '../service/AttachmentRecord';
import './attachmentsPopup.css';
import { fileLook, isDocument } from './fileLook';
import { foldUp } from './foldUp';
import { openFile } from './openFile';

/** The files of a message, unfolded under its tile: each opens with a click. */
export function attachmentsPopup(files: readonly AttachmentRecord[], onClose: () => void): TemplateResult {
  const row = (file: AttachmentRecord) => {
    const { name, icon, extension } = fileLook(file);
    // the other icons name their kind themselves
    const letters = icon === 'file-icon-unknown' ? extension.slice(0, 4) : '';
    return html`
      <li class="attachment">
        <span class="file-icon ${icon}" aria-hidden="true">${letters}</span>
        <button class="name line" @click=${() => openFile(file)}>${name}</button>
        <small class="line ${isDocument(file) ? 'icon-ribbon-b' : ''}">${convertBytes(file.fileSize, true)}</small>
      </li>`;
  };
  const { Message, MessageList } = Locale;
  const close = (event: Event) => foldUp(event, '.attachments-line', onClose);
  return html`
    <section
      class="attachments-region"
      aria-label=${Message.SECURE_ATTACHMENTS}
      @keydown=${(event: KeyboardEvent) => event.key === 'Escape' && close(event)}
    >
      <ul>${files.map(row)}</ul>
      <button class="close-icon actionbtn only-icon icon-close" @click=${close}><span>${MessageList.CLOSE}</span></button>
    </section>`;
}
