/*
 * Edits the automatic reply: a switch and a message. The stored record nests both under
 * `outOfOffice`, while the form and its request use two flat fields. If the portal does not allow
 * the feature, the form reads as empty and `resetChange` supplies the change that clears what is
 * still stored.
 */
import { html } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { App } from '#app/App';
import type { UserSettings } from '#app/portal/portalSettings';
import { Locale } from '#locale/Locale';
import { DOZAccount } from './DOZAccount';

type Reply = { outOfOfficeEnabled: boolean; outOfOfficeMessage: string };

/**
 * Serves both as the values of a form that is not allowed and as the change that clears the stored
 * reply.
 */
const noReply: Reply = { outOfOfficeEnabled: false, outOfOfficeMessage: '' };

/**
 * Entities outside this list stay as they are: '&lt;3 &copy;' is shown as '<3 &copy;'.
 */
const entities: Record<string, string> = { '&amp;': '&', '&lt;': '<', '&gt;': '>', '&quot;': '"', '&nbsp;': '\u00a0' };

/** The reply is stored as HTML. One without elements is shown as the text that was typed. */
const editableText = (message: string) =>
  /<[a-z]/i.test(message) ? message : message.replace(/&\w+;/g, (entity) => entities[entity] ?? entity);

export class RepliesForm extends DOZAccount<Reply> {
  protected readonly name = 'replies';

  protected override get isAllowed(): boolean {
    return App.portalPermissionsManager.isOutOfOfficeEnabled;
  }

  protected read({ outOfOffice }: UserSettings): Reply {
    if (!this.isAllowed) return noReply;
    return {
      outOfOfficeEnabled: outOfOffice?.enabled === true,
      outOfOfficeMessage: editableText(outOfOffice?.message ?? ''),
    };
  }

  protected override resetChange({ outOfOffice }: UserSettings) {
    // A leftover message is enough for a reset, even with the reply switched off. With neither
    // stored, undefined means that no request is made.
    return outOfOffice?.enabled || outOfOffice?.message ? noReply : undefined;
  }

  protected fields() {
    const { OUT_OF_OFFICE, ENABLE_OFFICE_REPLY, OFFICE_REPLY_MESSAGE } = Locale.Account;
    return html`
      <h2>${OUT_OF_OFFICE}</h2>
      ${this.checkbox('outOfOfficeEnabled', ENABLE_OFFICE_REPLY)}
      <div class="field">
        <label for="outOfOfficeMessage">${OFFICE_REPLY_MESSAGE}</label>
        <textarea id="outOfOfficeMessage" name="outOfOfficeMessage" rows="8"
          .value=${live(this.edited.outOfOfficeMessage)} @input=${this.onInput}></textarea>
      </div>`;
  }
}
