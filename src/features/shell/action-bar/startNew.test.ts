import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { App } from '#app/App';
import { forgetRoute, Globals } from '#app/Globals';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { type NewEntry, newMenu } from './newMenu';
import { startNew } from './startNew';

addSlices({ currentList: currentListSlice });
const setRoute = vi.fn<(route: RouteRecord, options?: RouteOptions) => void>();
const subscriber = {};

beforeEach(() => {
  vent.on('app:set:route', setRoute, subscriber);
  App.portalPermissionsManager = { isFilePickerEnabled: false } as never;
});

afterEach(() => {
  vent.destroy(subscriber);
  setRoute.mockReset();
  forgetRoute();
  currentListActions.resetList();
  Object.assign(App, { portalPermissionsManager: undefined, outlookController: undefined });
});

test.each<[NewEntry, from: string, isConnected: boolean, to: RouteRecord]>([
  ['message', 'm', false, { module: 'm', folder: undefined }],
  ['message', 'f', false, { module: 'm', folder: 'am' }],
  ['message', 'c', false, { module: 'm', folder: 'am' }],
  ['message', 'o', true, { module: 'o', folder: undefined }],
  ['message', 'o', false, { module: 'm', folder: 'am' }],
  ['invitation', 'o', true, { module: 'm', folder: 'am' }],
  ['file', 'o', true, { module: 'o', folder: undefined }],
])('a new %s from module %s (connected: %s) is composed in %o', (entry, from, loggedIn, to) => {
  App.outlookController = { loggedIn };
  Globals.route = { module: from, folder: 'x', subAction: 'tl' };
  startNew[entry]();
  const [{ module, folder, action, guid, subAction }] = setRoute.mock.lastCall!;
  expect({ module, folder }).toEqual(to);
  expect([action, guid, subAction]).toEqual(['c', null, null]);
});

it('passes the selected rows to compose, and works without a list', () => {
  Globals.route = { module: 'f' };
  startNew.message();
  expect(setRoute.mock.lastCall![1]).toMatchObject({ checkedList: { count: 0 }, checkedHashData: {}, lastRoute: 'f' });

  const row = { guid: '1', subject: 'Offer' };
  currentListActions.setCurrentList([{ title: '', collection: [row, { guid: '2' }] }]);
  // the second selected row is no longer loaded
  vent.on('list:checked:request', (answer) => answer({ list: ['1', 'gone'], count: 2 }), subscriber);
  startNew.message();
  expect(setRoute.mock.lastCall![1]).toMatchObject({ checkedList: { count: 2 }, forceChange: true });
  expect(Object.keys(setRoute.mock.lastCall![1]!.checkedHashData!)).toEqual(['1']);
});

it('enables entries according to edition, portal and user', () => {
  const offered = (...given: Parameters<typeof newMenu>) =>
    [...newMenu(...given)].map(([entry, isOn]) => (isOn ? entry : `no ${entry}`)).join(', ');
  expect(offered(0, false)).toBe('message, no invitation, file, no document, no scan, no audit, no campaign, apps');
  const rights = { isESignatureComposeEnabled: true, isQrCodesEnabled: true, isCampaignEnabled: true };
  expect(offered(0, true, rights)).toBe('message, invitation, file, document, scan, no audit, campaign, apps');
  expect(offered(2, true)).toBe('file, no document, scan');
  expect(offered(7, true, rights)).toBe('');
});
