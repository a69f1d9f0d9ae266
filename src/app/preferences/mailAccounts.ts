import { App } from '../App';
import type { MailAccount } from '../routing/route';

/** The user's mail account at another provider. The feature that connects it extends this interface. */
export interface OutlookAccount {
  loggedIn: boolean;
}
export interface GoogleAccount {
  loggedIn: boolean;
}

declare module '../App' {
  interface Application {
    outlookController?: OutlookAccount;
    googleController?: GoogleAccount;
  }
}

const byProvider = new Map<unknown, MailAccount>([
  ['microsoft', 'outlook'],
  ['google', 'google'],
]);

/** The account that the user signed in with, if any. */
export const signOnAccount = (): MailAccount | undefined => byProvider.get(App.getPref().ssoType);
