import { browserStorage } from '#base/storage/Items';
import { App, provide } from '../App';
import { servicecode } from '../launch/servicecode';
import { setting } from '../settings';
import { PreferenceStore } from './PreferenceStore';

/** The persistent values of the client. A room adds the keys that it writes. */
export interface Preferences extends PortalPreferences {
  token?: string | false;
  authKey?: string | false;
  keepLoggedIn?: boolean;
  emailAddress?: string;
  /** What to do at start, as a browser extension asks for it. */
  action?: 'compose' | 'reply' | 'replyall' | 'forward' | 'close' | false;
  /** The message to open at start. */
  messageId?: string | false;
  /** From a host page: the code of the portal on which its user has an account. */
  sourcePenCode?: string;
  /** From a host page: the client version that it tells. */
  version?: string;
  /** From a host page: what kind of host it is. */
  mode?: string;
}

/** What the client keeps of a portal's record. */
export interface PortalPreferences {
  apiUrl?: string;
  webUrl?: string;
  penName?: string;
  penImage?: string;
  poweredByImage?: string;
  penGuid?: string;
  penCode?: string;
}

declare module '../settings' {
  interface Settings {
    /** The portal of a build that is made for one portal. */
    Pen?: PortalPreferences | false;
  }
}

declare module '../App' {
  interface Application {
    /** The record of the current portal (in a host frame and on phones: the one that belongs to no portal). */
    getPref(): Preferences;
    /** Puts values over the present ones; undefined removes a key. */
    setPref(values: Partial<Preferences>): void;
    /** The record that belongs to no portal, whatever the scope. Its values are texts, true or false. */
    getUniPref(): Preferences;
    setUniPref(values: Partial<Preferences>): void;
    getPreferences(): Preferences;
    setPreferences(values: Partial<Preferences>): void;
    setPortalPreferences(values: Partial<Preferences>, portalCode: string): void;
    removePreference(...keys: Array<keyof Preferences>): void;
    /** Empties the record of the current portal, but for the language. */
    clearPreferences(): void;
  }
}

/** Copies of answers that are fetched again when they are missing. */
const caches = [
  'messagelist',
  'filelist',
  'esignlist',
  'glowtracking',
  'contactlist',
  'contacts',
  'usersettings',
  'servicesettings',
  'servicepublicsettings',
];

/** The way into accounts at other services that a user has connected. */
const accounts = [
  'hash',
  'outlookHash',
  'googleHash',
  'docusignHash',
  'dropboxHash',
  'boxHash',
  'adobesignHash',
  'quickbooksHash',
];

/** Whoever holds one of these has access to somebody's account. */
const secrets = ['token', 'authKey', 'expiredToken', 'portalsession', 'acxSession', ...accounts];

type LowerCaseKey = { [K in keyof Preferences]-?: K extends Lowercase<K> ? K : never }[keyof Preferences];

/** Keys that a portal's code could spell. A new key joins them, unless it holds a capital letter. */
const lowerCase: Record<LowerCaseKey, true> & Record<string, true> = {
  action: true,
  admin: true,
  contactlist: true,
  contacts: true,
  'consumer-auth': true,
  'consumer-code': true,
  'consumer-email': true,
  'consumer-login': true,
  cookie: true,
  esignlist: true,
  filelist: true,
  fullscreen: true,
  glowtracking: true,
  hash: true,
  lang: true,
  messagelist: true,
  mode: true,
  oauth: true,
  ping: true,
  portalsession: true,
  preview: true,
  publicgetservicesingle: true,
  servicepublicsettings: true,
  servicesettings: true,
  ssouser: true,
  token: true,
  usersettings: true,
  version: true,
};

const store = new PreferenceStore(browserStorage(), { secrets, caches, lowerCase });

/** Opens the encrypted values. Until then `token` and its like read as absent. */
export const loadPreferences = (): Promise<void> => store.load();

/** Waits until the encrypted values written so far are stored: for whoever leaves the page right after. */
export const preferencesSaved = (): Promise<void> => store.saved();

/** Removes what was fetched for the user of this portal: for when they sign out or another user signs in. */
export const forgetAnswers = (): void => setPref(without(caches));

/** Removes the connected accounts, those of this portal and those that outlive a change of portal. */
export function forgetAccounts(): void {
  setPref(without(accounts));
  store.setPreference({ ...without(accounts) });
}

const without = (keys: readonly string[]): Partial<Preferences> =>
  Object.fromEntries(keys.map((key) => [key, undefined]));

const getPref = (): Preferences => store.getPreference(servicecode());
const setPref = (values: Partial<Preferences>) => store.setPreference({ ...values }, servicecode());

provide({
  getPref,
  setPref,
  getPreferences: getPref,
  setPreferences: setPref,
  getUniPref: () => store.getPreference(),
  setUniPref: (values) => store.setPreference({ ...values }),
  setPortalPreferences: (values, portalCode) => store.setPreference({ ...values }, portalCode),
  removePreference: (...keys) => setPref(without(keys)),
  clearPreferences() {
    const { action } = getPref();
    store.clear(servicecode());
    setPref(setting('Pen') || {});
    // a browser extension asks for it before the page knows whether it must start afresh
    if (action && App.isChrome) setPref({ action });
  },
});
