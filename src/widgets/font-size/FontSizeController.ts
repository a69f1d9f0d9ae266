import { html } from 'lit-html';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';
import './FontSizeController.css';
import { savedFontSize, setSavedFont } from './fontSize';

const sizes = [14, 16, 18, 20];

/** Four buttons that set the text size of the whole application. Mounts on construction. */
export class FontSizeController extends Presenter {
  constructor(root: HTMLElement) {
    super(root, { className: 'font-size-panel' });
    setSavedFont();
    this.mount();
  }

  private choose(fontSize: string): void {
    App.setPref({ fontSize });
    setSavedFont();
    this.update();
  }

  protected template() {
    return html`<div class="font-btn-set">${sizes.map((size) => this.button(size))}</div>`;
  }

  private button(size: number) {
    const value = `${size}px`;
    const isChosen = value === savedFontSize();
    return html`
      <button class="font-btn-label f${size} ${isChosen ? 'checked' : ''}" value=${value} aria-pressed=${isChosen}
        aria-label="${Locale.View.A} ${size} px" @click=${() => this.choose(value)}>${Locale.View.A}</button>`;
  }
}
