import { vent } from '#base/bus';
import { setDateLanguage } from '#base/dates/setDateLanguage';
import { fillHtml } from '#base/html/markup';
import { App, provide } from '../App';
import { Service } from '../portal/Service';
import { ModuleNames } from '../routing/route';
import { setting } from '../settings';
import { store } from '../store';
import {
  hasRoomForCampaigns,
  type PermissionPreferences,
  type PermissionSources,
  type PortalPermissions,
  permissions,
  type UserPermissions,
} from './permissions';

declare module '../settings' {
  interface Settings {
    /** True where the installation serves one portal only. */
    SINGLE_PORTAL?: boolean;
  }
}

/** Facts about the runtime environment that affect permissions. */
export type Surroundings = Pick<
  PermissionSources,
  'build' | 'mode' | 'isExtension' | 'isEdge' | 'isMobileSize' | 'isConsumerLaunch' | 'isMicrosoftConnected'
>;

interface Options {
  /** Called each time the flags are derived. */
  surroundings(): Surroundings;
  /** Checks for a usable fingerprint reader and calls one of the two callbacks. */
  isFingerprintAvailable?(available: () => void, notAvailable: () => void): void;
}

interface Operations {
  /** Derives the flags of both managers again. */
  init(): void;
  destroy(): void;
}

/** The current flags. The object is updated in place, so a reference to it stays valid. */
export type PortalPermissionsManager = Readonly<PortalPermissions> &
  Operations & {
    /** Whether the current route's module may open. If not, shows an alert with the reason. */
    checkModuleAvailability(): boolean;
    /** Queries the fingerprint reader again. */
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
    /** The portal and user flags have been recomputed. */
    'portal:permissions:update': [];
    /** The flags that the sign-in page reads have been recomputed. */
    'set:public:settings:permission': [];
    /** The services that the user connected have changed. */
    'portal:resource:update': [];
  }
}

/** Creates both managers and keeps them in sync with the settings, the user, the server build and the window size. */
export function startPermissions({ surroundings, isFingerprintAvailable }: Options): void {
  const context = {};
  const portal = {} as PortalPermissions;
  const user = {} as UserPermissions;
  let hasFingerprintReader = false;
  let isPublishQueued = false;

  function derive(): void {
    const clientVersion = App.getVersion();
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
      offeredFeatures: setting('OFFERED_FEATURES'),
      isSinglePortal: setting('SINGLE_PORTAL') === true,
      hasFingerprintReader,
    });
    Object.assign(portal, next.portal);
    Object.assign(user, next.user);
  }

  /** Deferred so that the code that caused the change finishes first, e.g. rendering the sign-in page. */
  function queuePublish(): void {
    if (!isPublishQueued) queueMicrotask(publishUpdate);
    isPublishQueued = true;
  }

  function publishUpdate(): void {
    isPublishQueued = false;
    vent.pub('portal:permissions:update');
    vent.pub('set:public:settings:permission');
  }

  function init(): void {
    derive();
    queuePublish();
  }

  /** Publishes only if a flag changed. For frequent events such as resizing. */
  function initIfChanged(): void {
    const before = JSON.stringify([portal, user]);
    derive();
    if (JSON.stringify([portal, user]) !== before) queuePublish();
  }

  function checkIsTouchIdEnabled(): void {
    const take = (isAvailable: boolean) => () => {
      hasFingerprintReader = isAvailable;
      initIfChanged();
    };
    isFingerprintAvailable?.(take(true), take(false));
  }

  function onSettingsLoaded(): void {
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

  vent.on('servicesettings', onSettingsLoaded, context);
  vent.on('servicesettings', checkIsTouchIdEnabled, context);
  vent.on('servicepublicsettings', init, context);
  vent.on('usersettings', onSettingsLoaded, context);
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

/** Shows an alert with the first two sentences of the explanation. */
function refuse(title: string, sentences: Array<{ text: string }>): false {
  const text = sentences
    .slice(0, 2)
    .map((sentence) => sentence.text)
    .join('<br/><br/>');
  vent.pub('alert:event', { title, message: fillHtml(text) });
  return false;
}
