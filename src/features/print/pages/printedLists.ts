import { html, nothing, type TemplateResult } from 'lit-html';
import { dateUtils } from '#base/dates/dateUtils';
import { convertGuid, isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { actorName, type TrackedItem } from '#model/tracking/timelineRows';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { TrackingRecord } from '#service/ServiceTracking';
import { fileIcon } from '#widgets/files/fileIcon';
import { timelineTable } from '#widgets/tracking/timelineTable';

/** Tracking events; undefined if their search failed. */
export type Events = TrackingRecord[] | undefined;

export const note = (text: string): TemplateResult => html`<p class="print-note">${text}</p>`;

/** A failed search must not read as "nobody did anything". */
export const printedHistory = (item: TrackedItem, events: Events): TemplateResult =>
  events ? timelineTable(item, events, true) : note(Locale.Lists.SERVER_ERROR);

export const fileLine = (file: AttachmentRecord, detail?: TemplateResult, picture?: HTMLImageElement) => html`
  <div class="printed-file">${picture ?? fileIcon(file)}<div><p>${file.fileName}</p>${detail ?? nothing}</div></div>`;

export const trackingNumber = ({ guid }: AttachmentRecord): TemplateResult =>
  html`<p>${Locale.Message.TRACKING} ${convertGuid(guid)}</p>`;

export function signers({ guid }: AttachmentRecord, events: Events): TemplateResult {
  if (!events) return note(Locale.Lists.SERVER_ERROR);
  const signedList = events
    .filter((event) => event.trackingType === 'AttachmentEsigned' && isSameGuid(event.attachmentGuid, guid))
    .map((event) => `${actorName(event)} - ${dateUtils.getDateTime(event.date)}`);
  return html`<p><b>${Locale.Message.SIGNED_BY}</b> ${signedList.join(', ')}</p>`;
}

/** The two lists under a printed message. */
export function attachmentLists(files: AttachmentRecord[], documents: AttachmentRecord[], signings: Events) {
  const texts = Locale.Message;
  const fileLines = byName(files).map((file) => fileLine(file));
  const documentLines = byName(documents).map((file) => fileLine(file, signers(file, signings)));
  return html`
    <section class="secure-files">
      <h3>${texts.SECURE_ATTACHMENTS}</h3>
      ${files.length > 0 ? fileLines : note(texts.EMPTY_NOTE_SECURE_ATTACHMENTS)}
    </section>
    <section class="esignature-files">
      <h3>${texts.DOCUMENTS_FOR_APPROVAL}</h3>
      ${documents.length > 0 ? documentLines : note(texts.EMPTY_NOTE_DOCUMENTS_FOR_APPROVAL)}
    </section>`;
}

/** In character order, so that the list is the same in every language. */
const byName = (files: AttachmentRecord[]) => [...files].sort((one, other) => (one.fileName < other.fileName ? -1 : 1));
