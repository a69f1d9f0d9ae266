import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { keepFocus } from '#view/keepFocus';
import { markup } from '#view/markup';
import { Presenter } from '#view/Presenter';
import { askToConfirm } from '#view/windows/askToConfirm';
import { AttachmentsController } from '#widgets/files/AttachmentsController';
import { admit } from '#widgets/files/draft/admit';
import { type Invitation, onRecipientRefusal } from '#widgets/recipients/recipientRefusals';
import { AddressFields } from './AddressFields';
import { DocumentDraft } from './DocumentDraft';
import './EsignatureComposePresenter.css';
import { listedDocuments } from './listedDocuments';
import { type StepView, steps, uploadsPanel } from './steps';
import { type AddressStep, typedSignatories, withoutRecipient } from './Wizard';

/** A request to leave: a route change, or a sign-out. */
interface Exit {
  go(): void;
  isSignOut: boolean;
}

/** Sends documents for signature in four steps: files, signatories, viewers, confirmation. */
export class EsignatureComposePresenter extends Presenter {
  private draft = new DocumentDraft(() => this.update());
  /** The run whose requests are under way. Its buttons do nothing until they are answered. */
  private busyDraft: DocumentDraft | undefined;
  /** Asked for while requests are under way, and carried out after them. Of several, the last one counts. */
  private exit: Exit | undefined;
  /** The first and the last step show the same list. */
  private readonly fileList = Object.assign(document.createElement('div'), { className: 'file-list' });
  private readonly esignController = new AttachmentsController({
    $el: this.fileList,
    name: 'document-compose',
    forEsignature: true,
    isComposeMode: true,
    noLimit: true,
  });
  private readonly fields = {
    to: new AddressFields('to', () => this.draft),
    cc: new AddressFields('cc', () => this.draft),
  };

  constructor(root: HTMLElement) {
    super(root, { className: 'EsignatureCompose', state: () => listedDocuments().length });
    vent.on('esignature:compose:module:get:to:recipients', (answer) => answer(this.draft.wizard.toEmail), this);
    vent.on('view:compose:save:message', () => void this.draft.saveDraft(), this);
    vent.on('attachment:removed', this.onAttachmentRemoved, this);
    vent.on('view:compose:draft:popup:check', this.onCheckDraftPopup, this);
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
    for (const part of [this.esignController, this.fields.to, this.fields.cc]) part.destroy();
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
      onNext: () => (wizard.status === 'confirm' ? this.onConfirmNext() : this.run((draft) => this.next(draft))),
      onBack: () => this.run((draft) => this.backToPrevious(draft)),
      onCancel: () => this.run(async (draft) => (await draft.deleteDraft()) && this.onSendAnother()),
      onStopWaiting: () => this.draft.stopWaiting(),
      onOrderToggle: () => this.run((draft) => draft.change({ signOrder: !draft.wizard.signOrder })),
      onRemove: (step, address) => this.run((draft) => this.remove(draft, step, address)),
      onSendAnother: () => this.onSendAnother(),
      onClose: () => App.setRoute({ action: null, guid: null }),
    };
    const introduction = markup(fillHtml(Locale.ESIGNATURE.COMPOSE.INITIAL_INSTRUCTIONS));
    const step = wizard.isWaiting ? uploadsPanel : steps[wizard.status];
    return html`
      ${wizard.hideInstructions ? nothing : html`<div class="introduction">${introduction}</div>`}
      <div class="step ${wizard.status}" aria-busy=${this.busyDraft === this.draft}>${step(view)}</div>`;
  }

  /** Runs an action, and then leaves if the user has asked for that meanwhile. */
  private async run<Result>(action: (draft: DocumentDraft) => Result): Promise<Awaited<Result> | undefined> {
    const isFirst = this.busyDraft !== this.draft;
    const result = await this.perform(action);
    const exit = isFirst && this.takeExit();
    if (exit) void this.leave(exit);
    return result;
  }

  /** Runs one action of the user at a time. Resolves with undefined if another is under way. */
  private async perform<Result>(action: (draft: DocumentDraft) => Result): Promise<Awaited<Result> | undefined> {
    const { draft } = this;
    if (this.busyDraft === draft) {
      // puts back a check box that the browser has toggled
      this.update();
      return undefined;
    }
    for (const fields of Object.values(this.fields)) fields.completePending();
    this.busyDraft = draft;
    draft.change({ errorMessage: '' });
    try {
      return await action(draft);
    } finally {
      if (this.busyDraft === draft) this.busyDraft = undefined;
      this.update();
    }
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

  private async next(draft: DocumentDraft): Promise<void> {
    const { wizard } = draft;
    if (wizard.status === 'initial') {
      if (await draft.saveDraft()) draft.change({ status: 'to' });
    } else if (wizard.status === 'to') {
      draft.change({ toEmail: typedSignatories(wizard) });
      if (draft.wizard.toEmail.length === 0)
        draft.change({ errorMessage: Locale.ESIGNATURE.COMPOSE.SIGN_AT_LEAST_ONE });
      else if (await draft.store()) draft.change({ status: 'cc' });
    } else {
      draft.change({ ccEmail: wizard.fields.cc.filter(Boolean) });
      if (await draft.saveDraft()) draft.change({ status: 'confirm' });
    }
  }

  /** The signatories are kept, so that a document can be designed from the first step. */
  private backToPrevious(draft: DocumentDraft): void {
    const { wizard } = draft;
    if (wizard.status === 'to') draft.change({ status: 'initial', toEmail: typedSignatories(wizard) });
    else draft.change({ status: wizard.status === 'cc' ? 'to' : 'cc' });
  }

  private async remove(draft: DocumentDraft, step: AddressStep, address: string): Promise<void> {
    const changes = withoutRecipient(draft.wizard, step, address);
    if (changes.toEmail?.length === 0) {
      draft.change({ errorMessage: Locale.ESIGNATURE.COMPOSE.SIGN_REQUIRED_LEAST_ONE });
      return;
    }
    draft.change(changes);
    // a design in a window of its own reads the signatories from the draft, so that is saved too
    if (step === 'to') await draft.store();
  }

  private async onConfirmNext(invitation?: Invitation): Promise<void> {
    const { draft } = this;
    const refusal = await this.run(() => draft.sendESignature(invitation));
    if (!refusal || draft.hasEnded) return;
    const consent = await onRecipientRefusal(refusal);
    if (consent && !draft.hasEnded) await this.onConfirmNext(consent);
  }

  private onSendAnother(): void {
    this.resetCompose();
    void this.draft.create();
  }

  /** Starts an empty run. Its draft is created when it is first needed. */
  private resetCompose(): void {
    this.draft.end();
    this.draft = new DocumentDraft(() => this.update());
    this.update();
  }

  // --- Leaving ---

  private onCheckDraftPopup(asked: RouteRecord, options: RouteOptions = {}, signOut?: () => void): void {
    const exit = { go: signOut ?? (() => App.setRoute(asked, options)), isSignOut: signOut !== undefined };
    if (!signOut && keepsScreen(asked, options)) {
      App.composePopupCheck = true;
      exit.go();
      App.composePopupCheck = this.draft.hasEnded;
    } else if (this.busyDraft !== this.draft) void this.leave(exit);
    else {
      // a save before leaving goes on
      if (!this.exit) this.draft.stopWaiting();
      if (!this.exit?.isSignOut) this.exit = exit;
    }
  }

  private takeExit(): Exit | undefined {
    const { exit } = this;
    this.exit = undefined;
    return exit;
  }

  private async leave(exit: Exit): Promise<void> {
    const settled = listedDocuments().length > 0 ? await this.settleDraft(this.draft, exit) : exit;
    if (!settled) return;
    vent.pub('pdfviewer:close');
    // not destroyed, because the route that was asked for may be the wizard's own
    this.resetCompose();
    settled.go();
  }

  /** Saves or deletes the draft, as the user chooses. Resolves with the latest request to leave, unless they stay. */
  private async settleDraft(draft: DocumentDraft, exit: Exit): Promise<Exit | undefined> {
    const { TITLE, TEXT, CONFIRM_TEXT, CANCEL_TEXT } = Locale.ViewCompose.Draft;
    const question = { title: TITLE, text: TEXT, confirmText: CONFIRM_TEXT, cancelText: CANCEL_TEXT };
    const isToSave = await askToConfirm({ ...question, hideCloseIcon: true, owner: this });
    if (draft.hasEnded) return undefined;
    this.exit = exit;
    const isSettled = await this.perform(() => (isToSave ? saveAsTyped(draft) : draft.deleteDraft()));
    const latest = this.takeExit();
    if (isSettled) return latest;
    // a failure must not keep the user signed in against their will
    const { TITLE: title, SIGN_OUT: text } = Locale.Compose.NOT_SAVED;
    const isStuck = latest?.isSignOut && !draft.hasEnded && draft.wizard.status !== 'complete';
    return isStuck && (await askToConfirm({ title, text })) ? latest : undefined;
  }
}

/** Also saves the addresses of a step that the user has not finished. */
function saveAsTyped(draft: DocumentDraft): Promise<boolean> {
  draft.change({ toEmail: typedSignatories(draft.wizard), ccEmail: draft.wizard.fields.cc.filter(Boolean) });
  return draft.store();
}

/** Whether only the folder or the sub-action changes, as when the tracking sheet opens. */
function keepsScreen(asked: RouteRecord, { forceChange }: RouteOptions): boolean {
  const current = App.Globals.route ?? {};
  const next = { ...current, ...asked };
  return !forceChange && next.module === current.module && next.action === current.action && !next.guid;
}
