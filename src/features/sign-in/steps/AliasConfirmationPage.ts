import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { vent } from '#base/bus';
import { fill, fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { aliasConfirmation } from '#service/user/aliasConfirmation';
import { loginNotices } from '../login/loginNotices';
import { StepPage } from './StepPage';
import { stepFrame } from './stepFrame';
import type { StepPageOptions } from './stepPages';

/**
 * Asks the owner of an address whether another account may receive its messages. If the address has an account of its own,
 * they give its password.
 */
export class AliasConfirmationPage extends StepPage<StepPageOptions['aliasConfirmation']> {
  private isConfirmed = false;

  protected template(): TemplateResult {
    const texts = Locale.Login.ALIAS_CONFIRMATION;
    const { masterEmailAddress, aliasEmailAddress, isPasswordRequired } = this.options;
    const { DESCRIPTION, DESCRIPTION_WITHOUT_ACCOUNT, SUCCESS_DESCRIPTION } = texts;
    const addresses = { '%master%': masterEmailAddress, '%alias%': aliasEmailAddress };
    const question = isPasswordRequired ? DESCRIPTION : fill(DESCRIPTION_WITHOUT_ACCOUNT, addresses);
    return stepFrame(html`
      <form novalidate @submit=${this.onSubmit}>
        <h1>${this.isConfirmed ? texts.SUCCESS_TITLE : texts.TITLE}</h1>
        <p>${this.isConfirmed ? SUCCESS_DESCRIPTION : question}</p>
        <dl class="facts">
          <div><dt>${texts.MASTER_EMAIL_LABEL}</dt> <dd>${masterEmailAddress}</dd></div>
          <div><dt>${texts.ALIAS_EMAIL_LABEL}</dt> <dd>${aliasEmailAddress}</dd></div>
        </dl>
        ${
          this.isConfirmed
            ? html`<button type="button" class="btn btn-primary" @click=${leave}>${texts.TO_LOGIN}</button>`
            : [
                isPasswordRequired ? passwordField() : nothing,
                html`<button class="btn btn-primary" ?disabled=${this.isSending}>${texts.CONFIRM}</button>`,
              ]
        }
      </form>
      <nav class="toolbar">
        ${this.isConfirmed ? nothing : html`<button class="btn btn-text" @click=${leave}>${texts.CANCEL}</button>`}
      </nav>`);
  }

  private readonly onSubmit = (event: Event) => {
    event.preventDefault();
    const { token, isPasswordRequired } = this.options;
    const password = `${new FormData(event.target as HTMLFormElement).get('aliasPassword') ?? ''}`;
    const { PASSWORD_EMAIL_EMPTY } = Locale.Login.ALIAS_CONFIRMATION;
    if (isPasswordRequired && !password)
      return vent.pub('alert:event', { title: ' ', message: fillHtml(PASSWORD_EMAIL_EMPTY) });
    aliasConfirmation.confirmUserAlias(
      { token, password },
      this.whenAnswered(({ responseStatus }) => {
        if (responseStatus) return loginNotices.aliasRefused(responseStatus);
        this.isConfirmed = true;
        this.update();
        this.focusFirst();
      }),
    );
  };
}

const passwordField = (): TemplateResult => html`
  <div class="field">
    <label for="aliasPassword">${Locale.Login.ALIAS_CONFIRMATION.ALIAS_PASSWORD_LABEL}</label>
    <input id="aliasPassword" name="aliasPassword" type="password" autocomplete="current-password">
  </div>`;

/** Signs out, because the person who opened the link may not be the owner of the stored session. */
function leave(): void {
  QueryString.hideLinks();
  App.logout();
}
