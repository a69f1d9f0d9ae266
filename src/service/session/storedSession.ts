import { App } from '#app/App';
import { forgetUser, type Preferences } from '#app/preferences/preferences';
import { isOfOtherPortal, isOfPerson, labelOf, pageOwner } from './pageOwner';
import { holdPresence } from './presence';

declare module '#app/App' {
  interface Application {
    /** The session that this page has opened itself. Another tab may have stored a newer one. */
    sessionToken?: string;
    /** A session that a link has handed over, until the page has a session of its own. */
    proxySessionToken?: string | false;
    /** A token from a link, until it is exchanged. Takes precedence over all other tokens. */
    temporarySessionToken?: string;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** Label of the user whom `token` and `authKey` belong to. Until a sign-in has finished, that of a random name. */
    sessionOwner?: string;
    /** The keys that windows opened from here have been given, separated by spaces. A later sign-in replaces `authKey`. */
    lentKeys?: string;
    /** Label of the user who signed in last, and owns the cached responses and connected accounts. */
    lastUser?: string;
    /** Whether that user is signed in. */
    loggedIn?: boolean;
    /** The cookie used to monitor the identity provider's session. */
    cookie?: string | false;
  }
}

/** The `sessionOwner` for whom this page is signing in. Undefined before the first sign-in. */
let expectedOwner: string | undefined;

/**
 * The signed-in user's email address. The preference `emailAddress` may meanwhile hold an address that was typed into
 * the sign-in page on another tab.
 */
export const ownAddress = (): string | undefined => pageOwner.emailAddress ?? App.getPref().emailAddress;

/** Whether this page may use and replace the stored token and key. */
export function ownsStoredSession(): boolean {
  const { emailAddress } = pageOwner;
  const owner = emailAddress === undefined ? expectedOwner : labelOf(emailAddress);
  return owner === undefined || (App.getPref().sessionOwner ?? '') === owner;
}

/**
 * Call before signing in with the stored credentials. Unless they are another portal's, they are this page's until
 * another tab signs out or starts a sign-in of its own.
 */
export function claimStoredSession(): void {
  const { sessionOwner = '' } = App.getPref();
  expectedOwner = isOfOtherPortal(sessionOwner) ? 'nobody' : sessionOwner;
}

/** Removes credentials from before their owner's label had a portal in it. */
export function dropUnlabelledSession(): void {
  if (!App.getPref().sessionOwner?.includes(' ')) App.setPref({ token: false, authKey: false });
}

/** Call before storing credentials whose user is not known yet. Signed-in tabs continue on their own sessions. */
export function dropStoredSession(): void {
  holdPresence();
  pageOwner.emailAddress = undefined;
  expectedOwner = labelOf(Math.random().toString(36).slice(2));
  App.setPref({ sessionOwner: expectedOwner, token: false, authKey: false });
}

/**
 * Whether this page may finish signing in this user, or would undo what another tab has done meanwhile. If a sign-in is
 * in progress there, waits until its user is known: two tabs of the same user can both finish.
 */
export async function mayFinishSignIn(emailAddress: string): Promise<boolean> {
  const isOwnerUnknown = () => !ownsStoredSession() && /^[^@]+$/.test(App.getPref().sessionOwner ?? '');
  for (let waits = 0; waits < 50 && isOwnerUnknown(); waits++) await new Promise((done) => setTimeout(done, 100));
  return ownsStoredSession() || App.getPref().sessionOwner === labelOf(emailAddress);
}

/** The stored token and keys, or none if they may be another user's. Use this instead of reading the preferences. */
export function storedSession(): Pick<Preferences, 'token' | 'authKey' | 'lentKeys'> {
  const { token, authKey, lentKeys } = ownsStoredSession() ? App.getPref() : {};
  return { token, authKey, lentKeys };
}

/** Whether the stored token and key are this person's. */
export function isStoredUser(emailAddress: string): boolean {
  const { lastUser = '', sessionOwner = lastUser } = App.getPref();
  return isOfPerson(sessionOwner, emailAddress);
}

/** The session token of this page's requests. */
export const currentSessionToken = (): string | undefined =>
  App.temporarySessionToken || storedSession().token || App.proxySessionToken || App.sessionToken || undefined;

/** Signs out this browser, before the service is asked. */
export function endStoredSession(): void {
  const { emailAddress } = pageOwner;
  if (ownsStoredSession()) {
    forgetUser();
    const nothing = { token: '', authKey: '', lentKeys: undefined, sessionOwner: '' };
    App.setPref({ ...nothing, loggedIn: false, ssouser: false, cookie: false });
  }
  // Another user's credentials stay, but this user's other tabs must still sign out. A sign-in that gives way to
  // another tab's has no user yet, and must not sign that tab out.
  else if (emailAddress !== undefined && App.getPref().lastUser === labelOf(emailAddress))
    App.setPref({ loggedIn: false });
}

/** Replaces the stored token, or clears it with false, unless it belongs to another tab's sign-in. */
export function storeSessionToken(token: string | false): void {
  if (ownsStoredSession()) App.setPref({ token });
}
