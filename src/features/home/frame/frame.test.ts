import { expect, it } from 'vitest';
import { childPageOf } from './childPage';
import { footerKeys } from './footerApps';

it.each([
  [{ module: 'm' }, 'feed'],
  [{ module: 's' }, 'feed'],
  [{ module: 'm', action: 'v', guid: 'password' }, 'feed'],
  [{ module: 's', action: 'v', guid: 'password' }, 'password-management'],
  [{ module: 'c' }, 'campaign'],
  [{ module: 'a' }, 'help-me-choose'],
  [{ module: 'admin', action: 'v', guid: 'add-users' }, 'admin'],
])('chooses the child page of %j', (route, name) => {
  expect(childPageOf(route)).toBe(name);
});

it.each([
  ['mac', { isElectron: true, isChrome: true }, 'iOS android'],
  ['mac', { isChrome: true }, 'chromeExtension macApp iOS android'],
  ['mac', {}, 'macApp iOS android'],
  ['windows', { isElectron: true, isChrome: true }, 'chromeExtension outlookToolbar android iOS'],
  ['windows', { isChrome: true }, 'chromeExtension windowsPhone8 outlookToolbar android iOS'],
  ['windows', { isEdge: true }, 'edgeExtension windowsPhone8 outlookToolbar android iOS'],
  ['windows', {}, 'windowsPhone8 outlookToolbar android iOS'],
  ['linux', { isChrome: true }, ''],
])('orders the apps on %s with %j', (platform, browser, keys) => {
  expect(footerKeys({ platform, isElectron: false, isChrome: false, isEdge: false, ...browser }).join(' ')).toBe(keys);
});
