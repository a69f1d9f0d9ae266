import { html, render } from 'lit-html';
import { Locale } from '#locale/Locale';
import type { Suggestion } from './suggestions';

let count = 0;

/** The list that drops down from a combobox. It is in the page only while it has rows. */
export class SuggestionList {
  private readonly id = `suggestions-${++count}`;
  private readonly container = document.createElement('div');
  private input: HTMLInputElement | undefined;
  private rows: readonly Suggestion[] = [];
  private selectedIndex = -1;

  constructor(private readonly onPick: (suggestion: Suggestion) => void) {
    this.container.className = 'autocomplete-container';
    // Keeps the focus in the input while a row is pressed.
    this.container.addEventListener('mousedown', (event) => event.preventDefault());
  }

  get first(): Suggestion | undefined {
    return this.rows[0];
  }

  get selected(): Suggestion | undefined {
    return this.rows[this.selectedIndex];
  }

  get isOpen(): boolean {
    return this.rows.length > 0;
  }

  /** Shows the rows below the input's field row. The selected row stays selected if it is among them. */
  show(input: HTMLInputElement, rows: readonly Suggestion[]): void {
    if (input !== this.input || rows.length === 0) this.close();
    if (rows.length === 0) return;
    this.selectedIndex = this.selected ? rows.indexOf(this.selected) : -1;
    this.rows = rows;
    if (!this.input) {
      this.input = input;
      (input.closest('.field-row') ?? input.parentElement)?.append(this.container);
      input.setAttribute('aria-expanded', 'true');
      input.setAttribute('aria-controls', this.id);
    }
    this.render();
  }

  /** Selects the next or previous row, wrapping around at both ends. */
  moveSelection(step: 1 | -1): void {
    const { length } = this.rows;
    if (this.selected) this.selectedIndex = (this.selectedIndex + step + length) % length;
    else this.selectedIndex = step === 1 ? 0 : length - 1;
    this.render();
  }

  close(): void {
    this.container.remove();
    this.input?.setAttribute('aria-expanded', 'false');
    this.input?.removeAttribute('aria-controls');
    this.input?.removeAttribute('aria-activedescendant');
    this.input = undefined;
    this.rows = [];
    this.selectedIndex = -1;
  }

  private render(): void {
    const row = (suggestion: Suggestion, index: number) => html`
      <li
        id="${this.id}-${index}"
        class="autocomplete-item matched line ${index === this.selectedIndex ? 'selected' : ''}"
        role="option"
        aria-selected=${index === this.selectedIndex}
        data=${suggestion.address}
        text=${suggestion.text}
        @click=${(event: Event) => this.pick(event, suggestion)}
      >${suggestion.label}</li>`;
    render(
      html`<ul id=${this.id} class="autocomplete-list" role="listbox" aria-label=${Locale.AutoComplete.SUGGESTIONS}>
        ${this.rows.map(row)}
      </ul>`,
      this.container,
    );
    if (this.selected) this.input?.setAttribute('aria-activedescendant', `${this.id}-${this.selectedIndex}`);
    else this.input?.removeAttribute('aria-activedescendant');
  }

  private pick(event: Event, suggestion: Suggestion): void {
    event.preventDefault();
    event.stopPropagation();
    this.onPick(suggestion);
  }
}
