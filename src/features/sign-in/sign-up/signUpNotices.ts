import { App } from '#app/App';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { openPopup } from '#view/windows/openPopup';

/** The alerts and confirmation dialogs of the sign-up form. */
export const signUpNotices = {
  noAddress(): void {
    const { TITLE, MESSAGE } = Locale.Registration.EMPTY_EMAIL;
    vent.pub('alert:event', { title: TITLE, message: fillHtml(MESSAGE), hideCloseIcon: true });
  },

  /** Shown when a user without an invitation opens the form of an invitation-only portal. */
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

  /** Resolves when the user has read it. */
  done(title: string, message: string): Promise<void> {
    const notice = openPopup('alert:event', {
      title,
      message: fillHtml(message),
      customClass: 'registration-confirmation',
      hideCloseIcon: true,
    });
    return notice.closed;
  },

  /** Confirms the registration. When the dialog closes, signs in with `sessionToken`, or calls `signIn` without one. */
  async registered(title: string, message: string, sessionToken?: string, signIn?: () => void): Promise<void> {
    await signUpNotices.done(title, message);
    // if the sign-in fails, the user must see its form, not the page of a registration that is complete
    vent.pub('return:to:login');
    if (!sessionToken) return signIn?.();
    vent.pub('auth:set:token', sessionToken);
    vent.pub('auth:token:login', sessionToken);
  },

  /** Says that the activation code has been emailed, and offers to resend it. */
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
