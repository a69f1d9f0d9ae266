import { afterEach, beforeEach, expect, it } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { Upload } from '#model/files/Upload';
import { ResourceView } from './ResourceView';

const context = {};
let view: ResourceView;
let published: string[];
let isConnected = false;
let isBySignOn = false;
const line = () => view.root.querySelector('.resource-status')!.textContent!.trim();
const press = (label: string) =>
  [...view.root.querySelectorAll('button')].find((button) => button.textContent === label)!.click();

beforeEach(() => {
  published = [];
  App.setPref({ ssoType: 'microsoft' });
  const permissions = { isResourceEnabled: true, isO365ConnectivityEnabled: true };
  App.portalPermissionsManager = permissions as typeof App.portalPermissionsManager;
  App.Globals.route = { module: 'm' };
  App.Globals.mainPage = document.createElement('div');
  vent.on(
    'outlook:status:check',
    (callback) => {
      vent.pub('outlook:status', isConnected, isBySignOn);
      callback?.(isConnected, isBySignOn);
    },
    context,
  );
  vent.on('outlook:connect', () => published.push('connect'), context);
  vent.on('outlook:disconnect', () => published.push('disconnect'), context);
  vent.on('alert:event', ({ title }) => published.push(`${title}`), context);
  vent.on(
    'confirm:event',
    ({ title, callback }) => {
      published.push(`${title}`);
      callback?.(true);
    },
    context,
  );
  view = new ResourceView(document.createElement('div'));
});

afterEach(() => {
  vent.destroy(context);
  view.destroy();
  App.removePreference('ssoType');
});

it('connects the single sign-on account, and disconnects it after confirmation', () => {
  expect(line()).toBe('Offline with Microsoft 365');
  press('Connect');
  isConnected = true;
  vent.pub('outlook:status', true);
  expect([line(), view.root.className]).toEqual(['Online with Microsoft 365 + 2 others', 'active']);
  press('Logout');
  isConnected = false;
  expect(published).toEqual(['connect', 'Disconnect from Microsoft 365?', 'disconnect']);
});

it('disconnects an account of the single sign-on only where a host has allowed it', () => {
  [isConnected, isBySignOn] = [true, true];
  const report = () => vent.pub('outlook:status', true, true);
  report();
  expect(view.root.querySelectorAll('li button')).toHaveLength(0);
  App.ssoMixMode = true;
  report();
  press('Logout');
  App.ssoMixMode = false;
  [isConnected, isBySignOn] = [false, false];
  expect(published).toEqual(['Disconnect from Microsoft 365?', 'disconnect']);
});

it('refuses to connect during an upload', () => {
  App.Globals.mainPage!.classList.add('progress-visible');
  press('Connect');
  expect(published).toEqual(['Unable to connect']);
});

it('refuses to connect during an upload whose progress bar is hidden', () => {
  Upload.clean = false;
  press('Connect');
  Upload.clean = true;
  expect(published).toEqual(['Unable to connect']);
});

it.each([
  ['m', true, true],
  ['s', true, false],
  ['c', true, false],
  ['m', false, false],
])('in module %s with connected accounts enabled: %s, is visible: %s', (module, isResourceEnabled, isShown) => {
  Object.assign(App.portalPermissionsManager, { isResourceEnabled });
  App.Globals.route = { module };
  vent.pub('app:on:route', { module }, {});
  expect(view.root.classList.contains('hide')).toBe(!isShown);
});
