import { html } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';

export interface Toast {
  title: string;
  message: string;
  icon: string;
}

const most = 3;

/** The small notices at the edge of the page, oldest first. */
export class Toasts extends Presenter {
  private toasts: Toast[] = [];

  constructor() {
    const root = document.createElement('div');
    super(root, { className: 'toasts' });
    root.role = 'status';
    document.body.append(root);
    this.stops.push(() => root.remove());
    this.mount();
  }

  /** Shows a notice for a while. Where there is no more room, it stands alone. */
  add(toast: Toast, delay: number): void {
    this.set(this.toasts.length < most ? [...this.toasts, toast] : [toast]);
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
    this.set(this.toasts.filter((one) => one !== toast));
  }

  private set(toasts: Toast[]): void {
    this.toasts = toasts;
    this.update();
  }
}
