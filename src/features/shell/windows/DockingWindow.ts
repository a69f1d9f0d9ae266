import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import './DockingWindow.css';

export interface DockingOptions extends PresenterOptions {
  /** Docks the window to the side and narrows the page, instead of floating over it. */
  docking?: boolean;
}

/** A non-modal window beside the page. `show` opens it and `close` destroys it. */
export abstract class DockingWindow extends Presenter<DockingOptions> {
  private readonly listeners = new AbortController();

  constructor(options?: DockingOptions) {
    super(document.getElementById('dockingWindowContainer')!, options);
  }

  protected abstract body(): TemplateResult;

  override show(): void {
    const { signal } = this.listeners;
    document.addEventListener('keydown', ({ key }) => key === 'Escape' && this.close(), { signal });
    document.body.classList.toggle('docking-window', this.options.docking === true);
    this.root.hidden = false;
    this.mount();
  }

  close(): void {
    this.destroy();
  }

  protected override onDestroy(): void {
    this.listeners.abort();
    document.body.classList.remove('docking-window');
    this.root.hidden = true;
  }

  protected template(): TemplateResult {
    return html`
      <aside id="dockingWindow" class="docking-window" aria-labelledby="docking-window-title">
        <button class="close-button actionbtn only-icon icon-close" @click=${this.close}>
          <span>${Locale.Popup.CLOSE}</span>
        </button>
        <div class="content-body">${this.body()}</div>
      </aside>`;
  }
}
