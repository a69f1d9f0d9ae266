/*
 * Checks which browsers count as unsupported, what they are called and when `checkBrowser`
 * redirects. `browse` swaps the browser globals for stubs before each check and returns the spy
 * that records redirects.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { App } from '../App';
import { fakeDevice } from '../testing/fakeDevice';
import { checkBrowser, UADetect } from './UADetect';

const chrome = (version: string) => `Mozilla/5.0 (Windows NT 10.0) AppleWebKit/537.36 Chrome/${version} Safari/537.36`;
/**
 * Only the engine version varies; the other two version numbers stay the same, so the differing
 * verdicts must come from the engine.
 */
const safari = (engine: string) => `Mozilla/5.0 (Macintosh) AppleWebKit/${engine} Version/5.1.7 Safari/534.57.2`;

function browse(userAgent: string, vendor = '', all?: object) {
  const replace = vi.fn();
  vi.stubGlobal('navigator', { userAgent, vendor });
  // The stub has no member but `all`, so the code under test cannot use the rest of the DOM here.
  vi.stubGlobal('document', { all });
  vi.stubGlobal('location', { replace, pathname: '/' });
  return replace;
}

afterEach(() => {
  vi.unstubAllGlobals();
  // Restoring the globals does not undo a stored preference, and a remaining `o365` would suppress
  // redirects in later tests.
  App.setUniPref({ mode: undefined });
});

// Pairs of rows pin the lowest supported versions: Chrome 39, Firefox 33 and engine 534.57 for
// Safari. Name and verdict are independent, as `unsupport` appears with both verdicts. The Edge
// row also contains `Chrome/64.0` but must be named IE 17.
it.each([
  [chrome('38.0.2125.1'), 'Google Inc.', true, 'Chrome 38'],
  [chrome('39.0.2171.95'), 'Google Inc.', false, 'Chrome 39'],
  [chrome('64.0 Edge/17.17134'), '', false, 'IE 17'],
  ['Mozilla/5.0 (Windows NT 6.1; rv:32.0) Gecko/20100101 Firefox/32.0', '', true, 'Firefox 32'],
  ['Mozilla/5.0 (Windows NT 6.1; rv:33.0) Gecko/20100101 Firefox/33.0', '', false, 'Firefox 33'],
  [safari('534.56'), 'Apple Computer, Inc.', true, 'Safari 534.56'],
  [safari('534.57.2'), 'Apple Computer, Inc.', false, 'Safari 534.57'],
  ['Mozilla/5.0 (Windows NT 6.3; Trident/7.0; rv:11.0) like Gecko', '', false, 'IE 11'],
  ['Mozilla/5.0 (Macintosh) AppleWebKit/603.3.8 (KHTML, like Gecko)', '', false, 'unsupport'],
  ['Mozilla/5.0 (Mobile; rv:20.0) Firefox/20.0', '', false, 'Firefox 20'],
  ['Lynx/2.8', '', true, 'unsupport'],
])('classifies %s', (userAgent, vendor, isUnsupported, platform) => {
  browse(userAgent, vendor);
  expect(UADetect.isUnsupported()).toBe(isUnsupported);
  expect(UADetect.getPlatform()).toBe(platform);
});

it('redirects an old browser, except in the mail add-in pane', () => {
  const replace = browse('Mozilla/4.0 (compatible; MSIE 8.0; Trident/4.0)', '', {});
  expect(checkBrowser()).toBe(false);
  expect(replace).toHaveBeenCalledWith('/unsupported.html');
  App.setUniPref({ mode: 'o365' });
  expect(checkBrowser()).toBe(true);
  // Still the single call from before the mode changed, so the second check did not redirect.
  expect(replace).toHaveBeenCalledOnce();
});

it('supports every phone app', () => {
  // The table above rejects this same user agent, so the verdict here comes from the device.
  browse('Lynx/2.8');
  fakeDevice({ platform: 'Android', version: '9' });
  expect(UADetect.isUnsupported()).toBe(false);
  expect(UADetect.getPlatform()).toBe('Android (9)');
});
