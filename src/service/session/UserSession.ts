import { App, provide } from '#app/App';
import { forgetRoute } from '#app/Globals';
import { deviceDialogs } from '#app/platform/deviceBridge';
import '#app/launch/pageAddress';
import { Portal } from '#app/platform/Portal';
import { forgetAccounts, forgetAnswers, type Preferences, preferencesSaved } from '#app/preferences/preferences';
import { logoutSuccess, store } from '#app/store';
import { vent } from '#base/bus';
import { escapeHtml, fillHtml } from '#base/html/markup';
import { K7RequestHandler, type LegacyRpcResult } from '../legacy/K7RequestHandler';
import { K7Service } from '../legacy/K7Service';
import { Discovery, endSignOn } from '../portal/Discovery';
import { ServiceAPI } from '../portal/ServiceAPI';
import type { Answer } from '../transport/answer';
import { MessagingAPI } from '../transport/MessagingAPI';
import { Data, userSettings } from '../user/userSettings';

/** What to do again once the session is renewed. Who has nothing to repeat passes nothing. */
type Retry = (() => void) | false | undefined;

declare module '#base/bus' {
  interface AppEvents {
    /** The session has expired while the user works: open another with this key and leave the page as it is. */
    'auth:renew': [authenticationKey: string];
    /** The key was refused: the user has to sign in again, but may look at the page first. */
    'show:session:expired:popup': [];
    /** The user signs out. The session still stands: tell the service now what it has to know. */
    'session:end': [];
    /** Stop what watches the session. */
    'reset:counter': [];
    'reset:usercontacts': [];
    'pdfviewer:close': [];
    /** Another user has signed in: the accounts that the last one had connected are gone. */
    'clean:resource': [];
    'show:maintenance:mode': [];
    'show:suspended:mode': [];
  }
}

declare module '#app/App' {
  interface Application {
    userSession: UserSession;
    /** Whoever got a refusal passes it on with what to repeat; all but an expired session is ignored. */
    checkSessionExpiredAPI(answer: Answer<unknown> | undefined, retry?: Retry): void;
    /** Raised before a command whose answer the caller checks for an expired session; its answer lowers it. */
    manualCheckSession: boolean;
    /** Signs the user out and starts the program afresh. */
    logout(): void;
    /** Asks, then removes everything that could sign somebody in on this device. */
    forgetMe(): void;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** Whose answers and connected accounts are kept here. */
    lastUser?: string;
    /** The cookie by which the identity provider's own session is watched. */
    cookie?: string | false;
  }
}

/** What no longer holds once the user has signed out. */
const signedOut: Partial<Preferences> = {
  token: '',
  authKey: '',
  loggedIn: false,
  ssouser: false,
  cookie: false,
};

/** Milliseconds that a sign-out waits for the service. */
const patience = 5000;
const minute = 60_000;

/**
 * The session of whoever uses the page: renews it when it has expired, ends it, and keeps one user's traces from the
 * next. There is one, from the start of the program to its end.
 */
export class UserSession {
  private readonly waiting = new Set<() => void>();
  private isRenewing = false;
  private isEnding = false;
  private isInMaintenance = false;
  /** When the last renewals were asked for. */
  private renewals: number[] = [];
  private readonly deliver = K7RequestHandler.onRequestComplete;
  /** Whose page this is. */
  private user: string | undefined;

  constructor() {
    vent.on('api:auth:renew:complete', this.onRenewed, this);
    globalThis.addEventListener?.('storage', this.onStored);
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

  /** The same check for an answer of the portal's older command interface. */
  checkSessionExpired({ success, errCode, errDesc, command }: LegacyRpcResult, retry?: Retry): void {
    if (success || command === 'removeUserPushSession') return;
    if (Number(errCode) === 1001010) this.renew(retry);
    if (Number(errCode) !== 1001009) return;
    const title = 'Maintenance';
    const dialogs = deviceDialogs();
    if (dialogs) dialogs.alert(errDesc, undefined, title);
    else vent.pub('alert:event', { title, message: escapeHtml(errDesc) });
  }

  /** Somebody has signed in, as the service tells. What another user has left in this browser goes. */
  takeUser(emailAddress: string): void {
    const isOther = ({ lastUser }: Preferences) => lastUser !== undefined && lastUser !== emailAddress;
    // one may have used this portal, and another the last one
    if ([App.getPref(), App.getUniPref()].some(isOther)) {
      this.forgetTraces();
      this.forgetAccounts();
    }
    this.user = emailAddress;
    App.setPref({ lastUser: emailAddress });
    App.setUniPref({ lastUser: emailAddress });
    endSignOn();
  }

  /**
   * The pages of a browser share one session. When another person signs in on one of them, the others would go on with
   * what is on their screen and that person's rights.
   */
  private readonly onStored = (): void => {
    if (this.isEnding || this.user === undefined || App.getPref().lastUser === this.user) return;
    this.isEnding = true;
    App.startAfresh();
  };

  /** Signs out. The page is left in any case, whether the service answers or not. */
  async end(): Promise<void> {
    if (this.isEnding) return;
    this.announceEnd();
    const { ssouser, penGuid = '' } = App.getPref();
    const { ssoEnabled, urls } = Discovery.discoveryData ?? {};
    const provider = ssouser && ssoEnabled && App.platform === 'web' && urls?.IdProxyLogout;
    const emailAddress = Data.settings?.emailAddress;

    await this.endAtService();
    this.forgetTraces();
    Portal.logout();
    await preferencesSaved();
    if (provider) App.redirectTo(signOutAddress(provider, penGuid, emailAddress));
    else App.startAfresh();
  }

  destroy(): void {
    vent.destroy(this);
    globalThis.removeEventListener?.('storage', this.onStored);
    K7RequestHandler.onRequestComplete = this.deliver;
  }

  /** One renewal at a time; everybody who asks meanwhile waits for it. */
  private renew(retry: Retry): void {
    if (this.isEnding) return;
    if (typeof retry === 'function') this.waiting.add(retry);
    if (this.isRenewing) return;
    const { authKey, keepLoggedIn } = App.getPref();
    this.renewals = [...this.renewals.filter((time) => time > Date.now() - minute), Date.now()];
    if (!authKey || !keepLoggedIn) void this.end();
    // a service that refuses the sessions it has just opened would be asked for ever
    else if (this.renewals.length > 5) this.askToSignIn();
    else {
      this.isRenewing = true;
      vent.pub('auth:renew', authKey);
    }
  }

  private onRenewed({ responseStatus }: Answer<unknown>): void {
    if (!this.isRenewing) return;
    this.isRenewing = false;
    const code = responseStatus?.errorCode;
    // a number means that the service did not speak: everybody waits for the next renewal
    if (typeof code === 'number') return;
    if (code) this.askToSignIn();
    const retries = [...this.waiting];
    this.waiting.clear();
    for (const retry of retries) retry();
  }

  /** Leaves the page to the user, who may have written something. */
  private askToSignIn(): void {
    this.waiting.clear();
    vent.pub('show:session:expired:popup');
  }

  private announceEnd(): void {
    this.isEnding = true;
    App.isBetweenSessions = true;
    this.waiting.clear();
    vent.pub('pdfviewer:close');
    vent.pub('session:end');
    vent.pub('show:main:page:loader', store.getState().locale.View.LOGGING_OUT_TEXT);
  }

  /** Whoever closes the page meanwhile is signed out already: only this page still knows the tokens. */
  private async endAtService(): Promise<void> {
    const { token, authKey } = App.getPref();
    MessagingAPI.setSessionToken(token || App.proxySessionToken || App.sessionToken || '');
    MessagingAPI.setAuthToken(authKey || MessagingAPI.authToken);
    this.endHere();

    const answered = new Promise<void>((done) => {
      userSettings.expireAuthenticationToken(() => void ServiceAPI.logout(() => done()));
    });
    await Promise.race([answered, new Promise((done) => setTimeout(done, patience))]);
    this.forgetTokens();
  }

  private endHere(): void {
    App.setPref(signedOut);
    App.proxySessionToken = false;
    vent.pub('reset:counter');
    endSignOn();
  }

  private forgetTokens(): void {
    MessagingAPI.setSessionToken('');
    MessagingAPI.setAuthToken('');
  }

  /** Everything that was fetched for a user, stored or on the screen. */
  private forgetTraces(): void {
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
    this.forgetTraces();
    this.forgetAccounts();
    App.setUniPref({ lastUser: undefined });
    App.clearPreferences();
    MessagingAPI.resetVPSUrl();
    Portal.removeAuthentication();
    await preferencesSaved();
    App.removePortal();
    if (!App.redirecting) App.startAfresh();
  }

  /** The portal is closed for a while. It may come back at another address. */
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

  /** Ends the session without the service, which would not listen. */
  private halt(event: 'show:maintenance:mode' | 'show:suspended:mode', text: string, callback?: () => void): void {
    this.endHere();
    this.forgetTokens();
    vent.pub(event);
    vent.pub('alert:event', { title: ' ', message: fillHtml(text), hideCloseIcon: true, callback });
  }
}

function signOutAddress(address: string, portalGuid: string, emailAddress: string | undefined): string {
  const page = new URL(address, location.href);
  page.searchParams.set('ServiceGuid', portalGuid);
  if (emailAddress) page.searchParams.set('EmailAddress', emailAddress);
  return page.href;
}
