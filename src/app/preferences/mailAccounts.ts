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
