import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { UADetect } from '#app/platform/UADetect';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { type ResponseStatus, SESSION_EXPIRED, serviceErrorText } from '#service/transport/answer';
import { markup } from '#view/markup';
import { tellRefusal } from '#view/onRefusal';
import { onAnyClose } from '#view/windows/onAnyClose';
import { openPopup } from '#view/windows/openPopup';
import type { SignIn } from './SignIn';

const showAlert = (title: string, message: string) => vent.pub('alert:event', { title, message: fillHtml(message) });

/** The alerts and confirmation dialogs of the sign-in page. */
export const loginNotices = {
  wrongAddress: () => showAlert(Locale.Login.INCORRECT_EMAIL_POPUP.TITLE, Locale.Login.INCORRECT_EMAIL_POPUP.MESSAGE),
  noAddress: () => showAlert(Locale.Login.LOGIN_VIEW.EMPTY_EMAIL_TITLE, Locale.Login.LOGIN_VIEW.EMPTY_EMAIL_CONTENT),
  noPassword: () =>
    showAlert(Locale.Login.LOGIN_VIEW.EMPTY_PASSWORD_TITLE, Locale.Login.LOGIN_VIEW.EMPTY_PASSWORD_CONTENT),
  /** Registration needs a portal, and the URL names none. */
  noPortal: () => showAlert(Locale.Login.SSO_NOT_FOUND.TITLE, Locale.Login.SSO_NOT_FOUND.MESSAGE),

  /** Reports a failed request, with the service's message if there is one. `onRead` runs when the alert is closed. */
  failed(status: ResponseStatus, onRead?: () => void): void {
    const text = serviceErrorText(status) || Locale.ViewLogin.ATTEMPT_FAILED;
    const notice = { title: ' ', text, ...(onRead && onAnyClose(onRead)) };
    tellRefusal(status, { others: notice, [SESSION_EXPIRED]: notice, offlineBar: true });
  },

  /** Handles a rejected password sign-in. For most error codes the dialog offers a next step. */
  refused(status: ResponseStatus, signIn: SignIn) {
    const emailAddress = signIn.state.emailAddress.trim();
    const { TITLE, MESSAGE } = Locale.ViewLogin.PASSWORD_THROTTLED;
    const answers: Record<string, (() => void) | undefined> = {
      803: () => wrongPassword(signIn),
      810: () => wrongPassword(signIn),
      804: () => vent.pub('login:redirect:registrationconfirm', emailAddress),
      920: () => notRegistered(emailAddress),
      56: () => passwordExpired(signIn),
      55: () => showAlert(TITLE, MESSAGE),
      // missing field: the form already validates this before sending
      928: () => {},
      // network error: keep the typed password
      0: () => loginNotices.failed(status),
    };
    const answer = answers[status.errorCode];
    if (answer) return answer();
    signIn.state.change({ password: '' });
    loginNotices.failed(status);
  },

  /** Reports that an alias could not be added to an account. */
  aliasRefused(status: ResponseStatus): void {
    const { UNABLE_TO_READD_ALIAS_TITLE, UNABLE_TO_READD_ALIAS_BODY } = Locale.Login.ALIAS_CONFIRMATION;
    if (`${status.errorCode}` === '803') showAlert(UNABLE_TO_READD_ALIAS_TITLE, UNABLE_TO_READD_ALIAS_BODY);
    else loginNotices.failed(status);
  },
};

function passwordExpired(signIn: SignIn): void {
  const { TITLE, MESSAGE, CONFIRM_BTN } = Locale.Login.PASSWORD_EXPIRED;
  vent.pub('alert:event', {
    title: TITLE,
    message: fillHtml(MESSAGE),
    confirmText: CONFIRM_BTN,
    callback: () => signIn.askForNewPassword(),
  });
}

function notRegistered(emailAddress: string): void {
  const { TITLE, MESSAGE, CONFIRM, CANCEL } = Locale.Login.BEFORE_REGISTERATION_ERROR;
  vent.pub('confirm:event', {
    title: TITLE,
    message: fillHtml(MESSAGE),
    confirmText: CONFIRM,
    cancelText: CANCEL,
    callback: (isConfirmed) => isConfirmed && vent.pub('begin:complete:registration', { emailAddress }),
  });
}

/** The message contains links to password reset and registration. */
function wrongPassword(signIn: SignIn): void {
  // on a phone, a tap into the field would continue it
  signIn.state.change({ password: '' });
  const onClick = (event: Event) => {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    popup.close();
    if (link.matches('.btn-register')) signIn.register();
    else signIn.askForNewPassword();
  };
  // links without an href are not keyboard-focusable
  const text = Locale.ViewLogin.PASSWORD_INCORRECT_MESSAGE.replaceAll('<a ', '<a href="#" ');
  const popup = openPopup('confirm:event', {
    title: Locale.ViewLogin.LOGIN_FAIL,
    message: html`<p @click=${onClick}>${markup(fillHtml(text))}</p>${supportInfo(signIn.state.emailAddress)}`,
    confirmText: Locale.Notification.OK_BUTTON.toUpperCase(),
    showCancelButton: false,
  });
}

/** Details that the user can quote to support. */
const supportInfo = (emailAddress: string): TemplateResult => html`
  <dl class="support-info facts">
    <div><dt>${Locale.Trackleaf.PORTAL_NAME}</dt> <dd>${App.getPref().penName}</dd></div>
    <div><dt>${Locale.Login.EMAIL_ADDRESS}:</dt> <dd>${emailAddress}</dd></div>
    <div><dt>${Locale.ViewLogin.PLATFORM}</dt> <dd>${UADetect.getPlatform()}</dd></div>
  </dl>`;
