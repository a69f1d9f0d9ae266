/*
 * Builds `PlatformInfo` in a page under stubbed user agents and device platforms, then checks the
 * platform name, the flags and the classes on the body. Every test assigns the shared `info`,
 * which the cleanup destroys so that its bus subscription does not reach the next test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { vent } from '#base/bus';
import { fakeDevice } from '../testing/fakeDevice';
import { PlatformInfo } from './PlatformInfo';

let info: PlatformInfo;

afterEach(() => {
  vi.unstubAllGlobals();
  info.destroy();
  document.body.removeAttribute('style');
  document.body.removeAttribute('class');
});

const flags = ['isMac', 'isLinux', 'isWindows', 'isIOS', 'isMobile', 'isMobileApp'] as const;

it.each([
  ['Mozilla/5.0 (Windows NT 10.0; Win64) Chrome/120.0', 'windows', ['isWindows'], undefined],
  ['Mozilla/5.0 (Macintosh; Intel Mac OS X) Safari/605.1', 'mac', ['isMac'], undefined],
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 17) Safari/605.1', 'mobile', ['isIOS', 'isMobile'], undefined],
  ['Mozilla/5.0 (Linux; Android 9) Chrome/120.0', 'linux', ['isLinux', 'isMobile'], undefined],
  ['Shell', 'linux', ['isLinux', 'isMobile', 'isMobileApp'], 'Android'],
  ['Shell', 'mobile', ['isIOS', 'isMobile', 'isMobileApp'], 'iOS'],
])('detects the platform of %s as %s', (userAgent, platform, expected, devicePlatform) => {
  vi.stubGlobal('navigator', { userAgent });
  // Must precede the constructor, which reads the device only once, in its field initialisers.
  if (devicePlatform) fakeDevice({ platform: devicePlatform });
  info = new PlatformInfo();
  expect(info.platform).toBe(platform);
  // Filtering keeps the order of `flags`, so the expected lists must follow that order too.
  expect(flags.filter((flag) => info[flag])).toEqual(expected);
  const { classList } = document.body;
  expect([classList.contains('is-ios'), classList.contains('is-in-app')]).toEqual([info.isIOS, info.isMobileApp]);
});

it('follows the size of the window until it is destroyed', () => {
  info = new PlatformInfo();
  const sizes = [768, 769, 600].map((width) => {
    document.body.style.cssText = `margin:0;width:${width}px`;
    vent.pub('window:resized');
    // Destroyed after 769 was measured, so the last width of 600 is ignored and the value stays
    // false, although 600 alone would give true.
    if (width === 769) info.destroy();
    return info.isMobileSize;
  });
  expect(sizes).toEqual([true, false, false]);
});
