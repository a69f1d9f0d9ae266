import { html, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { App } from '#app/App';
import { Folders, ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { isDocument } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { HashResult } from '#service/attachments/ServiceHash';
import { keepFocus } from '#view/keepFocus';
import { tellRefusal } from '#view/onRefusal';
import { Presenter } from '#view/Presenter';
import { dropZone } from '#widgets/drop-zone/dropZone';
import { type SearchAnswer, searchAttachmentHash, searchFile } from './search';
import './DocumentAuditPresenter.css';

type Algorithm = HashResult['hashAlgorithm'];

const algorithms: Algorithm[] = ['SHA2_256', 'SHA2_512', 'SHA3_256', 'SHA3_512'];

interface Audit {
  /** In "advance", the form for a typed hash is open. */
  status: 'initial' | 'advance' | 'success' | 'failure';
  /** A file is being hashed or searched for. */
  uploading: boolean;
  manual: { hash: string; type: Algorithm | 'NONE' };
  hashTarget: AttachmentRecord | undefined;
}

const initial: Audit = {
  status: 'initial',
  uploading: false,
  manual: { hash: '', type: 'NONE' },
  hashTarget: undefined,
};

/** Asks the service whether it holds a document, given as a file or as a typed hash. */
export class DocumentAuditPresenter extends Presenter {
  private audit = initial;
  /** The search under way. Only the latest one may show its result. */
  private search: AbortController | undefined;

  constructor(root: HTMLElement) {
    super(root, { className: 'audit stitch-panel' });
    vent.on('click:new:audit', this.gotoInitial, this);
    this.mount();
  }

  protected override onDestroy(): void {
    this.search?.abort();
  }

  private change(changes: Partial<Audit>): void {
    this.audit = { ...this.audit, ...changes };
    keepFocus(
      this.root,
      () => this.update(),
      () => this.root.querySelector<HTMLElement>('[tabindex], input')?.focus(),
    );
  }

  private gotoInitial(): void {
    this.search?.abort();
    this.change(initial);
  }

  private async run(find: (signal: AbortSignal) => Promise<SearchAnswer>): Promise<void> {
    this.search?.abort();
    this.search = new AbortController();
    const answer = await find(this.search.signal);
    // after a failed chunk, the others are still being posted
    this.search.abort();
    if (answer.responseStatus) {
      // says nothing about the document, which the user can try again
      this.change({ uploading: false });
      return tellRefusal(answer.responseStatus);
    }
    const hashTarget = answer.results?.[0];
    this.change({ status: hashTarget ? 'success' : 'failure', uploading: false, hashTarget });
  }

  private onAddFile(file: File | undefined): void {
    if (!file) return;
    this.change({ uploading: true });
    void this.run((signal) => searchFile(file, signal));
  }

  private onAdvanceButton(): void {
    this.change({ status: this.audit.status === 'initial' ? 'advance' : 'initial' });
  }

  /** The form's fields are named after the members of `manual`. */
  private onManualInput({ target }: Event): void {
    const { name, value } = target as HTMLInputElement | HTMLSelectElement;
    this.change({ manual: { ...this.audit.manual, [name]: value } });
  }

  private onHashValidateButton(event: SubmitEvent): void {
    event.preventDefault();
    const { hash, type: hashAlgorithm } = this.audit.manual;
    const hashValue = hash.trim();
    if (hashValue && hashAlgorithm !== 'NONE')
      void this.run((signal) => searchAttachmentHash({ hashAlgorithm, hashValue }, signal));
  }

  private onSuccessButton(): void {
    const file = this.audit.hashTarget!;
    const module = isDocument(file) ? ModuleNames.ESignatures : ModuleNames.Files;
    const folders = Folders[module]!;
    App.setRoute({ module, folder: folders.byName[folders.default], action: ModuleAction.View, guid: file.guid });
  }

  protected template(): TemplateResult {
    const { status, uploading } = this.audit;
    if (status === 'success') return this.successPanel();
    if (status === 'failure') return this.failurePanel();
    const { TITLE, SUB_TITLE, UPLOADING_TEXT } = Locale.Audit;
    const progress = html`<p class="AjaxLoaderView" role="status" tabindex="-1">${UPLOADING_TEXT}</p>`;
    return html`
      <header>
        <h1>${TITLE}</h1>
        <p>${SUB_TITLE}</p>
      </header>
      ${uploading ? progress : this.choices()}`;
  }

  private choices(): TemplateResult {
    const { DRAGFILE: title, DRAGAND: hint, ADVANCE } = Locale.Audit;
    const isAdvanced = this.audit.status === 'advance';
    return html`
      <div class="choices ${isAdvanced ? 'advance-mode' : ''}">
        ${dropZone({ title, hint, className: 'dragfile', onFiles: ([file]) => this.onAddFile(file) })}
        <button class="btn btn-link" aria-expanded=${isAdvanced} @click=${this.onAdvanceButton}>${ADVANCE}</button>
        ${isAdvanced ? this.hashForm() : nothing}
      </div>`;
  }

  private hashForm(): TemplateResult {
    const texts = Locale.Audit;
    const { hash, type } = this.audit.manual;
    return html`
      <form @input=${this.onManualInput} @submit=${this.onHashValidateButton}>
        <label for="audit-hash">${texts.ASK_HASH}</label>
        <input
          id="audit-hash"
          name="hash"
          placeholder=${texts.COPYHASH}
          autocomplete="off"
          autocapitalize="off"
          spellcheck="false"
          .value=${live(hash)}
        >
        <select name="type" aria-label=${texts.SELECT_HASH}>
          <option value="NONE" hidden disabled .selected=${type === 'NONE'}>${texts.SELECT_HASH}</option>
          ${algorithms.map((one) => html`<option value=${one} .selected=${type === one}>${texts[one]}</option>`)}
        </select>
        <button class="btn btn-primary">${texts.VALIDATE_HASH}</button>
      </form>`;
  }

  private successPanel(): TemplateResult {
    const { TITLE, BUTTON, AUDIT_ANOTHER } = Locale.Audit.AUTHENTIC;
    return html`
      <section class="audit-page success in-place icon-accept">
        <div role="alert"><h1 tabindex="-1">${TITLE}</h1></div>
        <div class="toolbar">
          <button class="btn btn-primary" @click=${this.onSuccessButton}>${BUTTON}</button>
          <button class="btn btn-normal" @click=${this.gotoInitial}>${AUDIT_ANOTHER}</button>
        </div>
      </section>`;
  }

  private failurePanel(): TemplateResult {
    const { TITLE, BUTTON } = Locale.Audit.NO_RECORD;
    return html`
      <section class="audit-page failure in-place icon-decline">
        <div role="alert"><h1 tabindex="-1">${TITLE}</h1></div>
        <button class="btn btn-normal" @click=${this.gotoInitial}>${BUTTON}</button>
      </section>`;
  }
}
