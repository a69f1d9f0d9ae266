/*
 * Base for windows that share the page's one docking container. A subclass supplies the body and,
 * if needed, buttons; `show` reveals the container and renders into it, and `close` destroys the
 * window before reporting to `onClose`. Cleanup sits in `onDestroy`, so that it doesn't depend on
 * `close`.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import type { ModalWindowOptions, WindowButton } from '#view/windows/ModalWindow';
import './DockingWindow.css';

export interface DockingOptions
  extends PresenterOptions,
    Pick<ModalWindowOptions, 'title' | 'sub_title' | 'hideCloseIcon' | 'verticalButtons'> {
  /** Docks the window to the side and narrows the page, instead of floating over it. */
  docking?: boolean;
  /** Called after the window has closed. */
  onClose?(): void;
}

/** A non-modal window beside the page. `show` opens it and `close` destroys it. */
export abstract class DockingWindow extends Presenter<DockingOptions> {
  /**
   * Good for one opening: once aborted, its signal makes `addEventListener` ignore new listeners,
   * so showing again takes a new instance.
   */
  private readonly listeners = new AbortController();

  constructor(options?: DockingOptions) {
    // The container must already be in the page when the window is constructed.
    super(document.getElementById('dockingWindowContainer')!, options);
  }

  /** Without the option `title`, the body has a heading with the id `docking-window-title`. */
  protected abstract body(): TemplateResult;

  protected buttons(): WindowButton[] {
    return [];
  }

  override show(): void {
    const { signal } = this.listeners;
    document.addEventListener('keydown', ({ key }) => key === 'Escape' && this.close(), { signal });
    // The comparison makes a real boolean. With `undefined`, `toggle` would flip the class instead
    // of removing it.
    document.body.classList.toggle('docking-window', this.options.docking === true);
    this.root.hidden = false;
    this.mount();
  }

  close(): void {
    // Destroying first means that the callback finds the container hidden and the page at full
    // width again.
    this.destroy();
    this.options.onClose?.();
  }

  protected override onDestroy(): void {
    this.listeners.abort();
    document.body.classList.remove('docking-window');
    this.root.hidden = true;
  }

  protected template(): TemplateResult {
    const { title, sub_title, hideCloseIcon, verticalButtons } = this.options;
    const buttons = this.buttons();
    const closeButton = html`
      <button class="close-button actionbtn only-icon icon-close" @click=${this.close}>
        <span>${Locale.Popup.CLOSE}</span>
      </button>`;
    // Rendered only with a title, so a `sub_title` on its own is not shown.
    const header = html`
      <header class="content-header">
        <h2 id="docking-window-title">${title}</h2>
        ${sub_title ? html`<p class="sub_title">${sub_title}</p>` : nothing}
      </header>`;
    return html`
      <aside id="dockingWindow" class="docking-window" aria-labelledby="docking-window-title">
        ${hideCloseIcon ? nothing : closeButton}
        ${title ? header : nothing}
        <div class="content-body">${this.body()}</div>
        ${
          buttons.length > 0
            ? html`<footer class="content-footer ${verticalButtons ? 'vertical-buttons' : ''}">${buttons.map(button)}</footer>`
            : nothing
        }
      </aside>`;
  }
}

/**
 * Defined below the class, which works because templates run only after the module has been
 * evaluated.
 */
const button = ({ label, primary, disabled, onClick }: WindowButton) =>
  html`<button class="btn ${primary ? 'btn-primary' : 'btn-text'}" ?disabled=${disabled} @click=${onClick}>${label}</button>`;
