import { App } from '#app/App';
import type { Preferences } from '#app/preferences/preferences';

declare module '#app/App' {
  interface Application {
    /** Email address of the user signed in on this tab. */
    signedInUser?: string | undefined;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** Email address of the user whom `token` and `authKey` belong to. Empty until a sign-in has finished. */
    sessionOwner?: string;
  }
}

/** Whether this tab may use and replace the stored token and key, which all tabs of the browser share. */
export const ownsStoredSession = (): boolean =>
  App.signedInUser === undefined || App.getPref().sessionOwner === App.signedInUser;

/** The stored token and key, or neither if they may be another user's. Use this instead of reading the preferences. */
export function storedSession(): Pick<Preferences, 'token' | 'authKey'> {
  const { token, authKey } = ownsStoredSession() ? App.getPref() : {};
  return { token, authKey };
}

/** The token for this tab's requests: the one shared by the user's tabs, or else its own. */
export const currentSessionToken = (): string | undefined => storedSession().token || App.sessionToken;

/** Call before storing credentials whose user is not known yet. Signed-in tabs continue on their own sessions. */
export function dropStoredSession(): void {
  App.signedInUser = undefined;
  App.setPref({ sessionOwner: '', token: false, authKey: false });
}
