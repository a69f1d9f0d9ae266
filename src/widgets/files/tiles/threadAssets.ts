// The parts of a list that lead to the files of the thread's other messages.
import { html, nothing, type TemplateResult } from 'lit-html';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { type AttachmentsInfo, showAdditionAttachments } from '#model/files/attachmentsInfo';

const viewAll = () => html`
  <button type="button" class="btn-link thread-toggle" @click=${() => vent.pub('attachment:show:addition:assets')}>
    ${Locale.Message.ADDITIONAL_ASSETS.VIEW_ALL}
  </button>`;

/** The offer in an open message. */
export function messageAssetsPanel({ additionFiles, additionEsignatures }: AttachmentsInfo): TemplateResult {
  const { ADDITIONAL_ASSETS, SECURE_ATTACHMENTS, DOCUMENT_FOR_APPROVAL } = Locale.Message;
  const count = ({ length }: readonly unknown[], icon: string, label: string) =>
    length > 0 ? html`<span class=${icon}>${length} - ${label}</span>` : nothing;
  return html`
    <p class="additional-assets-panel">
      <span>${ADDITIONAL_ASSETS.VIEW_MESSAGE_PREFIX}</span>
      ${count(additionFiles, 'icon-lock', SECURE_ATTACHMENTS)}
      ${count(additionEsignatures, 'icon-ribbon-b', DOCUMENT_FOR_APPROVAL)}
      ${viewAll()}
    </p>`;
}

/** The offer under one of the sheet's two lists. */
export function sheetAssetsPanel(count: number, forEsignature: boolean): TemplateResult {
  const { ADDITIONAL_ASSETS, SECURE_ATTACHMENTS, DOCUMENT_FOR_APPROVAL } = Locale.Message;
  const { MORE_DOCUMENTS, MORE_FILES, VIEW_MESSAGE_SUFFIX } = ADDITIONAL_ASSETS;
  return html`
    <p class="additional-assets-panel">
      <b>${forEsignature ? MORE_DOCUMENTS : MORE_FILES}</b>
      <span>${count} - ${forEsignature ? DOCUMENT_FOR_APPROVAL : SECURE_ATTACHMENTS} ${VIEW_MESSAGE_SUFFIX}</span>
      ${viewAll()}
    </p>`;
}

export const assetsBanner = (): TemplateResult => html`
  <div class="additional-asset-banner">
    <span>${Locale.Message.ADDITIONAL_ASSETS.ADDITIONAL_ASSETS_TITLE}</span>
    <button
      type="button"
      class="thread-toggle actionbtn only-icon icon-close"
      @click=${() => showAdditionAttachments(false)}
    ><span>${Locale.MessageList.CLOSE}</span></button>
  </div>`;
