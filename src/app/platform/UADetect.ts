import { App } from '../App';
import { device, deviceBridge } from './deviceBridge';
import '../preferences/preferences';
import { isFirefox, isIE } from './userAgent';

/** The number that stands behind a marker in the browser's name. */
const numberAfter = (marker: string) => Number.parseFloat(navigator.userAgent.split(marker)[1] ?? '');
const has = (marker: string) => navigator.userAgent.includes(marker);
const isMadeBy = (vendor: string) => navigator.vendor.includes(vendor);

const isMobile = () => deviceBridge() !== undefined || has('Mobi');
const isChrome = () => has('Chrome') && isMadeBy('Google Inc');
const isSafari = () => has('Safari') && isMadeBy('Apple Computer');

const chromeVersion = () => numberAfter('Chrome/');
const firefoxVersion = () => numberAfter('Firefox/');
/** The version of its engine, which grows with every release. */
const safariVersion = () => numberAfter('AppleWebKit/');
const ieVersion = () => Math.trunc(numberAfter(has('MSIE ') ? 'MSIE ' : has('Trident/') ? 'rv:' : 'Edge/'));

/** Which browser runs the program, and whether it can. */
export const UADetect = {
  isUnsupported(): boolean {
    if (isMobile()) return false;
    // only versions before 11 say that they have this collection
    if (isIE()) return Boolean(document.all);
    if (isChrome()) return chromeVersion() < 39;
    if (isFirefox()) return firefoxVersion() < 33;
    if (isSafari()) return safariVersion() < 534.57;
    // mail programs on a Mac show their panes with this engine and give no other name
    return !has('AppleWebKit');
  },

  /** The platform in words, for reports to the support. */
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

/**
 * Sends a browser that is too old to the page that says so. The pane of a mail program stays, whatever shows it.
 * Tells whether the program may start.
 */
export function checkBrowser(): boolean {
  const isRefused = UADetect.isUnsupported() && App.getUniPref().mode !== 'o365';
  if (isRefused) location.replace('/unsupported.html');
  return !isRefused;
}
