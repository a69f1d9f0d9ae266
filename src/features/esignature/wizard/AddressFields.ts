import { html, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { vent } from '#base/bus';
import { fill } from '#base/html/markup';
import { isSameAddress } from '#base/isSameAddress';
import { Locale } from '#locale/Locale';
import { announce } from '#view/announce';
import { AutoCompleteController } from '#widgets/autocomplete/AutoCompleteController';
import type { DocumentDraft } from './DocumentDraft';
import type { AddressStep } from './Wizard';

/** The address fields of the signatories' or the viewers' step, with their suggestions. */
export class AddressFields {
  private readonly autoComplete = new AutoCompleteController<number>({
    custom: true,
    findCall: (_recipients, index) => this.findContact(index),
  });

  constructor(
    private readonly step: AddressStep,
    private readonly draft: () => DocumentDraft,
  ) {
    vent.pub('getall:usercontacts', (contacts) => {
      this.autoComplete.setMembers(contacts);
      vent.pub('get:device:contacts', (onDevice) => this.autoComplete.setMembers([...contacts, ...onDevice]));
    });
  }

  /** Completes an address that is still being typed. Some browsers leave the focus in it when a button is pressed. */
  completePending(): void {
    this.autoComplete.completePending();
  }

  /** Whether every text is an address. The focus moves to the first that is not. */
  check(): boolean {
    const unclear = this.autoComplete.completePending();
    if (unclear !== undefined) this.autoComplete.focus(unclear);
    return unclear === undefined;
  }

  destroy(): void {
    this.autoComplete.destroy();
  }

  template(): TemplateResult {
    return html`<div class="address-fields">${this.values.map((value, index) => this.field(value, index))}</div>`;
  }

  private field(value: string, index: number): TemplateResult {
    const { PLACEHOLDER, SIGNATORY, VIEWER } = Locale.ESIGNATURE.COMPOSE;
    const isSignatory = this.step === 'to';
    const onEdit = (event: Event) => this.setValue(index, (event.target as HTMLInputElement).value);
    return html`
      <div class="address-field">
        ${isSignatory ? html`<span class="order" aria-hidden="true">${index + 1}</span>` : nothing}
        <input
          id=${this.idOf(index)}
          aria-label="${isSignatory ? SIGNATORY : VIEWER} ${index + 1}"
          placeholder=${PLACEHOLDER}
          .value=${live(value)}
          @input=${onEdit}
          @change=${onEdit}
          ${this.autoComplete.serve(index)}
        >
      </div>`;
  }

  private idOf(index: number): string {
    return `esignature-${this.step}-${index + 1}`;
  }

  private get values(): readonly string[] {
    return this.draft().wizard.fields[this.step];
  }

  private setValue(index: number, value: string): void {
    const draft = this.draft();
    draft.change({ fields: { ...draft.wizard.fields, [this.step]: this.values.with(index, value) } });
  }

  /** The completed address already stands in the field. */
  private findContact(index: number): void {
    const address = this.values[index]!;
    const isListed = this.values.some((value, other) => other !== index && isSameAddress(value, address));
    const { ADDED, ALREADY_LISTED } = Locale.AutoComplete;
    announce(fill(isListed ? ALREADY_LISTED : ADDED, { '{names}': address }));
    if (isListed) {
      this.setValue(index, '');
      this.autoComplete.focus(index);
    }
    // an address is also completed by leaving its field, and the user has then chosen where the focus goes
    else if (document.activeElement?.id === this.idOf(index)) this.autoComplete.focus(index + 1);
  }
}
