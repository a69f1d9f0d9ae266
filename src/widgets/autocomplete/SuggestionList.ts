import { html, render } from 'lit-html';
import { Locale } from '#locale/Locale';
import type { Suggestion } from './suggestions';

let count = 0;

/** What drops down from a combobox: its suggestions, or what is wrong with its text. */
export class SuggestionList {
  private readonly id = `suggestions-${++count}`;
  private readonly container = document.createElement('div');
  private input: HTMLInputElement | undefined;
  private rows: readonly Suggestion[] = [];
  private selectedIndex = -1;
  private chosenAddress: string | undefined;

  constructor(private readonly onPick: (suggestion: Suggestion, input: HTMLInputElement) => void) {
    this.container.className = 'autocomplete-container';
    // Keeps the focus in the input while a row is pressed.
    this.container.addEventListener('mousedown', (event) => event.preventDefault());
  }

  get selected(): Suggestion | undefined {
    return this.rows[this.selectedIndex];
  }

  /** The row that the user has moved to, not one that is selected by itself. */
  get chosen(): Suggestion | undefined {
    return this.rows.find(({ address }) => address === this.chosenAddress);
  }

  get isOpen(): boolean {
    return this.rows.length > 0;
  }

  /**
   * Shows the rows below the input's field row. A row that the user has moved to stays selected if it is among them.
   * Otherwise the first one is, with `selectsFirst`.
   */
  show(input: HTMLInputElement, rows: readonly Suggestion[], selectsFirst: boolean): void {
    if (input !== this.input || !this.isOpen || rows.length === 0) this.close();
    if (rows.length === 0) return;
    this.rows = rows;
    const kept = rows.indexOf(this.chosen!);
    this.selectedIndex = kept < 0 && selectsFirst ? 0 : kept;
    if (!this.input) {
      this.attachTo(input);
      input.setAttribute('aria-expanded', 'true');
      input.setAttribute('aria-controls', this.id);
    }
    this.render();
  }

  /** Shows a problem with the input's text instead of rows. */
  explain(input: HTMLInputElement, problem: string): void {
    this.close();
    this.attachTo(input);
    input.setAttribute('aria-describedby', this.id);
    render(html`<p id=${this.id} class="error icon-caution">${problem}</p>`, this.container);
  }

  /** Selects the next or previous row, wrapping around at both ends. */
  moveSelection(step: 1 | -1): void {
    const { length } = this.rows;
    if (this.selected) this.selectedIndex = (this.selectedIndex + step + length) % length;
    else this.selectedIndex = step === 1 ? 0 : length - 1;
    this.chosenAddress = this.selected?.address;
    this.render();
  }

  close(): void {
    this.container.remove();
    this.input?.setAttribute('aria-expanded', 'false');
    for (const name of ['aria-controls', 'aria-activedescendant', 'aria-describedby'])
      this.input?.removeAttribute(name);
    this.input = undefined;
    this.rows = [];
    this.selectedIndex = -1;
    this.chosenAddress = undefined;
  }

  private attachTo(input: HTMLInputElement): void {
    this.input = input;
    (input.closest('.field-row') ?? input.parentElement)?.append(this.container);
  }

  private render(): void {
    const row = (suggestion: Suggestion, index: number) => html`
      <li
        id="${this.id}-${index}"
        class="autocomplete-item matched ${index === this.selectedIndex ? 'selected' : ''}"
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
    if (this.input) this.onPick(suggestion, this.input);
  }
}
