import { html } from 'lit-html';
import { Locale } from '#locale/Locale';
import { ModalWindow, type ModalWindowOptions, type WindowButton } from '#view/windows/ModalWindow';
import { createFolder, isNameFree } from '#widgets/labels/createLabel';

interface CreateLabelOptions extends ModalWindowOptions {
  /** Names already in use. */
  taken: readonly string[];
}

/** Asks for the name of a new label, or of a new folder in a connected mailbox. */
export class CreateLabelWindow extends ModalWindow<CreateLabelOptions> {
  private isCreating = false;

  constructor(options: CreateLabelOptions) {
    const title = Locale.LabelList.CREATE_LABEL;
    super({ title, hideCloseIcon: true, ...options, className: 'CreateLabelWindow' });
  }

  protected body() {
    const { LABEL_PLACEHOLDER } = Locale.LabelList;
    const onSubmit = (event: SubmitEvent) => {
      event.preventDefault();
      void this.create();
    };
    return html`
      <form @submit=${onSubmit}>
        <input autocomplete="off" placeholder=${LABEL_PLACEHOLDER} aria-label=${LABEL_PLACEHOLDER}>
      </form>`;
  }

  protected override buttons(): WindowButton[] {
    const { CANCEL_TEXT, CREATE_LABEL } = Locale.LabelList;
    return [
      { label: CANCEL_TEXT, onClick: () => this.close() },
      { label: CREATE_LABEL, primary: true, onClick: () => void this.create() },
    ];
  }

  /** After a refusal the window stays open, so that the name can be changed. */
  private async create(): Promise<void> {
    const name = this.root.querySelector('input')!.value;
    if (this.isCreating || !isNameFree(name, this.options.taken)) return;
    this.isCreating = true;
    const created = await createFolder(name);
    this.isCreating = false;
    if (created) this.close();
  }
}
