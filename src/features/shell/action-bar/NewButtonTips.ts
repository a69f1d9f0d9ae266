import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { userSettingsHelper } from '#service/user/userSettingsHelper';
import { markup } from '#view/markup';
import type { NewEntry } from './newMenu';
import { newTip } from './newTip';

declare module '#app/settings' {
  interface Settings {
    /** URL of a help page. Tutorial video paths are resolved against it. */
    HELP_URL?: string;
  }
}

/** Milliseconds before a tooltip hides, so that the pointer can move from the entry onto it. */
const hideDelay = 500;
/** Duration of the fade-out, in milliseconds. */
const fading = 750;

/** Shows a tooltip for the hovered or focused entry of the New menu. */
export class NewButtonTips {
  private shown: NewEntry | undefined;
  private isFading = false;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly redraw: () => void) {
    vent.on('session:end', () => void userSettingsHelper.saveSetting('has-seen-new-button-tips'), this);
  }

  destroy(): void {
    vent.destroy(this);
    clearTimeout(this.timer);
  }

  show(entry: NewEntry): void {
    this.set(entry);
  }

  /** Hides the tooltip after a delay. `show` cancels this. */
  hideSoon(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.set(undefined), hideDelay);
  }

  /** Fades the tooltip out after an entry was clicked and the menu has closed. */
  fade(): void {
    if (!this.shown) return;
    this.set(this.shown, true);
    this.timer = setTimeout(() => this.set(undefined), fading);
  }

  private set(entry?: NewEntry, isFading = false): void {
    clearTimeout(this.timer);
    if (entry === this.shown && isFading === this.isFading) return;
    this.shown = entry;
    this.isFading = isFading;
    this.redraw();
  }

  /** The entry's tooltip, if it is the visible one. Render it inside the entry's `<li>`. */
  draw(entry: NewEntry): TemplateResult | typeof nothing {
    if (entry !== this.shown) return nothing;
    const { heading, text, video } = newTip(
      entry,
      App.userPermissionsManager.isGuestUser,
      App.portalPermissionsManager,
    );
    const site = App.ProductType === 0 && setting('HELP_URL');
    const link = () => html`
      <a id="watch-video" class="btn btn-primary" href=${new URL(video!, site as string).href} target="_blank" rel="noopener">
        ${Locale.WhatsNew.NewButtonTips.common.buttonText2}
      </a>`;
    return html`
      <div
        class="tooltip new-drop-down-tips ${this.isFading ? 'fading' : ''}"
        role="tooltip"
        @pointerleave=${() => this.set(undefined)}
      >
        <h4 aria-level="2">${markup(heading)}</h4>
        <p>${markup(text)}</p>
        ${site && video ? link() : nothing}
      </div>`;
  }
}

/** Flips a tooltip upwards if it would overflow the bottom of the viewport. */
export function placeTip(tip: Element | null): void {
  tip?.classList.remove('lower-arrow');
  if (tip && tip.getBoundingClientRect().bottom > window.innerHeight) tip.classList.add('lower-arrow');
}
