import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import type { PublicSettings } from '#app/portal/portalSettings';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import { fill, fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { claimStoredSession, dropStoredSession, isStoredUser, storedSession } from '#service/session/storedSession';
import type { ResponseStatus } from '#service/transport/answer';
import { BaseController } from '#view/BaseController';
import { openPopup } from '#view/windows/openPopup';
import type { LoginPage } from './events';
import { LoginState } from './login/LoginState';
import { LoginView } from './login/LoginView';
import { loginNotices } from './login/loginNotices';
import { SignIn } from './login/SignIn';
import { showPortalInTab } from './page/showPortalInTab';
import { AfterLogin } from './session/AfterLogin';
import { checkHandedOver } from './session/checkHandedOver';
import { HaltScreen } from './session/HaltScreen';
import { hasLeftProvider } from './session/providerCookie';
import { SessionLogin } from './session/SessionLogin';
import { AliasLink } from './steps/AliasLink';

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** URL of the service provider's website. */
    poweredByLink?: string;
    /** Whether the portal named by `consumer-code` allows sign-in with external accounts. */
    'consumer-auth'?: boolean;
    'consumer-code'?: string | undefined;
  }
}

/** Tries automatic sign-in at startup, and owns the sign-in page shown when that is not possible. */
export class LoginController extends BaseController {
  private readonly root = document.getElementById('secmsg')!;
  private readonly state: LoginState = new LoginState({
    update: () => this.view.update(),
    focus: () => this.view.focus(),
  });
  private readonly afterLogin = new AfterLogin();
  private readonly sessionLogin = new SessionLogin(this.state, this.afterLogin);
  private readonly signIn = new SignIn(this.state, this.sessionLogin);
  private readonly aliasLink = new AliasLink(this.state);
  private readonly view = new LoginView(this.root, { signIn: this.signIn });
  private haltScreen: HaltScreen | undefined;
  /** Ensures that link parameters in the URL are handled only once. */
  private isLaunched = false;
  private isGoogleAsked = false;

  constructor() {
    super();
    vent.on('app:services:loaded', this.start, this);
    vent.on('login:change:page', this.showPage, this);
    vent.on('return:to:login', () => this.showPage('loginpage-penlogin'), this);
    vent.on('auth:resume', this.resume, this);
    vent.on('app:resume', this.repeatInterrupted, this);
    vent.on(
      'show:login:page:loader',
      (loaderText = Locale.View.INITIALIZING_APPLICATION) => this.state.change({ loaderText }),
      this,
    );
    vent.on('hide:login:page:loader', () => this.state.change({ loaderText: undefined }), this);
    vent.on('auth:proxy:closed', this.onProxyClosed, this);
    vent.on('set:public:settings:permission', () => this.view.update(), this);
    vent.on('show:maintenance:mode', () => this.halt('maintenance'), this);
    vent.on('show:suspended:mode', () => this.halt('suspended'), this);
    if (QueryString.has('perfprofiler')) void this.showProfiler();
    if (App.Globals.MockMode) vent.pub('app:initlogin', '', '');
    else this.start();
  }

  protected override onDestroy(): void {
    for (const one of [this.afterLogin, this.sessionLogin, this.signIn, this.aliasLink]) one.destroy();
    this.view.destroy();
    this.haltScreen?.destroy();
  }

  private async showProfiler(): Promise<void> {
    const { Profiler } = await import('./Profiler');
    const profiler = new Profiler();
    this.stops.push(() => profiler.destroy());
  }

  private start(): void {
    let hasBegun = false;
    Service.syncPublicSettings((answer) => {
      if (this.haltScreen) return;
      if (answer.responseStatus) return reportUnreachable();
      if (!hasBegun) this.begin(answer);
      hasBegun = true;
    });
    reportProviderError(QueryString.get('Error'), QueryString.get('ErrorMsg'));
  }

  /** In the phone app, the page has waited beneath the identity proxy. */
  private onProxyClosed(query: string): void {
    const outcome = new URLSearchParams(query);
    this.state.change({ loaderText: undefined });
    reportProviderError(outcome.get('Error'), outcome.get('ErrorMsg'));
  }

  /** Runs once the portal's public settings have loaded. */
  private begin(settings: PublicSettings): void {
    storePortalInfo(settings);
    this.state.emailAddress = knownAddress();
    this.state.isAddressKnown = this.state.emailAddress !== '';
    showPortalInTab();
    this.view.mount();
    const hasPage = !this.isLaunched && QueryString.launch();
    this.isLaunched = true;
    // an emailed link takes precedence over automatic sign-in, or the main page would hide the page it opens
    if (hasPage) this.state.change({ isSigningIn: false, deferredSignIn: () => this.decide() });
    else this.decide();
  }

  private resume(refusal?: ResponseStatus): void {
    this.state.linkRefusal = refusal;
    this.state.deferredSignIn?.();
  }

  /** Signs in with the first available credential, or shows the form if there is none. */
  private decide(isLinkChecked = false): void {
    this.state.deferredSignIn = undefined;
    claimStoredSession();
    const entered = QueryString.get('email');
    // when authenticating for another application, stored credentials are ignored
    const { token, authKey } = App.isAuth || (entered && !isStoredUser(entered)) ? {} : storedSession();
    const { keepLoggedIn, cookie } = App.isAuth ? {} : App.getPref();
    const temporaryToken = QueryString.get('t');
    const proxyToken = App.proxySessionToken;
    const staysLoggedIn = keepLoggedIn && App.portalPermissionsManager.isKeepMeLoggedInEnabled;
    const { sessionLogin } = this;

    if (cookie && hasLeftProvider(cookie)) {
      this.state.showProgress();
      App.logout();
    } else if (temporaryToken) sessionLogin.withTemporaryToken(temporaryToken, (status) => this.retry(status));
    else if (proxyToken && (token || authKey) && !isLinkChecked) void this.checkLink(proxyToken);
    else if (token) sessionLogin.afterFingerprint(() => sessionLogin.withStoredToken(token));
    else if (authKey && (proxyToken || staysLoggedIn))
      sessionLogin.afterFingerprint(() => sessionLogin.withKey(authKey));
    else if (proxyToken) sessionLogin.withToken(proxyToken);
    else {
      if (!App.getPref().rememberMe) App.setPref({ emailAddress: '' });
      this.state.showForm();
      if ((QueryString.hash() || [])[0] === 'admin') vent.pub('acx:admin:entry');
      void this.askGoogle();
    }
    // after the request that checks the session, so as not to delay it
    if (this.state.isSigningIn) App.loadFeatures();
  }

  /** The connection is back. */
  private repeatInterrupted(): void {
    if (this.state.isInterrupted) this.decide();
  }

  /** A link may hand over the session of someone other than the user who stayed signed in. Then the link wins. */
  private async checkLink(proxyToken: string): Promise<void> {
    this.state.showProgress();
    const result = await checkHandedOver(proxyToken);
    if (result === 'other user') {
      dropStoredSession();
      App.setPref({ ssouser: false, cookie: false });
    }
    if (typeof result === 'string') this.decide(true);
    else if (result) {
      this.state.showForm();
      loginNotices.failed(result);
    }
  }

  /** Offers Google one-tap sign-in, if the host page or the URL enables it. */
  private async askGoogle(): Promise<void> {
    const isWanted = 'googleyolo' in window || (App.mode === 'webapp' && QueryString.has('googleyolo'));
    if (!isWanted || this.isGoogleAsked) return;
    this.isGoogleAsked = true;
    const { googleHint } = await import('./login/googleHint');
    const emailAddress = await googleHint();
    if (emailAddress) this.signIn.takeGoogleAccount(emailAddress);
  }

  /** Falls back to other credentials after the link's temporary token was rejected. */
  private retry(reason: ResponseStatus): void {
    this.decide();
    if (!this.state.isSigningIn && !App.redirecting) loginNotices.failed(reason);
  }

  private showPage(page: LoginPage): void {
    this.state.changeAndFocus({ page, step: 'address', methods: [], password: '', isInterrupted: false });
    // on a phone, nothing takes the focus, and the page before may have been long
    window.scrollTo(0, 0);
  }

  private halt(reason: 'maintenance' | 'suspended'): void {
    this.haltScreen?.destroy();
    this.haltScreen = new HaltScreen(this.root, { reason });
    this.haltScreen.mount();
  }
}

/** The address to prefill: from the URL, or else the last user's if "remember me" is on. */
function knownAddress(): string {
  if (!App.portalPermissionsManager.isRememberMeEnabled) App.setPref({ rememberMe: false });
  const last = App.getPref().rememberMe && App.getPref().emailAddress;
  return QueryString.get('email') || QueryString.get('e') || last || '';
}

/** Stores the portal's branding and external sign-in support in the preferences. */
function storePortalInfo({ branding, imageLinkBanner, bannerLink }: PublicSettings): void {
  const { poweredBy } = branding ?? {};
  const { authenticators = [], serviceCode } = App.Discovery.discoveryData ?? {};
  App.setPref({
    penBanner: branding?.imageLinkBanner || imageLinkBanner || '',
    bannerLink: bannerLink || '',
    poweredByImage: (poweredBy?.enabled && poweredBy.imageLink) || '',
    poweredByLink: poweredBy?.websiteUrl || '',
    'consumer-auth': authenticators.length > 0,
    'consumer-code': serviceCode,
  });
}

/** Reports that the portal is unreachable. Reloads when the dialog closes, as it does once the connection is back. */
function reportUnreachable(): void {
  const { TITLE, MESSAGE } = Locale.Login.PORTAL_SETTINGS_ERROR;
  const notice = openPopup('alert:event', { title: TITLE, message: fillHtml(MESSAGE) });
  window.addEventListener('online', () => notice.close(), { once: true });
  void notice.closed.then(() => App.reload());
}

/** Shows the error that an identity provider has returned, if any. */
function reportProviderError(code: string | false | null, message: string | false | null): void {
  const { 'consumer-login': purpose } = App.getUniPref();
  App.setUniPref({ 'consumer-login': false, 'consumer-email': false });
  if (!code) return;
  QueryString.hideTokens();
  const { TITLE, ERROR_520_LOGIN, ERROR_520_REGISTER } = Locale.Login.SSO_ERROR;
  const isUnknownUser = code === '520';
  const unknownUserText = purpose === 'register' ? ERROR_520_REGISTER : ERROR_520_LOGIN;
  vent.pub('alert:event', {
    title: isUnknownUser ? TITLE : ' ',
    text: isUnknownUser
      ? fill(unknownUserText, { '%portal%': App.getPref().penName })
      : message || Locale.ViewLogin.ATTEMPT_FAILED,
  });
}
