import type { AliasConfirmation } from '#service/user/account';
import type { Presenter, PresenterOptions } from '#view/Presenter';
import type { SignUpOptions } from '../sign-up/SignUp';

/** What each step page is given when it is shown. */
export interface StepPageOptions {
  registration: PresenterOptions & SignUpOptions;
  /** Takes the activation code that was mailed. */
  confirmation: PresenterOptions & { emailAddress?: string; registrationCode?: string };
  /** Asks for an invitation. */
  invitation: PresenterOptions;
  /** Takes the token of a mailed link. The first password completes an account. */
  newPassword: PresenterOptions & { token: string; isFirst: boolean };
  forgotPassword: PresenterOptions & { emailAddress?: string };
  /** The sign-in has looked the link up. Without a password to ask for, the alias is confirmed already. */
  aliasConfirmation: PresenterOptions & AliasConfirmation & { token: string };
  consoleSignIn: PresenterOptions;
}

export type StepPageName = keyof StepPageOptions;
type StepPageClass<N extends StepPageName> = new (region: HTMLElement, options: StepPageOptions[N]) => Presenter;

/**
 * The pages that take turns beside the sign-in page, each loaded when it is first shown. To add one, write a `Presenter`
 * that draws its form in a `stepFrame`, and name it here:
 * `invitation: async () => (await import('./InvitationPage')).InvitationPage`
 * `App.registrationController.show('invitation', {})` then shows it until another takes its place, and destroys it.
 * The page itself leaves with the event "return:to:login".
 */
export const stepPages: { [N in StepPageName]: () => Promise<StepPageClass<N>> } = {
  registration: async () => (await import('../sign-up/SignUpForm')).SignUpForm,
  confirmation: async () => (await import('./ConfirmationPage')).ConfirmationPage,
  invitation: async () => (await import('./InvitationPage')).InvitationPage,
  newPassword: async () => (await import('./NewPasswordPage')).NewPasswordPage,
  forgotPassword: async () => (await import('./ForgotPasswordPage')).ForgotPasswordPage,
  aliasConfirmation: async () => (await import('./AliasConfirmationPage')).AliasConfirmationPage,
  consoleSignIn: async () => (await import('./ConsoleSignInPage')).ConsoleSignInPage,
};
