import { html, nothing, type TemplateResult } from 'lit-html';
import { dateUtils } from '#base/dates/dateUtils';
import { convertGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { isDocument } from '#model/files/fileLook';
import { nameOf } from '#model/people/nameOf';
import { ownRecord } from '#model/signing/signerNames';
import type { TrackedItem } from '#model/tracking/timelineRows';
import type { AttachmentRecord, SignatureRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { TrackingRecord } from '#service/ServiceTracking';
import { askRenewing } from '#service/transport/ask';
import { fileIcon } from '#widgets/files/fileIcon';
import { timelineTable } from '#widgets/tracking/timelineTable';

export const note = (text: string): TemplateResult => html`<p class="print-note">${text}</p>`;

/** A failed search must not read as "nobody did anything". */
export const printedHistory = (item: TrackedItem, events: TrackingRecord[] | undefined): TemplateResult =>
  events ? timelineTable(item, events, true) : note(Locale.Lists.SERVER_ERROR);

export const fileLine = (file: AttachmentRecord, detail?: TemplateResult, picture?: HTMLImageElement) => html`
  <div class="printed-file">${picture ?? fileIcon(file)}<div><p>${file.fileName}</p>${detail ?? nothing}</div></div>`;

export const trackingNumber = ({ guid }: AttachmentRecord): TemplateResult =>
  html`<p>${Locale.Message.TRACKING} ${convertGuid(guid)}</p>`;

/** Who has signed a document. The service knows them even if it does not track the document. */
export async function signers({ guid }: AttachmentRecord, signal: AbortSignal): Promise<TemplateResult> {
  const answer = await askRenewing<{ signatures?: SignatureRecord[] }>(
    (callback) => ServiceAttachment.getSignatures(guid, callback),
    signal,
  );
  if (answer.responseStatus) return note(Locale.Lists.SERVER_ERROR);
  const { signatures = [] } = answer;
  const signedList = signatures
    .filter(({ signedDate }) => signedDate)
    .map(({ user = ownRecord(), signedDate }) => `${nameOf(user)} - ${dateUtils.getDateTime(signedDate)}`);
  return html`<p><b>${Locale.Message.SIGNED_BY}</b> ${signedList.join(', ')}</p>`;
}

/** The two lists under a printed message. */
export async function attachmentLists(attachments: AttachmentRecord[], signal: AbortSignal): Promise<TemplateResult> {
  const texts = Locale.Message;
  const sorted = byName(attachments);
  const files = sorted.filter((file) => !isDocument(file)).map((file) => fileLine(file));
  const documents = await Promise.all(
    sorted.filter(isDocument).map(async (file) => fileLine(file, await signers(file, signal))),
  );
  return html`
    <section class="secure-files">
      <h3>${texts.SECURE_ATTACHMENTS}</h3>
      ${files.length > 0 ? files : note(texts.EMPTY_NOTE_SECURE_ATTACHMENTS)}
    </section>
    <section class="esignature-files">
      <h3>${texts.DOCUMENTS_FOR_APPROVAL}</h3>
      ${documents.length > 0 ? documents : note(texts.EMPTY_NOTE_DOCUMENTS_FOR_APPROVAL)}
    </section>`;
}

/** In character order, so that the list is the same in every language. */
const byName = (files: AttachmentRecord[]) => [...files].sort((one, other) => (one.fileName < other.fileName ? -1 : 1));
