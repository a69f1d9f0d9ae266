import { App } from '#app/App';
import type { PublicSettings } from '#app/portal/portalSettings';
import '#app/preferences/preferences';
import { QueryString } from '#app/launch/QueryString';
import '#app/reload';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import { fill, fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { ResponseStatus } from '#service/transport/answer';
import '#service/portal/Discovery';
import { BaseController } from '#view/BaseController';
import type { LoginPage } from './events';
import { LoginState } from './login/LoginState';
import { LoginView } from './login/LoginView';
import { loginNotices } from './login/loginNotices';
import { SignIn } from './login/SignIn';
import { showPortalInTab } from './page/showPortalInTab';
import { whenWindowsClosed } from './page/whenWindowsClosed';
import { AfterLogin } from './session/AfterLogin';
import { HaltScreen } from './session/HaltScreen';
import { SessionLogin } from './session/SessionLogin';
import { hasLeftProvider, SessionWatch } from './session/SessionWatch';
import { AliasLink } from './steps/AliasLink';

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** Site of whoever provides the service. */
    poweredByLink?: string;
    /** The portal of this code lets people in with outside accounts. */
    'consumer-auth'?: boolean;
    'consumer-code'?: string | undefined;
  }
}

/** Decides at the start whether somebody is signed in, and looks after the page on which everybody else does it. */
export class LoginController extends BaseController {
  private readonly root = document.getElementById('secmsg')!;
  private readonly state: LoginState = new LoginState({
    update: () => this.view.update(),
    focus: () => this.view.focus(),
  });
  private readonly watch = new SessionWatch();
  private readonly afterLogin = new AfterLogin(this.state, this.watch);
  private readonly sessionLogin = new SessionLogin(this.state, this.afterLogin);
  private readonly signIn = new SignIn(this.state, this.sessionLogin);
  private readonly aliasLink = new AliasLink(this.state);
  private readonly view = new LoginView(this.root, { signIn: this.signIn });
  private haltScreen: HaltScreen | undefined;
  /** The links of mails are followed once. */
  private isLaunched = false;
  private isGoogleAsked = false;

  constructor() {
    super();
    vent.on('app:services:loaded', this.start, this);
    vent.on('login:change:page', this.showPage, this);
    vent.on('return:to:login', () => this.showPage('loginpage-penlogin'), this);
    vent.on(
      'show:login:page:loader',
      (loaderText = Locale.View.INITIALIZING_APPLICATION) => this.state.change({ loaderText }),
      this,
    );
    vent.on('hide:login:page:loader', () => this.state.change({ loaderText: undefined }), this);
    vent.on('set:public:settings:permission', () => this.view.update(), this);
    vent.on('show:maintenance:mode', () => this.halt('maintenance'), this);
    vent.on('show:suspended:mode', () => this.halt('suspended'), this);
    if (QueryString.has('perfprofiler')) void this.showProfiler();
    this.start();
  }

  protected override onDestroy(): void {
    for (const one of [this.watch, this.afterLogin, this.sessionLogin, this.signIn, this.aliasLink]) one.destroy();
    this.view.destroy();
    this.haltScreen?.destroy();
  }

  private async showProfiler(): Promise<void> {
    const { Profiler } = await import('./Profiler');
    const profiler = new Profiler();
    this.stops.push(() => profiler.destroy());
  }

  private start(): void {
    let isBegun = false;
    Service.syncPublicSettings((answer) => {
      if (answer.responseStatus) return tellUnreachable();
      if (!isBegun) this.begin(answer);
      isBegun = true;
    });
    tellLaunchError();
  }

  /** The portal has told what it offers. */
  private begin(settings: PublicSettings): void {
    keepPortal(settings);
    this.state.emailAddress = knownAddress(settings);
    this.state.isAddressKnown = this.state.emailAddress !== '';
    showPortalInTab();
    this.view.mount();
    const hasPage = !this.isLaunched && QueryString.launch();
    this.isLaunched = true;
    // a mail's link is followed before anybody is signed in, or the main page would hide what it opens
    if (hasPage && !this.state.pauseLogin) this.state.change({ isSigningIn: false });
    else this.decide(settings);
  }

  /** Signs in whoever can be, by the first thing that serves for it. */
  private decide(settings: PublicSettings): void {
    // a page that signs in for another program asks every time
    const { token, authKey, keepLoggedIn, rememberMe, cookie } = App.isAuth ? {} : App.getPref();
    const temporaryToken = QueryString.get('t');
    const proxyToken = App.proxySessionToken;
    const staysLoggedIn = keepLoggedIn && settings.keepMeLoggedIn?.enabled;
    const { sessionLogin } = this;

    if (cookie && hasLeftProvider(cookie)) {
      this.state.showProgress();
      App.logout();
    } else if (temporaryToken)
      sessionLogin.withTemporaryToken(temporaryToken, (status) => this.retry(settings, status));
    else if (token) sessionLogin.afterFingerprint(() => sessionLogin.withStoredToken(token));
    else if (authKey && (proxyToken || staysLoggedIn))
      sessionLogin.afterFingerprint(() => sessionLogin.withKey(authKey));
    else if (proxyToken) sessionLogin.withToken(proxyToken);
    else {
      if (!rememberMe) App.setPref({ emailAddress: '' });
      this.state.showForm();
      if ((QueryString.hash() || [])[0] === 'admin') vent.pub('acx:admin:entry');
      void this.askGoogle();
    }
  }

  /** Some host pages let people in with one tap, where the browser knows their account at Google. */
  private async askGoogle(): Promise<void> {
    const isWanted = 'googleyolo' in window || (App.mode === 'webapp' && QueryString.has('googleyolo'));
    if (!isWanted || this.isGoogleAsked) return;
    this.isGoogleAsked = true;
    const { googleHint } = await import('./login/googleHint');
    const emailAddress = await googleHint();
    if (emailAddress) this.signIn.takeGoogleAccount(emailAddress);
  }

  /** The link's session was refused: whatever else there is may still serve. */
  private retry(settings: PublicSettings, reason: ResponseStatus): void {
    this.decide(settings);
    if (!this.state.isSigningIn && !App.redirecting) loginNotices.failed(reason);
  }

  private showPage(page: LoginPage): void {
    this.state.turnTo({ page, step: 'address', methods: [], password: '' });
  }

  private halt(reason: 'maintenance' | 'suspended'): void {
    this.haltScreen?.destroy();
    this.haltScreen = new HaltScreen(this.root, { reason });
    this.haltScreen.mount();
  }
}

/** Who the page is opened for, or who has used it last and wants to be remembered. */
function knownAddress({ rememberMe }: PublicSettings): string {
  if (!rememberMe?.enabled) App.setPref({ rememberMe: false });
  const last = App.getPref().rememberMe && App.getPref().emailAddress;
  return QueryString.get('email') || QueryString.get('e') || last || '';
}

/** Keeps what every page of the portal shows of it. */
function keepPortal({ branding, imageLinkBanner, bannerLink }: PublicSettings): void {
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

/** Nothing can be done without the portal but to try again. */
function tellUnreachable(): void {
  const { TITLE, MESSAGE } = Locale.Login.PORTAL_SETTINGS_ERROR;
  vent.pub('alert:event', { title: TITLE, message: fillHtml(MESSAGE) });
  whenWindowsClosed(() => App.reload());
}

/** Somebody comes back from an identity provider, which did not let them in. */
function tellLaunchError(): void {
  const { 'consumer-login': purpose } = App.getUniPref();
  App.setUniPref({ 'consumer-login': false, 'consumer-email': false });
  const code = QueryString.get('Error');
  if (!code) return;
  QueryString.hideTokens();
  const { TITLE, ERROR_520_LOGIN, ERROR_520_REGISTER } = Locale.Login.SSO_ERROR;
  const isStranger = code === '520';
  const stranger = purpose === 'register' ? ERROR_520_REGISTER : ERROR_520_LOGIN;
  vent.pub('alert:event', {
    title: isStranger ? TITLE : ' ',
    text: isStranger
      ? fill(stranger, { '%portal%': App.getPref().penName })
      : QueryString.get('ErrorMsg') || Locale.ViewLogin.ATTEMPT_FAILED,
  });
}
