import { html, nothing } from 'lit-html';
import { classMap } from 'lit-html/directives/class-map.js';
import { Locale } from '#locale/Locale';
import { ModalWindow, type ModalWindowOptions } from '#view/windows/ModalWindow';
import './ModalMenu.css';

export interface MenuEntry {
  text: string;
  /** Passed to the callback. */
  action: string;
  /** CSS classes to apply. With "disabled", clicks are ignored. */
  classes?: Record<string, boolean>;
  /** Names of icons, without "icon-". */
  icons?: string[];
}

export interface ModalMenuOptions extends Pick<ModalWindowOptions, 'title' | 'sub_title' | 'hideCloseIcon'> {
  buttonList: MenuEntry[];
  /** Called right after the menu closes, with "close" for the close button. Not called on Escape. */
  callback?(action: string, event?: Event): void;
  /** Adds the class `ModalMenu-<type>` to the dialog. */
  type?: string;
  /** Also calls back for disabled entries, so that the caller can explain why they are disabled. */
  allowDisabledClick?: boolean;
}

/** Milliseconds after opening in which a press may be the second of a double click, or meant for what the menu covers. */
const settlingTime = 500;

/** A dialog with a short list of action buttons. */
export class ModalMenu extends ModalWindow<ModalMenuOptions & ModalWindowOptions> {
  constructor(options: ModalMenuOptions) {
    super({ ...options, className: `ModalMenu ${options.type ? `ModalMenu-${options.type}` : ''}` });
    const texts = options.buttonList.map(({ text }) => text);
    this.root.ariaLabel = options.title || options.sub_title || texts.join(', ');
    if (options.hideCloseIcon) this.closeFromBeside();
  }

  /** A phone has no Escape key: there, a tap beside the menu does the same. */
  private closeFromBeside(): void {
    const openedAt = performance.now();
    const isBeside = ({ clientX, clientY }: MouseEvent) => {
      const { left, right, top, bottom } = this.root.getBoundingClientRect();
      return clientX < left || clientX > right || clientY < top || clientY > bottom;
    };
    let beganBeside = false;
    this.root.addEventListener('pointerdown', (event) => {
      beganBeside = isBeside(event) && performance.now() - openedAt > settlingTime;
    });
    this.root.addEventListener('click', (event) => beganBeside && isBeside(event) && this.close());
  }

  protected override template() {
    const { sub_title, hideCloseIcon } = this.options;
    const close = html`<footer><button class="btn btn-text" @click=${this.onCloseClicked}>${Locale.Popup.CLOSE}</button></footer>`;
    return html`${sub_title ? html`<p>${sub_title}</p>` : nothing}${this.body()}${hideCloseIcon ? nothing : close}`;
  }

  protected body() {
    return this.options.buttonList.map((entry) => {
      const { text, action, classes = {}, icons = [] } = entry;
      return html`
        <button
          class=${classMap({ ...classes, btn: true })}
          data-action=${action}
          aria-disabled=${this.isClickable(entry) ? nothing : 'true'}
          @click=${(event: Event) => this.onBtnClicked(entry, event)}
        >
          ${icons.map((icon, i) => html`${i > 0 ? '+' : nothing}<span class="icon-${icon}"></span>`)}${text}
        </button>`;
    });
  }

  protected override onCloseClicked(): void {
    this.close();
    this.options.callback?.('close');
  }

  private isClickable({ classes }: MenuEntry): boolean {
    return this.options.allowDisabledClick || !classes?.disabled;
  }

  private onBtnClicked(entry: MenuEntry, event: Event): void {
    if (!this.isClickable(entry)) return;
    this.close();
    this.options.callback?.(entry.action, event);
  }
}
