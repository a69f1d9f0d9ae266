import { html } from 'lit-html';
import { Locale } from '../locale/Locale';
import type { PortalRecord } from '../service/ServiceAPI';
import { Presenter, type PresenterOptions } from '../view/Presenter';

interface LoginViewOptions extends PresenterOptions {
  portal: PortalRecord | undefined;
}

/** The sign-in page: the address first. */
export class LoginView extends Presenter<LoginViewOptions> {
  protected template() {
    const name = this.options.portal?.serviceName ?? '';
    return html`
      <div id="page-login" class="SEModule DOZ-Login">
        <main id="loginpage-penlogin" class="login-page">
          <div class="login-column">
            <header class="penLogin-peninfo"><span class="portal-name">${name}</span></header>
            <form>
              <h1>${Locale.Login.SECURE_EMAIL_LOGIN}</h1>
              <div class="field">
                <label for="penLogin_user">${Locale.Login.EMAIL_ADDRESS}</label>
                <input id="penLogin_user" type="email" autocomplete="username" autocapitalize="none" required>
              </div>
              <button class="btn btn-primary btn-check icon-circle-lock">${Locale.Login.SECURE_CHECK}</button>
            </form>
          </div>
        </main>
      </div>`;
  }
}
