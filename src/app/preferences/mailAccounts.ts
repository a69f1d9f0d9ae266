/** The user's mail account at another provider. The room that connects it says what more it offers. */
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
