import { vent } from '#base/bus';
import { App } from '../App';
import '../preferences/preferences';
import type { PublicSettings, ServiceSettings, UserSettings } from './portalSettings';

/** The records that the cache holds, by the name under which everybody reads them. */
interface Records {
  settings: ServiceSettings;
  public_settings: PublicSettings;
  usersettings: UserSettings;
}

/** What the service said: the record, or an error with its status. */
export type SettingsAnswer<T> = T & { responseStatus?: { errorCode: string | number; message: string } };
export type SettingsCallback<T> = (answer: SettingsAnswer<T>, fromCache: boolean) => void;

declare module '#base/bus' {
  interface AppEvents {
    /** Fetches the portal's public settings anew. */
    'service:sync:public:settings': [callback?: SettingsCallback<PublicSettings>];
    /** Fetches the portal's settings anew. */
    'service:sync:settings': [callback?: SettingsCallback<ServiceSettings>];
    /** A fetch of either record has been answered, maybe by an error; the cache holds what came. */
    'get:application:settings:complete': [answer: SettingsAnswer<PublicSettings | ServiceSettings>];
    /** Another record of the portal's settings, of its public settings, or of the user's is held now. */
    servicesettings: [];
    servicepublicsettings: [];
    usersettings: [];
  }
}

declare module '../preferences/preferences' {
  interface Preferences {
    /** The sign-in form keeps the address. */
    rememberMe?: boolean;
  }
}

/** The event that tells of a new record. */
const notices = {
  settings: 'servicesettings',
  public_settings: 'servicepublicsettings',
  usersettings: 'usersettings',
} as const;
type Notice = (typeof notices)[keyof Records];

const held: Partial<Records> = {};

/** A record, or one field of it; null when there is none. The portal's settings are false until they first arrive. */
function getData<N extends keyof Records>(name: N): Records[N] | false | null;
function getData<N extends keyof Records, K extends keyof Records[N]>(
  name: N,
  key: K,
): NonNullable<Records[N][K]> | null;
function getData<N extends keyof Records>(name: N, key?: keyof Records[N]) {
  const record: Records[N] | undefined = held[name];
  if (key !== undefined) return record?.[key] ?? null;
  return record ?? (name === 'settings' ? false : null);
}

function setData<N extends keyof Records>(name: N, record: Records[N]): void {
  held[name] = record;
  vent.pub(notices[name] as Notice);
}

/** An error leaves the record as it was. */
function keep<N extends keyof Records>(name: N, answer: SettingsAnswer<Records[N]>): void {
  // one answer arrives here by its callback and by its event
  if (!answer.responseStatus && held[name] !== answer) setData(name, answer);
}

function keepSettings(answer: SettingsAnswer<ServiceSettings>): void {
  keep('settings', answer);
  if (answer.responseStatus || !answer.keepMeLoggedIn) return;
  if (answer.keepMeLoggedIn.enabled !== true) App.setPref({ keepLoggedIn: false });
  if (answer.rememberMe?.enabled !== true) App.setPref({ rememberMe: false });
}

const keepPublicSettings = (answer: SettingsAnswer<PublicSettings>) => keep('public_settings', answer);

/** What happens to the answer of a fetch: it is kept, the caller gets it, and everybody hears of it. */
const taken =
  <T extends PublicSettings | ServiceSettings>(
    keepIt: (answer: SettingsAnswer<T>) => void,
    callback?: SettingsCallback<T>,
  ) =>
  (answer: SettingsAnswer<T>, request: { isCached?: unknown }): void => {
    keepIt(answer);
    callback?.(answer, Boolean(request.isCached));
    vent.pub('get:application:settings:complete', answer);
  };

const syncSettings = (callback?: SettingsCallback<ServiceSettings>) =>
  vent.pub('api:get:service:settings', taken(keepSettings, callback));

const syncPublicSettings = (callback?: SettingsCallback<PublicSettings>) =>
  vent.pub('api:public:get:service:settings', taken(keepPublicSettings, callback));

/** The settings of portal and user as they last arrived, for everybody to read. */
export const Service = {
  SETTINGS: 'settings',
  PUBLIC_SETTINGS: 'public_settings',
  SERVICESETTINGS: 'servicesettings',
  SERVICEPUBLICSETTINGS: 'servicepublicsettings',
  USERSETTINGS: 'usersettings',
  /** Whom new messages may go to. */
  CREATE_MESSAGE: { PROFESSIONAL_USER: 'ProfessionalUsersOnly', EMAIL_ADDRESS: 'EmailAddressOnly', NONE: 'None' },
  /** Types of a user's group. */
  USER: { GUEST: 'Guest', PROFESSIONAL: 'Professional' },

  getData,
  setData,
  sub: (notice: Notice, handler: () => void) => vent.on(notice, handler),
  unsub: (notice: Notice, handler: () => void) => vent.off(notice, handler),
  pub: (notice: Notice) => vent.pub(notice),
  syncSettings,
  syncPublicSettings,
  /** Fetches both without telling anybody but those who follow the records. */
  sync(): void {
    vent.pub('api:public:get:service:settings', keepPublicSettings);
    vent.pub('api:get:service:settings', keepSettings);
  },

  /** Drops what belongs to the user, at sign-out and before another signs in. The public settings are everybody's. */
  forgetUser(): void {
    delete held.settings;
    delete held.usersettings;
    vent.pub('usersettings');
  },
} as const;

vent.on('service:sync:settings', syncSettings);
vent.on('service:sync:public:settings', syncPublicSettings);
vent.on('api:get:service:settings:complete', keepSettings);
vent.on('api:public:get:service:settings:complete', keepPublicSettings);
vent.on('get:user:settings:complete', (answer) => keep('usersettings', answer));
vent.on('api:clean:user:settings', Service.forgetUser);
