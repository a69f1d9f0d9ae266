import { App } from '#app/App';
import { Globals } from '#app/Globals';
import { extension } from '#app/platform/extension';
import { Portal } from '#app/platform/Portal';
import { getPortalInfo } from '#app/portal/portalInfo';
import type { UserSettings } from '#app/portal/portalSettings';
import '#app/preferences/preferences';
import { Service } from '#app/portal/Service';
import '#app/startFeatures';
import { isProfessional } from '#app/permissions/userLevel';
import { vent } from '#base/bus';
import '#locale/languages';
import { K7Mailbox } from '#service/legacy/K7Mailbox';
import { redirectWCI } from '#service/legacy/redirectWCI';
import { type AdministratorRecord, administration } from '#service/portal/administration';
import type { ResponseStatus } from '#service/transport/answer';
import { ask } from '#service/transport/ask';
import { account } from '#service/user/account';
import { hasPartnerMail } from '#service/user/hasPartnerMail';
import { userSettings } from '#service/user/userSettings';
import { BaseController } from '#view/BaseController';
import type { LoginState } from '../login/LoginState';
import { loginNotices } from '../login/loginNotices';
import { showPortalInTab } from '../page/showPortalInTab';
import { closesAfterLogin } from './closesAfterLogin';
import { firstRoute } from './firstRoute';
import type { SessionWatch } from './SessionWatch';

declare module '#app/App' {
  interface Application {
    /** The page only signs people in, for another program that takes over from there. */
    isAuth?: boolean;
    authAfterLogin?(user: UserSettings): void;
    /** Goes on with what the user had to sign in for once more. */
    checkReauth?(): void;
    /** The user's mail lies at the partner's servers. */
    isVellmarEmail?: boolean;
    loggedIn?: boolean;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    isAdminUser?: boolean;
    /** The user has signed in before, on any device. */
    hasLogin?: boolean;
    firstName?: string;
    lastName?: string;
    userLanguage?: string;
    hasArchive?: boolean;
  }
}

/** What is kept of the user while they are signed in. */
const aboutUser = [
  'firstName',
  'lastName',
  'userLanguage',
  'inAppNotificationEvents',
  'pushNotificationEvents',
  'hasLogin',
  'hasArchive',
  'isAdminUser',
] as const;

/** Turns a session into a running program. */
export class AfterLogin extends BaseController {
  constructor(
    private readonly state: LoginState,
    private readonly watch: SessionWatch,
  ) {
    super();
    vent.on('session:end', () => App.removePreference(...aboutUser), this);
  }

  /** `isBack` tells that the user was signed in here before, and comes back with the stored key. */
  async start(isBack = false): Promise<void> {
    const [user, hasRooms] = await Promise.all([
      ask(userSettings.getUserSettings),
      App.startFeatures().then(
        () => true,
        () => false,
      ),
      new Promise<void>((done) => Service.syncSettings(() => done())),
      this.learnRights(isBack),
    ]);
    if (user.responseStatus) this.refuse(user.responseStatus, isBack);
    else if (!hasRooms) this.refuse({ errorCode: 0, message: '' }, isBack);
    else await this.open(user);
  }

  /** Who comes back has no new rights, but an administrator needs a session of their own for theirs. */
  private async learnRights(isBack: boolean): Promise<void> {
    if (App.mode === 'mobile' || App.platformInfo.isMobile) {
      App.isAdmin = false;
      App.setPref({ isAdminUser: false, hasLogin: false });
      return;
    }
    const mayAdminister = !isBack || App.getPref().isAdminUser === true;
    await Promise.all([mayAdminister && checkAdministrator(), !isBack && noteLogin()]);
  }

  private refuse(status: ResponseStatus, isBack: boolean): void {
    const { authKey, keepLoggedIn } = App.getPref();
    const isExpired = ['811', '907'].includes(`${status.errorCode}`);
    App.setPref({ token: false });
    if (isExpired && !isBack && authKey && keepLoggedIn) {
      vent.pub('auth:login', authKey);
      return;
    }
    this.state.showForm();
    if (!isExpired) loginNotices.failed(status);
  }

  private async open(user: UserSettings): Promise<void> {
    const { emailAddress = '', firstName, lastName, language, inAppNotificationEvents, pushNotificationEvents } = user;
    App.userSession.takeUser(emailAddress);
    App.isVellmarEmail = isProfessional(user) && (await hasPartnerMail(emailAddress));
    App.setPref({ loggedIn: true });
    this.watch.start();
    vent.pub('getall:usercontacts');
    vent.pub('init:resource');
    vent.pub('portal:resource:update');
    if (App.isAuth) return App.authAfterLogin?.(user);
    if (isSentToWebMail(user) && redirectWCI()) return;

    App.setPref({ emailAddress, firstName, lastName, userLanguage: language });
    App.setPref({ inAppNotificationEvents, pushNotificationEvents });
    getPortalInfo();
    showPortalInTab();
    vent.pub('reset');
    await speak(language);
    Globals.initRoute = firstRoute();
    App.Device?.doRegisterPush();
    this.launch();
    this.fetchAhead();
  }

  private launch(): void {
    extension()?.sendMessage({ command: 'p.updateStatus' });
    // a key that is on its way has to be stored first
    if (closesAfterLogin() && !App.getPref().keepLoggedIn) Portal.close();
    vent.pub('launch:main:page:controller');
    App.checkReauth?.();
  }

  /** What the user will want to see next. */
  private fetchAhead(): void {
    const timer = setTimeout(() => vent.pub('notification:precache', 'login'), 3000);
    this.stops.push(() => clearTimeout(timer));
    if (App.singleMode.enabled) return;
    K7Mailbox.getArchiveMessageList(1, 1, '', (result) => {
      App.setPref({ hasArchive: Boolean(result.data?.messages?.length) });
      App.portalPermissionsManager.init();
      vent.pub('message:list:folder:update');
    });
  }
}

async function checkAdministrator(): Promise<void> {
  const { penGuid = '' } = App.getPref();
  const answer = await ask<AdministratorRecord>((answered) =>
    administration.authenticateServiceAdminUser(penGuid, answered),
  );
  const isAdminUser = !answer.responseStatus && Boolean(answer.userName);
  App.isAdmin = isAdminUser && { sessionId: answer.sessionId };
  App.setPref({ isAdminUser });
}

/** The account remembers that its owner has signed in, so that the first time can be told from others. */
async function noteLogin(): Promise<void> {
  const answer = await ask(account.getUserExtensions);
  if (answer.responseStatus) return;
  const hasLogin = answer.extensions?.some(({ name }) => name === 'has-login');
  App.setPref({ hasLogin: hasLogin === true });
  if (!hasLogin) account.setSingleUserExtensions({ name: 'has-login', value: true });
}

/** Some portals keep users with their older web mail. */
const isSentToWebMail = ({ enableWebApp }: UserSettings) =>
  enableWebApp === false && Service.getData('settings', 'enableLegacyWebMail')?.enabled !== false;

/** Puts the texts in the user's own language. */
async function speak(language: string | undefined): Promise<void> {
  if (!language || language === document.documentElement.lang) return;
  await new Promise<void>((loaded) => App.loadLanguage(language, loaded));
}
