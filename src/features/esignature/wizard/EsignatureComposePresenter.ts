import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { ResponseStatus } from '#service/transport/answer';
import { keepFocus } from '#view/keepFocus';
import { markup } from '#view/markup';
import { Presenter } from '#view/Presenter';
import { AttachmentsController } from '#widgets/files/AttachmentsController';
import { admit } from '#widgets/files/draft/admit';
import { type Invitation, onRecipientRefusal } from '#widgets/recipients/recipientRefusals';
import { AddressFields } from './AddressFields';
import { DocumentDraft } from './DocumentDraft';
import { type Action, DocumentLeaveCheck } from './DocumentLeaveCheck';
import './EsignatureComposePresenter.css';
import { listedDocuments } from './listedDocuments';
import { type StepView, steps, uploadsPanel } from './steps';
import { type AddressStep, signatoriesOf, withoutRecipient } from './Wizard';

const previousStep = { initial: 'initial', to: 'initial', cc: 'to', confirm: 'cc', complete: 'complete' } as const;

/** Sends documents for signature in four steps: files, signatories, viewers, confirmation. */
export class EsignatureComposePresenter extends Presenter {
  private draft!: DocumentDraft;
  private leaveCheck!: DocumentLeaveCheck;
  /** The first and the last step show the same list. */
  private readonly fileList = Object.assign(document.createElement('div'), { className: 'file-list' });
  private readonly esignController = new AttachmentsController({
    $el: this.fileList,
    name: 'document-compose',
    forEsignature: true,
    isComposeMode: true,
    // another window may have added a plain file
    everyType: true,
    noLimit: true,
  });
  private readonly fields = {
    to: new AddressFields('to', () => this.draft),
    cc: new AddressFields('cc', () => this.draft),
  };

  constructor(root: HTMLElement) {
    super(root, { className: 'EsignatureCompose', state: () => listedDocuments().length });
    vent.on('esignature:compose:module:get:to:recipients', (answer) => answer(signatoriesOf(this.draft.wizard)), this);
    vent.on('view:compose:save:message', (onSaved) => void this.draft.saveDraft().then(onSaved), this);
    vent.on('attachment:removed', this.onAttachmentRemoved, this);
    this.resetCompose();
    this.mount();
    void this.draft.create();
  }

  override update(): void {
    // a step takes the focused button with it
    keepFocus(
      this.root,
      () => super.update(),
      () => (this.find('.address-field input') ?? this.find('h2, .drop-zone input'))?.focus(),
    );
  }

  protected override onDestroy(): void {
    this.draft.end();
    for (const part of [this.leaveCheck, this.esignController, this.fields.to, this.fields.cc]) part.destroy();
  }

  private find(selector: string): HTMLElement | null {
    return this.root.querySelector(selector);
  }

  protected template(): TemplateResult {
    const { wizard, inOrder } = this.draft;
    const view: StepView = {
      wizard,
      inOrder,
      hasFiles: listedDocuments().length > 0,
      fileList: this.fileList,
      addressFields: (step) => this.fields[step].template(),
      onAddFiles: (files, source) => void this.onAddESignatures(files, source),
      onNext: () => this.run(wizard.status === 'confirm' ? this.send : this.next),
      onBack: () => this.run((draft) => draft.change({ status: previousStep[wizard.status] })),
      onCancel: () => this.run(this.cancel),
      onStopWaiting: () => this.draft.stopWaiting(),
      onOrderToggle: () => this.draft.change({ signOrder: !wizard.signOrder }),
      onRemove: (step, address) => this.remove(step, address),
      onSendAnother: () => this.onSendAnother(),
      onClose: () => App.setRoute({ action: null, guid: null }),
    };
    const introduction = markup(fillHtml(Locale.ESIGNATURE.COMPOSE.INITIAL_INSTRUCTIONS));
    const step = wizard.isWaiting ? uploadsPanel : steps[wizard.status];
    return html`
      ${wizard.hideInstructions ? nothing : html`<div class="introduction">${introduction}</div>`}
      <div class="step ${wizard.status}" aria-busy=${this.leaveCheck.isBusy}>${step(view)}</div>`;
  }

  private run(action: Action): void {
    this.completeFields();
    this.leaveCheck.run(action);
  }

  private completeFields(): void {
    for (const fields of Object.values(this.fields)) fields.completePending();
  }

  // --- Files ---

  /** Files go into the message that the upload engine knows last, so the draft must exist first. */
  private async onAddESignatures(files: File[], source: 'chooser' | 'drop'): Promise<void> {
    const { draft } = this;
    const admitted = admit(files, 'ESIGNATURE');
    if (source === 'chooser' && files.length > 0) draft.change({ hideInstructions: true });
    if (admitted.length === 0 || !(await draft.create()) || draft.hasEnded) return;
    for (const file of admitted) vent.pub('add:attachment', file);
  }

  private onAttachmentRemoved(): void {
    const needsFiles = !['initial', 'complete'].includes(this.draft.wizard.status);
    if (needsFiles && listedDocuments().length === 0) this.onSendAnother();
    else this.draft.change({ errorMessage: '' });
  }

  // --- Steps ---

  private readonly next = async (draft: DocumentDraft): Promise<void> => {
    const { status } = draft.wizard;
    if (status === 'initial') {
      if (await draft.saveDraft()) draft.change({ status: 'to' });
    } else if (Object.values(this.fields).some((fields) => !fields.check())) return;
    else if (signatoriesOf(draft.wizard).length === 0)
      draft.change({ errorMessage: Locale.ESIGNATURE.COMPOSE.SIGN_AT_LEAST_ONE });
    else if (await draft.store()) draft.change({ status: status === 'to' ? 'cc' : 'confirm' });
  };

  private readonly send = async (draft: DocumentDraft, invitation?: Invitation): Promise<void> => {
    const refusal = await draft.sendESignature(invitation);
    if (refusal && !draft.hasEnded) void this.invite(draft, refusal);
  };

  private async invite(draft: DocumentDraft, refusal: ResponseStatus): Promise<void> {
    const consent = await onRecipientRefusal(refusal);
    if (consent && !draft.hasEnded) this.run(() => this.send(draft, consent));
  }

  private readonly cancel = async (draft: DocumentDraft): Promise<void> => {
    if (await draft.deleteDraft()) this.onSendAnother();
  };

  private remove(step: AddressStep, address: string): void {
    const { draft } = this;
    const { wizard } = draft;
    const fields = withoutRecipient(wizard, step, address);
    if (signatoriesOf({ ...wizard, fields }).length === 0) {
      draft.change({ errorMessage: Locale.ESIGNATURE.COMPOSE.SIGN_REQUIRED_LEAST_ONE });
      return;
    }
    draft.change({ fields, errorMessage: '' });
    // a design in a window of its own reads the signatories from the draft, so that is saved too
    if (step === 'to') this.run(store);
  }

  private onSendAnother(): void {
    this.resetCompose();
    void this.draft.create();
  }

  /** Starts an empty run. Its draft is created when it is first needed. */
  private resetCompose(): void {
    this.draft?.end();
    this.leaveCheck?.destroy();
    this.draft = new DocumentDraft(
      () => this.update(),
      () => this.completeFields(),
    );
    // the route that was asked for may be the wizard's own
    this.leaveCheck = new DocumentLeaveCheck(this.draft, () => this.resetCompose());
    this.update();
  }
}

const store = (draft: DocumentDraft) => draft.store();
