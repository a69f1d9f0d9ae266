import { vent } from '#base/bus';
import { device, deviceBridge } from './deviceBridge';

declare module '../App' {
  interface Application {
    platformInfo: PlatformInfo;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    'window:resized': [];
  }
}

const names = (pattern: RegExp) => pattern.test(navigator.userAgent);
const runs = (platform: string) => device()?.platform?.toLowerCase() === platform;

/** The system and the device that show the program. */
export class PlatformInfo {
  readonly userAgent = navigator.userAgent;
  readonly queryString = location.search;
  readonly isMac = names(/Macintosh/i);
  /** True on Android too. */
  readonly isLinux = runs('android') || names(/Linux/i);
  readonly isWindows = names(/Windows NT/i);
  readonly isIOS = runs('ios') || names(/iOS|iPhone|iPad/i);
  readonly isMobile = device() !== undefined || names(/iOS|iPhone|Android|Mobile|Windows Phone/i);
  /** The program runs as the phone app. */
  readonly isMobileApp = (deviceBridge() ?? device()) !== undefined;
  readonly isThickClient = this.isMobileApp;
  readonly platform = platformOf(this);
  /** Follows the size of the window. */
  isMobileSize = false;

  constructor() {
    for (const element of [document.documentElement, document.body]) element.classList.toggle('is-ios', this.isIOS);
    document.body.classList.toggle('is-in-app', this.isMobileApp);
    vent.on('window:resized', this.onWindowResized, this);
    this.onWindowResized();
  }

  onWindowResized(): void {
    this.isMobileSize = document.body.clientWidth <= 768;
  }

  destroy(): void {
    vent.destroy(this);
  }
}

function platformOf({ isLinux, isMac, isWindows, isMobile }: PlatformInfo) {
  if (isLinux) return 'linux';
  if (isMac) return 'mac';
  if (isWindows) return 'windows';
  return isMobile ? 'mobile' : undefined;
}
