import { App } from '#app/App';
import { Globals } from '#app/Globals';
import { isProfessional } from '#app/permissions/userLevel';
import { extension } from '#app/platform/extension';
import { getPortalInfo } from '#app/portal/portalInfo';
import type { UserSettings } from '#app/portal/portalSettings';
import { vent } from '#base/bus';
import { dateLanguageLoaded } from '#base/dates/setDateLanguage';
import { languageLoaded } from '#locale/languages';
import { K7Mailbox } from '#service/k7/K7Mailbox';
import { redirectWCI } from '#service/k7/redirectWCI';
import { returnToPlace } from '#service/session/place';
import { mayFinishSignIn } from '#service/session/storedSession';
import { hasPartnerMail } from '#service/user/hasPartnerMail';
import { BaseController } from '#view/BaseController';
import { showPortalInTab } from '../page/showPortalInTab';
import { closeAfterLogin } from './closeAfterLogin';
import { firstRoute } from './firstRoute';
import { SessionWatch } from './SessionWatch';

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
    firstName?: string;
    lastName?: string;
    userLanguage?: string;
    hasArchive?: boolean;
  }
}

/** Opens the main page for a user whose settings have loaded. */
export class MainPageLauncher extends BaseController {
  private readonly watch = new SessionWatch();

  protected override onDestroy(): void {
    this.watch.destroy();
  }

  async open(user: UserSettings): Promise<void> {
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
