import { html, type TemplateResult } from 'lit-html';
import type { Html } from '#base/html/markup';
import { markup } from '#view/markup';
import type { PresenterOptions } from '#view/Presenter';
import { Dialog, type DialogFrame } from '#view/windows/Dialog';

export interface PopupOptions extends PresenterOptions, Omit<DialogFrame, 'body'> {
  message?: Html | TemplateResult | undefined;
  /** Plain text in place of `message`. */
  text?: string | undefined;
  /** Enter in a field of the message. */
  onEnter?: () => void;
}

const moment = 300;

/** A window that tells or asks something before anything else goes on. */
export class Popup extends Dialog<PopupOptions> {
  private isAnswered = false;

  constructor(options: PopupOptions) {
    super(options);
    this.root.role = 'alertdialog';
    this.root.addEventListener('keydown', (event) => {
      // while a word is being composed, Enter only ends the word
      if (event.key !== 'Enter' || event.isComposing || !(event.target instanceof HTMLInputElement)) return;
      // else the key would also press the button that gets the focus back
      event.preventDefault();
      options.onEnter?.();
    });
    this.show();
  }

  /** Takes one answer at a time, and a moment later runs what follows from it. */
  answer(callback: (() => void) | undefined, closes = true): void {
    if (this.isAnswered) return;
    this.isAnswered = true;
    setTimeout(() => {
      this.isAnswered = false;
      callback?.();
    }, moment);
    if (closes) this.close();
  }

  /** The window leaves the page only after the callback, which may read the fields of the message. */
  protected override onClose(): void {
    setTimeout(() => this.destroy(), moment);
  }

  protected template(): TemplateResult {
    const { message, text, ...frame } = this.options;
    const content = typeof message === 'string' ? html`<div>${markup(message)}</div>` : message;
    return this.frame({ ...frame, body: text ? html`<p class="plain-text">${text}</p>` : content });
  }
}
