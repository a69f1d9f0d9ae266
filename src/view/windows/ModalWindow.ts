import { html, type TemplateResult } from 'lit-html';
import type { PresenterOptions } from '../Presenter';
import { Dialog } from './Dialog';

export interface ModalWindowOptions extends PresenterOptions {
  title?: string;
  /** A line under the title. */
  sub_title?: string;
  /** The title is only read out. */
  noheader?: boolean;
  /** Neither title nor close icon. */
  noheaderbar?: boolean;
  hideCloseIcon?: boolean;
}

export interface WindowButton {
  label: string;
  /** The one thing to do next. */
  primary?: boolean;
  onClick(): void;
}

/**
 * The window in which a feature shows or asks something. A subclass gives the body and the buttons; its owner calls `show`
 * once, and hears by `on('close', ...)` how it went:
 *
 *     class RecallWindow extends ModalWindow<RecallOptions, [scope: 'message' | 'thread']> { ... this.close('thread') ... }
 *
 * Escape and the close icon close it without a result.
 */
export abstract class ModalWindow<
  Options extends ModalWindowOptions = ModalWindowOptions,
  Result extends unknown[] = [],
> extends Dialog<Options> {
  private readonly handlers: Array<(...result: Result | []) => void> = [];

  protected abstract body(): unknown;

  /** From left to right. */
  protected buttons(): WindowButton[] {
    return [];
  }

  on(_event: 'close', handler: (...result: Result | []) => void): void {
    this.handlers.push(handler);
  }

  override show(): void {
    this.root.id = 'modalWindow';
    super.show();
  }

  /** Closes the window for good. */
  override close(...result: Result | []): void {
    if (!this.root.isConnected) return;
    this.destroy();
    for (const handler of this.handlers) handler(...result);
  }

  protected onCloseClicked(): void {
    this.close();
  }

  /** The browser has closed it, for Escape. */
  protected override onClose(): void {
    this.close();
  }

  protected template(): TemplateResult {
    const { title, sub_title, noheader, noheaderbar, hideCloseIcon } = this.options;
    const header = {
      title,
      subtitle: sub_title,
      icon: noheader ? 'visually-hidden' : undefined,
      onCloseClicked: hideCloseIcon ? undefined : () => this.onCloseClicked(),
    };
    return html`
      ${this.frame({
        ...(!noheaderbar && header),
        body: this.body(),
        buttons: this.buttons().map(({ label, primary, onClick }) => ({
          label,
          className: primary ? 'btn-primary' : 'btn-text',
          onClick,
        })),
      })}
      <div id="poweredByContainer"></div>`;
  }
}
