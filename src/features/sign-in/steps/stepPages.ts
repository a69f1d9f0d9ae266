import type { AliasConfirmation } from '#service/user/aliasConfirmation';
import type { Presenter, PresenterOptions } from '#view/Presenter';
import type { SignUpOptions } from '../sign-up/SignUp';

/** The options of each step page, by page name. */
export interface StepPageOptions {
  registration: PresenterOptions & SignUpOptions;
  /** The page for entering the emailed activation code. */
  confirmation: PresenterOptions & { emailAddress?: string; registrationCode?: string };
  /** The page for requesting an invitation. */
  invitation: PresenterOptions;
  /** `token` comes from an emailed link. `isFirst` means that the account has no password yet. */
  newPassword: PresenterOptions & { token: string; isFirst: boolean };
  forgotPassword: PresenterOptions & { emailAddress?: string };
  /** The resolved alias link. */
  aliasConfirmation: PresenterOptions & AliasConfirmation & { token: string };
  consoleSignIn: PresenterOptions;
}

export type StepPageName = keyof StepPageOptions;
type StepPageClass<N extends StepPageName> = new (region: HTMLElement, options: StepPageOptions[N]) => Presenter;

/**
 * Lazy loaders of the pages shown in place of the sign-in form. To add one, write a `Presenter` that renders its form
 * in a `stepFrame`, and list it here:
 * `invitation: async () => (await import('./InvitationPage')).InvitationPage`
 * `App.registrationController.show('invitation', {})` then shows it, and destroys it when another page replaces it. A
 * page closes itself by publishing "return:to:login".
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
