import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { ModalWindow, type ModalWindowOptions } from '#view/windows/ModalWindow';
import './printWindows.css';

export type BrowserPrintAnswer = 'print' | 'download';

/** Warns that the browser's header and footer spoil a legal document, and offers its download. */
export class PrintWithBrowserWindow extends ModalWindow<ModalWindowOptions, [answer: BrowserPrintAnswer]> {
  constructor() {
    super({ className: 'PrintWithBrowserWindow', title: Locale.Message.PRINT_IE.HEADER, hideCloseIcon: true });
  }

  protected body(): TemplateResult {
    const { CONTENT, OK_TEXT, DONT_SHOW_TEXT, NOTE } = Locale.Message.PRINT_IE;
    return html`
      <p>${CONTENT}</p>
      <div class="print-choices">
        <button class="btn btn-primary" @click=${() => this.close('download')}>${OK_TEXT}</button>
        <button class="btn btn-normal" @click=${() => this.close('print')}>${DONT_SHOW_TEXT}</button>
        <small>${NOTE}</small>
      </div>`;
  }
}
