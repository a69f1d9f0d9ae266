import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { PortalRecord } from '#service/portal/PortalRecord';
import type { ResponseStatus } from '#service/transport/answer';
import type { LoginPage } from '../events';
import { loginNotices } from './loginNotices';

/** A sign-in method: an external account, or the portal's own password (id "local"). */
export interface Authenticator {
  id: string;
  name: string;
}

/** The current step of the form. The step after "address" depends on the directory lookup. */
export type LoginStep = 'address' | 'portal' | 'password' | 'provider' | 'corporate';

interface LoginPageView {
  update(): void;
  focus(): void;
}

/** State shared by the sign-in classes: what the page shows, and which operations are in progress. */
export class LoginState {
  page: LoginPage = 'loginpage-penlogin';
  step: LoginStep = 'address';
  emailAddress = '';
  /** Whether the address was prefilled when the page opened. */
  isAddressKnown = false;
  password = '';
  rememberMe = true;
  keepLoggedIn = true;
  /** The sign-in methods available for the address. `method` is the selected one. */
  methods: Authenticator[] = [];
  method: Authenticator | undefined;
  /** The portals to choose from, when the URL names none and the address belongs to several. */
  portals: PortalRecord[] = [];
  /** Display name of the portal's corporate single sign-on. */
  corporateName = '';
  /** While true, the splash screen replaces the page. At first, until it is known whether there is a session. */
  isSigningIn = true;
  /** Text of the loading overlay. The overlay is hidden when undefined. */
  loaderText: string | undefined;

  /** True while a lookup or sign-in request is pending, to prevent a second submit. */
  doingLogin = false;
  /** The automatic sign-in, while an emailed link is being followed. "auth:resume" runs it, any other sign-in ends it. */
  deferredSignIn: (() => void) | undefined;
  /** A stored sign-in got no answer, and the user has not turned to the form since. It begins again with the connection. */
  isInterrupted = false;
  /** Why the service refused an emailed link. Told as soon as the form shows. */
  linkRefusal: ResponseStatus | undefined;

  constructor(private readonly view: LoginPageView) {}

  change(changes: Partial<LoginState>): void {
    Object.assign(this, changes);
    this.view.update();
  }

  /** Applies the changes and focuses the control of the current step. */
  changeAndFocus(changes: Partial<LoginState>): void {
    this.change(changes);
    this.view.focus();
  }

  /** Shows the splash screen, because a sign-in has begun. */
  showProgress(): void {
    this.change({ isSigningIn: true, deferredSignIn: undefined, isInterrupted: false });
  }

  /** Resets the form to the address step: at startup, and after a failed sign-in. */
  showForm(): void {
    vent.pub('reset:counter');
    this.doingLogin = false;
    this.changeAndFocus({ isSigningIn: false, step: 'address', methods: [], password: '' });
    this.signOnElsewhere();
    const { linkRefusal } = this;
    this.linkRefusal = undefined;
    if (linkRefusal) loginNotices.failed(linkRefusal);
  }

  /** Redirects to corporate single sign-on, once, if the portal is configured to do so automatically. */
  private signOnElsewhere(): void {
    const portal = App.Discovery.discoveryData;
    if (portal && App.Discovery.signOnByItself(portal)) vent.pub('show:login:page:loader', Locale.Login.SSO_AUTH);
  }
}
