import { afterEach, expect, it } from 'vitest';
import { App, provide } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { localeSlice } from '#locale/Locale';
import { type CampaignListRow, EcampaignListView } from './EcampaignListView';

const root = document.createElement('ul');
let view: EcampaignListView;

afterEach(() => {
  view.destroy();
  vent.destroy(root);
  currentListActions.resetList();
  root.remove();
});

it.each([
  [true, ['Secure Campaigns not enabled']],
  [false, ['a']],
])('opens a campaign unless the list is disabled (%s)', (moduleDisabled, expected) => {
  const shown: unknown[] = [];
  vent.on('app:set:route', ({ guid }) => shown.push(guid), root);
  vent.on('alert:event', ({ title }) => shown.push(title), root);
  addSlices({ currentList: currentListSlice, locale: localeSlice });
  provide({ portalPermissionsManager: {} as PortalPermissionsManager });
  App.Globals.route = { module: 'c', folder: '_' };
  document.body.append(root);
  view = new EcampaignListView(root, { cmd: 'search:campaigns', moduleDisabled });
  view.mount();
  const row: CampaignListRow = { guid: 'a', name: 'Spring', status: 'Unheard of', date: '2026-03-05T08:00:00Z' };
  currentListActions.setCurrentList([{ title: 'TODAY', collection: [row] }]);
  expect(root.querySelector('.status')?.textContent).toBe('');
  root.querySelector<HTMLAnchorElement>('a.content-container')!.click();
  expect(shown).toEqual(expected);
});
