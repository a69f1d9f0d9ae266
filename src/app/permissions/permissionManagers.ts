import { vent } from '#base/bus';
import { setDateLanguage } from '#base/dates/setDateLanguage';
import { fillHtml } from '#base/html/markup';
import { App, provide } from '../App';
import '../Globals';
import { getVersion } from '../getVersion';
import {
  hasRoomForCampaigns,
  type PermissionPreferences,
  type PermissionSources,
  type PortalPermissions,
  permissions,
  type UserPermissions,
} from './permissions';
import '../preferences/preferences';
import { Service } from '../portal/Service';
import { ModuleNames } from '../routing/route';
import { setting } from '../settings';
import { store } from '../store';

declare module '../settings' {
  interface Settings {
    /** True where the installation serves one portal only. */
    SINGLE_PORTAL?: boolean;
  }
}

/** What the program knows of the place where it runs. */
export type Surroundings = Pick<
  PermissionSources,
  'build' | 'mode' | 'isExtension' | 'isEdge' | 'isMobileSize' | 'isConsumerLaunch' | 'isMicrosoftConnected'
>;

interface Options {
  /** Asked whenever the flags are derived. */
  surroundings(): Surroundings;
  /** Asks the device for a fingerprint reader that can be used; calls one of the two. */
  isFingerprintAvailable?(available: () => void, notAvailable: () => void): void;
}

interface Operations {
  /** Derives the flags of both managers again. */
  init(): void;
  destroy(): void;
}

/** The flags of the moment: the object stays the same, and each derivation writes into it. */
export type PortalPermissionsManager = Readonly<PortalPermissions> &
  Operations & {
    /** Whether the module of the current route may open. If not, an alert says why. */
    checkModuleAvailability(): boolean;
    /** Asks the device anew. */
    checkIsTouchIdEnabled(): void;
  };

export type UserPermissionsManager = Readonly<UserPermissions> & Operations;

declare module '../App' {
  interface Application {
    portalPermissionsManager: PortalPermissionsManager;
    userPermissionsManager: UserPermissionsManager;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** The flags of portal and user are derived anew: read them again. */
    'portal:permissions:update': [];
    'user:permission:update': [];
    /** The same for the flags that the sign-in page reads. */
    'set:public:settings:permission': [];
    /** The services that the user connected have changed. */
    'portal:resource:update': [];
  }
}

/** Creates both managers. They follow the settings, the user, the server's build and the size of the window. */
export function startPermissions({ surroundings, isFingerprintAvailable }: Options): void {
  const context = {};
  const portal = {} as PortalPermissions;
  const user = {} as UserPermissions;
  let hasFingerprintReader = false;
  let isToBeTold = false;

  function derive(): void {
    const clientVersion = getVersion();
    if (!clientVersion) {
      vent.pub('alert:event', {
        message: fillHtml("Application version isn't available, cannot continue with action"),
      });
      return;
    }
    const next = permissions({
      ...surroundings(),
      settings: Service.getData('settings') || undefined,
      publicSettings: Service.getData('public_settings') || undefined,
      userSettings: Service.getData('usersettings') || undefined,
      preferences: App.getPref() as PermissionPreferences,
      clientVersion,
      isSinglePortal: setting('SINGLE_PORTAL') === true,
      hasFingerprintReader,
    });
    Object.assign(portal, next.portal);
    Object.assign(user, next.user);
  }

  /** Whoever brought the news finishes first: the sign-in page, for one, is drawn by the time it is told. */
  function tellSoon(): void {
    if (!isToBeTold) queueMicrotask(tell);
    isToBeTold = true;
  }

  function tell(): void {
    isToBeTold = false;
    vent.pub('portal:permissions:update');
    vent.pub('user:permission:update');
    vent.pub('set:public:settings:permission');
  }

  function init(): void {
    derive();
    tellSoon();
  }

  /** For what comes often and seldom matters. */
  function initIfChanged(): void {
    const before = JSON.stringify([portal, user]);
    derive();
    if (JSON.stringify([portal, user]) !== before) tellSoon();
  }

  function checkIsTouchIdEnabled(): void {
    const take = (isAvailable: boolean) => () => {
      hasFingerprintReader = isAvailable;
      initIfChanged();
    };
    isFingerprintAvailable?.(take(true), take(false));
  }

  function takeSettings(): void {
    init();
    const language = Service.getData('usersettings', 'language');
    if (language && portal.isLocalizationEnabled) setDateLanguage(language);
  }

  function checkModuleAvailability(): boolean {
    const { Timeline, Campaigns } = store.getState().locale.Lists.PROMO_TEXT;
    const module = App.Globals.route?.module;
    if (module === ModuleNames.Timeline && !portal.isNotificationsEnabled)
      return refuse(Timeline.DISABLED_TITLE, Timeline.disabled);
    if (module === ModuleNames.Campaigns && !portal.isCampaignEnabled)
      return refuse(
        Campaigns.DISABLED_TITLE,
        hasRoomForCampaigns(surroundings()) ? Campaigns.disabled : Campaigns.unavailable,
      );
    return true;
  }

  vent.on('servicesettings', takeSettings, context);
  vent.on('servicesettings', checkIsTouchIdEnabled, context);
  vent.on('servicepublicsettings', init, context);
  vent.on('usersettings', takeSettings, context);
  vent.on('portal:resource:update', init, context);
  vent.on('api:ping:complete', initIfChanged, context);
  vent.on('window:resized', initIfChanged, context);

  derive();
  const operations: Operations = { init, destroy: () => vent.destroy(context) };
  provide({
    portalPermissionsManager: Object.assign(portal, operations, { checkModuleAvailability, checkIsTouchIdEnabled }),
    userPermissionsManager: Object.assign(user, operations),
  });
}

/** Says in one or two sentences why a module does not open. */
function refuse(title: string, sentences: Array<{ text: string }>): false {
  const text = sentences
    .slice(0, 2)
    .map((sentence) => sentence.text)
    .join('<br/><br/>');
  vent.pub('alert:event', { title, message: fillHtml(text) });
  return false;
}
