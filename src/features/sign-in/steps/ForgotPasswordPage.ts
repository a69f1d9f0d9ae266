import { html, type TemplateResult } from 'lit-html';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { StringUtils } from '#base/StringUtils';
import { Locale } from '#locale/Locale';
import type { ResponseStatus } from '#service/transport/answer';
import { registration } from '#service/user/registration';
import { reasonOf } from '../reasonOf';
import { backToLogin } from './backToLogin';
import { StepPage } from './StepPage';
import { stepFrame } from './stepFrame';
import type { StepPageOptions } from './stepPages';

const showAlert = (title: string, message: string, callback?: () => void) =>
  vent.pub('alert:event', { title, message: fillHtml(message), callback });

/** The page for requesting a password reset email. */
export class ForgotPasswordPage extends StepPage<StepPageOptions['forgotPassword']> {
  protected template(): TemplateResult {
    const texts = Locale.Login;
    return stepFrame(html`
      <form novalidate @submit=${this.onSubmit}>
        <h1 class="sentence">${texts.FORGOT_PASSWORD_LONG}</h1>
        <p>${texts.PASSWORD_INSTRUCTION}</p>
        <div class="field">
          <label for="emailField">${texts.EMAIL_ADDRESS}</label>
          <input id="emailField" name="emailAddress" type="email" autocomplete="username" autocapitalize="none"
            .value=${this.options.emailAddress ?? ''}>
        </div>
        <button class="btn btn-primary" ?disabled=${this.isSending}>${texts.EMAIL_INSTRUCTIONS}</button>
      </form>
      <nav class="toolbar"><button class="btn btn-text" @click=${backToLogin}>${texts.CANCEL}</button></nav>`);
  }

  private readonly onSubmit = (event: Event) => {
    event.preventDefault();
    const emailAddress = `${new FormData(event.target as HTMLFormElement).get('emailAddress')}`;
    const { FORGOT_PASSWORD_LONG, FORGOT_PASSWORD_EMAIL_EMPTY, INCORRECT_EMAIL_POPUP } = Locale.Login;
    if (!emailAddress) return showAlert(FORGOT_PASSWORD_LONG, FORGOT_PASSWORD_EMAIL_EMPTY);
    if (!StringUtils.isEmail(emailAddress))
      return showAlert(INCORRECT_EMAIL_POPUP.TITLE, INCORRECT_EMAIL_POPUP.MESSAGE);
    registration.forgetPassword(
      emailAddress,
      this.whenAnswered(({ responseStatus }) => {
        if (responseStatus) return onRefused(responseStatus, emailAddress);
        showAlert(Locale.ViewLogin.FORGOT_PASSWORD, Locale.ViewLogin.FORGOT_PASSWORD_SUCCESS);
        vent.pub('return:to:login');
      }),
    );
  };
}

/** Sends unconfirmed, unregistered and single sign-on users, who have no password to reset, to the right page. */
function onRefused(status: ResponseStatus, emailAddress: string) {
  const { FORGOT_PASSWORD: title, FORGOT_PASSWORD_FAILED } = Locale.ViewLogin;
  const { FORGOT_PASSWORD_COMPLETE_REGISTRATION, FORGOT_PASSWORD_START_REGISTRATION } = Locale.Login;
  switch (`${status.errorCode}`) {
    case '804':
      return showAlert(title, FORGOT_PASSWORD_COMPLETE_REGISTRATION, () =>
        vent.pub('login:redirect:registrationconfirm', emailAddress),
      );
    case '920':
      return showAlert(title, FORGOT_PASSWORD_START_REGISTRATION, () =>
        vent.pub('begin:registration', { emailAddress }),
      );
    case '907':
      vent.pub('login:set:address', emailAddress);
      vent.pub('return:to:login');
      return vent.pub('auth:sso:user:check', emailAddress);
    default:
      return vent.pub('alert:event', { title, text: reasonOf(status, FORGOT_PASSWORD_FAILED) });
  }
}
