import type { AlertOptions } from '#app/alert';
import { dateUtils } from '#base/dates/dateUtils';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import type { Reading, Refusal } from '../reading/readingOf';

/** The alert that explains why an action is not allowed on a message. */
export function refusalNotice(
  action: keyof Reading['refusals'],
  refusal: Refusal,
  { messageOptions, expiryDate }: MessageAnswer,
): AlertOptions {
  const { ViewCompose, ViewMessage, Message, Attachment, Trackleaf } = Locale;
  const { FYEO, CONFIDENTIAL, RECALLED } = ViewCompose;
  const { REPLY_FREEZE, FORWARD_FREEZE } = Trackleaf.Tooltips.READ_OPTIONS;
  const notice = (title: string, text: string) => ({ title, message: fillHtml(text) });
  switch (refusal) {
    case 'recalled':
      return notice(RECALLED.TITLE, RECALLED.TEXT);
    case 'locked':
      return notice(messageOptions?.fyeoType === 'AccountPassword' ? CONFIDENTIAL.TITLE : FYEO.TITLE, FYEO.POPUP_TEXT);
    case 'forYourEyesOnly': {
      const forbidsPrint = Attachment.FYEO.PRINT_MESSAGE_FEATURE_UNABLE_TEXT;
      return notice(FYEO.FEATURE_UNABLE_TITLE, action === 'print' ? forbidsPrint : FYEO.FEATURE_UNABLE_TEXT);
    }
    case 'expired': {
      const { TITLE, CONTENT } = ViewMessage.EXPIRE_MESSAGE;
      return { title: TITLE, message: fillHtml(CONTENT, { '{date}': dateUtils.getDateTime(expiryDate) }) };
    }
    case 'shredded':
      return notice(Message.MESSAGE_SHREDDED, Message.MESSAGE_SHREDDED_CONTENT);
    case 'frozen': {
      const { ON_TITLE, ON_BODY } = action === 'forward' ? FORWARD_FREEZE : REPLY_FREEZE;
      return notice(ON_TITLE, ON_BODY);
    }
  }
}
