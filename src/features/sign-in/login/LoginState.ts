import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import '#service/portal/Discovery';
import type { PortalRecord } from '#service/portal/PortalRecord';
import type { LoginPage } from '../events';

/** A way to sign in: with an outside account, or with the portal's own password, whose id is "local". */
export interface Authenticator {
  id: string;
  name: string;
}

/** What the form asks for. After the address it depends on its owner. */
export type LoginStep = 'address' | 'portal' | 'password' | 'provider' | 'corporate';

interface LoginPageView {
  update(): void;
  focus(): void;
}

/** What the parts of the sign-in share: the page as the user sees it, and what is on its way. */
export class LoginState {
  page: LoginPage = 'loginpage-penlogin';
  step: LoginStep = 'address';
  emailAddress = '';
  /** It was there when the page opened. */
  isAddressKnown = false;
  password = '';
  rememberMe = true;
  keepLoggedIn = true;
  /** The ways that the owner of the address can choose from; one of them is on the form. */
  methods: Authenticator[] = [];
  method: Authenticator | undefined;
  /** Those that know the address, where the page belongs to none of them. */
  portals: PortalRecord[] = [];
  /** How the people of the portal call the account that they sign in with elsewhere. */
  corporateName = '';
  /** The whole page waits for a session. */
  isSigningIn = false;
  /** What covers the page for a moment. */
  loaderText: string | undefined;

  /** An attempt is on its way: nothing starts another. */
  doingLogin = false;
  /** A link is being looked into: nobody is signed in by themselves meanwhile. */
  pauseLogin = false;
  /** What waits for the end of the pause. */
  heldKey: string | undefined;
  heldToken: string | undefined;
  private isSignOnHeld = false;

  constructor(private readonly view: LoginPageView) {}

  change(changes: Partial<LoginState>): void {
    Object.assign(this, changes);
    this.view.update();
  }

  /** Changes what the page asks for, and leads the user there. */
  turnTo(changes: Partial<LoginState>): void {
    this.change(changes);
    this.view.focus();
  }

  /** Covers everything while somebody is being signed in. Whoever follows a link stays on its page. */
  showProgress(): void {
    this.change({ isSigningIn: !this.pauseLogin });
  }

  /** Asks for an address: at first, and whenever somebody could not be signed in. */
  showForm(): void {
    vent.pub('reset:counter');
    this.doingLogin = false;
    this.turnTo({ isSigningIn: false, step: 'address', methods: [], password: '' });
    this.signOnElsewhere();
  }

  /** The people of some portals sign in at their company's page, and are led there once. */
  signOnElsewhere(): void {
    this.isSignOnHeld = this.pauseLogin;
    const portal = App.Discovery.discoveryData;
    if (this.pauseLogin || !portal || !App.Discovery.signOnByItself(portal)) return;
    vent.pub('show:login:page:loader', Locale.Login.SSO_AUTH);
  }

  resumeSignOn(): void {
    if (this.isSignOnHeld) this.signOnElsewhere();
  }
}
