import { App, provide } from '#app/App';
import { forgetConsole, preferencesSaved } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { endAdministration } from '#service/portal/administration';
import type { PortalRecord } from '#service/portal/PortalRecord';
import { type ConsoleUser, type Credentials, ServiceACX } from '#service/portal/ServiceACX';
import type { ResponseStatus } from '#service/transport/answer';
import { ask } from '#service/transport/ask';

declare module '#app/App' {
  interface Application {
    /** Signs out of the admin console. With `isOnlyHere`, clears the local session without calling the service. */
    acxLogout(isOnlyHere?: boolean): void;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** `App.isACXLogin` has changed. */
    'smart:dashboard:acx:update': [];
  }
}

/**
 * The admin console session of partners and resellers, who manage a portal without being its users. It survives
 * reloads, and opens the main page with only the admin features. A portal user's sign-in or sign-out ends it.
 */
export const consoleSession = {
  /** Resumes the stored session. Calls `onGone` if there is none or it is no longer valid. */
  resume(onGone: () => void): void {
    const { acxSession, penGuid = '' } = App.getPref();
    const forget = () => {
      acxLogout(true);
      onGone();
    };
    if (acxSession)
      ServiceACX.getService(penGuid, ({ responseStatus }) => {
        if (responseStatus) return forget();
        enter(acxSession);
        vent.pub('smart:dashboard:acx:update');
        vent.pub('launch:main:page:controller');
      });
    else forget();
  },

  /**
   * Calls `onFailed` on failure, without a reason if the portal is not one of the console's. If the user has left the page
   * (`isCancelled`) when the console could open, only ends the new session.
   */
  async signIn(
    credentials: Credentials,
    isCancelled: () => boolean,
    onFailed: (reason?: ResponseStatus) => void,
  ): Promise<void> {
    const answer = await ask<{ sessionId: string }>((done) => ServiceACX.authenticate(credentials, done));
    if (answer.responseStatus) return onFailed(answer.responseStatus);
    const { sessionId } = answer;
    App.setUniPref({ hasAdminCookie: true });
    const { penGuid = '' } = App.getPref();
    const [acxService, user, reason] = await Promise.all([
      ask<PortalRecord>((done) => ServiceACX.getService(penGuid, done)),
      ask<ConsoleUser>(ServiceACX.getUser),
      App.startFeatures().then(
        () => undefined,
        () => ({ errorCode: 0, message: '' }),
      ),
    ]);
    if (acxService.responseStatus || reason || isCancelled()) {
      await endAdministration();
      if (!isCancelled()) onFailed(reason);
      return;
    }
    enter(sessionId);
    const acxUser = user.responseStatus ? undefined : user;
    App.setPref({ isAdminUser: true, hasLogin: false, acxSession: sessionId, acxService, acxUser });
    // The session is encrypted before it is stored, and an earlier reload would lose it.
    await preferencesSaved();
    vent.pub('launch:main:page:controller');
  },
};

function enter(sessionId: string): void {
  provide({ acxLogout });
  for (const event of ['storage', 'pageshow']) window.addEventListener(event, followTabs);
  App.isACXLogin = true;
  App.isAdmin = { sessionId };
  document.body.classList.add('is-acx');
  vent.pub('smart:dashboard:admin:update');
}

/** Leaves the console once another tab has ended its session. */
function followTabs(): void {
  if (App.getPref().acxService) return;
  acxLogout(true);
  App.startAfresh();
}

function acxLogout(isOnlyHere = false): void {
  for (const event of ['storage', 'pageshow']) window.removeEventListener(event, followTabs);
  App.isACXLogin = false;
  App.isAdmin = false;
  document.body.classList.remove('is-acx');
  App.removePreference('isAdminUser');
  forgetConsole();
  if (!isOnlyHere) void endAdministration().then(() => App.startAfresh());
}
