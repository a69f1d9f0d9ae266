import { Service } from '#app/portal/Service';
import { escapeHtml, fillHtml, type Html } from '#base/html/markup';
import { StringUtils } from '#base/StringUtils';
import { Locale } from '#locale/Locale';
import { markup } from '#view/markup';
import { askTwice } from '../passwords/askTwice';
import { readRecipientCode, recipientCodePrompt } from '../passwords/recipientCode';

/** Asks twice for the code that a new recipient must enter. `refusal` is the service's reason, as plain text. */
export function askForAccessCode(refusal: string): Promise<string | undefined> {
  const { TITLE, INVITE, MESSAGE_2, MESSAGE_3 } = Locale.ViewCompose.CRA;
  const { craCaption = '', senderHelpLink } = Service.getData('settings', 'cra') ?? {};
  const sentence = MESSAGE_2 + craCaption + MESSAGE_3;
  const request = senderHelpLink
    ? fillHtml('<a href="%link%" target="_blank" rel="external noopener">%sentence%</a>', {
        '%link%': StringUtils.prefixURL(senderHelpLink),
        '%sentence%': sentence,
      })
    : escapeHtml(sentence);
  const reason = escapeHtml(refusal).replaceAll('\n', '<br>');
  const form = markup(recipientCodePrompt(`${reason}<br><br>${request}` as Html, craCaption));
  return askTwice({ title: TITLE, confirmText: INVITE, customClass: 'cra-form' }, form, readRecipientCode);
}
