import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { isSSOUser } from '#app/permissions/isSSOUser';
import { device } from '#app/platform/deviceBridge';
import { isSeparate, preferencesSaved } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { signOutAddress } from '#service/portal/Discovery';
import { endAtService } from '#service/session/endAtService';
import { endPresence } from '#service/session/presence';
import { session } from '#service/session/session';
import { dropStoredSession, storedSession, storeSessionToken } from '#service/session/storedSession';
import { forgetAbsentUser } from '#service/session/userData';
import type { Answer, ResponseStatus } from '#service/transport/answer';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { userSettings } from '#service/user/userSettings';
import { BaseController } from '#view/BaseController';
import { tellRefusal } from '#view/onRefusal';
import type { LoginState } from '../login/LoginState';
import { loginNotices } from '../login/loginNotices';
import type { AfterLogin } from './AfterLogin';
import { closeAfterLogin } from './closeAfterLogin';
import { isStale } from './isStale';

declare module '#app/App' {
  interface Application {
    /** Whether `proxySessionToken` comes from single sign-on. */
    isProxySessionSso?: boolean;
  }
}

const mayStayLoggedIn = () => App.portalPermissionsManager.isKeepMeLoggedInEnabled;

const isUnanswered = ({ errorCode }: ResponseStatus) => typeof errorCode === 'number';
const isExpired = ({ errorCode }: ResponseStatus) => ['811', '907'].includes(`${errorCode}`);

/** What the user signs in with: the token or the key of an earlier visit, or anything else. */
type Credential = 'stored token' | 'stored key' | 'new';

/** Signs in without the form, using the "keep me logged in" key or an existing session token. */
export class SessionLogin extends BaseController {
  private keyRequest: AbortController | undefined;

  constructor(
    private readonly state: LoginState,
    private readonly afterLogin: AfterLogin,
  ) {
    super();
    vent.on('auth:login', (key) => this.withKey(key), this);
    vent.on('auth:set:token', this.keepToken, this);
    vent.on('auth:token:login', this.withToken, this);
    vent.on('auth:renew:unanswered', (status) => tellRefusal(status, { offlineBar: true }), this);
    vent.on('api:get:new:authentication:token:complete', this.keepKey, this);
  }

  /** Continues after a successful password sign-in. */
  enter(token: string): void {
    this.keepToken(token);
    void this.finish('new');
    this.askForKey();
  }

  withKey(key: string, credential: Credential = 'stored key'): void {
    this.state.showProgress();
    MessagingAPI.setAuthToken(key);
    session.authenticate((answer) => {
      if (answer.responseStatus) return this.onKeyRefused(answer.responseStatus, credential);
      App.proxySessionToken = false;
      this.keepToken(answer.sessionToken);
      void this.finish(credential);
      // a separate window keeps the key that it was given, which ends with that page's session
      if (!isSeparate()) this.askForKey();
    });
  }

  /** Signs in with a session token passed on by one of the service's pages or by registration. */
  withToken(token: string): void {
    dropStoredSession();
    if (token === App.proxySessionToken && App.isProxySessionSso) App.setPref({ ssouser: true });
    App.proxySessionToken = false;
    vent.pub('api:set:session:token', token);
    const keepLoggedIn = mayStayLoggedIn();
    App.setPref({ token, keepLoggedIn });
    this.state.showProgress();
    forgetUser();
    if (!keepLoggedIn) return void this.finish('new');
    userSettings.getNewAuthenticationToken(({ responseStatus }) => {
      if (responseStatus) void this.refuse(responseStatus, isStale(responseStatus), 'new');
      else void this.finish('new');
    });
  }

  /** Exchanges a link's temporary session token for a key, then signs in with that key. */
  withTemporaryToken(token: string, onRefused: (status: ResponseStatus) => void): void {
    this.state.showProgress();
    App.temporarySessionToken = token;
    userSettings.getNewAuthenticationToken(async (answer) => {
      if (!answer.responseStatus) {
        dropStoredSession();
        if (App.isProxySessionSso) App.setPref({ ssouser: true });
        // store the key before ending the temporary session, so that a reload at any point can still sign in
        const keepLoggedIn = mayStayLoggedIn();
        App.setPref({ keepLoggedIn, authKey: keepLoggedIn && answer.authenticationToken });
        await preferencesSaved();
        session.logout();
      }
      App.temporarySessionToken = '';
      App.proxySessionToken = false;
      QueryString.cleanItem('t');
      // without an answer from the service, a reload tries the link again
      if (!answer.responseStatus || !isUnanswered(answer.responseStatus)) {
        App.addExpiredToken(token);
        QueryString.hideTokens();
      }
      if (answer.responseStatus) return onRefused(answer.responseStatus);
      forgetUser();
      this.withKey(answer.authenticationToken, 'new');
    });
  }

  /** Resumes the session stored by an earlier visit. */
  withStoredToken(token: string): void {
    this.state.showProgress();
    this.keepToken(token);
    forgetUser();
    void this.finish('stored token');
  }

  /** Requires a fingerprint before stored credentials are used, on phones that support it. */
  afterFingerprint(signIn: () => void): void {
    this.state.showProgress();
    const phone = device() && !isSSOUser() ? App.Device : undefined;
    const verify = () =>
      phone?.verifyFingerprint({ message: Locale.TOUCHID.SCANNER_MSG }, signIn, () => this.state.showForm());
    if (phone) phone.isFingerprintAvailable(verify, signIn);
    else signIn();
  }

  private keepToken(token: string): void {
    App.Discovery.fromSSOSelection = false;
    App.loggedIn = true;
    storeSessionToken(token);
    vent.pub('api:set:session:token', token);
  }

  /** Requests a "keep me logged in" key. A failure is ignored: the current session still works. */
  private askForKey(): void {
    if (App.getPref().keepLoggedIn) this.keyRequest = userSettings.getNewAuthenticationToken();
  }

  private keepKey(answer: Answer<{ authenticationToken: string }>): void {
    // a key that arrives after sign-out must not be stored, or it would sign in the next visitor
    if (!answer.responseStatus && storedSession().token) App.setPref({ authKey: answer.authenticationToken });
    void closeAfterLogin();
  }

  private onKeyRefused(status: ResponseStatus, credential: Credential): void {
    storeSessionToken(false);
    if (!isUnanswered(status) && App.proxySessionToken) this.withToken(App.proxySessionToken);
    else void this.refuse(status, isStale(status), credential);
  }

  /** Opens the main page with the new session. */
  private async finish(credential: Credential): Promise<void> {
    const status = await this.afterLogin.start(credential === 'stored key');
    if (!status) return;
    const { authKey } = storedSession();
    if (isExpired(status)) {
      storeSessionToken(false);
      if (credential === 'stored token' && authKey && App.getPref().keepLoggedIn) return this.withKey(authKey);
      if (App.proxySessionToken) return this.withToken(App.proxySessionToken);
    }
    await this.refuse(status, isExpired(status), credential);
  }

  /**
   * Shows the form, with the reason unless the session `isGone`. To the user, the form means that nobody is signed in: only
   * who has returned stays so, since an outage must not end "keep me logged in".
   */
  private async refuse(status: ResponseStatus, isGone: boolean, credential: Credential): Promise<void> {
    if (credential === 'new') {
      // the identity provider would sign the next person in as this user
      if (isSSOUser() && signOutAddress(undefined)) return App.logout();
      await this.signOut();
    }
    if (isGone) await forgetAbsentUser();
    this.state.showForm();
    this.state.isInterrupted = credential !== 'new' && isUnanswered(status);
    if (!isGone) loginNotices.failed(status);
  }

  /** Ends the session that has just begun, and leaves those of other tabs alone. */
  private async signOut(): Promise<void> {
    this.keyRequest?.abort();
    await endAtService(() => {
      dropStoredSession();
      void endPresence();
      App.setPref({ ssouser: false, cookie: false });
    });
  }
}

/** Clears cached user settings, which may belong to a previous user. */
const forgetUser = () => vent.pub('api:clean:user:settings');
