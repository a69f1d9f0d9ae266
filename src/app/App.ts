import { type Bus, vent } from '#base/bus';
import { Globals } from './Globals';
import { pageAddress } from './launch/pageAddress';
import { launchParameter } from './launch/QueryString';
import { writeLog } from './log';
import { type ClientVersion, parseVersion } from './parseVersion';
import { getCookie } from './platform/getCookie';
import { type PlatformFlags, platformFlags } from './platform/platformFlags';
import { type ExpiredTokenMembers, expiredTokenMembers } from './preferences/expiredTokens';
import { type PreferenceMembers, preferenceMembers } from './preferences/preferences';
import { routeMembers } from './routing/route';
import { Version } from './settings';
import { store } from './store';

type RouteMembers = typeof routeMembers;
type PageAddress = typeof pageAddress;

/** The members that `App` has as soon as it is imported. The modules they come from must not import this file. */
interface CoreMembers extends RouteMembers, PreferenceMembers, ExpiredTokenMembers {
  /** The event bus. */
  readonly vent: Bus;
  store: typeof store;
  Globals: Globals;
  /** The value of a launch parameter in the page's URL. */
  launchParameter?(name: string): string | undefined;
  getCookie(): Record<string, string>;
  /** The client's version. */
  core: string;
  getVersion(): ClientVersion | false;
  isProduction: boolean;
  /** Whether `log` writes anything. */
  debug_mode: boolean;
  /** Console output for developers. Never pass preferences, tokens or service responses. */
  log(text: string, record?: object): void;
  reload(): void;
  /** Loads the code of the features that need a signed-in user, so that they can start at once. */
  loadFeatures(): void;
  /** Loads and starts these features, at most once. Both do nothing until `start` provides them. */
  startFeatures(): Promise<void>;
}

/**
 * Any other member is declared by the file that implements it, and added by a start function with `provide`:
 * `declare module '#app/App' { interface Application { printController: PrintController } }`
 */
export interface Application extends CoreMembers, PlatformFlags, PageAddress {}

const coreMembers: CoreMembers = {
  ...routeMembers,
  ...preferenceMembers,
  ...expiredTokenMembers,
  vent,
  store,
  Globals,
  launchParameter,
  getCookie,
  core: Version.VERSION,
  getVersion: () => parseVersion(App.core),
  isProduction: true,
  debug_mode: false,
  log(text, record) {
    if (App.debug_mode) writeLog(text, record);
  },
  reload: () => location.reload(),
  loadFeatures() {},
  startFeatures: () => Promise.resolve(),
};

export const App = coreMembers as Application;

// Also core members, but with getters, which spreading would evaluate only once.
provide(platformFlags);
provide(pageAddress);

/** Adds members to `App`, preserving getters and setters. Call it from a start function, never at module level. */
export function provide(members: Partial<Application>): void {
  Object.defineProperties(App, Object.getOwnPropertyDescriptors(members));
}
