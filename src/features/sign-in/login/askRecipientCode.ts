import { html } from 'lit-html';
import { Service } from '#app/portal/Service';
import { fill, fillHtml, type Html } from '#base/html/markup';
import { StringUtils } from '#base/StringUtils';
import { Locale } from '#locale/Locale';
import { markup } from '#view/markup';
import { openPopup } from '#view/windows/openPopup';
import { readRecipientCode, recipientCodePrompt } from '#widgets/passwords/recipientCode';

/**
 * Prompts a new user for their recipient code. `refusal` says why the previous code was rejected. The dialog stays open
 * until both entries match or the user cancels.
 */
export function askRecipientCode(refusal: string, onCode: (code: string) => void): void {
  const { craCaption = '', recipientHelpLink } = Service.getData('public_settings', 'cra') ?? {};
  const error = refusal && fillHtml('<p class="banner error icon-caution">%refusal%</p>', { '%refusal%': refusal });
  const help = recipientHelpLink
    ? fillHtml('<a href="%link%" target="_blank" rel="noopener">%text%</a>', {
        '%link%': StringUtils.prefixURL(recipientHelpLink),
        '%text%': fill(Locale.Login.CRA_RECIPIENT_HELP, { '{craCaption}': craCaption }),
      })
    : '';
  const prompt = recipientCodePrompt(`${error}${help}` as Html, craCaption);

  const take = () => {
    const code = readRecipientCode();
    if (!code) return;
    popup.close();
    onCode(code);
  };
  // the dialog's own Enter handler would close it even when the codes differ
  const onKeydown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.isComposing) return;
    event.stopPropagation();
    take();
  };
  const popup = openPopup('confirm:event', {
    title: Locale.ViewCompose.CRA.TITLE,
    message: html`<div @keydown=${onKeydown}>${markup(prompt)}</div>`,
    confirmText: Locale.Login.REGISTER,
    customClass: 'registration-confirmation',
    hideCloseIcon: true,
    closeOnConfirm: false,
    callback: (isConfirmed) => isConfirmed && take(),
  });
}
