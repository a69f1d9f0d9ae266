import { deviceBridge } from './deviceBridge';
import { extension } from './extension';

/** Where the application runs: in a plain page, in another page's frame, or in one of its dedicated hosts. */
export type HostMode = 'regular' | 'webapp' | 'o365' | 'mobile' | 'chrome' | 'electron' | 'portal';

export interface PlatformFlags {
  /** Set by `Portal.init`. */
  mode: HostMode;
  readonly platform: 'web' | 'mobile';
  /** Whether the page runs in the browser extension. */
  readonly isChrome: boolean;
  /** Whether the page runs in the desktop app. */
  readonly isElectron: boolean;
  readonly isMobileApp: boolean;
}

/** The value behind `Portal.mode`, for the modules that `App` is composed of: they cannot import `Portal`. */
export const embedding = { mode: 'regular' as 'regular' | 'webapp' };

export const platformFlags: PlatformFlags = {
  mode: 'regular',
  get platform() {
    return deviceBridge() ? 'mobile' : 'web';
  },
  get isChrome() {
    return extension() !== undefined;
  },
  get isElectron() {
    return navigator.userAgent.includes('Electron/');
  },
  get isMobileApp() {
    return deviceBridge() !== undefined;
  },
};
