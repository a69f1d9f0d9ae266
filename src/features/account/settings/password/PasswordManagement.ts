import { html, nothing } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { App } from '#app/App';
import { isSSOUser } from '#app/permissions/isSSOUser';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { hasAnswered } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { ServiceUser } from '#service/user/ServiceUser';
import { tellRefusal } from '#view/onRefusal';
import { Presenter } from '#view/Presenter';
import { PasswordPair } from '#widgets/passwords/PasswordPair';
import './PasswordManagement.css';

/** Milliseconds between an accepted change and the sign-out. */
const logoutDelay = 500;
const customClass = 'set-password-sent';

/** Changes the portal password, or tells a single sign-on user where it is managed. Mounts on construction. */
export class PasswordManagement extends Presenter {
  private isChangePwdMode = false;
  private isSaving = false;
  /** A change got no answer, so the new password may hold already. */
  private isUnconfirmed = false;
  private oldPassword = '';
  private readonly pair = new PasswordPair({
    ids: ['newPassword', 'checkNewPassword'],
    labels: () => [Locale.Account.CHOOSE_NEW_PASSWORD, Locale.Account.CONFIRM_NEW_PASSWORD],
    redraw: () => this.update(),
  });

  constructor(root: HTMLElement) {
    super(root, { className: 'PasswordManagement' });
    // the home screen keeps its page while hidden, and the typed passwords must not stay in it
    vent.on('app:on:route', this.resetPasswordFields, this);
    this.mount();
  }

  protected override onDestroy(): void {
    this.resetPasswordFields();
  }

  private onChangePassword(event: Event): void {
    event.preventDefault();
    if (this.isChangePwdMode) {
      void this.savePassword();
      return;
    }
    this.isChangePwdMode = true;
    this.update();
    this.root.querySelector<HTMLElement>('#oldPassword')?.focus();
  }

  private onCloseChangePwdClick(): void {
    this.resetPasswordFields();
    this.root.querySelector<HTMLElement>('.btn-primary')?.focus();
  }

  private resetPasswordFields(): void {
    this.isChangePwdMode = false;
    this.oldPassword = '';
    this.pair.clear();
  }

  private inputProblem(): string | undefined {
    const texts = Locale.Account.PROMOTE_EMAIL_ALIAS;
    const { password, repeated } = this.pair;
    if (!this.oldPassword) return texts.CURRENT_PASSWORD_REQUIRED;
    if (!password) return texts.NEW_PASSWORD_REQUIRED;
    if (!repeated) return texts.NEW_CONFIRM_PASSWORD_REQUIRED;
    return password === repeated ? undefined : texts.NEW_PASSWORD_REQUIRE_MATCH;
  }

  /** The portal's password rules are left to the service. */
  private async savePassword(): Promise<void> {
    if (this.isSaving) return;
    const problem = this.inputProblem();
    if (problem) {
      this.pair.dropMismatch();
      vent.pub('alert:event', { title: Locale.Account.CANNOT_SAVE_SETTINGS.TITLE, text: problem, customClass });
      return;
    }
    const { oldPassword } = this;
    const { password } = this.pair;
    this.setSaving(true);
    const answer = await askRenewing<object>((callback) => ServiceUser.updatePassword(oldPassword, password, callback));
    this.setSaving(false);
    if (answer.responseStatus) {
      this.isUnconfirmed ||= !hasAnswered(answer);
      const { PASSWORD_UNCONFIRMED, PASSWORD_MANAGEMENT_VIEW } = Locale.Account;
      const { TITLE, MESSAGE } = this.isUnconfirmed ? PASSWORD_UNCONFIRMED : PASSWORD_MANAGEMENT_VIEW.INVALID_PASSQWORD;
      const notice = { title: TITLE, text: MESSAGE, customClass };
      tellRefusal(answer.responseStatus, { 0: notice, 800: notice, 803: notice });
      return;
    }
    this.resetPasswordFields();
    setTimeout(() => App.logout(), logoutDelay);
  }

  private setSaving(isSaving: boolean): void {
    this.isSaving = isSaving;
    this.update();
  }

  // --- Rendering ---

  protected template() {
    return html`<div class="sub-module sub-module-password">${isSSOUser() ? singleSignOn() : this.form()}</div>`;
  }

  private form() {
    const { TITLE, MESSAGE, MESSAGE_EDITING, BUTTON_TEXT } = Locale.Account.PASSWORD_MANAGEMENT_VIEW.CHANGE_PASSWORD;
    const isOpen = this.isChangePwdMode;
    return html`
      <form class="change-password ${isOpen ? 'active' : ''}" novalidate @submit=${this.onChangePassword}>
        <header>
          <h2>${TITLE}</h2>
          <button type="button" class="actionbtn only-icon icon-close ${isOpen ? '' : 'hide'}"
            @click=${this.onCloseChangePwdClick}><span>${Locale.Popup.CLOSE}</span></button>
        </header>
        <p>${isOpen ? MESSAGE_EDITING : MESSAGE}</p>
        ${isOpen ? this.fields() : nothing}
        <button class="btn btn-primary ${this.isSaving ? 'disabled' : ''}" aria-disabled=${this.isSaving}>${BUTTON_TEXT}</button>
      </form>`;
  }

  private fields() {
    const onInput = ({ target }: Event) => {
      this.oldPassword = (target as HTMLInputElement).value;
    };
    return html`
      <div class="field">
        <label for="oldPassword">${Locale.Account.ENTER_CURRENT_PASSWORD}</label>
        <input id="oldPassword" name="oldPassword" type="password" autocomplete="current-password" autocapitalize="none"
          .value=${live(this.oldPassword)} @input=${onInput}>
      </div>
      ${this.pair.template()}`;
  }
}

function singleSignOn() {
  const { TITLE, MESSAGE } = Locale.Account.PASSWORD_MANAGEMENT_VIEW.SIGN_IN_PASSWORD;
  const provider = (type: string, icon: string, name: string) => {
    const isActive = App.getPref().ssoType === type;
    return html`<li class="${icon} ${isActive ? 'active' : ''}" aria-current=${isActive}>${name}</li>`;
  };
  return html`
    <section>
      <h2>${TITLE}</h2>
      <p>${MESSAGE}</p>
      <ul class="sso-providers">
        ${provider('microsoft', 'icon-microsoft', 'Microsoft 365')} ${provider('google', 'icon-gsuite', 'Google')}
      </ul>
    </section>`;
}
