/*
 * Asks for a name in a modal form and requests the label or folder from the service whose module
 * is on screen. Enter and the primary button both lead to `create`, which leaves the checks to
 * `createLabel`. That function calls back into `send`, which publishes the request and reports a
 * refusal through the callback it was given.
 */
import { html } from 'lit-html';
import { App } from '../app/App';
import '../app/Globals';
import { ModuleNames } from '../app/route';
import { vent } from '../base/bus';
import { Locale } from '../locale/Locale';
import { ModalWindow, type ModalWindowOptions, type WindowButton } from '../view/ModalWindow';
import { createLabel } from './createLabel';

interface CreateLabelOptions extends ModalWindowOptions {
  /** The names that are taken. */
  taken: readonly string[];
}

/**
 * The callback that `createLabel` hands to its third argument. Its answer is optional.
 */
type Refused = Parameters<Parameters<typeof createLabel>[2]>[0];

/** Asks for the name of a new label, or of a new folder where the mails of another account are on screen. */
export class CreateLabelWindow extends ModalWindow<CreateLabelOptions> {
  constructor(options: CreateLabelOptions) {
    const title = Locale.LabelList.CREATE_LABEL;
    // The order matters: a caller's options replace the title and the hidden close icon, but never
    // the class name.
    super({ title, hideCloseIcon: true, ...options, className: 'CreateLabelWindow' });
  }

  protected body() {
    const { LABEL_PLACEHOLDER } = Locale.LabelList;
    const onSubmit = (event: SubmitEvent) => {
      // Otherwise the browser would submit the form itself and load the page anew.
      event.preventDefault();
      this.create();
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
      { label: CREATE_LABEL, primary: true, onClick: () => this.create() },
    ];
  }

  private create(): void {
    const name = this.root.querySelector('input')!.value;
    // A blank or taken name yields false after an alert, and the window stays open with the text.
    // True means only that the request went out, so a refusal can arrive when the window is
    // already closed.
    if (createLabel(name, this.options.taken, (refused) => send(name, refused))) this.close();
  }
}

function send(name: string, refused: Refused): void {
  // Called without an answer, `refused` tells the user that the name is taken, whatever the error
  // was.
  const onFolder = ({ error }: { error?: object }) => error && refused();
  // Read at each sending, so a repeated request goes to the module that is open by then.
  switch (App.Globals.route?.module) {
    case ModuleNames.Outlook:
      vent.pub('outlook:create:folder', name, onFolder);
      break;
    case ModuleNames.Google:
      vent.pub('google:create:label', name, onFolder);
      break;
    default:
      vent.pub('api:create:label', { name }, (answer) => answer.responseStatus && refused(answer));
  }
}
