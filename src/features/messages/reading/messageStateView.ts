/*
 * Builds the notice that stands in for a message body, with a title and text chosen by the state.
 * If there are attachments, their names follow in two groups, shared files first and documents for
 * approval second. The names are plain text without links or handlers.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { dateUtils } from '#base/dates/dateUtils';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { isDocument } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import './messageStateView.css';

/** Replaces the body of an expired or shredded message, and lists its former attachments. */
export function messageStateView(
  state: 'expired' | 'shredded',
  { expiryDate, attachments = [] }: Pick<MessageAnswer, 'expiryDate' | 'attachments'>,
): TemplateResult {
  const { MESSAGE_EXPIRED, MESSAGE_EXPIRED_CONTENT, MESSAGE_SHREDDED, MESSAGE_SHREDDED_CONTENT } = Locale.Message;
  // Only the expired text has a date to fill in, so `expiryDate` is not used for a shredded
  // message.
  const [title, message] =
    state === 'expired'
      ? [MESSAGE_EXPIRED, fill(MESSAGE_EXPIRED_CONTENT, { '{date}': dateUtils.getDateTime(expiryDate) })]
      : [MESSAGE_SHREDDED, MESSAGE_SHREDDED_CONTENT];
  return html`
    <section class="MessageStateView in-place icon-expired ${state}">
      <h3>${title}</h3>
      <p>${message}</p>
      ${attachments.length > 0 ? contents(attachments) : nothing}
    </section>`;
}

function contents(attachments: AttachmentRecord[]): TemplateResult {
  const { MESSAGE_ATTACHMENTS_TITLE, MESSAGE_ESIGNATURE_TITLE } = Locale.Trackleaf;
  // Both filters use the same test, so a file lands in exactly one group and keeps its place
  // relative to the others there.
  const files = attachments.filter((one) => !isDocument(one));
  const documents = attachments.filter(isDocument);
  // A group without members renders nothing, which avoids a heading with no entries below it.
  const group = (title: string, icon: string, members: AttachmentRecord[]) =>
    members.length > 0
      ? html`<div><dt class=${icon}>${title}</dt>${members.map(({ fileName }) => html`<dd>${fileName}</dd>`)}</div>`
      : nothing;
  return html`
    <h4>${Locale.Message.ATTACHMENTS_HEADER}</h4>
    <dl>
      ${group(MESSAGE_ATTACHMENTS_TITLE, 'icon-lock-note', files)}
      ${group(MESSAGE_ESIGNATURE_TITLE, 'icon-ribbon-b', documents)}
    </dl>`;
}
