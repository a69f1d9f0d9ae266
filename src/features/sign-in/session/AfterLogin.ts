import { App } from '#app/App';
import { Globals } from '#app/Globals';
import { isProfessional } from '#app/permissions/userLevel';
import { extension } from '#app/platform/extension';
import { getPortalInfo } from '#app/portal/portalInfo';
import type { UserSettings } from '#app/portal/portalSettings';
import { Service } from '#app/portal/Service';
import { isSeparate } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { dateLanguageLoaded } from '#base/dates/setDateLanguage';
import { languageLoaded } from '#locale/languages';
import { K7Mailbox } from '#service/k7/K7Mailbox';
import { redirectWCI } from '#service/k7/redirectWCI';
import { type AdministratorRecord, administration } from '#service/portal/administration';
import { returnToPlace } from '#service/session/place';
import { mayFinishSignIn } from '#service/session/storedSession';
import type { ResponseStatus } from '#service/transport/answer';
import { ask } from '#service/transport/ask';
import { account } from '#service/user/account';
import { hasPartnerMail } from '#service/user/hasPartnerMail';
import { userSettings } from '#service/user/userSettings';
import { BaseController } from '#view/BaseController';
import { loadFailure } from '#view/onRefusal';
import { showPortalInTab } from '../page/showPortalInTab';
import { closeAfterLogin } from './closeAfterLogin';
import { firstRoute } from './firstRoute';
import type { SessionWatch } from './SessionWatch';

declare module '#app/App' {
  interface Application {
    /** Whether the page only authenticates the user for another application. */
    isAuth?: boolean;
    /** Set by the host page that sets `isAuth`, to take over after the sign-in. */
    authAfterLogin?(user: UserSettings): void;
    /** Whether the partner hosts the user's mailbox. */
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

/** Once a session exists, loads the user's settings and the features, and opens the main page. */
export class AfterLogin extends BaseController {
  constructor(private readonly watch: SessionWatch) {
    super();
  }

  /** Returns the reason if the main page can't open. `hasKey`: the user signed in with the key of an earlier visit. */
  async start(hasKey: boolean): Promise<ResponseStatus | undefined> {
    const [user, problem] = await Promise.all([
      ask(userSettings.getUserSettings),
      App.startFeatures().then(() => undefined, loadFailure),
      this.loadPortalSettings(),
      this.loadRights(hasKey),
    ]);
    if (user.responseStatus) return user.responseStatus;
    if (problem) return problem;
    await this.open(user);
    return undefined;
  }

  /** Repeats a failed request, at once and then each minute: without the settings most modules and folders are missing. */
  private async loadPortalSettings(): Promise<void> {
    if ((await loadPortalSettings()) || (await loadPortalSettings())) return;
    const timer = setInterval(async () => (await loadPortalSettings()) && clearInterval(timer), 60_000);
    this.stops.push(() => clearInterval(timer));
  }

  /** Checks for admin rights. A user with a key is checked only if already an admin, to get a new admin session. */
  private async loadRights(hasKey: boolean): Promise<void> {
    if (App.mode === 'mobile' || App.platformInfo.isMobile) {
      App.isAdmin = false;
      App.setPref({ isAdminUser: false, hasLogin: false });
      return;
    }
    // An administrator's cookie is the whole browser's. A window that was opened with a session would take it from the tabs.
    const mayAdminister = !isSeparate() && (!hasKey || App.getPref().isAdminUser === true);
    await Promise.all([mayAdminister && checkAdministrator(), !hasKey && noteLogin()]);
  }

  private async open(user: UserSettings): Promise<void> {
    const { emailAddress = '', firstName, lastName, language, inAppNotificationEvents, pushNotificationEvents } = user;
    if (!(await mayFinishSignIn(emailAddress))) return App.logout();
    App.userSession.takeUser(emailAddress);
    App.isVellmarEmail = isProfessional(user) && (await hasPartnerMail(emailAddress));
    this.watch.start();
    vent.pub('getall:usercontacts');
    vent.pub('init:resource');
    vent.pub('portal:resource:update');
    if (App.isAuth) return App.authAfterLogin?.(user);
    if (App.portalPermissionsManager.isSentToLegacyWebMail && redirectWCI()) return;

    App.setPref({ emailAddress, firstName, lastName, userLanguage: language });
    App.setPref({ inAppNotificationEvents, pushNotificationEvents });
    getPortalInfo();
    showPortalInTab();
    vent.pub('reset');
    await Promise.all([languageLoaded(), dateLanguageLoaded(), App.resourceController.accountsChecked]);
    Globals.initRoute = firstRoute();
    await returnToPlace();
    App.Device.doRegisterPush();
    this.launch();
    this.fetchAhead();
  }

  private launch(): void {
    extension()?.sendMessage({ command: 'p.updateStatus' });
    // with "keep me logged in", the window closes later, once the pending key has been stored
    if (!App.getPref().keepLoggedIn) void closeAfterLogin();
    vent.pub('launch:main:page:controller');
    App.checkReauth();
  }

  /** Schedules the prefetch and checks whether the user has archived messages. */
  private fetchAhead(): void {
    const timer = setTimeout(() => vent.pub('notification:precache', 'login'), 3000);
    this.stops.push(() => clearTimeout(timer));
    if (App.singleMode.enabled) return;
    K7Mailbox.getArchiveMessageList(1, 1, '', (result) => {
      if (!result.success) return;
      App.setPref({ hasArchive: Boolean(result.data?.messages?.length) });
      App.portalPermissionsManager.init();
      vent.pub('message:list:folder:update');
    });
  }
}

const loadPortalSettings = () =>
  new Promise<boolean>((done) => Service.syncSettings(({ responseStatus }) => done(!responseStatus)));

async function checkAdministrator(): Promise<void> {
  const { penGuid = '' } = App.getPref();
  const answer = await ask<AdministratorRecord>((answered) =>
    administration.authenticateServiceAdminUser(penGuid, answered),
  );
  const isAdminUser = !answer.responseStatus && Boolean(answer.userName);
  App.isAdmin = isAdminUser && { sessionId: answer.sessionId };
  App.setPref({ isAdminUser });
}

/** Records the sign-in on the account, so that a first sign-in can be detected. */
async function noteLogin(): Promise<void> {
  const answer = await ask(account.getUserExtensions);
  if (answer.responseStatus) return;
  const hasLogin = answer.extensions?.some(({ name }) => name === 'has-login');
  App.setPref({ hasLogin: hasLogin === true });
  if (!hasLogin) account.setSingleUserExtensions({ name: 'has-login', value: true });
}
