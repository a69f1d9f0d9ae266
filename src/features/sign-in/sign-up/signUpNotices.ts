import { App } from '#app/App';
import '#app/preferences/preferences';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { whenWindowsClosed } from '../page/whenWindowsClosed';

/** What the sign-up form tells and asks over the page. */
export const signUpNotices = {
  noAddress(): void {
    const { TITLE, MESSAGE } = Locale.Registration.EMPTY_EMAIL;
    vent.pub('alert:event', { title: TITLE, message: fillHtml(MESSAGE), hideCloseIcon: true });
  },

  /** For whoever comes without one to a portal that invites people. */
  lookForInvitation(): void {
    const { TITLE, MESSAGE, CONFIRM, CANCEL } = Locale.Login.CLOSE_PORTAL_REGISTRATION;
    vent.pub('confirm:event', {
      title: TITLE,
      message: fillHtml(MESSAGE),
      confirmText: CONFIRM,
      cancelText: CANCEL,
      callback: (isConfirmed) => isConfirmed && vent.pub('return:to:login'),
    });
  },

  uninvited(): void {
    const { TITLE, MESSAGE, CONFIRM, CANCEL } = Locale.Login.CLOSE_PORTAL_REGISTRATION_UNINVITED;
    vent.pub('confirm:event', {
      title: TITLE,
      message: fillHtml(MESSAGE, { '%portal%': App.getPref().penName }),
      confirmText: CONFIRM,
      cancelText: CANCEL,
    });
  },

  done(title: string, message: string): void {
    vent.pub('alert:event', {
      title,
      message: fillHtml(message),
      customClass: 'registration-confirmation',
      hideCloseIcon: true,
    });
  },

  /** The account is open. Whoever got a session with it is signed in once the notice has closed, in whatever way. */
  registered(title: string, message: string, sessionToken: string | undefined, signIn: () => void): void {
    signUpNotices.done(title, message);
    whenWindowsClosed(() => {
      if (!sessionToken) return signIn();
      vent.pub('auth:set:token', sessionToken);
      vent.pub('auth:token:login', sessionToken);
    });
  },

  /** The activation code is on its way. */
  oneMoreStep(): void {
    const { REGISTERATION_COMPLETE_TITLE, REGISTERATION_COMPLETE_MESSAGE_EMAIL } = Locale.Login;
    vent.pub('confirm:event', {
      title: REGISTERATION_COMPLETE_TITLE,
      message: fillHtml(REGISTERATION_COMPLETE_MESSAGE_EMAIL),
      customClass: 'registration-confirmation',
      confirmText: Locale.Popup.CLOSE,
      cancelText: Locale.Registration.Confirmation.SEND_EMAIL_AGAIN,
      callback: (isClosed) => isClosed || vent.pub('resend:registration:click'),
    });
  },
};
