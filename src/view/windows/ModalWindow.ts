import { html, type TemplateResult } from 'lit-html';
import type { PresenterOptions } from '../Presenter';
import { Dialog } from './Dialog';

export interface ModalWindowOptions extends PresenterOptions {
  title?: string;
  sub_title?: string;
  /** The title is visible only to screen readers. */
  noheader?: boolean;
  /** Neither title nor close icon. */
  noheaderbar?: boolean;
  hideCloseIcon?: boolean;
  /** Stacks the buttons. */
  verticalButtons?: boolean;
}

export interface WindowButton {
  label: string;
  /** Marks the main action. */
  primary?: boolean;
  disabled?: boolean;
  onClick(): void;
}

/**
 * Base class for a feature's dialogs. A subclass supplies the body and buttons. Its owner calls `show` once and
 * receives the result through `on('close', ...)`:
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

  /** Destroys the dialog and passes the result to the close handlers. */
  override close(...result: Result | []): void {
    if (!this.root.isConnected) return;
    this.destroy();
    for (const handler of this.handlers) handler(...result);
  }

  protected onCloseClicked(): void {
    this.close();
  }

  /** Called when the browser closes the dialog natively. */
  protected override onClose(): void {
    this.close();
  }

  protected template(): TemplateResult {
    const { title, sub_title, noheader, noheaderbar, hideCloseIcon, verticalButtons } = this.options;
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
        verticalButtons,
        buttons: this.buttons().map(({ primary, ...button }) => ({
          ...button,
          className: primary ? 'btn-primary' : 'btn-text',
        })),
      })}
      <div id="poweredByContainer"></div>`;
  }
}
