/*
 * Stacks short messages in a status element that it appends to the body. A bus request reaches
 * `onRequest`, which drops it unless somebody is signed in and fills its gaps from the
 * preferences; `add` then shows it and starts its timer. The timer and the close button both end
 * in `remove`, and each change of the list goes through `set`, which renders it.
 */
import { html } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';
import type { ToastOptions } from './events';

interface Toast {
  title: string;
  message: string;
  icon: string;
}

const maxToasts = 3;

/** The stack of toasts at the edge of the page, oldest first. */
export class Toasts extends Presenter {
  private toasts: Toast[] = [];

  constructor() {
    const root = document.createElement('div');
    super(root, { className: 'toasts' });
    root.role = 'status';
    document.body.append(root);
    vent.on('custom:alert:event', this.onRequest, this);
    this.stops.push(() => root.remove());
    this.mount();
  }

  private onRequest({ title, message = '', icon, delay = 5000 }: ToastOptions): void {
    const { loggedIn, penName = '', penImage = '' } = App.getPref();
    // An empty `title` is kept, but an empty `icon` falls back to `penImage`.
    if (loggedIn) this.add({ title: title ?? penName, message, icon: icon || penImage }, delay);
  }

  /** Shows a toast for `delay` milliseconds. If the stack is full, the new toast replaces all the others. */
  private add(toast: Toast, delay: number): void {
    this.set(this.toasts.length < maxToasts ? [...this.toasts, toast] : [toast]);
    // The timer keeps running if the toast goes earlier; `remove` then finds nothing to take out
    // and renders the same list again.
    setTimeout(() => this.remove(toast), delay);
  }

  protected template() {
    return html`${repeat(
      this.toasts,
      (toast) => toast,
      (toast) => html`
        <div class="toast">
          ${toast.icon ? html`<img src=${toast.icon} alt="">` : html`<i></i>`}
          <strong>${toast.title}</strong>
          <button class="actionbtn only-icon icon-close" @click=${() => this.remove(toast)}><span>${Locale.Popup.CLOSE}</span></button>
          <p class="plain-text">${toast.message}</p>
        </div>`,
    )}`;
  }

  private remove(toast: Toast): void {
    // Compares objects, not texts, so of two toasts with the same message only the expired one
    // goes.
    this.set(this.toasts.filter((one) => one !== toast));
  }

  private set(toasts: Toast[]): void {
    this.toasts = toasts;
    this.update();
  }
}
