import { App, provide } from '#app/App';
import { forgetRoute } from '#app/Globals';
import { deviceDialogs } from '#app/platform/deviceBridge';
import { Portal } from '#app/platform/Portal';
import {
  forgetAccounts,
  forgetAccountTokens,
  forgetAnswers,
  type Preferences,
  preferencesSaved,
} from '#app/preferences/preferences';
import { logoutSuccess, store } from '#app/store';
import { vent } from '#base/bus';
import { escapeHtml, fillHtml } from '#base/html/markup';
import { K7RequestHandler, LEGACY_MAINTENANCE, type LegacyRpcResult } from '../legacy/K7RequestHandler';
import { K7Service } from '../legacy/K7Service';
import { Discovery, endSignOn } from '../portal/Discovery';
import { ServiceAPI } from '../portal/ServiceAPI';
import type { Answer, ResponseStatus } from '../transport/answer';
import { ask } from '../transport/ask';
import { MessagingAPI } from '../transport/MessagingAPI';
import { Data, userSettings } from '../user/userSettings';
import { currentSessionToken, ownsStoredSession, storedSession } from './storedSession';

/** Repeats a request after the session is renewed. Falsy if there is nothing to repeat. */
type Retry = (() => void) | false | undefined;

declare module '#base/bus' {
  interface AppEvents {
    /** The session expired during use: open a new one with this key, without changing the page. */
    'auth:renew': [authenticationKey: string];
    /** A renewal got no response from the service. It will be repeated; screens stop loading meanwhile. */
    'auth:renew:unanswered': [status: ResponseStatus];
    /**
     * Renewal failed. The user must sign in again, but can still view the page first. `retries` repeat the rejected
     * requests.
     */
    'show:session:expired:popup': [retries?: Array<() => void>];
    /** There is a valid session again. The prompt to sign in closes, and its requests are repeated. */
    'session:resume': [];
    /** The user is signing out. The session is still valid, so subscribers can send their last requests. */
    'session:end': [];
    /** Stops the session timers. */
    'reset:counter': [];
    'reset:usercontacts': [];
    'pdfviewer:close': [];
    /** The user has changed, and the previous user's connected accounts were removed. */
    'clean:resource': [];
    'show:maintenance:mode': [];
    'show:suspended:mode': [];
  }
}

declare module '#app/App' {
  interface Application {
    userSession: UserSession;
    /** If the response reports an expired session, renews it and calls `retry`. Ignores any other response. */
    checkSessionExpiredAPI(answer: Answer<unknown> | undefined, retry?: Retry): void;
    /** Set before a legacy command to skip the automatic expired-session check. Reset by the next response. */
    manualCheckSession: boolean;
    /** Signs the user out and restarts the app. */
    logout(): void;
    /** After confirmation, removes all credentials stored on this device. */
    forgetMe(): void;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** Email address of the user who owns the cached responses and connected accounts. */
    lastUser?: string;
    /** The cookie used to monitor the identity provider's session. */
    cookie?: string | false;
  }
}

/** The preferences that a sign-out resets. */
const signedOut: Partial<Preferences> = {
  token: '',
  authKey: '',
  sessionOwner: '',
  loggedIn: false,
  ssouser: false,
  cookie: false,
};

/** Milliseconds that a sign-out waits for the service. */
const signOutTimeout = 5000;
/** Milliseconds until a renewal that got no response is repeated. */
const renewalDelay = 10_000;
const minute = 60_000;

/**
 * Renews an expired session, signs out, and keeps one user's data from reaching the next. A single instance exists for
 * the lifetime of the app.
 */
export class UserSession {
  private readonly waiting = new Set<() => void>();
  private isRenewing = false;
  private isEnding = false;
  private isInMaintenance = false;
  /** Timestamps of the last minute's renewals after which no rejected request has succeeded. */
  private renewals: number[] = [];
  private readonly deliver = K7RequestHandler.onRequestComplete;
  /** Set while a renewal that got no response waits to be repeated. */
  private renewalTimer: ReturnType<typeof setTimeout> | undefined;
  private isRenewalRepeated = false;
  /** The session token at the time of the last prompt to sign in again. */
  private expiredToken: string | undefined;
  /** This tab's copy of the `ssouser` preference, which another tab's sign-out resets. */
  private isSsoUser = false;

  constructor() {
    vent.on('api:auth:renew:complete', this.onRenewed, this);
    vent.on('api:session:recover', () => this.renewals.splice(0), this);
    vent.on('update:online:status', (isOnline) => isOnline && this.repeatRenewal(), this);
    globalThis.addEventListener?.('online', this.repeatRenewal);
    globalThis.addEventListener?.('storage', this.onStorageChanged);
    K7RequestHandler.onRequestComplete = (result, completion) => {
      if (!App.manualCheckSession) this.checkSessionExpired(result);
      App.manualCheckSession = false;
      this.deliver(result, completion);
    };
    provide({
      userSession: this,
      manualCheckSession: false,
      checkSessionExpiredAPI: (answer, retry) => {
        if (`${answer?.responseStatus?.errorCode}` === '811') this.renew(retry);
      },
      logout: () => void this.end(),
      forgetMe: () => this.askToForget(),
      maintenanceMode: () => this.enterMaintenance(),
      suspendedMode: () => this.suspend(),
      isMaintenanceShown: () => this.isInMaintenance,
    });
  }

  /** Handles the expired-session and maintenance codes of a legacy API response. */
  checkSessionExpired({ success, errCode, errDesc, command }: LegacyRpcResult, retry?: Retry): void {
    if (success || command === 'removeUserPushSession') return;
    if (Number(errCode) === 1001010) this.renew(retry);
    if (Number(errCode) !== LEGACY_MAINTENANCE) return;
    const title = 'Maintenance';
    const dialogs = deviceDialogs();
    if (dialogs) dialogs.alert(errDesc, undefined, title);
    else vent.pub('alert:event', { title, message: escapeHtml(errDesc) });
  }

  /** Records who has signed in, and clears any data that a different user left in this browser. */
  takeUser(emailAddress: string): void {
    const isOther = ({ lastUser }: Preferences) => lastUser !== undefined && lastUser !== emailAddress;
    // the last user of this portal and the last user of any portal may differ
    if ([App.getPref(), App.getUniPref()].some(isOther)) {
      this.clearUserData();
      this.forgetAccounts();
    }
    App.signedInUser = emailAddress;
    App.proxySessionToken = false;
    this.isSsoUser = Boolean(App.getPref().ssouser);
    App.setPref({ lastUser: emailAddress, sessionOwner: emailAddress, loggedIn: true });
    App.setUniPref({ lastUser: emailAddress });
    endSignOn();
  }

  /** Follows other tabs: a sign-out, a different user's sign-in, and the same user's after the session expired. */
  private readonly onStorageChanged = (): void => {
    if (this.isEnding || App.signedInUser === undefined) return;
    const { loggedIn, lastUser } = App.getPref();
    if (!loggedIn) void this.end();
    else if (lastUser !== App.signedInUser) {
      this.isEnding = true;
      App.isBetweenSessions = true;
      App.startAfresh();
    } else if (this.expiredToken !== undefined) {
      const { token } = storedSession();
      if (token && token !== this.expiredToken) this.resume();
    }
  };

  /** Signs out and leaves the page, even if the service does not respond. */
  async end(): Promise<void> {
    if (this.isEnding) return;
    this.announceEnd();
    const { ssouser, penGuid = '' } = App.getPref();
    const isSsoUser = ownsStoredSession() ? ssouser : this.isSsoUser;
    const { ssoEnabled, urls } = Discovery.discoveryData ?? {};
    const provider = isSsoUser && ssoEnabled && App.platform === 'web' && urls?.IdProxyLogout;
    const emailAddress = Data.settings?.emailAddress;

    await this.endAtService();
    // another user may have signed in on another tab meanwhile, and would lose their data
    if (App.signedInUser === undefined || App.getPref().lastUser === App.signedInUser) this.clearUserData();
    Portal.logout();
    await preferencesSaved();
    if (provider) App.redirectTo(signOutAddress(provider, penGuid, emailAddress));
    else App.startAfresh();
  }

  destroy(): void {
    vent.destroy(this);
    clearTimeout(this.renewalTimer);
    App.signedInUser = undefined;
    globalThis.removeEventListener?.('online', this.repeatRenewal);
    globalThis.removeEventListener?.('storage', this.onStorageChanged);
    K7RequestHandler.onRequestComplete = this.deliver;
  }

  /** Runs one renewal at a time; concurrent callers queue their retries. */
  private renew(retry: Retry): void {
    if (this.isEnding) return;
    if (typeof retry === 'function') this.waiting.add(retry);
    // a caller that joins an automatic repeat must also learn of its failure
    this.isRenewalRepeated = false;
    if (this.isRenewing) return;
    clearTimeout(this.renewalTimer);
    this.renewalTimer = undefined;
    const { authKey, keepLoggedIn } = App.getPref();
    this.renewals = [...this.renewals.filter((time) => time > Date.now() - minute), Date.now()];
    if (!ownsStoredSession()) this.askToSignIn();
    else if (!authKey || !keepLoggedIn) void this.end();
    // avoid an endless loop if the service rejects each new session
    else if (this.renewals.length > 5) this.askToSignIn();
    else {
      this.isRenewing = true;
      vent.pub('auth:renew', authKey);
    }
  }

  private onRenewed({ responseStatus }: Answer<unknown>): void {
    if (!this.isRenewing) return;
    this.isRenewing = false;
    // a numeric code is a transport failure
    if (typeof responseStatus?.errorCode === 'number') {
      this.renewLater(responseStatus);
      return;
    }
    if (responseStatus) this.askToSignIn();
    else this.resume();
    const retries = [...this.waiting];
    this.waiting.clear();
    for (const retry of retries) retry();
  }

  /** Keeps the user signed in and the retries queued. Automatic repeats are not reported again. */
  private renewLater(status: ResponseStatus): void {
    // only sessions that the service opened count towards the limit
    this.renewals.pop();
    this.renewalTimer = setTimeout(this.repeatRenewal, renewalDelay);
    if (!this.isRenewalRepeated) vent.pub('auth:renew:unanswered', status);
  }

  private readonly repeatRenewal = (): void => {
    if (this.renewalTimer === undefined) return;
    this.renew(undefined);
    this.isRenewalRepeated = true;
  };

  /** Prompts instead of signing out, because the user may have unsaved input. */
  private askToSignIn(): void {
    const retries = [...this.waiting];
    this.waiting.clear();
    this.expiredToken = currentSessionToken() ?? '';
    vent.pub('show:session:expired:popup', retries);
  }

  private resume(): void {
    this.expiredToken = undefined;
    vent.pub('session:resume');
  }

  private announceEnd(): void {
    this.isEnding = true;
    App.isBetweenSessions = true;
    this.waiting.clear();
    vent.pub('pdfviewer:close');
    vent.pub('session:end');
    vent.pub('show:main:page:loader', store.getState().locale.View.LOGGING_OUT_TEXT);
  }

  /** Clears the stored tokens before sending the requests, so that closing the tab meanwhile still signs out. */
  private async endAtService(): Promise<void> {
    const { token, authKey } = storedSession();
    const ownToken = App.sessionToken;
    const sharedToken = token || App.proxySessionToken || ownToken || '';
    MessagingAPI.setSessionToken(sharedToken);
    MessagingAPI.setAuthToken(authKey || MessagingAPI.authToken);
    this.endLocally();

    const signOut = async () => {
      await ask(userSettings.expireAuthenticationToken);
      await ask(ServiceAPI.logout);
      if (!ownToken || ownToken === sharedToken) return;
      MessagingAPI.setSessionToken(ownToken);
      await ask(ServiceAPI.logout);
    };
    await Promise.race([signOut(), new Promise((done) => setTimeout(done, signOutTimeout))]);
    K7Service.logout();
  }

  private endLocally(): void {
    if (ownsStoredSession()) {
      forgetAccountTokens();
      App.setPref(signedOut);
    }
    // Another user's credentials stay, but this user's other tabs must still sign out. A sign-in that gives way to
    // another tab's has no user yet, and must not sign that tab out.
    else if (App.signedInUser !== undefined && App.getPref().lastUser === App.signedInUser)
      App.setPref({ loggedIn: false });
    App.proxySessionToken = false;
    vent.pub('reset:counter');
    endSignOn();
  }

  /** Clears the user's cached responses and in-memory state. */
  private clearUserData(): void {
    forgetAnswers();
    App.removePreference('defaultLabelGuid');
    store.dispatch(logoutSuccess());
    forgetRoute();
    vent.pub('reset:usercontacts');
  }

  private forgetAccounts(): void {
    forgetAccounts();
    vent.pub('clean:resource');
  }

  private askToForget(): void {
    const { FORGET_ME, REMOVE_AUTHENTICATION_CONFIRM } = store.getState().locale.View;
    vent.pub('confirm:event', {
      title: FORGET_ME,
      message: fillHtml(REMOVE_AUTHENTICATION_CONFIRM),
      callback: (isConfirmed) => {
        if (isConfirmed) void this.forget();
      },
    });
  }

  private async forget(): Promise<void> {
    if (this.isEnding) return;
    this.announceEnd();
    if (App.sessionToken) await this.endAtService();
    this.clearUserData();
    this.forgetAccounts();
    App.setUniPref({ lastUser: undefined });
    App.clearPreferences();
    MessagingAPI.resetVPSUrl();
    Portal.removeAuthentication();
    await preferencesSaved();
    App.removePortal();
    if (!App.redirecting) App.startAfresh();
  }

  /** Shows the maintenance notice, then looks the portal up again in case its URL has changed. */
  private enterMaintenance(): void {
    this.isInMaintenance = true;
    const { penGuid, apiUrl } = App.getPref();
    this.halt('show:maintenance:mode', store.getState().locale.Login.MAINTENANCE_MESSAGE, () => {
      this.isInMaintenance = Boolean(penGuid);
      if (!penGuid) return;
      ServiceAPI.publicGetService(penGuid, (answer) => {
        this.isInMaintenance = false;
        const address = answer.responseStatus ? undefined : answer.urls.MessagingApi;
        if (!address || address === apiUrl) return;
        K7Service.updateAPIUrl(address);
        App.setPref({ apiUrl: address });
      });
    });
  }

  private suspend(): void {
    this.halt('show:suspended:mode', store.getState().locale.Login.SUSPENDED_MESSAGE);
  }

  /** Ends the session locally, because the portal is not accepting requests. */
  private halt(event: 'show:maintenance:mode' | 'show:suspended:mode', text: string, callback?: () => void): void {
    this.endLocally();
    K7Service.logout();
    App.signedInUser = undefined;
    vent.pub(event);
    // a question would stay open beneath the alert, and then on the sign-in page
    vent.pub('close:alert:event');
    const onClose = { callback, escapecallback: callback };
    vent.pub('alert:event', { title: ' ', message: fillHtml(text), hideCloseIcon: true, ...onClose });
  }
}

function signOutAddress(address: string, portalGuid: string, emailAddress: string | undefined): string {
  const page = new URL(address, location.href);
  page.searchParams.set('ServiceGuid', portalGuid);
  if (emailAddress) page.searchParams.set('EmailAddress', emailAddress);
  return page.href;
}
