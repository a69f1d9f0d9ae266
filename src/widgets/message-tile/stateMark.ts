import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { isTakenBack, type MessageRow } from '#model/messages/messageRow';
import type { MessageOptions } from '#service/messages/MessageRecord';

/** The icon and label for a message's status or restriction, if it has one. */
export function stateMark(row: MessageRow): TemplateResult | typeof nothing {
  const { type, messageOptions = {} } = row;
  const { RECALLED, EXPIRED, SHREDDED, CONFIDENTIAL, FYEO_SHORT } = Locale.Trackleaf;
  const mark = (icon: string, word: string) => html`<span class="state ${icon}">${word}</span>`;
  switch (type) {
    case 'recalled':
      return isTakenBack(row)
        ? html`<span class="line">${Locale.MessageList.RECALLED_MESSAGE}</span>`
        : mark('icon-recall', RECALLED);
    case 'fyeo':
      return messageOptions.fyeoType === 'AccountPassword'
        ? mark('icon-confidential', CONFIDENTIAL)
        : mark('icon-lock', FYEO_SHORT);
    case 'frozen':
      return mark('icon-freeze', frozen(messageOptions));
    case 'expire':
      return mark('icon-expired', EXPIRED);
    case 'shredded':
      return mark('icon-decline', SHREDDED);
    default:
      return nothing;
  }
}

function frozen({ allowReply, allowForward }: MessageOptions): string {
  const { REPLY_FREEZE, FORWARD_FREEZE, MESSAGE_FREEZE } = Locale.Trackleaf;
  if (allowReply) return FORWARD_FREEZE;
  return allowForward ? REPLY_FREEZE : MESSAGE_FREEZE;
}
