import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { isForInputMethod } from '#base/composition';
import type { Html } from '#base/html/markup';
import { markup } from '#view/markup';
import type { PresenterOptions } from '#view/Presenter';
import { Dialog, type DialogFrame } from '#view/windows/Dialog';

export interface PopupOptions extends PresenterOptions, Omit<DialogFrame, 'body'> {
  message?: Html | TemplateResult | undefined;
  /** Plain text, shown instead of `message`. */
  text?: string | undefined;
  /** Called when Enter is pressed in an input of the message. */
  onEnter?: () => void;
  onEscape?: (() => void) | undefined;
  answersAtOnce?: boolean | undefined;
  /** Called when the dialog has closed for any reason, after the callback of a button. */
  onGone?(): void;
}

const callbackDelay = 300;
/** Milliseconds that the on-screen keyboard takes to open. */
const keyboardDelay = 300;

/** A modal alert or confirmation dialog, which opens with `show`. */
export class Popup extends Dialog<PopupOptions> {
  private isLocked = false;

  constructor(options: PopupOptions) {
    super(options);
    this.root.role = 'alertdialog';
    this.root.addEventListener('keydown', (event) => {
      if (event.key !== 'Enter' || isForInputMethod(event) || !(event.target instanceof HTMLInputElement)) return;
      // otherwise the key would also activate the button that regains focus
      event.preventDefault();
      options.onEnter?.();
    });
    // the base class closes the dialog on the Escape key, and the browser on the Back gesture
    this.root.addEventListener(
      'keydown',
      ({ key }) => key === 'Escape' && !this.isOpen && this.answer(options.onEscape),
    );
    this.root.addEventListener('cancel', () => this.answer(options.onEscape));
    if (App.platformInfo?.isMobile && App.platformInfo.isLinux) this.keepFieldsAboveKeyboard();
  }

  /** Android's keyboard makes the window lower, which can leave the tapped field out of view. */
  private keepFieldsAboveKeyboard(): void {
    const fullHeight = window.innerHeight;
    let timer: ReturnType<typeof setTimeout> | undefined;
    this.root.addEventListener('click', ({ target }) => {
      if (!(target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement)) return;
      clearTimeout(timer);
      timer = setTimeout(() => {
        if (window.innerHeight < fullHeight) target.scrollIntoView({ block: 'center' });
      }, keyboardDelay);
    });
    this.stops.push(() => clearTimeout(timer));
  }

  /** Ignores further clicks for a short delay, at whose end the callback usually runs. */
  answer(callback: (() => void) | undefined, closes = true): void {
    if (this.isLocked) return;
    this.isLocked = true;
    const { answersAtOnce } = this.options;
    setTimeout(() => {
      this.isLocked = false;
      if (!answersAtOnce) callback?.();
    }, callbackDelay);
    if (closes && this.isOpen) this.close();
    if (answersAtOnce) callback?.();
  }

  /** A dialog that was never shown is only destroyed. */
  override close(): void {
    if (this.isMounted) super.close();
    else this.destroy();
  }

  /** Delays removal from the DOM until after the callback, which may read the dialog's inputs. */
  protected override onClose(): void {
    setTimeout(() => {
      this.destroy();
      this.options.onGone?.();
    }, callbackDelay);
  }

  protected template(): TemplateResult {
    const { message, text, ...frame } = this.options;
    const content = typeof message === 'string' ? html`<div>${markup(message)}</div>` : message;
    return this.frame({ ...frame, body: text ? html`<p class="plain-text">${text}</p>` : content });
  }
}
