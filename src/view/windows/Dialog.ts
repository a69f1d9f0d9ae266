import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { Presenter, type PresenterOptions } from '../Presenter';

export interface DialogButton {
  label: string;
  /** "btn-primary" for the one thing to do next, else "btn-normal" or "btn-text". */
  className: string;
  onClick(): void;
}

export interface DialogFrame {
  title?: string | undefined;
  /** A line under the title. */
  subtitle?: string | undefined;
  /** Class of an icon before the title. */
  icon?: string | undefined;
  body: unknown;
  buttons: DialogButton[];
  /** Without it the window has no close icon. */
  onCloseClicked?: (() => void) | undefined;
}

let count = 0;

/**
 * A window over the page. The browser keeps the focus in it and gives it back in the end; Escape closes the topmost
 * window only. Once closed, a window is gone.
 */
export abstract class Dialog<Options extends PresenterOptions = PresenterOptions> extends Presenter<Options> {
  declare readonly root: HTMLDialogElement;
  private readonly id = `window-${++count}`;

  constructor(options?: Options) {
    super(document.createElement('dialog'), options);
    this.root.className = 'modal-window';
    this.root.addEventListener('close', () => this.onClose());
    // a click beside the controls leaves the keyboard in the window
    this.root.tabIndex = -1;
    this.root.addEventListener('keydown', (event) => {
      if (event.key !== 'Escape' || event.defaultPrevented) return;
      // the browser closes windows together that opened without a click between them, and the page would hear the key
      event.preventDefault();
      event.stopPropagation();
      this.close();
    });
    this.stops.push(() => {
      this.root.close();
      this.root.remove();
    });
  }

  /** Runs when the window has closed, whoever closed it. */
  protected onClose(): void {
    this.destroy();
  }

  override show(): void {
    document.body.append(this.root);
    this.mount();
    const name = this.root.querySelector('h2, .window-body');
    if (name) this.root.setAttribute('aria-labelledby', name.id);
    this.root.showModal();
    // the browser would choose the close icon
    this.root.querySelector<HTMLElement>('.window-body :is(input, textarea, select), .btn-primary')?.focus();
  }

  close(): void {
    this.root.close();
  }

  /** The parts that most windows have. */
  protected frame({ title, subtitle, icon = '', body, buttons, onCloseClicked }: DialogFrame): TemplateResult {
    const header = html`
      <header>
        <div>
          ${title ? html`<h2 id="${this.id}-title" class=${icon}>${title}</h2>` : nothing}
          ${subtitle ? html`<p>${subtitle}</p>` : nothing}
        </div>
        ${
          onCloseClicked
            ? html`<button class="actionbtn only-icon icon-close" @click=${onCloseClicked}><span>${Locale.Popup.CLOSE}</span></button>`
            : nothing
        }
      </header>`;
    const button = ({ label, className, onClick }: DialogButton) =>
      html`<button class="btn ${className}" @click=${onClick}>${label}</button>`;
    return html`
      ${title || subtitle || onCloseClicked ? header : nothing}
      <div id="${this.id}-body" class="window-body">${body}</div>
      ${buttons.length > 0 ? html`<footer>${buttons.map(button)}</footer>` : nothing}`;
  }
}
