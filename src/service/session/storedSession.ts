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
    /** Email address of the user whom `token` and `authKey` belong to. Until a sign-in has finished, a random text. */
    sessionOwner?: string;
  }
}

/**
 * The signed-in user's email address. The preference `emailAddress` may meanwhile hold an address that was typed into
 * the sign-in page on another tab.
 */
export const ownAddress = (): string | undefined => App.signedInUser ?? App.getPref().emailAddress;

/** The `sessionOwner` for whom this tab is signing in. Undefined if there was none. */
let expectedOwner: string | undefined;

/** Whether this tab may use and replace the stored token and key, which all tabs of the browser share. */
export function ownsStoredSession(): boolean {
  const owner = App.signedInUser ?? expectedOwner;
  return owner === undefined || App.getPref().sessionOwner === owner;
}

/**
 * Call before signing in with the stored credentials. They are this tab's until another tab signs out or starts a
 * sign-in of its own.
 */
export function claimStoredSession(): void {
  expectedOwner = App.getPref().sessionOwner;
}

/**
 * Whether this tab may finish signing in this user, or would undo what another tab has done meanwhile. If a sign-in is
 * in progress there, waits until its user is known: two tabs of the same user can both finish.
 */
export async function mayFinishSignIn(emailAddress: string): Promise<boolean> {
  const isOwnerUnknown = () => !ownsStoredSession() && /^[^@]+$/.test(App.getPref().sessionOwner ?? '');
  for (let waits = 0; waits < 50 && isOwnerUnknown(); waits++) await new Promise((done) => setTimeout(done, 100));
  return ownsStoredSession() || App.getPref().sessionOwner === emailAddress;
}

/** The stored token and key, or neither if they may be another user's. Use this instead of reading the preferences. */
export function storedSession(): Pick<Preferences, 'token' | 'authKey'> {
  const { token, authKey } = ownsStoredSession() ? App.getPref() : {};
  return { token, authKey };
}

/** The token for this tab's requests: the one shared by the user's tabs, or else its own. */
export const currentSessionToken = (): string | undefined => storedSession().token || App.sessionToken;

/** Replaces the stored token, or clears it with false, unless it belongs to another tab's sign-in. */
export function storeSessionToken(token: string | false): void {
  if (ownsStoredSession()) App.setPref({ token });
}

/** Call before storing credentials whose user is not known yet. Signed-in tabs continue on their own sessions. */
export function dropStoredSession(): void {
  App.signedInUser = undefined;
  expectedOwner = Math.random().toString(36).slice(2);
  App.setPref({ sessionOwner: expectedOwner, token: false, authKey: false });
}
