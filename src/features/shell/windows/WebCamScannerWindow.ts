import { html } from 'lit-html';
import { ifDefined } from 'lit-html/directives/if-defined.js';
import { vent } from '#base/bus';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';
import { ModalWindow } from '#view/windows/ModalWindow';
import { readQrCodes } from './readQrCodes';
import './WebCamScannerWindow.css';

declare module '#base/bus' {
  interface AppEvents {
    /** Asks open dialogs to close. */
    'trigger:close:modal:window': [];
  }
}

/** Scans QR codes with the camera, and opens their URLs in a new tab. */
export class WebCamScannerWindow extends ModalWindow {
  private readonly reading = new AbortController();
  /** The text of the last scanned code. */
  private url = '';
  /** URLs already opened. A code is detected repeatedly while in view, but must open only once. */
  private readonly opened = new Set<string>();

  constructor() {
    super({ className: 'WebCamScannerWindow', title: Locale.WebCam.QRCODE_TITLE, noheader: true });
    vent.on('trigger:close:modal:window', () => this.close(), this);
  }

  protected override onMount(): void {
    void readQrCodes(this.root.querySelector('video')!, (text) => this.onText(text), this.reading.signal);
  }

  protected override onDestroy(): void {
    this.reading.abort();
  }

  private onText(text: string): void {
    if (text !== this.url) {
      this.url = text;
      this.update();
    }
    const address = webAddress(text);
    if (!address || this.opened.has(address)) return;
    this.opened.add(address);
    window.open(address, '_blank', 'noopener');
  }

  protected body() {
    return html`
      <div class="scanner-area"><video muted playsinline></video></div>
      <p class="scan-result ${this.url ? 'scan-complete' : ''}" role="status">
        <a href=${ifDefined(webAddress(this.url))} target="_blank" rel="noopener">${this.url || Locale.Shell.SCANNING}</a>
      </p>`;
  }
}
