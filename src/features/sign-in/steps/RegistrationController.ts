import { QueryString } from '#app/launch/QueryString';
import { router } from '#app/routing/router';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { BaseController } from '#view/BaseController';
import type { Presenter } from '#view/Presenter';
import { backToLogin } from './backToLogin';
import { type StepPageName, type StepPageOptions, stepPages } from './stepPages';

declare module '#app/App' {
  interface Application {
    registrationController: RegistrationController;
  }
}

interface StepScreen extends Presenter {
  /** Shows the page's previous step. Returns false if there is none. */
  stepBack?(): boolean;
}

/** Shows the step pages (registration, activation, password reset and so on), one at a time. */
export class RegistrationController extends BaseController {
  private step: StepScreen | undefined;
  /** Incremented whenever the page is cleared, so that a page that finishes loading too late is not shown. */
  private generation = 0;
  /** Whether the user asked for another activation email before the page that sends it had loaded. */
  private isResendPending = false;

  constructor() {
    super();
    router.follow();
    vent.on('begin:registration', (known) => this.show('registration', { emailAddress: known?.emailAddress }), this);
    vent.on('begin:complete:registration', ({ emailAddress }) => this.register({ emailAddress }), this);
    // the value "1" only opens the form; it is not an invitation key
    vent.on('querystring:registration', (key) => this.register(key && key !== '1' ? { invitationKey: key } : {}), this);
    vent.on('querystring:invitationkey', (key) => this.register({ invitationKey: key }), this);
    vent.on('begin:registration:confirmation', this.confirm, this);
    vent.on('querystring:registrationconfirm', this.confirm, this);
    vent.on('login:redirect:registrationconfirm', this.remindToConfirm, this);
    vent.on('resend:registration:click', () => (this.isResendPending = !this.step), this);
    vent.on('querystring:forgotpassword', (token) => this.choosePassword('fp', token), this);
    vent.on('querystring:setpassword', (token) => this.choosePassword('sp', token), this);
    vent.on('querystring:invitation', () => this.show('invitation', {}), this);
    vent.on('acx:admin:entry', () => this.show('consoleSignIn', {}), this);
    vent.on('set:public:settings:permission', () => this.step?.update(), this);
    vent.on('return:to:login', this.leave, this);
    vent.on('launch:main:page:controller', QueryString.hideLinks, this);
    vent.on('launch:main:page:controller', QueryString.hideAddress, this);
    vent.on('launch:main:page:controller', () => router.uncover(this.stepBack), this);
  }

  /** Loads a step page and shows it in place of the current one. */
  async show<N extends StepPageName>(name: N, options: StepPageOptions[N]): Promise<void> {
    vent.pub('login:change:page', 'loginpage-register');
    this.clear();
    // these two end more than the page when the user leaves them
    if (name !== 'consoleSignIn' && name !== 'aliasConfirmation') this.cover();
    const generation = this.generation;
    const StepPage = await stepPages[name]().catch(onLoadFailed);
    // the main page may have replaced the sign-in page meanwhile
    const region = document.getElementById('loginpage-register');
    if (!StepPage || !region || generation !== this.generation) return;
    this.step = new StepPage(region, options);
    this.step.mount();
    if (this.isResendPending) vent.pub('resend:registration:click');
  }

  protected override onDestroy(): void {
    this.clear();
  }

  /** Lets Back lead to the page's previous step, or else to the sign-in form. */
  private readonly cover = (): void => {
    if (navigator.userActivation.hasBeenActive) router.cover(this.stepBack);
    // browsers lead Back past an entry to which a page has added another one by itself
    else
      document
        .getElementById('loginpage-register')
        ?.addEventListener('click', this.cover, { capture: true, once: true });
  };

  private readonly stepBack = (): void => {
    this.cover();
    if (!this.step?.stepBack?.()) backToLogin();
  };

  /** Discards the typed input and the link parameters, so that the next user gets neither. */
  private leave(): void {
    this.clear();
    // the service accepts an invitation key only with the invited address
    QueryString.cleanItem('ik');
    QueryString.hideLinks();
    router.uncover(this.stepBack);
  }

  private clear(): void {
    this.generation++;
    this.isResendPending = false;
    this.step?.destroy();
    this.step = undefined;
  }

  private register(known: StepPageOptions['registration']): void {
    this.show('registration', { ...known, isFromLink: true });
  }

  private confirm(registrationCode?: string, emailAddress?: string): void {
    this.show('confirmation', { emailAddress, registrationCode });
  }

  private remindToConfirm(emailAddress: string): void {
    this.show('confirmation', { emailAddress });
    const { REGISTRATION_PENDING_TITLE, REGISTRATION_PENDING_MESSAGE, SEND_EMAIL_AGAIN } =
      Locale.Registration.Confirmation;
    vent.pub('confirm:event', {
      title: REGISTRATION_PENDING_TITLE,
      message: fillHtml(REGISTRATION_PENDING_MESSAGE),
      confirmText: SEND_EMAIL_AGAIN,
      cancelText: Locale.Popup.CLOSE,
      callback: (isConfirmed) => isConfirmed && vent.pub('resend:registration:click'),
    });
  }

  /** Consumes the link parameter, so that the page is not opened a second time. */
  private choosePassword(parameter: 'fp' | 'sp', token: string): void {
    QueryString.cleanItem(parameter);
    this.show('newPassword', { token, isFirst: parameter === 'sp' });
  }
}

/** Returns to the sign-in page when a step page's code fails to load. */
function onLoadFailed(): void {
  vent.pub('return:to:login');
  vent.pub('alert:event', { title: ' ', text: Locale.InternetConnectionCheck.discovery });
}
