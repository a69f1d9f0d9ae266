import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import '#app/preferences/preferences';
import { UADetect } from '#app/platform/UADetect';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { type ResponseStatus, wordsOf } from '#service/transport/answer';
import { markup } from '#view/markup';
import { tellRefusal } from '#view/onRefusal';
import type { SignIn } from './SignIn';

const tell = (title: string, message: string) => vent.pub('alert:event', { title, message: fillHtml(message) });

/** What the sign-in tells and asks over the page. */
export const loginNotices = {
  wrongAddress: () => tell(Locale.Login.INCORRECT_EMAIL_POPUP.TITLE, Locale.Login.INCORRECT_EMAIL_POPUP.MESSAGE),
  noAddress: () => tell(Locale.Login.LOGIN_VIEW.EMPTY_EMAIL_TITLE, Locale.Login.LOGIN_VIEW.EMPTY_EMAIL_CONTENT),
  noPassword: () => tell(Locale.Login.LOGIN_VIEW.EMPTY_PASSWORD_TITLE, Locale.Login.LOGIN_VIEW.EMPTY_PASSWORD_CONTENT),
  /** Accounts belong to a portal, which an invitation names. */
  noPortal: () => tell(Locale.Login.SSO_NOT_FOUND.TITLE, Locale.Login.SSO_NOT_FOUND.MESSAGE),

  /** The service could not do what was asked, and may have said why. */
  failed(status: ResponseStatus, callback?: () => void): void {
    const text = wordsOf(status) || Locale.ViewLogin.ATTEMPT_FAILED;
    tellRefusal(status, { others: { title: ' ', text, callback } });
  },

  /** The service did not take the password. Most reasons have a way out, which the notice offers. */
  refused(status: ResponseStatus, signIn: SignIn) {
    const emailAddress = signIn.state.emailAddress.trim();
    const { TITLE, MESSAGE } = Locale.ViewLogin.PASSWORD_THROTTLED;
    const answers: Record<string, (() => void) | undefined> = {
      803: () => wrongPassword(signIn),
      810: () => wrongPassword(signIn),
      804: () => vent.pub('login:redirect:registrationconfirm', emailAddress),
      920: () => notRegistered(emailAddress),
      56: () => passwordExpired(signIn),
      55: () => tell(TITLE, MESSAGE),
      // something is missing: the form asks for it before it sends anything
      928: () => {},
      // without a connection the password is as good as before
      0: () => loginNotices.failed(status),
    };
    const answer = answers[status.errorCode];
    if (answer) return answer();
    signIn.state.change({ password: '' });
    loginNotices.failed(status);
  },

  /** A second address could not be joined to an account. */
  aliasRefused(status: ResponseStatus): void {
    const { UNABLE_TO_READD_ALIAS_TITLE, UNABLE_TO_READD_ALIAS_BODY } = Locale.Login.ALIAS_CONFIRMATION;
    if (`${status.errorCode}` === '803') tell(UNABLE_TO_READD_ALIAS_TITLE, UNABLE_TO_READD_ALIAS_BODY);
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

/** The text holds links to a new password and to an account. */
function wrongPassword(signIn: SignIn): void {
  const onClick = (event: Event) => {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    vent.pub('close:alert:event');
    if (link.matches('.btn-register')) signIn.register();
    else signIn.askForNewPassword();
  };
  // without an address the keyboard can't reach a link
  const text = Locale.ViewLogin.PASSWORD_INCORRECT_MESSAGE.replaceAll('<a ', '<a href="#" ');
  vent.pub('confirm:event', {
    title: Locale.ViewLogin.LOGIN_FAIL,
    message: html`<p @click=${onClick}>${markup(fillHtml(text))}</p>${supportInfo(signIn.state.emailAddress)}`,
    confirmText: Locale.Notification.OK_BUTTON.toUpperCase(),
    showCancelButton: false,
  });
}

/** What the support asks for first. */
const supportInfo = (emailAddress: string): TemplateResult => html`
  <dl class="support-info facts">
    <div><dt>${Locale.Trackleaf.PORTAL_NAME}</dt> <dd>${App.getPref().penName}</dd></div>
    <div><dt>${Locale.Login.EMAIL_ADDRESS}:</dt> <dd>${emailAddress}</dd></div>
    <div><dt>${Locale.ViewLogin.PLATFORM}</dt> <dd>${UADetect.getPlatform()}</dd></div>
  </dl>`;
