/*
 * Checks page measurement and platform detection against a real document body and a replaced user
 * agent. Discovery writes its results to `App.clientInfo`, the preferences and the body's classes,
 * so the cleanup after each case must undo globals, styles, classes and local storage.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { App } from '../App';
import { fakeDevice } from '../testing/fakeDevice';
import { ClientInfo, deviceInfo, discoverClientInfo, setOSName } from './clientInfo';

afterEach(() => {
  vi.unstubAllGlobals();
  document.body.removeAttribute('style');
  document.body.removeAttribute('class');
  localStorage.clear();
});

// The larger side decides the view type, so 681 by 400 is a tablet and 680 a mobile. A square page
// is portrait, since landscape needs width above height.
it.each([
  [681, 400, 'tablet', 'landscape'],
  [680, 680, 'mobile', 'portrait'],
])('measures a page of %i by %i', (width, height, viewType, orientation) => {
  document.body.style.cssText = `margin:0;min-height:0;width:${width}px;height:${height}px`;
  const before = document.body.outerHTML;
  expect(ClientInfo()).toMatchObject({ deviceWidth: width, deviceHeight: height, viewType, orientation });
  expect(ClientInfo().supportPosFix).toBe(true);
  expect(deviceInfo()).toEqual({ isPhone: viewType === 'mobile', isTablet: viewType === 'tablet' });
  // Reading `supportPosFix` appends a block, lengthens the body and scrolls; all of it must be
  // undone.
  expect(document.body.outerHTML).toBe(before);
});

// Only the leading integer counts: "3.2" gives 3, below Android's 4. Tizen has no entry, so its
// minimum is infinite.
it.each([
  ['Android', '10.1', 3],
  ['Android', '3.2', 0],
  ['iOS', '5.0', 3],
  ['Tizen', '9.0', 0],
])('supports %s %s with level %i', (platform, version, level) => {
  fakeDevice({ platform, version });
  discoverClientInfo();
  expect(App.clientInfo.platform).toBe(platform);
  expect(App.getPref().supportLevel).toBe(`${level}`);
  expect(document.body.classList.contains(`support${level}`)).toBe(true);
});

it.each([
  ['Mozilla/5.0 Chrome/64.0 Safari/537.36 Edge/17.1', ['isIE', 'isEdge'], undefined],
  ['Mozilla/5.0 Chrome/120.0 Safari/537.36 Edg/120.0', ['isEdge'], undefined],
  ['Mozilla/5.0 (Linux; Android 9) Chrome/120.0 Safari/537.36', ['isChrome'], 'os-android'],
  ['Mozilla/5.0 (iPad; CPU OS 17) Version/17.0 Safari/604.1', ['isSafari'], 'os-ipad'],
  ['Mozilla/5.0 (Macintosh) Firefox/120.0', ['isFirefox', 'isMac'], undefined],
])('recognises %s', (userAgent, tests, systemClass) => {
  vi.stubGlobal('navigator', { userAgent });
  discoverClientInfo();
  const { clientInfo } = App;
  const all = ['isIE', 'isEdge', 'isFirefox', 'isChrome', 'isSafari', 'isMac'] as const;
  // The names come out in the order of `all`, so the expected lists must follow it.
  expect(all.filter((name) => clientInfo[name]())).toEqual(tests);
  setOSName();
  const marks = [...document.body.classList].filter((name) => /^(os-|mobile-p)/.test(name));
  expect(marks).toEqual(systemClass ? [systemClass, 'mobile-platform'] : []);
});
