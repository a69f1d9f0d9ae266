import { vent } from '#base/bus';
import { App } from '../App';
import type { PublicSettings, PublicSwitch, ServiceSettings, ServiceSwitch, UserSettings } from './portalSettings';

/** The cached settings, by the name passed to `getData`. */
interface Records {
  settings: ServiceSettings;
  public_settings: PublicSettings;
  usersettings: UserSettings;
}

/** What the application reads of them. What a switch permits is asked of `App.portalPermissionsManager`. */
interface Readable extends Records {
  settings: Omit<ServiceSettings, ServiceSwitch>;
  public_settings: Omit<PublicSettings, PublicSwitch>;
}

/** A settings response; `responseStatus` is set on an error. */
export type SettingsAnswer<T> = T & { responseStatus?: { errorCode: string | number; message: string } };
export type SettingsCallback<T> = (answer: SettingsAnswer<T>, fromCache: boolean) => void;

declare module '#base/bus' {
  interface AppEvents {
    /** Refetches the public settings. No publisher: the application calls `Service.syncPublicSettings`. */
    'service:sync:public:settings': [callback?: SettingsCallback<PublicSettings>];
    /** Refetches the portal's settings. No publisher: the application calls `Service.syncSettings`. */
    'service:sync:settings': [callback?: SettingsCallback<ServiceSettings>];
    /** A request for the portal's settings or public settings has finished. On success the cache is already updated. */
    'get:application:settings:complete': [answer: SettingsAnswer<PublicSettings | ServiceSettings>];
    /** The cached portal settings, public settings or user settings have been replaced. */
    servicesettings: [];
    servicepublicsettings: [];
    usersettings: [];
  }
}

declare module '../preferences/preferences' {
  interface Preferences {
    /** The sign-in form remembers the e-mail address. */
    rememberMe?: boolean;
  }
}

/** The event published when each cache entry changes. */
const changeEvents = {
  settings: 'servicesettings',
  public_settings: 'servicepublicsettings',
  usersettings: 'usersettings',
} as const;
type ChangeEvent = (typeof changeEvents)[keyof Records];

const cache: Partial<Records> = {};

/** A cache entry or one of its fields; null if absent. "settings" is false instead until it has loaded. */
function getData<N extends keyof Records>(name: N): Readable[N] | false | null;
function getData<N extends keyof Records, K extends keyof Readable[N]>(
  name: N,
  key: K,
): NonNullable<Readable[N][K]> | null;
function getData<N extends keyof Records>(name: N, key?: keyof Readable[N]) {
  const record: Readable[N] | undefined = cache[name];
  if (key !== undefined) return record?.[key] ?? null;
  return record ?? (name === 'settings' ? false : null);
}

function setData<N extends keyof Records>(name: N, record: Records[N]): void {
  cache[name] = record;
  vent.pub(changeEvents[name] as ChangeEvent);
}

/** Caches a response, unless it is an error. */
function keep<N extends keyof Records>(name: N, answer: SettingsAnswer<Records[N]>): void {
  // The same response arrives twice: through its callback and through its event.
  if (!answer.responseStatus && cache[name] !== answer) setData(name, answer);
}

function keepSettings(answer: SettingsAnswer<ServiceSettings>): void {
  keep('settings', answer);
  if (answer.responseStatus || !answer.keepMeLoggedIn) return;
  if (answer.keepMeLoggedIn.enabled !== true) App.setPref({ keepLoggedIn: false });
  if (answer.rememberMe?.enabled !== true) App.setPref({ rememberMe: false });
}

const keepPublicSettings = (answer: SettingsAnswer<PublicSettings>) => keep('public_settings', answer);

/** Creates a response handler that caches the response, calls the callback and publishes the completion event. */
const responseHandler =
  <T extends PublicSettings | ServiceSettings>(
    save: (answer: SettingsAnswer<T>) => void,
    callback?: SettingsCallback<T>,
  ) =>
  (answer: SettingsAnswer<T>, request: { isCached?: unknown }): void => {
    save(answer);
    callback?.(answer, Boolean(request.isCached));
    vent.pub('get:application:settings:complete', answer);
  };

const syncSettings = (callback?: SettingsCallback<ServiceSettings>) =>
  vent.pub('api:get:service:settings', responseHandler(keepSettings, callback));

const syncPublicSettings = (callback?: SettingsCallback<PublicSettings>) =>
  vent.pub('api:public:get:service:settings', responseHandler(keepPublicSettings, callback));

/** Cache of the latest portal and user settings. */
export const Service = {
  SETTINGS: 'settings',
  PUBLIC_SETTINGS: 'public_settings',
  SERVICESETTINGS: 'servicesettings',
  SERVICEPUBLICSETTINGS: 'servicepublicsettings',
  USERSETTINGS: 'usersettings',
  /** Restrictions on the recipients of new messages. */
  CREATE_MESSAGE: { PROFESSIONAL_USER: 'ProfessionalUsersOnly', EMAIL_ADDRESS: 'EmailAddressOnly', NONE: 'None' },
  /** User group types. */
  USER: { GUEST: 'Guest', PROFESSIONAL: 'Professional' },

  getData,
  setData,
  sub: (event: ChangeEvent, handler: () => void) => vent.on(event, handler),
  unsub: (event: ChangeEvent, handler: () => void) => vent.off(event, handler),
  pub: (event: ChangeEvent) => vent.pub(event),
  syncSettings,
  syncPublicSettings,
  /** Refetches the settings and public settings without publishing "get:application:settings:complete". */
  sync(): void {
    vent.pub('api:public:get:service:settings', keepPublicSettings);
    vent.pub('api:get:service:settings', keepSettings);
  },

  /** Drops the user's data at sign-out and before another user signs in. The public settings are kept. */
  forgetUser(): void {
    delete cache.settings;
    delete cache.usersettings;
    vent.pub('usersettings');
  },
} as const;

/** Keeps `Service` up to date with the settings responses on the bus. Returns a function that stops it. */
export function startSettingsCache(): () => void {
  const context = {};
  vent.on('service:sync:settings', syncSettings, context);
  vent.on('service:sync:public:settings', syncPublicSettings, context);
  vent.on('api:get:service:settings:complete', keepSettings, context);
  vent.on('api:public:get:service:settings:complete', keepPublicSettings, context);
  vent.on('get:user:settings:complete', (answer) => keep('usersettings', answer), context);
  vent.on('api:clean:user:settings', Service.forgetUser, context);
  return () => vent.destroy(context);
}
