import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { ModalWindow, type ModalWindowOptions } from '#view/windows/ModalWindow';
import './printWindows.css';

/** Asks whether to print the previewed file or its tracking sheet. */
export class PrintFileWindow extends ModalWindow<ModalWindowOptions, [isSheet: boolean]> {
  constructor(private readonly printFileText: string) {
    super({ className: 'PrintFileWindow', title: Locale.ESIGNATURE.PRINT.PRINT });
  }

  protected body(): TemplateResult {
    return html`
      <div class="print-choices">
        <button id="printFileButton" class="btn btn-primary icon-print" @click=${() => this.close(false)}>
          ${this.printFileText}
        </button>
        <button id="printTlButton" class="btn btn-primary icon-tags" @click=${() => this.close(true)}>
          ${Locale.ESIGNATURE.PRINT.TRACKLEAF}
        </button>
        <button id="noButton" class="btn btn-text" @click=${() => this.close()}>${Locale.Login.CANCEL}</button>
      </div>`;
  }
}
