import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import type { MessageListItem } from '#service/messages/MessageRecord';
import './attachmentsPopup.css';
import { fileRow } from '../files/fileRow';
import { openFile } from '../files/openFile';
import { foldUp } from './foldUp';

/** A message's attachment list, expanded below its tile. */
export function attachmentsPopup({ attachments, to }: MessageListItem, onClose: () => void): TemplateResult {
  const { Message, MessageList } = Locale;
  const close = (event: Event) => foldUp(event, '.attachments-line', onClose);
  const toField = to.map(({ email }) => email);
  return html`
    <section
      class="attachments-region"
      aria-label=${Message.SECURE_ATTACHMENTS}
      @keydown=${(event: KeyboardEvent) => event.key === 'Escape' && close(event)}
    >
      <ul>${attachments.map((file) => fileRow(file, () => openFile(file, toField)))}</ul>
      <button class="close-icon actionbtn only-icon icon-close" @click=${close}><span>${MessageList.CLOSE}</span></button>
    </section>`;
}
