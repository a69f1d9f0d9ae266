import { Service } from '#app/portal/Service';
import { fill, fillHtml, type Html } from '#base/html/markup';
import { StringUtils } from '#base/StringUtils';
import { Locale } from '#locale/Locale';
import { markup } from '#view/markup';
import { askTwice } from '#widgets/passwords/askTwice';
import { readRecipientCode, recipientCodePrompt } from '#widgets/passwords/recipientCode';

/**
 * Prompts a new user for their recipient code. `refusal` says why the previous code was rejected. The dialog stays open
 * until both entries match or the user cancels.
 */
export async function askRecipientCode(refusal: string, onCode: (code: string) => void): Promise<void> {
  const { craCaption = '', recipientHelpLink } = Service.getData('public_settings', 'cra') ?? {};
  const error = refusal && fillHtml('<p class="banner error icon-caution">%refusal%</p>', { '%refusal%': refusal });
  const help = recipientHelpLink
    ? fillHtml('<a href="%link%" target="_blank" rel="noopener">%text%</a>', {
        '%link%': StringUtils.prefixURL(recipientHelpLink),
        '%text%': fill(Locale.Login.CRA_RECIPIENT_HELP, { '{craCaption}': craCaption }),
      })
    : '';
  const question = {
    title: Locale.ViewCompose.CRA.TITLE,
    confirmText: Locale.Login.REGISTER,
    customClass: 'registration-confirmation',
    hideCloseIcon: true,
  };
  const prompt = recipientCodePrompt(`${error}${help}` as Html, craCaption);
  const code = await askTwice(question, markup(prompt), readRecipientCode);
  if (code) onCode(code);
}
