import { App } from '../App';
import { device, deviceBridge } from './deviceBridge';
import { isFirefox, isIE } from './userAgent';

/** The number that follows `marker` in the user agent string. */
const numberAfter = (marker: string) => Number.parseFloat(navigator.userAgent.split(marker)[1] ?? '');
const has = (marker: string) => navigator.userAgent.includes(marker);
const isMadeBy = (vendor: string) => navigator.vendor.includes(vendor);

const isMobile = () => deviceBridge() !== undefined || has('Mobi');
const isChrome = () => has('Chrome') && isMadeBy('Google Inc');
const isSafari = () => has('Safari') && isMadeBy('Apple Computer');

const chromeVersion = () => numberAfter('Chrome/');
const firefoxVersion = () => numberAfter('Firefox/');
/** The WebKit version, not Safari's own. */
const safariVersion = () => numberAfter('AppleWebKit/');
const ieVersion = () => Math.trunc(numberAfter(has('MSIE ') ? 'MSIE ' : has('Trident/') ? 'rv:' : 'Edge/'));

/** Browser detection and the minimum supported versions. */
export const UADetect = {
  isUnsupported(): boolean {
    if (isMobile()) return false;
    // `document.all` is truthy only before IE 11.
    if (isIE()) return Boolean(document.all);
    if (isChrome()) return chromeVersion() < 39;
    if (isFirefox()) return firefoxVersion() < 33;
    if (isSafari()) return safariVersion() < 534.57;
    // Add-in panes in Mac mail clients identify themselves only as WebKit.
    return !has('AppleWebKit');
  },

  /** A readable platform name for support reports. */
  getPlatform(): string {
    const phone = device();
    if (phone) return `${phone.platform} (${phone.version})`;
    if (isChrome()) return `Chrome ${chromeVersion()}`;
    if (isFirefox()) return `Firefox ${firefoxVersion()}`;
    if (isIE()) return `IE ${ieVersion()}`;
    if (isSafari()) return `Safari ${safariVersion()}`;
    return 'unsupport';
  },
};

/** Tests the newest features that the application uses without a fallback. */
const hasRequiredFeatures = (): boolean =>
  'toSorted' in Array.prototype &&
  'timeout' in AbortSignal &&
  'HTMLDialogElement' in window &&
  'showPopover' in HTMLElement.prototype &&
  ['selector(:has(*))', 'selector(&)'].every((feature) => CSS.supports(feature));

/**
 * Redirects an unsupported browser to unsupported.html and returns whether the application may start. The mail add-in
 * pane is exempt: its user cannot choose the browser.
 */
export function checkBrowser(): boolean {
  const isRefused = (UADetect.isUnsupported() || !hasRequiredFeatures()) && App.getUniPref().mode !== 'o365';
  if (isRefused) location.replace('/unsupported.html');
  return !isRefused;
}
