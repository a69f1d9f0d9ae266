/*
 * Draws the legacy login pages from the state that `LegacySignIn` holds, and writes the user's
 * input back into it. Typing only updates that state; submitting, or choosing a portal, hands
 * control to `signIn`, which calls `render` when the screen must be drawn again. Bus events take
 * the same route, mostly by changing `signIn.page`. The page decides which markup is shown, which
 * prefix the field ids carry and which fields get tooltips.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { App } from '#app/App';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';
import { redirectWCIAliasConfirmation } from '#service/dormant/redirectWCIAliasConfirmation';
import type { PortalRecord } from '#service/portal/PortalRecord';
import { ToolTipManager } from '#view/dormant/ToolTipManager';
import { Presenter } from '#view/Presenter';
import '../login/LoginView.css';
import { portalHeader } from '../page/portalHeader';
import { sellingPoints } from '../page/sellingPoints';
import { aliasPanels } from './aliasPanels';
import { type LoginHooks, portalChoice } from './hooks';
import { LegacySignIn, type LoginDefaults } from './LegacySignIn';

declare module '#base/bus' {
  interface AppEvents {
    // --- Commands. Nothing in the application publishes them ---
    'register:route:event': [];
    'login:route:event': [];
    /** Signs in a user who has just registered. */
    'complete:registration:quick': [credentials: { email: string; pword: string }];
    /** Makes the links `.forgot-password` and `.register` of the open alert work. */
    'login:bind:alert': [];

    // --- Notifications ---
    'redirect:wci:aliasconfirmation': [token: string];
    /** The portal's login page has opened, so its banner can be shown. Nothing in the application subscribes to it. */
    'login:pen:check:banner': [];
  }
}

/**
 * The legacy login screen: an alternative to `LoginController` for an owner that handles every outcome itself, through
 * hooks. The application does not start it; load it with `import()`.
 */
export class DOZLogin extends Presenter {
  /**
   * `signIn` receives this very object, so an owner sets its hooks on it and cannot swap it for
   * another. It must be initialised before `signIn`. An owner that sets `onPenLoginPage` replaces
   * the banner event.
   */
  readonly event: LoginHooks = { onPenLoginPage: () => vent.pub('login:pen:check:banner') };
  readonly signIn = new LegacySignIn(this.event, {
    render: () => this.update(),
    // The password field is missing on some pages, and then nothing takes the focus.
    focusPassword: () => this.getElem('form [type=password]')?.focus(),
  });
  private readonly toolTips = new ToolTipManager();
  private hasForgetMeButton = true;

  /** Without `defaults`, the owner calls `signIn.initDefaults` once it has set its hooks. */
  constructor(root: HTMLElement, defaults?: LoginDefaults) {
    super(root);
    const { signIn } = this;
    // The handler gets the event's payload as its `ik` argument, so an invitation key reaches the
    // registration without further code.
    for (const name of ['register:route:event', 'querystring:registration', 'querystring:invitationkey'] as const)
      vent.on(name, this.beginRegistration, this);
    for (const name of ['login:route:event', 'return:to:login'] as const)
      vent.on(name, () => signIn.changePage('loginpage-penlogin'), this);
    vent.on('login:change:page', (page) => signIn.changePage(page), this);
    vent.on('login:bind:alert', this.bindAlert, this);
    vent.on('complete:registration:quick', ({ email, pword }) => signIn.login(email, pword, true, true), this);
    // The token is published again under the second name, which the next subscription handles.
    // Publishing either event therefore leads to the same redirect.
    vent.on('querystring:aliasconfirm', (token) => vent.pub('redirect:wci:aliasconfirmation', token), this);
    vent.on('redirect:wci:aliasconfirmation', redirectWCIAliasConfirmation, this);
    this.stops.push(
      () => signIn.destroy(),
      () => this.toolTips.destroy(),
    );
    // Mounting comes first, so that the form is already visible while the defaults load.
    this.mount();
    if (defaults) void signIn.initDefaults(defaults);
  }

  getElem(selector: string): HTMLElement | null {
    return this.root.querySelector(selector);
  }

  removeForgetMeButton(): void {
    this.hasForgetMeButton = false;
    this.update();
  }

  protected template(): TemplateResult {
    const { page } = this.signIn;
    // The login page is removed during registration, but the `loginpage-register` element is only
    // shown or hidden. lit-html touches nothing in it except the class, so content placed inside
    // survives later renders.
    const isRegistering = page === 'loginpage-register';
    return html`
      <div id="page-login" class="SEModule DOZ-Login">
        ${
          isRegistering
            ? nothing
            : html`
              <main id=${page} class="login-page">
                <div class="login-column">
                  ${portalHeader()}
                  ${page === 'loginpage-penselection' ? this.portalList() : [this.form(), aliasPanels()]}
                </div>
                ${sellingPoints()}
              </main>`
        }
        <main id="loginpage-register" class="login-page ${isRegistering ? '' : 'hide'}"></main>
      </div>`;
  }

  protected override onUpdated(): void {
    const { Login, Message, Validation } = Locale;
    const { page } = this.signIn;
    // The texts are joined from parts: the name `Email address` gives "Email address must not be
    // empty". The id follows the current page, so tooltips have to be managed again after the page
    // has changed.
    const manage = (id: string, name: string, rules = {}) =>
      this.toolTips.manage({
        id: `#${this.fieldPrefix}_${id}`,
        page,
        content: Message.PLEASE_ENTER_YOUR + name,
        validation: { required: `${name} ${Validation.MUST_NOT_BE_EMPTY}`, ...rules },
      });
    manage('user', Login.EMAIL_ADDRESS, { email: Validation.INCORRECT_EMAIL });
    manage('password', Login.PASSWORD);
    document.title = App.getPref().penName || 'Quorvel';
  }

  /**
   * Labels, inputs and tooltips all build their ids from this prefix. The address field is
   * `ssoLogin_user` on the discovery page and `penLogin_user` on others.
   */
  private get fieldPrefix(): string {
    return this.signIn.page === 'loginpage-sso' ? 'ssoLogin' : 'penLogin';
  }

  private form(): TemplateResult {
    const { signIn } = this;
    const { Login } = Locale;
    const onSubmit = (event: Event) => {
      // Otherwise the browser would submit the form itself and load a new page, losing the state
      // held here.
      event.preventDefault();
      void signIn.submit();
    };
    const address = this.field('user', 'email', 'emailAddress', Login.EMAIL_ADDRESS);
    // This form has the same submit handler as the login form, so `isPasswordForgotten` is what
    // tells the two requests apart.
    if (signIn.isPasswordForgotten)
      return html`
        <form novalidate @submit=${onSubmit}>
          <h1>${Login.FORGOT_PASSWORD}</h1>
          <p>${Login.PASSWORD_INSTRUCTION}</p>
          ${address}
          <button class="btn btn-primary">${Login.SUBMIT}</button>
          ${textButton(Login.CANCEL, () => this.showForgotPassword(false))}
        </form>`;
    return html`
      <form novalidate @submit=${onSubmit}>
        <h1>${Login.SECURE_EMAIL_LOGIN}</h1>
        ${address}
        ${signIn.isAddressOnly ? nothing : this.passwordFields()}
        <button class="btn btn-primary">${signIn.isAddressOnly ? Login.SECURE_CHECK : Login.SECURE_LOGIN}</button>
      </form>
      <nav class="toolbar">${this.links()}</nav>`;
  }

  private passwordFields(): TemplateResult {
    const { Login } = Locale;
    // Only an explicit `enabled: false` hides an option. While the settings are missing or say
    // nothing about it, the switch is shown.
    const { rememberMe, keepMeLoggedIn } = this.signIn.settings;
    return html`
      ${this.field('password', 'password', 'password', Login.PASSWORD)}
      ${textButton(Login.FORGOT_YOUR_PASSWORD, () => this.showForgotPassword(true))}
      ${rememberMe?.enabled === false ? nothing : this.option('ssoRm', 'rememberMe', Login.REMEMBER_ME)}
      ${keepMeLoggedIn?.enabled === false ? nothing : this.option('ssoKl', 'keepLoggedIn', Login.KEEP_LOGIN)}`;
  }

  private field(name: string, type: string, key: 'emailAddress' | 'password', label: string): TemplateResult {
    const id = `${this.fieldPrefix}_${name}`;
    const onInput = ({ target }: Event) => {
      this.signIn[key] = (target as HTMLInputElement).value;
    };
    // Tab out of the last discovery field submits as well, and the focus still moves on. While
    // only the address is asked for, that is the address field; once a password is needed, it is
    // the password field. Shift+Tab goes back without submitting.
    const onKeyDown = ({ key: pressed, shiftKey }: KeyboardEvent) => {
      if (pressed === 'Tab' && !shiftKey && key === this.signIn.lastDiscoveryField) void this.signIn.submit();
    };
    // `live` compares with what the input really contains. Typing causes no render, so if `secret`
    // was typed after an empty value was drawn, resetting the password to empty would look
    // unchanged to lit-html and leave the text in place.
    return html`
      <div class="field">
        <label for=${id}>${label}</label>
        <input id=${id} type=${type} .value=${live(this.signIn[key])} @input=${onInput} @keydown=${onKeyDown}>
      </div>`;
  }

  private option(className: string, key: 'rememberMe' | 'keepLoggedIn', label: string): TemplateResult {
    const onChange = ({ target }: Event) => {
      // As with the text fields, this only records the choice, and the sign-in logic reads it
      // later.
      this.signIn[key] = (target as HTMLInputElement).checked;
    };
    return html`
      <label class=${className}>
        <span class="onoffswitch onoffswitch-ios">
          <input class="onoffswitch-checkbox" type="checkbox" role="switch" .checked=${live(this.signIn[key])} @change=${onChange}>
          <span class="onoffswitch-inner"></span>
        </span>
        ${label}
      </label>`;
  }

  private links(): unknown[] {
    const { Login } = Locale;
    const help = link(Login.HELP, setting('HELP_URL'));
    const explainReset = () =>
      vent.pub('alert:event', {
        title: Login.FORGOT_PASSWORD_LONG,
        message: fillHtml(Login.SSO_FORGOT_PASSWORD_MESSAGE),
      });
    // The discovery page can only explain how a password is reset, and offers none of the links
    // that depend on a portal.
    if (this.signIn.page === 'loginpage-sso') return [help, textButton(Login.FORGOT_PASSWORD_LONG, explainReset)];

    const { mobileLink, webmailLink } = this.signIn.settings;
    // Keeps the scheme and host of `webmailLink` and drops its path: with `/box` there and a
    // `mobileLink` of `/m`, the link ends in `/m` on the same host. If either setting is missing,
    // no link is drawn.
    const webmailOrigin = /^https?:\/\/[^/]+/i.exec(webmailLink ?? '')?.[0];
    // Registration is wrapped in an arrow function because a click handler receives the event,
    // which would otherwise be taken for the `ik` argument.
    return [
      textButton(Login.NEW_USER_REGISTER, () => this.beginRegistration()),
      link(Login.LITE_ACCESSIBLE, mobileLink && webmailOrigin && webmailOrigin + mobileLink),
      this.hasForgetMeButton ? textButton(Login.FORGET_ME, () => this.event.onRemoveAuthentication?.()) : nothing,
      help,
    ];
  }

  private portalList(): TemplateResult {
    const { Login } = Locale;
    const row = (portal: PortalRecord) => {
      const { penImage } = portalChoice(portal);
      // The buttons need `type="button"`: this form has no submit handler, so a submit button
      // would make the browser load a new page.
      return html`
        <button type="button" class="btn btn-normal" @click=${() => this.signIn.selectFromList(portal)}>
          ${penImage ? html`<img src=${penImage} width="46" height="46" alt="">` : nothing}
          ${portal.serviceName} <small>${this.signIn.emailAddress}</small>
        </button>`;
    };
    return html`
      <form>
        <h1>${Login.SSO_TITLE}</h1>
        <p>${Login.SSO_MAIN_NOTE}</p>
        ${this.signIn.ssoDiscoveryList.map(row)}
        <p>${Login.NOTE} ${Login.SELECT_SSO_NOTE}</p>
      </form>`;
  }

  private showForgotPassword(isShown: boolean): void {
    this.signIn.isPasswordForgotten = isShown;
    this.update();
  }

  /**
   * Works only on an alert that is open at the time of the call, so it has to be repeated for each
   * new one. A link that the alert lacks is skipped.
   */
  private bindAlert(): void {
    const actions = {
      '.forgot-password': () => this.showForgotPassword(true),
      '.register': () => this.beginRegistration(),
    };
    for (const [selector, action] of Object.entries(actions))
      document.querySelector(`dialog[open] ${selector}`)?.addEventListener('click', (event) => {
        // Keeps the browser from following the link's `href`. The alert is then closed before the
        // action changes the page beneath it.
        event.preventDefault();
        vent.pub('close:alert:event');
        action();
      });
  }

  /**
   * The page changes before the event goes out, so its subscribers find the registration page
   * already selected. An undefined or empty `ik` adds no property to the payload; `K-1` adds `ik:
   * 'K-1'`.
   */
  private beginRegistration(ik?: string): void {
    this.signIn.changePage('loginpage-register');
    vent.pub('begin:registration', { penName: App.getPref().penName, ...(ik && { ik }) });
  }
}

/**
 * The explicit type matters because some of these buttons stand inside a form, where a button
 * submits by default.
 */
const textButton = (label: string, onClick: () => void) =>
  html`<button type="button" class="btn btn-text" @click=${onClick}>${label}</button>`;

/**
 * Draws nothing unless `webAddress` accepts the address, so callers may pass a setting that is
 * undefined or empty.
 */
const link = (label: string, address: string | undefined) =>
  webAddress(address)
    ? html`<a class="btn btn-text" href=${address!} target="_blank" rel="noopener">${label}</a>`
    : nothing;
