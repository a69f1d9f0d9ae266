/*
 * Checks which apps `refactorList` lists for a device and a platform group, and which of them it
 * offers to install. The rows come from `tagsByKey`, the portal's offer from `universalAccess`.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { PlatformInfo } from '#app/platform/PlatformInfo';
import { fakePortal } from '../testing/fakePortal';
import { refactorList } from './appRows';

const tagsByKey = {
  chromeExtension: ['Windows', 'Mac', 'Linux'],
  edgeExtension: ['Windows'],
  macApp: ['Mac'],
  android: ['Android', 'Mobile'],
  iOS: ['iOS', 'Mobile'],
  quickbooks: ['Mac'],
};
const results = Object.entries(tagsByKey).map(([key, tags]) => ({
  key,
  tags,
  name: key,
  description: '',
  subject: '',
  type: '',
}));
const on = { enabled: true, downloadLink: 'https://store.example' };
/**
 * Two of these never get a row: `android` has no download link, and `quickbooks` is left out by
 * its key. `edgeExtension` is missing here because the code adds it from EDGE_STORE_URL.
 */
const universalAccess = { chromeExtension: on, macApp: on, android: { enabled: true }, iOS: on, quickbooks: on };

beforeEach(() => {
  vi.stubGlobal('EDGE_STORE_URL', 'https://store.example/edge');
  // Vitest runs the returned function after each test.
  return () => vi.unstubAllGlobals();
});

// On the iPhone both extensions drop out for their "Windows" tag. `macApp` stays without a star,
// as "mac" is not the platform "mobile", while `iOS` earns one through its "Mobile" tag.
it.each<[string, Partial<PlatformInfo>, string | undefined, string]>([
  ['a Mac', { platform: 'mac' }, undefined, 'chromeExtension* edgeExtension macApp* iOS'],
  ['the Windows folder', { platform: 'mac' }, 'Windows', 'chromeExtension* edgeExtension'],
  ['an iPhone', { platform: 'mobile', isMobile: true, isIOS: true }, 'All', 'macApp iOS*'],
])('lists the apps for %s, with a star for those to install', (_, platform, group, expected) => {
  fakePortal({ platform, settings: { universalAccess } });
  const rows = refactorList({ results }, { group });
  expect(rows.map(({ key, meta }) => (meta.installText ? `${key}*` : key)).join(' ')).toBe(expected);
});

it('lists nothing for a portal that offers no apps', () => {
  fakePortal();
  expect(refactorList({ results })).toEqual([]);
});
