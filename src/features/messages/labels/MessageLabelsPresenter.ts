import { html, type TemplateResult } from 'lit-html';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { LabelRecord } from '#service/messages/ServiceLabel';
import { keepFocus } from '#view/keepFocus';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { LabelsDropdown } from './LabelsDropdown';
import { labelName } from './labelName';
import { MessageLabels } from './MessageLabels';
import './MessageLabelsPresenter.css';

interface LabelsOptions extends PresenterOptions {
  messageGuid: string;
  labels: readonly LabelRecord[];
}

declare module '#base/bus' {
  interface AppEvents {
    /** A label is gone from the service, and from every message. */
    'message:labels:label:deleted': [labelGuid: string];
  }
}

/** Shows the labels of an open message in a list of their own, where the user takes them away and adds others. */
export class MessageLabelsPresenter extends Presenter<LabelsOptions> {
  private readonly labels: MessageLabels;
  /** The labels as the message came with them. */
  private told: readonly LabelRecord[];
  private dropdown: LabelsDropdown | undefined;

  constructor(root: HTMLElement, options: LabelsOptions) {
    super(root, options);
    this.told = options.labels;
    this.labels = new MessageLabels(options.messageGuid, options.labels, () => this.onChange());
    vent.on('message:labels:label:deleted', (guid) => this.labels.drop(guid), this);
    this.mount();
  }

  /** Shows what the message came with when it was read again. The same list once more tells nothing new. */
  showLabels(labels: readonly LabelRecord[]): void {
    if (labels === this.told) return;
    this.told = labels;
    this.labels.list = labels;
    this.update();
  }

  protected override onDestroy(): void {
    this.dropdown?.destroy();
  }

  private onChange(): void {
    const draw = () => {
      this.update();
      this.dropdown?.update();
    };
    // the button that was pressed may go with its label
    keepFocus(this.root, draw, () => this.addButton?.focus());
  }

  private get addButton(): HTMLElement | null {
    return this.root.querySelector('.new-label > button');
  }

  private toggleDropdown(): void {
    if (this.dropdown) this.dropdown.destroy();
    this.dropdown = this.dropdown
      ? undefined
      : new LabelsDropdown(this.root.querySelector('#message-labels-dropdown')!, {
          labels: this.labels,
          onClose: () => this.toggleDropdown(),
        });
    this.update();
  }

  protected template() {
    return html`
      ${this.labels.list.map((label) => this.chip(label))}
      <li class="new-label" @keydown=${(event: KeyboardEvent) => this.onKey(event)}>
        <button class="btn-link icon-plus" aria-expanded="${Boolean(this.dropdown)}" @click=${() => this.toggleDropdown()}>
          ${Locale.Popup.ADD_NEW_LABEL}
        </button>
        <div id="message-labels-dropdown"></div>
      </li>`;
  }

  private chip(label: LabelRecord): TemplateResult {
    const name = labelName(label);
    return html`
      <li>
        ${name}
        <button
          class="remove icon-close"
          aria-label="${Locale.AliasManagemnt.REMOVE} ${name}"
          @click=${() => this.labels.remove(label)}
        ></button>
      </li>`;
  }

  private onKey(event: KeyboardEvent): void {
    if (event.key !== 'Escape' || !this.dropdown) return;
    // the window around the message stays open
    event.preventDefault();
    event.stopPropagation();
    this.toggleDropdown();
    this.addButton?.focus();
  }
}
