import { App } from '#app/App';
import { device } from '#app/platform/deviceBridge';
import '#app/preferences/expiredTokens';
import { QueryString } from '#app/launch/QueryString';
import { isSSOUser } from '#app/permissions/isSSOUser';
import { Portal } from '#app/platform/Portal';
import { preferencesSaved } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { Answer, ResponseStatus } from '#service/transport/answer';
import '#service/portal/Discovery';
import { session } from '#service/session/session';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { userSettings } from '#service/user/userSettings';
import { BaseController } from '#view/BaseController';
import type { LoginState } from '../login/LoginState';
import { loginNotices } from '../login/loginNotices';
import type { AfterLogin } from './AfterLogin';
import { closesAfterLogin } from './closesAfterLogin';

/** The service does not know the key any more: no reason to tell, the form says enough. */
const isStale = ({ errorCode }: ResponseStatus) => ['803', '810', '800'].includes(`${errorCode}`);

/**
 * Signs people in without the form: with the key that keeps them logged in, or with the token of a session that is
 * already open.
 */
export class SessionLogin extends BaseController {
  constructor(
    private readonly state: LoginState,
    private readonly afterLogin: AfterLogin,
  ) {
    super();
    vent.on('auth:login', this.withKey, this);
    vent.on('auth:set:token', this.keepToken, this);
    vent.on('auth:token:login', this.withToken, this);
    vent.on('auth:renew', this.renew, this);
    vent.on('api:get:new:authentication:token:complete', this.keepKey, this);
  }

  /** Goes on with a session that a password has opened. */
  enter(token: string): void {
    this.keepToken(token);
    this.afterLogin.start();
    this.askForKey();
  }

  withKey(key: string, isBack = true): void {
    if (this.state.pauseLogin) {
      this.state.heldKey = key;
      return;
    }
    this.state.showProgress();
    MessagingAPI.setAuthToken(key);
    session.authenticate((answer) => {
      if (answer.responseStatus) return this.refuse(answer.responseStatus);
      this.keepToken(answer.sessionToken);
      this.afterLogin.start(isBack);
      this.askForKey();
    });
  }

  /** The session was handed over, by a page of the service or by a registration. */
  withToken(token: string): void {
    vent.pub('api:set:session:token', token);
    App.setPref({ token, keepLoggedIn: true });
    if (this.state.pauseLogin) {
      this.state.heldToken = token;
      return;
    }
    this.state.showProgress();
    forgetUser();
    userSettings.getNewAuthenticationToken(({ responseStatus }) => {
      if (responseStatus) this.refuse(responseStatus);
      else this.afterLogin.start();
    });
  }

  /** A link opened the page with a session that serves only to get a key. */
  withTemporaryToken(token: string, onRefused: (status: ResponseStatus) => void): void {
    this.state.showProgress();
    App.temporarySessionToken = token;
    userSettings.getNewAuthenticationToken(async (answer) => {
      if (!answer.responseStatus) {
        // whoever reloads the page meanwhile comes in by the link, or by the key once it is stored
        App.setPref({ keepLoggedIn: true, authKey: answer.authenticationToken });
        await preferencesSaved();
        session.logout();
      }
      App.addExpiredToken(token);
      App.temporarySessionToken = '';
      App.proxySessionToken = false;
      QueryString.hideTokens();
      QueryString.cleanItem('t');
      if (answer.responseStatus) return onRefused(answer.responseStatus);
      forgetUser();
      this.withKey(answer.authenticationToken, false);
    });
  }

  /** The session of an earlier visit, where the page keeps one. */
  withStoredToken(token: string): void {
    if (this.state.pauseLogin) return;
    this.state.showProgress();
    this.keepToken(token);
    forgetUser();
    this.afterLogin.start();
  }

  /** Asks for the user's finger before stored credentials serve, on phones that can. */
  afterFingerprint(signIn: () => void): void {
    this.state.showProgress();
    const phone = device() && !isSSOUser() ? App.Device : undefined;
    const verify = () =>
      phone?.verifyFingerprint({ message: Locale.TOUCHID.SCANNER_MSG }, signIn, () => this.state.showForm());
    if (phone) phone.isFingerprintAvailable(verify, signIn);
    else signIn();
  }

  /** The session ended while the user works: another takes its place, and the page stays as it is. */
  private renew(key: string): void {
    MessagingAPI.setAuthToken(key);
    session.authenticateRenew();
  }

  private keepToken(token: string): void {
    App.Discovery.fromSSOSelection = false;
    App.loggedIn = true;
    App.setPref({ token });
    vent.pub('api:set:session:token', token);
  }

  /** Without a key the session is as good, only shorter. */
  private askForKey(): void {
    if (App.getPref().keepLoggedIn) userSettings.getNewAuthenticationToken();
  }

  private keepKey(answer: Answer<{ authenticationToken: string }>): void {
    // one that comes after a sign-out must not let the next person in
    if (!answer.responseStatus && App.getPref().token) App.setPref({ authKey: answer.authenticationToken });
    if (closesAfterLogin()) Portal.close();
  }

  private refuse(status: ResponseStatus): void {
    App.setPref({ token: false });
    this.state.showForm();
    if (!isStale(status)) loginNotices.failed(status);
  }
}

/** Nothing known of an earlier user is taken for theirs whose session this is. */
const forgetUser = () => vent.pub('api:clean:user:settings');
