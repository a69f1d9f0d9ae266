import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { account } from '#service/user/account';
import { loginNotices } from '../login/loginNotices';
import { StepPage } from './StepPage';
import { stepFrame } from './stepFrame';
import type { StepPageOptions } from './stepPages';

/** Confirms adding an alias to an account. If required, asks for the password of the alias's existing account. */
export class AliasConfirmationPage extends StepPage<StepPageOptions['aliasConfirmation']> {
  private isConfirmed = !this.options.isPasswordRequired;

  protected template(): TemplateResult {
    const texts = Locale.Login.ALIAS_CONFIRMATION;
    const { masterEmailAddress, aliasEmailAddress } = this.options;
    return stepFrame(html`
      <form novalidate @submit=${this.onSubmit}>
        <h1>${this.isConfirmed ? texts.SUCCESS_TITLE : texts.TITLE}</h1>
        <p>${this.isConfirmed ? texts.SUCCESS_DESCRIPTION : texts.DESCRIPTION}</p>
        <dl class="facts">
          <div><dt>${texts.MASTER_EMAIL_LABEL}</dt> <dd>${masterEmailAddress}</dd></div>
          <div><dt>${texts.ALIAS_EMAIL_LABEL}</dt> <dd>${aliasEmailAddress}</dd></div>
        </dl>
        ${
          this.isConfirmed
            ? html`<button type="button" class="btn btn-primary" @click=${leave}>${texts.TO_LOGIN}</button>`
            : this.question()
        }
      </form>
      <nav class="toolbar">
        ${this.isConfirmed ? nothing : html`<button class="btn btn-text" @click=${leave}>${texts.CANCEL}</button>`}
      </nav>`);
  }

  private question(): TemplateResult {
    const { ALIAS_PASSWORD_LABEL, CONFIRM } = Locale.Login.ALIAS_CONFIRMATION;
    return html`
      <div class="field">
        <label for="aliasPassword">${ALIAS_PASSWORD_LABEL}</label>
        <input id="aliasPassword" name="aliasPassword" type="password" autocomplete="current-password">
      </div>
      <button class="btn btn-primary" ?disabled=${this.isSending}>${CONFIRM}</button>`;
  }

  private readonly onSubmit = (event: Event) => {
    event.preventDefault();
    const password = `${new FormData(event.target as HTMLFormElement).get('aliasPassword')}`;
    const { PASSWORD_EMAIL_EMPTY } = Locale.Login.ALIAS_CONFIRMATION;
    if (!password) return vent.pub('alert:event', { title: ' ', message: fillHtml(PASSWORD_EMAIL_EMPTY) });
    account.confirmUserAlias(
      { token: this.options.token, password },
      this.whenAnswered(({ responseStatus }) => {
        if (responseStatus) return loginNotices.aliasRefused(responseStatus);
        this.isConfirmed = true;
        this.update();
        this.focusFirst();
      }),
    );
  };
}

/** Signs out, because the person who opened the link may not be the owner of the stored session. */
function leave(): void {
  QueryString.hideLinks();
  App.logout();
}
