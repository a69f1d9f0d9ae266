import { html, type TemplateResult } from 'lit-html';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { ModalWindow, type ModalWindowOptions } from '#view/windows/ModalWindow';
import './RecallMessageWindow.css';

interface RecallOptions extends ModalWindowOptions {
  /** This and the next two are the totals that a Total Recall affects. */
  totalMsgs: number;
  totalFiles: number;
  totalEsignatures: number;
  msgGuid: string;
  /** The first message of the thread. If given, a Total Recall starts there. */
  rootGuid?: string | false | undefined;
  /** If given, a single recall applies to this message instead of `msgGuid`. */
  parentGuid?: string | false | undefined;
}

/** The field for the optional recall reason. */
export const reasonField = (id: string): TemplateResult => html`
  <div class="field">
    <label for=${id}>${Locale.Message.MESSAGE_RECALLED_REASON}</label>
    <textarea id=${id} rows="3" placeholder=${Locale.View.OPTIONAL}></textarea>
  </div>`;

/** Asks whether to recall one message, or also all later messages of its thread (Total Recall). */
export class RecallMessageWindow extends ModalWindow<RecallOptions> {
  constructor(options: RecallOptions) {
    super({ title: Locale.ViewMessage.RECALL_MESSAGE.TITLE, ...options, className: 'RecallMessageWindow' });
    // Back would leave the dialog over another message
    vent.on('app:on:route', () => this.close(), this);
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
