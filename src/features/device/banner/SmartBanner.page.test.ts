/*
 * Starts the banner through `initSmartBanner` with a faked user agent, language, portal settings
 * and store lists, and reads the outcome from the document. Each start registers its undo
 * function, so the meta elements and the banner of one case are gone before the next case looks
 * for its own.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { Service } from '#app/portal/Service';
import { useEnglish } from '#locale/testing/useEnglish';
import { initSmartBanner } from './initSmartBanner';

/**
 * These characters have a meaning in a query string, so the link must carry them as %26, %3D, %22
 * and %23.
 */
const oddId = 'a&b="c"#d';
const part = (name: string) => document.querySelector<HTMLElement>(`.smartbanner-${name}`);

function start(userAgent: string, android: object, iOS: object): void {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  // The last two letters, GB, become the region in the iOS link.
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
  vi.spyOn(Service, 'getData').mockReturnValue({ android, iOS } as never);
  onTestFinished(initSmartBanner());
}

beforeEach(() => {
  useEnglish();
  vi.stubGlobal('STORE_URLS', { ios: 'https://ios.example', android: 'https://android.example' });
  vi.stubGlobal('STORE_APPS', [
    { code: 'odd', title: '<b>Odd</b>', author: 'A', icon: 'x"), url("//evil.example/y', androidId: oddId },
    { code: 'plain', title: 'Plain', author: 'B', iOSId: '7' },
  ]);
});

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const on = (appId: string) => ({ enabled: true, appId });

// The brand is looked up by the iOS id first, but the link uses the id of the detected platform.
// Android with `other` and 7 therefore shows Plain and links to `other`.
it.each([
  ['iPhone', on(oddId), on('7'), ['Plain', 'https://ios.example/GB/app/id7']],
  ['Android', on('other'), on('7'), ['Plain', 'https://android.example/store/apps/details?id=other']],
  ['Android', on(oddId), {}, ['<b>Odd</b>', 'https://android.example/store/apps/details?id=a%26b%3D%22c%22%23d']],
  ['Android', { enabled: false, appId: oddId }, on('7'), []],
  ['Android', on('other'), on('8'), []],
  ['Windows Phone 10.0; Android 6; like iPhone', on(oddId), on('7'), []],
  ['Macintosh', on(oddId), on('7'), []],
])('on %s with %j and %j, offers %j', (userAgent, android, iOS, expected) => {
  start(userAgent, android, iOS);
  // Without a banner both lookups give undefined, and the filter leaves an empty list.
  expect([part('title')?.textContent, part('button')?.getAttribute('href')].filter(Boolean)).toEqual(expected);
});

it('keeps the icon inside the brands folder', () => {
  start('Android', on(oddId), {});
  expect(part('icon')?.style.backgroundImage).toBe('url("/images/brands/x%22)%2C%20url(%22%2F%2Fevil.example%2Fy")');
});

// The ages are 5 and 30 days of 86,400 seconds.
it.each([
  ['close', 'smartbanner-closed=true; path=/; max-age=432000'],
  ['button', 'smartbanner-installed=true; path=/; max-age=2592000'],
])('stays away after a click on its %s', (name, cookie) => {
  // A cookie that was really stored would keep the banner away in the cases that follow.
  const setCookie = vi.spyOn(document, 'cookie', 'set').mockImplementation(() => {});
  start('Android', on(oddId), {});
  part(name)?.dispatchEvent(new Event('click'));
  expect(setCookie).toHaveBeenCalledWith(cookie);
  expect(part('show')).toBeNull();
});
