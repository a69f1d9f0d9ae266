// The templates of the wizard's steps.
import { html, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { DraftSignature } from '#service/attachments/AttachmentRecord';
import { dropZone } from '#widgets/drop-zone/dropZone';
import { fileIcon } from '#widgets/files/fileIcon';
import { type AddressStep, type Step, signatoryRows, viewersOf, type Wizard } from './Wizard';

export interface StepView {
  wizard: Wizard;
  /** The portal permits a signing order. */
  inOrder: boolean;
  hasFiles: boolean;
  fileList: HTMLElement;
  addressFields(step: AddressStep): TemplateResult;
  onAddFiles(files: File[], source: 'chooser' | 'drop'): void;
  onNext(): void;
  onBack(): void;
  onCancel(): void;
  onStopWaiting(): void;
  onOrderToggle(): void;
  onRemove(step: AddressStep, address: string): void;
  onSendAnother(): void;
  onClose(): void;
}

const texts = () => Locale.ESIGNATURE.COMPOSE;

const title = (text: string) => html`<h2 tabindex="-1">${text}</h2>`;

const errorLine = ({ errorMessage }: Wizard) =>
  errorMessage ? html`<p class="banner error icon-caution" role="alert">${errorMessage}</p>` : nothing;

const buttons = (view: StepView, next = texts().NEXT) => html`
  ${errorLine(view.wizard)}
  <div class="toolbar step-buttons">
    <button class="btn btn-primary" @click=${view.onNext}>${next}</button>
    <button class="btn btn-normal" @click=${view.onBack}>${texts().BACK}</button>
    <button class="btn btn-text" @click=${view.onCancel}>${texts().CANCEL}</button>
  </div>`;

function filesStep(view: StepView): TemplateResult {
  const { DRAGADROP_1, DRAGADROP_2, SUPPORT_TYPE_DETAIL, SUPPORT_TYPE_LIST, NEXT } = texts();
  const icons = ['docx', 'xlsx', 'pptx', 'pdf', 'png'].map((extension) =>
    fileIcon({ fileName: `.${extension}`, type: 'Normal' }),
  );
  const next = html`<div class="toolbar step-buttons"><button class="btn btn-primary" @click=${view.onNext}>${NEXT}</button></div>`;
  return html`
    ${view.fileList}
    ${dropZone({ title: DRAGADROP_1, hint: DRAGADROP_2, multiple: true, onFiles: view.onAddFiles })}
    <div class="file-types">
      <div class="toolbar">${icons}</div>
      <p><b>${SUPPORT_TYPE_DETAIL}</b><br>${SUPPORT_TYPE_LIST}</p>
    </div>
    ${errorLine(view.wizard)}
    ${view.hasFiles ? next : nothing}`;
}

function signatoriesStep(view: StepView): TemplateResult {
  const { SIGNATURE_TITLE, SIGNATURE_MSG_1, SIGNATURE_MSG_2, SIGNATURE_ORDER } = texts();
  const orderCheck = html`
    <label class="order-check">
      <input class="checkbox" type="checkbox" .checked=${live(view.wizard.signOrder)} @change=${view.onOrderToggle}>
      ${SIGNATURE_ORDER}
    </label>`;
  return html`
    <header>${title(SIGNATURE_TITLE)}<p>${view.inOrder ? SIGNATURE_MSG_1 : SIGNATURE_MSG_2}</p></header>
    ${view.inOrder ? orderCheck : nothing}
    ${view.addressFields('to')}
    ${buttons(view)}`;
}

const viewersStep = (view: StepView): TemplateResult => html`
  <header>${title(texts().CC_TITLE)}<p>${texts().CC_MSG_1}</p></header>
  ${view.addressFields('cc')}
  ${buttons(view)}`;

function confirmStep(view: StepView): TemplateResult {
  const { CONFIRM_TITLE, CONFIRM_SIGNATURE, CONFIRM_ORDER, CONFIRM_NOTICE, SEND_ESIGNATURE } = texts();
  const signatories = signatoryRows(view.wizard);
  const viewers = viewersOf(view.wizard).map((emailAddress) => ({ emailAddress }));
  const row = (step: AddressStep, { emailAddress, order }: DraftSignature) => html`
    <li>
      ${order ? html`<span class="order">${order}</span>` : nothing}
      <span class="address">${emailAddress}</span>
      <button
        class="actionbtn only-icon icon-close"
        aria-label=${fill(Locale.AutoComplete.REMOVE, { '{name}': emailAddress })}
        @click=${() => view.onRemove(step, emailAddress)}
      ></button>
    </li>`;
  const viewerList = html`
    <div class="people viewers">
      <h3>${CONFIRM_NOTICE}</h3>
      <ul>${viewers.map((viewer) => row('cc', viewer))}</ul>
    </div>`;
  return html`
    ${title(CONFIRM_TITLE)}
    ${view.fileList}
    <div class="people signatories">
      <h3>${CONFIRM_SIGNATURE}</h3>
      ${signatories[0]?.order ? html`<p class="in-order icon-check">${CONFIRM_ORDER}</p>` : nothing}
      <ul>${signatories.map((signatory) => row('to', signatory))}</ul>
    </div>
    ${viewers.length > 0 ? viewerList : nothing}
    ${buttons(view, SEND_ESIGNATURE)}`;
}

/** Stands in for a step whose action needs the uploads. */
export const uploadsPanel = (view: StepView): TemplateResult => html`
  <h2 tabindex="-1">${Locale.ESIGNATURE.STILL_UPLOADING.CONTENT}</h2>
  ${view.fileList}
  <div class="toolbar step-buttons">
    <button class="btn btn-normal" @click=${view.onStopWaiting}>${texts().BACK}</button>
  </div>`;

const sentPanel = ({ onSendAnother, onClose }: StepView): TemplateResult => html`
  <h2 class="icon-checkmark-circled" tabindex="-1">${texts().SENT_TITLE}</h2>
  <div class="toolbar step-buttons">
    <button class="btn btn-primary" @click=${onSendAnother}>${texts().SENT_ANOTHER}</button>
    <button class="btn btn-normal" @click=${onClose}>${texts().CLOSE}</button>
  </div>`;

export const steps: Record<Step, (view: StepView) => TemplateResult> = {
  initial: filesStep,
  to: signatoriesStep,
  cc: viewersStep,
  confirm: confirmStep,
  complete: sentPanel,
};
