import { html, type TemplateResult } from 'lit-html';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { ModalWindow, type ModalWindowOptions } from '#view/windows/ModalWindow';
import './RecallMessageWindow.css';

interface RecallOptions extends ModalWindowOptions {
  /** What a Total Recall takes back. */
  totalMsgs: number;
  totalFiles: number;
  totalEsignatures: number;
  msgGuid: string;
  /** The first message of the thread, from which a Total Recall then starts. */
  rootGuid?: string | false | undefined;
  /** The message that is recalled in place of the one at hand. */
  parentGuid?: string | false | undefined;
}

/** Where the user says why, or nothing. */
export const reasonField = (id: string): TemplateResult => html`
  <div class="field">
    <label for=${id}>${Locale.Message.MESSAGE_RECALLED_REASON}</label>
    <textarea id=${id} rows="3" placeholder=${Locale.View.OPTIONAL}></textarea>
  </div>`;

/** Asks how far a recall is to reach: one message, or all that was sent after it too. */
export class RecallMessageWindow extends ModalWindow<RecallOptions> {
  constructor(options: RecallOptions) {
    super({ title: Locale.ViewMessage.RECALL_MESSAGE.TITLE, ...options, className: 'RecallMessageWindow' });
  }

  protected body() {
    const { TEXT, CONFIRM, TOTAL_RECALL_CONFIRM, CANCEL, ...texts } = Locale.ViewMessage.RECALL_MESSAGE;
    const { totalMsgs, totalFiles, totalEsignatures, msgGuid, rootGuid, parentGuid } = this.options;
    return html`
      <p>${TEXT}</p>
      ${reasonField('recall-reason')}
      <button class="btn btn-primary" @click=${() => this.recall(parentGuid || msgGuid, true)}>${CONFIRM}</button>
      <section>
        <ul>
          <li class="icon-secure-email">${totalMsgs}${texts.NUMBER_MESSAGES}</li>
          <li class="icon-lock-note">${totalFiles}${texts.NUMBER_FILES}</li>
          <li class="icon-ribbon-b">${totalEsignatures}${texts.NUMBER_ESIGNATURES}</li>
        </ul>
        <div class="toolbar">
          <button class="btn btn-normal" @click=${() => this.recall(rootGuid || msgGuid, false)}>${TOTAL_RECALL_CONFIRM}</button>
          <button class="btn btn-text" @click=${() => this.close()}>${CANCEL}</button>
        </div>
      </section>`;
  }

  private recall(guid: string, isSingle: boolean): void {
    const reason = this.root.querySelector('textarea')!.value;
    vent.pub('view:message:module:recall:message', reason, guid, isSingle);
    this.close();
  }
}
