import { html, nothing } from 'lit-html';
import { classMap } from 'lit-html/directives/class-map.js';
import { live } from 'lit-html/directives/live.js';
import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { isForInputMethod } from '#base/composition';
import { Locale } from '#locale/Locale';
import type { RecipientField } from '#model/messages/ComposeOptions';
import type { ItemOptions } from '#view/modules';
import { Presenter } from '#view/Presenter';
import { RichEditorController } from '#widgets/editor/RichEditorController';
import { AttachmentsController } from '#widgets/files/AttachmentsController';
import { type ComposeScreen, DOZCompose } from '../draft/DOZCompose';
import { isReply } from '../draft/Draft';
import { RecipientRows } from '../recipients/RecipientRows';
import { composeToolbar } from './composeToolbar';
import { QuotedThread } from './QuotedThread';
import './ComposeViewPresenter.css';

/** How long a phone's keyboard takes to slide in. */
const keyboardDelay = 250;

/** Draws one compose. Typing renders nothing here: the editor and the suggestions draw themselves. */
export class ComposeViewPresenter extends Presenter implements ComposeScreen {
  readonly compose: DOZCompose;
  private readonly rows: RecipientRows;
  private readonly quote: QuotedThread;
  private readonly editor: RichEditorController;
  private readonly fileLists: AttachmentsController[];
  private isEditorFocused = App.platformInfo.isMobile;
  /** As last set or read for a save; the note above the body depends on it. */
  private isBodyEmpty = true;

  constructor(root: HTMLElement, { route, changes }: ItemOptions) {
    super(root, { className: 'ComposeViewContainer' });
    this.compose = new DOZCompose(route, this, changes.fyeoPassword);
    this.rows = new RecipientRows(this.compose);
    this.quote = new QuotedThread(this.compose);
    this.mount();
    this.editor = new RichEditorController({
      target: this.find('#editorContainer'),
      onShiftTab: () => this.find('#composeSubject').focus(),
    });
    const list = { isComposeMode: true, action: this.compose.draft.action };
    this.fileLists = [
      new AttachmentsController({ ...list, $el: this.find('.msg-attachments'), name: 'compose-attachment' }),
      new AttachmentsController({
        ...list,
        $el: this.find('.msg-esignatures'),
        name: 'compose-esign',
        forEsignature: true,
      }),
    ];
    vent.on('servicesettings', this.update, this);
    vent.on('portal:permissions:update', this.update, this);
    vent.on('view:compose:check:esignature:feature', this.update, this);
  }

  /** Keeps the line with the cursor out from under the bar, whose names take up to three lines. */
  protected override onMount(): void {
    const scroller = this.root.closest<HTMLElement>('#contentRegion');
    const bars = [...this.root.querySelectorAll<HTMLElement>('.compose-menu')];
    const observer = new ResizeObserver(() => {
      const size = Math.max(...bars.map(({ offsetHeight }) => offsetHeight));
      scroller?.style.setProperty('--toolbar-size', `${size}px`);
    });
    for (const bar of bars) observer.observe(bar);
    this.stops.push(() => {
      observer.disconnect();
      scroller?.style.removeProperty('--toolbar-size');
    });
  }

  getBody(): string {
    const body = this.editor.getContent();
    this.isBodyEmpty = body === '<p></p>';
    return body;
  }

  setBody(body: string): void {
    this.editor.setContent(body);
    this.isBodyEmpty = body === '';
  }

  focus(place: RecipientField | 'body'): void {
    const { mailRestriction, disabledFields } = this.compose.recipients.locks;
    if (place === 'body') this.editor.focus();
    else if (!disabledFields.includes(place)) this.rows.autoComplete.focus(place);
    // the title opens the picker, which is the only way to fill the field
    else if (!(mailRestriction && App.platformInfo.isMobile))
      this.find(`.compose-${place}-container .inputTitle`).focus();
  }

  completeRecipients(): RecipientField | undefined {
    return this.rows.autoComplete.completePending();
  }

  protected override onUpdated(): void {
    this.rows.updateSuggestions();
    this.quote.showQuote();
  }

  protected override onDestroy(): void {
    this.rows.autoComplete.destroy();
    this.editor.destroy();
    for (const list of this.fileLists) list.destroy();
  }

  private find(selector: string): HTMLElement {
    return this.root.querySelector(selector)!;
  }

  protected template() {
    const { draft, route, recipients } = this.compose;
    const isStarting = draft.phase === 'starting';
    const isReplyRoute = route.action === ModuleAction.Reply || route.action === ModuleAction.ReplyAll;
    const marks = { 'editor-focused': this.isEditorFocused, 'reply-mode': App.platformInfo.isMobile && isReplyRoute };
    const openRows = { 'show-cc': recipients.openFields.has('cc'), 'show-bcc': recipients.openFields.has('bcc') };
    return html`
      <div class="DOZ-Compose SEModule ${classMap(marks)}" aria-busy=${isStarting}>
        <div class="msg-container">
          ${composeToolbar(this.compose)}
          ${isStarting ? html`<div class="AjaxLoaderView" role="status">${Locale.Lists.LOADING}</div>` : nothing}
          <div
            class="scrollable ${classMap({ hide: isStarting })}"
            ?inert=${['failed', 'waiting', 'sending', 'discarding'].includes(draft.phase)}
            @click=${this.onClick}
            @focusin=${this.markEditorFocus}
          >
            <h2 class="compose-header">${draft.mode === 'basic' ? Locale.Compose.SEND_BASIC : Locale.Compose.NEW_SECURE_MESSAGE}</h2>
            <div class="recipients-container ${classMap(openRows)}" @keydown=${this.onFieldKey}>
              ${this.rows.template()} ${this.subjectRow()}
            </div>
            ${this.bodyNote()}
            <div class="msg-body-attachments">
              <div id="editorContainer"></div>
              ${this.compose.basicMail?.hasDraftFiles ? html`<p class="mail-draft-files icon-attachment">${Locale.Compose.MAIL_DRAFT_FILES}</p>` : nothing}
              <div class="${classMap({ hide: draft.mode === 'basic' })}">
                <div class="DOZ-tl-module-composebox-attachment"><div class="msg-attachments"></div></div>
                <div class="DOZ-tl-module-composebox-esignature"><div class="msg-esignatures"></div></div>
              </div>
            </div>
            ${this.quote.template()}
          </div>
        </div>
      </div>`;
  }

  private subjectRow() {
    const { draft, recipients } = this.compose;
    return html`
      <div class="field-row inputHolder" @click=${this.tapSubject}>
        <label class="inputTitle" for="composeSubject">${Locale.Compose.SUBJECT}</label>
        <input
          id="composeSubject"
          class=${draft.subject ? 'value-added' : ''}
          autocomplete="off"
          placeholder=${Locale.Compose.SUBJECT}
          .value=${live(draft.subject)}
          ?readonly=${recipients.locks.isSubjectLocked}
          @input=${this.onSubjectInput}
        >
      </div>`;
  }

  private bodyNote() {
    if (isReply(this.compose.draft.action)) return nothing;
    const { CLICK_TO_COMPOSE, CLICK_TO_UPDATE } = Locale.Compose;
    // unencrypted mail has no auto-save
    const isSaved = !this.compose.hasSaveFailed && !this.compose.basicMail;
    const text = this.isBodyEmpty ? CLICK_TO_COMPOSE : isSaved && CLICK_TO_UPDATE;
    return html`<p class="msg-body-notification" @click=${() => this.editor.focus()}>${text || nothing}</p>`;
  }

  private onSubjectInput({ target }: Event): void {
    const { draft } = this.compose;
    const wasEmpty = !draft.subject;
    draft.subject = (target as HTMLInputElement).value;
    if (wasEmpty !== !draft.subject) this.update();
  }

  /**
   * Tab leads from field to field and to the text, past the buttons between them. Shift and Tab reach those. Enter leads on
   * from the subject, too: who presses it there begins the text.
   */
  private onFieldKey(event: KeyboardEvent): void {
    const { key, shiftKey, defaultPrevented, target } = event;
    if (!(target instanceof HTMLInputElement) || shiftKey || defaultPrevented || isForInputMethod(event)) return;
    if (key !== 'Tab' && !(key === 'Enter' && target.id === 'composeSubject')) return;
    event.preventDefault();
    const fields = [...this.root.querySelectorAll<HTMLInputElement>('.field-row input:enabled')];
    const next = fields.slice(fields.indexOf(target) + 1).find(({ offsetParent }) => offsetParent);
    if (next) {
      next.focus();
      next.select();
    } else this.editor.focus();
  }

  private tapSubject(): void {
    const { draft, recipients } = this.compose;
    if (!recipients.locks.isSubjectLocked) return;
    const texts = draft.mode === 'basic' ? Locale.Outlook.LOCK_SUBJECT : Locale.Compose.GUEST_CHANGE_SUBJECT_LOCKED;
    vent.pub('alert:event', { title: texts.TITLE, text: texts.TEXT });
  }

  private onClick(event: Event): void {
    const target = event.target as Element;
    if (!target.closest('.msg-body-notification')) this.markEditorFocus(event);
    if (!target.closest('#editor > *')) return;
    setTimeout(() => target.scrollIntoView({ block: 'nearest' }), keyboardDelay);
  }

  private markEditorFocus({ target }: Event): void {
    const isEditorFocused = this.editor.element.contains(target as Node);
    if (isEditorFocused === this.isEditorFocused) return;
    this.isEditorFocused = isEditorFocused;
    this.update();
  }
}
