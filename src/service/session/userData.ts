import { App } from '#app/App';
import { forgetRoute } from '#app/Globals';
import {
  forgetAccounts,
  forgetAnswers,
  forgetUser,
  isConsoleKept,
  portalsWithoutKey,
} from '#app/preferences/preferences';
import { logoutSuccess, store } from '#app/store';
import { vent } from '#base/bus';
import { endAdministration } from '../portal/administration';
import { endPresence, isAnyonePresent } from './presence';

declare module '#base/bus' {
  interface AppEvents {
    'reset:usercontacts': [];
    /** The user has changed, and the previous user's connected accounts were removed. */
    'clean:resource': [];
  }
}

/** Clears the user's cached responses. Enough for a page that is being left: an emptied list would load its next page. */
export function clearStoredData(): void {
  forgetAnswers();
  App.removePreference('defaultLabelGuid');
  vent.pub('reset:usercontacts');
}

/** Clears the user's cached responses and in-memory state. */
export function clearUserData(): void {
  clearStoredData();
  store.dispatch(logoutSuccess());
  forgetRoute();
}

export function disconnectAccounts(): void {
  forgetAccounts();
  vent.pub('clean:resource');
}

/**
 * Removes what is left of a user who closed the page without signing out. Call it where the page has no credential to sign
 * them in with. Does nothing while a user is signed in on another tab.
 */
export async function forgetAbsentUser(): Promise<void> {
  await endPresence();
  if (await isAnyonePresent()) return;
  // the console waits for its own next visit
  if (!isConsoleKept()) void endAdministration();
  forgetUser();
  for (const code of portalsWithoutKey()) forgetUser(code);
  // accounts stay connected for their owner, whom the next user is compared with
  if (App.getPref().connectedAccounts) return;
  forgetAccounts();
  App.setPref({ lastUser: undefined, sessionOwner: undefined });
}
