import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import './attachmentsPopup.css';
import { fileRow } from '../files/fileRow';
import { openFile } from '../files/openFile';
import { foldUp } from './foldUp';

/** A message's attachment list, expanded below its tile. */
export function attachmentsPopup(files: readonly AttachmentRecord[], onClose: () => void): TemplateResult {
  const { Message, MessageList } = Locale;
  const close = (event: Event) => foldUp(event, '.attachments-line', onClose);
  return html`
    <section
      class="attachments-region"
      aria-label=${Message.SECURE_ATTACHMENTS}
      @keydown=${(event: KeyboardEvent) => event.key === 'Escape' && close(event)}
    >
      <ul>${files.map((file) => fileRow(file, () => openFile(file)))}</ul>
      <button class="close-icon actionbtn only-icon icon-close" @click=${close}><span>${MessageList.CLOSE}</span></button>
    </section>`;
}
