import { html, nothing } from 'lit-html';
import { isGuest } from '#app/permissions/userLevel';
import { Locale } from '#locale/Locale';
import type { RecipientField } from '#model/messages/ComposeOptions';
import type { UserContact } from '#model/people/UserContact';
import { ServiceUser } from '#service/user/ServiceUser';
import { AutoCompleteController } from '#widgets/autocomplete/AutoCompleteController';
import type { DOZCompose } from '../draft/DOZCompose';

const copyFields = ['cc', 'bcc'] as const;
const inputIds = { to: 'composeTo', cc: 'composeCc', bcc: 'composeBcc' };
const titleOf = (field: RecipientField) => Locale.Compose[field.toUpperCase() as Uppercase<RecipientField>];

/** The To, Cc and Bcc rows of the compose screen. */
export class RecipientRows {
  readonly autoComplete: AutoCompleteController<RecipientField>;
  private suggested: readonly UserContact[] | undefined;

  constructor(private readonly compose: DOZCompose) {
    const { recipients } = compose;
    this.autoComplete = new AutoCompleteController<RecipientField>({
      findCall: (added, field) => recipients.add(field, added),
      onRemoveContact: (field, address) => recipients.requestRemoval(field, address),
      onMoveContact: (from, to, address) => recipients.move(address, from, to),
      lockReplyForward: () => recipients.locks.areBubblesLocked,
    });
  }

  /** Prepares the suggestions anew only when the member list has been replaced. */
  updateSuggestions(): void {
    const { memberList } = this.compose.recipients;
    if (memberList !== this.suggested) this.autoComplete.setMembers(memberList);
    this.suggested = memberList;
  }

  template() {
    return html`${this.row('to', this.toggles())} ${this.summary()} ${this.row('cc')} ${this.row('bcc')}`;
  }

  private row(field: RecipientField, extra: unknown = nothing) {
    const { draft, recipients } = this.compose;
    const id = inputIds[field];
    const disabled = recipients.locks.disabledFields.includes(field);
    return html`
      <div class="compose-${field}-container field-row inputHolder" @click=${(event: Event) => this.onRowClicked(event, field)}>
        <button class="inputTitle" aria-haspopup="dialog" @click=${() => this.onTitleClicked(field)}>${titleOf(field)}:</button>
        <label class="visually-hidden" for=${id}>${titleOf(field)}</label>
        ${extra} ${this.autoComplete.bubbleField({ field, id, recipients: draft[field], disabled })}
      </div>`;
  }

  private toggles() {
    const { locks, openFields } = this.compose.recipients;
    if (locks.areTogglesHidden) return nothing;
    const toggle = (field: RecipientField) => html`
      <button class="toggle-btn btn btn-text" attr=${field} aria-expanded=${openFields.has(field)} @click=${() => this.onToggleBtn(field)}>
        ${titleOf(field)}
      </button>`;
    return html`<div class="toggle-td">${copyFields.map(toggle)}</div>`;
  }

  /** Names the people in the rows that are closed, so that no recipient is ever out of sight. */
  private summary() {
    const { draft, recipients } = this.compose;
    const hidden = copyFields.flatMap((field) => (recipients.openFields.has(field) ? [] : draft[field]));
    if (hidden.length === 0) return nothing;
    return html`
      <button class="compose-cc-bcc-preview-container field-row" @click=${() => this.onSummaryClicked()}>
        <span class="inputTitle">${Locale.Compose.CC_BCC}:</span>
        <span id="composeCcBccPreview">${hidden.map(({ text }) => text).join(', ')}</span>
      </button>`;
  }

  private onToggleBtn(field: RecipientField): void {
    const { recipients, screen } = this.compose;
    const wasOpen = recipients.openFields.delete(field);
    if (!wasOpen) recipients.openFields.add(field);
    screen.update();
    screen.focus(wasOpen ? 'to' : field);
  }

  private onSummaryClicked(): void {
    if (isGuest(ServiceUser.Data.settings)) return;
    const { recipients, screen } = this.compose;
    for (const field of copyFields) recipients.openFields.add(field);
    screen.update();
    screen.focus('cc');
  }

  private onTitleClicked(field: RecipientField): void {
    const { recipients } = this.compose;
    if (recipients.locks.areTitlesLocked) recipients.explainLock();
    else void recipients.openPicker(field);
  }

  private onRowClicked({ target }: Event, field: RecipientField): void {
    if (!(target instanceof Element) || !target.closest('.bubbleholder')) return;
    const { recipients } = this.compose;
    const { disabledFields, isPickerLocked } = recipients.locks;
    if (!disabledFields.includes(field)) {
      if (!target.closest('.acBubbleText')) this.autoComplete.focus(field);
    } else if (isPickerLocked) recipients.explainLock();
    else if (field === 'to') void recipients.openPicker(field);
  }
}
