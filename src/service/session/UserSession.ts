import { App, provide } from '#app/App';
import { Portal } from '#app/platform/Portal';
import { type Preferences, preferencesSaved } from '#app/preferences/preferences';
import { store } from '#app/store';
import { atMost } from '#base/atMost';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { K7Service } from '../legacy/K7Service';
import { watchLegacyAnswers } from '../legacy/watchLegacyAnswers';
import { endAdministration } from '../portal/administration';
import { endSignOn, holdSignOn, signOutAddress } from '../portal/Discovery';
import { ServiceAPI } from '../portal/ServiceAPI';
import { type Answer, codeOf, SESSION_EXPIRED } from '../transport/answer';
import { ask } from '../transport/ask';
import { MessagingAPI } from '../transport/MessagingAPI';
import { userSettings } from '../user/userSettings';
import { dropKeptWork, lastSaves } from './keptWork';
import { PortalHalt } from './PortalHalt';
import { isOfOtherPortal, isOfPerson, labelOf, pageOwner } from './pageOwner';
import { endPresence, holdPresence, othersLeft } from './presence';
import { type OnNotRenewed, Renewal } from './Renewal';
import { currentSessionToken, endStoredSession, ownsStoredSession, storedSession } from './storedSession';
import { clearStoredData, clearUserData, disconnectAccounts } from './userData';
import { visitProvider } from './visitProvider';

declare module '#base/bus' {
  interface AppEvents {
    /** The user is signing out. The session is still valid, so subscribers can send their last requests. */
    'session:end': [];
    /** Stops the session timers. */
    'reset:counter': [];
    'pdfviewer:close': [];
  }
}

declare module '#app/App' {
  interface Application {
    userSession: UserSession;
    /**
     * If the response reports an expired session, renews it and calls `retry`. Ignores any other response. A caller that
     * can't wait for as long as that takes gives `onNotRenewed`, which is then called instead.
     */
    checkSessionExpiredAPI(
      answer: Answer<unknown> | undefined,
      retry?: (() => void) | false,
      onNotRenewed?: OnNotRenewed,
    ): void;
    /** Signs the user out and restarts the app. */
    logout(): void;
    /** After confirmation, removes all credentials stored on this device. */
    forgetMe(): void;
  }
}

/** Milliseconds that a sign-out waits for the service. */
const signOutTimeout = 5000;

/** Signs out, and keeps one user's data from reaching the next. A single instance exists for the lifetime of the app. */
export class UserSession {
  readonly renewal = new Renewal();
  private readonly stopLegacy = watchLegacyAnswers(() => this.renewal.renew());
  /** This tab's copy of the `ssouser` preference, which another tab's sign-out resets. */
  private isSsoUser = false;

  constructor() {
    globalThis.addEventListener?.('storage', this.followTabs);
    new PortalHalt(() => this.halt()).provide();
    provide({
      userSession: this,
      checkSessionExpiredAPI: (answer, retry, onNotRenewed) => {
        if (answer?.responseStatus && codeOf(answer) === SESSION_EXPIRED)
          this.renewal.renew(retry || undefined, onNotRenewed);
      },
      logout: () => void this.end(),
      forgetMe: () => this.askToForget(),
    });
  }

  destroy(): void {
    this.renewal.destroy();
    this.stopLegacy();
    pageOwner.emailAddress = undefined;
    globalThis.removeEventListener?.('storage', this.followTabs);
  }

  /** Records who has signed in, and clears any data that a different user left in this browser. */
  takeUser(emailAddress: string): void {
    const isOther = ({ lastUser }: Preferences) => lastUser !== undefined && !isOfPerson(lastUser, emailAddress);
    // the last user of this portal and the last user of any portal may differ
    if ([App.getPref(), App.getUniPref()].some(isOther)) {
      clearUserData();
      disconnectAccounts();
    }
    // a previous user's session, unless this administrator's own has replaced it
    if (!App.isAdmin) void endAdministration();
    pageOwner.emailAddress = emailAddress;
    const owner = labelOf(emailAddress);
    holdPresence(owner);
    dropKeptWork(emailAddress);
    App.proxySessionToken = false;
    this.isSsoUser = Boolean(App.getPref().ssouser);
    App.setPref({ lastUser: owner, sessionOwner: owner, loggedIn: true });
    App.setUniPref({ lastUser: owner });
    endSignOn();
  }

  /** Signs out and leaves the page, even if the service does not respond. */
  async end(): Promise<void> {
    if (App.isBetweenSessions) return;
    await this.announceEnd();
    const { emailAddress } = pageOwner;
    const providerPage = this.findProviderPage();
    await this.endAtService();
    // another user may have signed in on another tab meanwhile, and would lose their data
    if (emailAddress === undefined || App.getPref().lastUser === labelOf(emailAddress)) clearStoredData();
    Portal.logout();
    await this.endAtProvider(providerPage);
    App.startAfresh();
  }

  /** Follows other tabs: a sign-out, a different user's sign-in, and the same user's after the session expired. */
  private readonly followTabs = (): void => {
    const { emailAddress } = pageOwner;
    const { loggedIn, lastUser } = App.getPref();
    if (App.isBetweenSessions || emailAddress === undefined || isOfOtherPortal(lastUser)) return;
    if (!loggedIn) void this.end();
    else if (lastUser === labelOf(emailAddress)) this.renewal.checkOtherTabs();
    else void this.saveLast().then(() => App.startAfresh());
  };

  private async saveLast(): Promise<void> {
    App.isBetweenSessions = true;
    const saved = lastSaves();
    this.renewal.giveUp();
    vent.pub('show:main:page:loader', store.getState().locale.View.LOGGING_OUT_TEXT);
    await saved;
  }

  private async announceEnd(): Promise<void> {
    await this.saveLast();
    vent.pub('pdfviewer:close');
    vent.pub('session:end');
  }

  /** Clears the stored tokens before sending the requests, so that closing the tab meanwhile still signs out. */
  private async endAtService(): Promise<void> {
    const ownToken = App.sessionToken;
    const token = currentSessionToken() ?? '';
    MessagingAPI.setSessionToken(token);
    MessagingAPI.setAuthToken(storedSession().authKey || MessagingAPI.authToken);
    this.endLocally();

    const signOut = async () => {
      await othersLeft();
      await ask(userSettings.expireAuthenticationToken);
      await ask(ServiceAPI.logout);
      if (!ownToken || ownToken === token) return;
      MessagingAPI.setSessionToken(ownToken);
      await ask(ServiceAPI.logout);
    };
    await atMost(signOutTimeout, Promise.all([signOut(), endAdministration()]));
    K7Service.logout();
  }

  /** The page that ends the user's session at the identity provider. Ask before the preferences are cleared. */
  private findProviderPage(): string | undefined {
    const isSsoUser = ownsStoredSession() ? App.getPref().ssouser : this.isSsoUser;
    return isSsoUser ? signOutAddress(pageOwner.emailAddress) : undefined;
  }

  private async endAtProvider(providerPage: string | undefined): Promise<void> {
    await preferencesSaved();
    holdSignOn();
    if (providerPage) await visitProvider(providerPage);
  }

  private endLocally(): void {
    endStoredSession();
    void endPresence();
    App.proxySessionToken = false;
    vent.pub('reset:counter');
  }

  /** Ends the session without a request, because the portal accepts none. */
  private halt(): void {
    this.renewal.giveUp();
    this.endLocally();
    endSignOn();
    K7Service.logout();
    pageOwner.emailAddress = undefined;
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
    if (App.isBetweenSessions) return;
    await this.announceEnd();
    const providerPage = this.findProviderPage();
    if (App.sessionToken) await this.endAtService();
    dropKeptWork();
    clearStoredData();
    disconnectAccounts();
    App.setUniPref({ lastUser: undefined });
    App.clearPreferences();
    MessagingAPI.resetVPSUrl();
    Portal.removeAuthentication();
    await this.endAtProvider(providerPage);
    App.removePortal();
    if (!App.redirecting) App.startAfresh();
  }
}
