import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import { forgetRoute, Globals } from '#app/Globals';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { addSlices } from '#app/store';
import { type EventName, vent } from '#base/bus';
import { ServiceLabel } from '#service/messages/ServiceLabel';
import { ServiceTracking } from '#service/ServiceTracking';
import { failure } from '#service/transport/answer';
import { UIFrameworkController } from '../main-page/UIFrameworkController';
import { FolderSelectorPresenter } from './FolderSelectorPresenter';
import { foldersSlice } from './folders';
import { LabelController } from './LabelController';

addSlices({ folders: foldersSlice });
const subscriber = {};
let asked: unknown[][];
let isAvailable: boolean;
let root: HTMLElement;
let panel: FolderSelectorPresenter;
let others: Array<{ destroy(): void }>;

beforeEach(() => {
  asked = [];
  isAvailable = true;
  App.portalPermissionsManager = { isLabelsEnabled: true, checkModuleAvailability: () => isAvailable } as never;
  App.platformInfo = { isMobileSize: false } as never;
  others = [new LabelController(), new UIFrameworkController()];
  root = document.createElement('div');
  root.innerHTML = '<style>.collapsed > .panel-body { display: none }</style>';
  root.append(document.createElement('div'));
  document.body.append(root);
  const events: EventName[] = ['refresh:module:list', 'folder:selector:counts:updated'];
  vi.spyOn(ServiceLabel, 'getLabels').mockReturnValue(undefined);
  vi.spyOn(ServiceTracking, 'getCounts').mockImplementation((done) => void asked.push(['getCounts', done]));
  for (const event of events) vent.on(event, (...args: unknown[]) => asked.push([event, ...args]), subscriber);
  vent.on('app:set:route', (route) => asked.push(['route', route]), subscriber);
});

afterEach(() => {
  panel.destroy();
  for (const one of others) one.destroy();
  vent.destroy(subscriber);
  root.remove();
  forgetRoute();
  App.portalPermissionsManager = undefined as never;
  App.platformInfo = undefined as never;
});

function open(route: RouteRecord): void {
  Globals.route = route;
  panel = new FolderSelectorPresenter(root.querySelector('div')!, { supportFolderSelector: true });
}
function go(route: RouteRecord, changes: RouteOptions = { hasFolderChanged: true }): void {
  Globals.route = route;
  vent.pub('app:on:route', route, changes);
}
const header = () => root.querySelector<HTMLElement>('.panel-header > button')!;
const title = () => header().textContent!.replace(/\s+/g, ' ').trim();
const link = (name: string) => [...root.querySelectorAll('a')].find((one) => one.textContent!.startsWith(name))!;
const takeEvents = () => asked.splice(0);
const label = { labelGuid: 'own', name: 'Clients', allowAssetAdd: true, allowAssetRemove: true };

it('shows the current folder, and fills in the default for a route without one', () => {
  open({ module: 'm', folder: '_' });
  expect([title(), Globals.route?.folder]).toEqual(['Secure Messages All Inbound', 'am']);
  go({ module: 'm', folder: 's' });
  expect([title(), link('Sent').getAttribute('aria-current')]).toEqual(['Secure Messages Sent', 'true']);
  // routes of other modules are ignored: they get their own panel
  go({ module: 'f' });
  expect(title()).toBe('Secure Messages Sent');
});

it('lists the drives under Files only while the account is connected', () => {
  Object.assign(App.portalPermissionsManager, { isO365ConnectivityEnabled: true });
  open({ module: 'f', folder: 'a' });
  vent.pub('outlook:status', false);
  expect([link('OneDrive'), link('SharePoint')]).toEqual([undefined, undefined]);
  vent.pub('outlook:status', true);
  expect(link('OneDrive')).toBeDefined();
});

it('redirects from an unknown folder, but only once the labels have loaded', () => {
  open({ module: 'm', folder: 'own' });
  go({ module: 'm', folder: 'lost' });
  takeEvents();
  vent.pub('api:get:labels:complete', { results: [label] }, {});
  expect(takeEvents()).toContainEqual(['route', { folder: 'am' }]);
  go({ module: 'm', folder: 'own' });
  expect([title(), takeEvents()]).toEqual(['Secure Messages Clients', []]);
  // with the labels loaded, the route is corrected in place, without a redirect
  go({ module: 'm', folder: 'lost' });
  expect([title(), Globals.route?.folder, takeEvents()]).toEqual(['Secure Messages All Inbound', 'am', []]);
});

it('sends one count request at a time, uses any count response, and keeps the count after a failure', () => {
  open({ module: 'm', folder: 'am' });
  vent.pub('folder:selector:get:counts');
  expect(takeEvents()).toEqual([['getCounts', expect.any(Function)]]);
  vent.pub('api:get:counts:complete', { unreadInboxFolderCount: 4 }, {});
  // the first response may be older than the change for which the counts were asked for again
  expect(takeEvents()).toEqual([
    ['getCounts', expect.any(Function)],
    ['folder:selector:counts:updated', { inbox: 4 }],
  ]);
  vent.pub('api:get:counts:complete', { unreadInboxFolderCount: 3 }, {});
  expect(takeEvents()).toEqual([['folder:selector:counts:updated', { inbox: 3 }]]);
  vent.pub('folder:selector:get:counts');
  vent.pub('api:get:counts:complete', failure('0', 'timeout'), {});
  expect(title()).toBe('Secure Messages All Inbound (3)');
  vent.pub('folder:selector:get:counts');
  expect(takeEvents()).toEqual([
    ['getCounts', expect.any(Function)],
    ['getCounts', expect.any(Function)],
  ]);
  vent.pub('api:get:counts:complete', { unreadInboxFolderCount: 0 }, {});
  expect([title(), link('All Inbound').textContent]).toEqual(['Secure Messages All Inbound', 'All Inbound']);
});

it('requests the counts again once an expired session is renewed', () => {
  const renewals: unknown[] = [];
  provide({ checkSessionExpiredAPI: (_, retry) => void renewals.push(retry) });
  open({ module: 'm', folder: 'am' });
  const expired = failure('811', 'Expired');
  const [, onAnswer] = takeEvents()[0] as [string, (answer: object) => void];
  onAnswer(expired);
  vent.pub('api:get:counts:complete', expired, {});
  (renewals[0] as () => void)();
  expect(takeEvents()).toEqual([['getCounts', expect.any(Function)]]);
});

it('shows "Search Results" until the list is refreshed', () => {
  open({ module: 'm', folder: 'am' });
  vent.pub('search:module:list', { keyword: 'offer', reset: true });
  vent.pub('refresh:module:list', true);
  expect(title()).toBe('Secure Messages All Inbound > Search Results');
  vent.pub('force:refresh:module:list', false);
  expect(title()).toBe('Secure Messages All Inbound');
});

it('collapses on a folder change, and moves the focus to its header', () => {
  open({ module: 'm', folder: 'am' });
  header().click();
  link('Sent').focus();
  link('Sent').click();
  expect(takeEvents()).toContainEqual([
    'route',
    { module: 'm', folder: 's', action: null, guid: null, subAction: null },
  ]);
  // reloading the folders does not collapse it
  panel.mount();
  panel.onFolderSet({ module: 'm', folder: 'am' });
  expect(link('Sent').checkVisibility()).toBe(true);
  go({ module: 'm', folder: 's' });
  expect([link('Sent').checkVisibility(), document.activeElement]).toEqual([false, header()]);

  header().click();
  link('Sent').click();
  expect(takeEvents()).toContainEqual(['refresh:module:list', false, 'folder-selector']);
  isAvailable = false;
  link('Trash').click();
  expect([takeEvents(), link('Trash').checkVisibility()]).toEqual([[], false]);
});
