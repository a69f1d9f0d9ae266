import { html } from 'lit-html';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import { fill, fillHtml, type Html } from '#base/html/markup';
import { StringUtils } from '#base/StringUtils';
import { Locale } from '#locale/Locale';
import { markup } from '#view/markup';
import { readRecipientCode, recipientCodePrompt } from '#widgets/passwords/recipientCode';

/**
 * Asks a new user for the code that the portal has given them, and why the last one was refused. Stays open until the
 * code was typed twice alike, or the user gives up.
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
    vent.pub('close:alert:event');
    onCode(code);
  };
  // left to the popup, Enter would close it even when the codes differ
  const onKeydown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.isComposing) return;
    event.stopPropagation();
    take();
  };
  vent.pub('confirm:event', {
    title: Locale.ViewCompose.CRA.TITLE,
    message: html`<div @keydown=${onKeydown}>${markup(prompt)}</div>`,
    confirmText: Locale.Login.REGISTER,
    customClass: 'registration-confirmation',
    hideCloseIcon: true,
    closeOnConfirm: false,
    callback: (isConfirmed) => isConfirmed && take(),
  });
}
