import { computePosition, offset, shift } from '@floating-ui/dom';
import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';
import type { LabelRecord } from '#service/messages/ServiceLabel';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { labelName } from './labelName';
import type { MessageLabels } from './MessageLabels';

interface DropdownOptions extends PresenterOptions {
  labels: MessageLabels;
  /** Called when a click or the focus goes outside the dropdown. */
  onClose(): void;
}

/** The dropdown for assigning and creating labels. It is anchored to its root's previous sibling, the button. */
export class LabelsDropdown extends Presenter<DropdownOptions> {
  private readonly entries: LabelRecord[] = App.labelController.labelList.filter(
    ({ allowAssetAdd, allowAssetRemove }) => allowAssetAdd && allowAssetRemove,
  );

  constructor(root: HTMLElement, options: DropdownOptions) {
    super(root, { ...options, className: 'LabelsDropdown dropdown' });
    this.closeOutside();
    this.mount();
  }

  protected override onMount(): void {
    void this.place();
  }

  /** Positioned only once: the button moves as labels are added, and the entries must not shift under the pointer. */
  private async place(): Promise<void> {
    const { root } = this;
    const middleware = [offset(4), shift({ padding: 8 })];
    const { x, y } = await computePosition(root.previousElementSibling!, root, {
      placement: 'bottom-start',
      middleware,
    });
    Object.assign(root.style, { left: `${x}px`, top: `${y}px` });
  }

  private closeOutside(): void {
    const listeners = new AbortController();
    const window = this.root.closest('dialog');
    const onUse = ({ target }: Event) => {
      // interacting with another dialog, such as an alert, does not close the dropdown
      const isElsewhere = target instanceof Element && target.closest('dialog') === window;
      if (isElsewhere && !this.root.parentElement?.contains(target)) this.options.onClose();
    };
    for (const name of ['click', 'focusin'])
      document.addEventListener(name, onUse, { capture: true, signal: listeners.signal });
    this.stops.push(() => listeners.abort());
  }

  protected template() {
    const { LABEL_PLACEHOLDER, ADD_NEW_LABEL } = Locale.Popup;
    return html`
      <ul class="folders">${this.entries.map((label) => this.entry(label))}</ul>
      <form class="toolbar" @submit=${(event: SubmitEvent) => this.onSubmit(event)}>
        <input name="name" autocomplete="off" placeholder=${LABEL_PLACEHOLDER} aria-label=${LABEL_PLACEHOLDER}>
        <button class="btn btn-normal">${ADD_NEW_LABEL}</button>
      </form>`;
  }

  private entry(label: LabelRecord): TemplateResult {
    const { labels } = this.options;
    const isAttached = labels.has(label);
    const isPending = labels.isPending(label);
    return html`
      <li>
        <button
          class="${isAttached ? 'icon-check' : 'icon-folder'} ${isPending ? 'disabled' : ''}"
          aria-pressed="${isAttached}"
          aria-disabled="${isPending}"
          @click=${() => (isAttached ? labels.remove(label) : labels.add(label))}
        >${labelName(label)}</button>
      </li>`;
  }

  private onSubmit(event: SubmitEvent): void {
    event.preventDefault();
    const field = this.root.querySelector('input')!;
    void this.options.labels.create(field.value, this.entries.map(labelName), (label) => {
      this.entries.push(label);
      field.value = '';
      this.update();
    });
  }
}
