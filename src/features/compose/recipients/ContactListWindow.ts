import { html } from 'lit-html';
import { styleMap } from 'lit-html/directives/style-map.js';
import { isProfessional } from '#app/permissions/userLevel';
import { inParts } from '#base/inParts';
import { Locale } from '#locale/Locale';
import { ServiceUser } from '#service/user/ServiceUser';
import { ModalWindow, type ModalWindowOptions } from '#view/windows/ModalWindow';
import type { ContactPickerEntry } from './pickerEntries';
import './ContactListWindow.css';

/** The contact picker. OK closes it with the ticked entries, in the order of the list. */
export class ContactListWindow extends ModalWindow<ModalWindowOptions, [ticked: ContactPickerEntry[]]> {
  private readonly ticked: Set<ContactPickerEntry>;

  constructor(private readonly contactList: readonly ContactPickerEntry[]) {
    const { CHOOSE_FROM_USERS, CHOOSE_FROM_USERS_MORE_INFO_GUEST } = Locale.Compose;
    super({
      className: 'ContactListWindow',
      title: CHOOSE_FROM_USERS,
      sub_title: isProfessional(ServiceUser.Data.settings) ? '' : CHOOSE_FROM_USERS_MORE_INFO_GUEST,
    });
    this.ticked = new Set(contactList.filter((entry) => entry.class === 'checked'));
    this.root.addEventListener('keydown', (event) => this.onKeyDown(event));
  }

  protected body() {
    const row = (entry: ContactPickerEntry) => html`
      <div role="listitem">
        <label class="autocomplete-item">
          <input class="checkbox" type="checkbox" .checked=${this.ticked.has(entry)} @change=${() => this.toggle(entry)}>
          <span class="autocomplete-name" data=${entry.email} text=${entry.name}>${entry.name}</span>
        </label>
      </div>`;
    const block = (entries: ContactPickerEntry[]) => html`
      <li class="row-block" role="none" style=${styleMap({ '--rows': entries.length })}>${entries.map(row)}</li>`;
    return html`<ul class="error-msg-container" role="list">${inParts(this.contactList, 16).map(block)}</ul>`;
  }

  protected override buttons() {
    return [{ label: Locale.View.OK, primary: true, onClick: () => this.confirm() }];
  }

  private toggle(entry: ContactPickerEntry): void {
    if (!this.ticked.delete(entry)) this.ticked.add(entry);
  }

  private confirm(): void {
    this.close(this.contactList.filter((entry) => this.ticked.has(entry)));
  }

  /** Enter confirms from any row, since OK may be thousands of Tab stops away. */
  private onKeyDown(event: KeyboardEvent): void {
    if (event.key !== 'Enter' || !(event.target instanceof HTMLInputElement)) return;
    event.preventDefault();
    this.confirm();
  }
}
