import type { AlertOptions } from '#app/alert';
import { Locale } from '#locale/Locale';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import { expiredNotice, freezeNotice, notice, recalledNotice } from '#widgets/tile-menu/messageNotices';
import type { Reading, Refusal } from '../reading/readingOf';

/** The alert that explains why an action is not allowed on a message. */
export function refusalNotice(
  action: keyof Reading['refusals'],
  refusal: Refusal,
  { messageOptions, expiryDate }: MessageAnswer,
): AlertOptions {
  const { ViewCompose, Message, Attachment } = Locale;
  const { FYEO, CONFIDENTIAL } = ViewCompose;
  switch (refusal) {
    case 'recalled':
      return recalledNotice();
    case 'locked':
      return notice(messageOptions?.fyeoType === 'AccountPassword' ? CONFIDENTIAL.TITLE : FYEO.TITLE, FYEO.POPUP_TEXT);
    case 'forYourEyesOnly': {
      const forbidsPrint = Attachment.FYEO.PRINT_MESSAGE_FEATURE_UNABLE_TEXT;
      return notice(FYEO.FEATURE_UNABLE_TITLE, action === 'print' ? forbidsPrint : FYEO.FEATURE_UNABLE_TEXT);
    }
    case 'expired':
      return expiredNotice(expiryDate);
    case 'shredded':
      return notice(Message.MESSAGE_SHREDDED, Message.MESSAGE_SHREDDED_CONTENT);
    case 'frozen':
      return freezeNotice(action === 'forward');
  }
}
