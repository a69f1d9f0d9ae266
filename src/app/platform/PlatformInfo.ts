/*
 * Works out the operating system and device type once, at construction, from the user agent and
 * the device bridge, and marks the page with matching classes for styling. Only `isMobileSize`
 * changes later: it follows the resize events of the bus until `destroy` ends the subscription.
 */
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

const userAgentMatches = (pattern: RegExp) => pattern.test(navigator.userAgent);
const isDevicePlatform = (platform: string) => device()?.platform?.toLowerCase() === platform;

/** The operating system and device type. */
export class PlatformInfo {
  readonly userAgent = navigator.userAgent;
  readonly queryString = location.search;
  readonly isMac = userAgentMatches(/Macintosh/i);
  /** True on Android too. */
  readonly isLinux = isDevicePlatform('android') || userAgentMatches(/Linux/i);
  readonly isWindows = userAgentMatches(/Windows NT/i);
  readonly isIOS = isDevicePlatform('ios') || userAgentMatches(/iOS|iPhone|iPad/i);
  readonly isMobile = device() !== undefined || userAgentMatches(/iOS|iPhone|Android|Mobile|Windows Phone/i);
  readonly isMobileApp = (deviceBridge() ?? device()) !== undefined;
  readonly isThickClient = this.isMobileApp;
  /**
   * Must stay below the flags that `platformOf` reads, because fields are initialised in order.
   */
  readonly platform = platformOf(this);
  /** Updated when the window is resized. */
  isMobileSize = false;

  constructor() {
    for (const element of [document.documentElement, document.body]) element.classList.toggle('is-ios', this.isIOS);
    document.body.classList.toggle('is-in-app', this.isMobileApp);
    vent.on('window:resized', this.onWindowResized, this);
    // Without this first call, a narrow window would count as wide until it is resized.
    this.onWindowResized();
  }

  onWindowResized(): void {
    // The limit is inclusive: 768 is mobile size, 769 is not.
    this.isMobileSize = document.body.clientWidth <= 768;
  }

  destroy(): void {
    vent.destroy(this);
  }
}

function platformOf({ isLinux, isMac, isWindows, isMobile }: PlatformInfo) {
  // Comes first, so an Android phone is `linux`; an iPhone matches none of the three systems and
  // ends as `mobile`.
  if (isLinux) return 'linux';
  if (isMac) return 'mac';
  if (isWindows) return 'windows';
  return isMobile ? 'mobile' : undefined;
}
