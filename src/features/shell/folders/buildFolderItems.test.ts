import { afterEach, beforeEach, expect, it, test } from 'vitest';
import { App } from '#app/App';
import { forgetRoute, Globals } from '#app/Globals';
import { Folders, folderTable } from '#app/routing/route';
import { vent } from '#base/bus';
import { ServiceUser } from '#service/user/ServiceUser';
import { buildFolderItems } from './buildFolderItems';
import { LabelController } from './LabelController';

const tables = { ...Folders };
let labels: LabelController;

beforeEach(() => {
  App.portalPermissionsManager = { isLabelsEnabled: true } as never;
  labels = new LabelController();
});

afterEach(() => {
  labels.destroy();
  Object.assign(Folders, tables);
  forgetRoute();
  ServiceUser.Data.settings = undefined;
  Object.assign(App, {
    portalPermissionsManager: undefined,
    outlookController: undefined,
    googleController: undefined,
  });
});

/** A module's folder names, indented by two spaces per level. */
function panel(module: string): string[] {
  Globals.route = { module };
  return buildFolderItems().map(({ name, lv = 0, count }) => `${'  '.repeat(lv)}${name}${count ? ` ${count}` : ''}`);
}

it('lists the labels usable as folders, with the inbox label first', () => {
  const label = (name: string, more = {}) => ({
    labelGuid: `own ${name}`,
    name,
    allowAssetAdd: true,
    allowAssetRemove: true,
    ...more,
  });
  const fixed = ['All Inbound', 'Sent', 'Drafts', 'Archive', 'Trash'];
  expect(panel('m')).toEqual(fixed);
  const results = [
    label('Clients'),
    label('Locked', { allowAssetRemove: false }),
    label('In', { systemType: 'Inbox' }),
  ];
  vent.pub('api:get:labels:complete', { results }, {});
  expect(panel('m')).toEqual(['Verified Inbox', ...fixed, 'Clients']);
  expect(buildFolderItems().map(({ key }) => key)).toEqual(['own In', 'am', 's', 'd', 'a', 't', 'own Clients']);
  App.portalPermissionsManager = { hasArchive: false } as never;
  expect(panel('m')).not.toContain('Archive');
});

it('nests mailbox labels under their parents, regardless of sort order', () => {
  const paths = ['Work stuff', 'Work/B', 'Work', 'alpha', 'INBOX', 'Hidden/Child'];
  const nameOf = (path: string) => path.split('/').at(-1)!;
  Folders.g = folderTable(Object.fromEntries(paths.map((path) => [nameOf(path), path])), 'INBOX');
  Folders.g.byNameCount.B = 2;
  const label = (id: string, parentFolderId: string) => ({ id, name: nameOf(id), parentFolderId });
  const labelHash = { 'Work/B': label('Work/B', 'Work'), 'Hidden/Child': label('Hidden/Child', 'Hidden') };
  App.googleController = { loggedIn: true, labelHash };
  expect(panel('g')).toEqual(['alpha', 'Child', 'Mixed-mode Inbox', 'Work', '  B 2', 'Work stuff']);
});

it('supports mail folders with the same name under different parents', () => {
  const folder = (filterId: string, parentFolderId = 'root') => ({
    ...{ id: `#${filterId}`, filterId, parentFolderId },
    ...{ displayName: filterId, totalItemCount: 1, lv: filterId.split('_').length - 1 },
  });
  const all = [folder('inbox'), folder('inbox_old', '#inbox'), folder('inbox_old_2020', '#inbox_old'), folder('old')];
  App.outlookController = {
    loggedIn: true,
    folderRoute: Object.fromEntries(all.map((one) => [one.filterId, one])),
    folderHash: Object.fromEntries(all.map((one) => [one.id, one])),
  };
  Folders.o = folderTable({ Inbox: 'inbox', Old: 'old' }, 'Inbox');
  Folders.o.byNameCount.Old = 3;
  Folders.o.byId = { old: 'Old', inbox: 'Inbox', inbox_old: 'Old', inbox_old_2020: '2020' };
  expect(panel('o')).toEqual(['Mixed-mode Inbox', '  Old', '    2020', 'Old 3']);
});

const files = ['Secure Files', '  All', '  Sent', '  Received'];
const microsoft = { isO365ConnectivityEnabled: true };
const connected = { loggedIn: true };
interface Given {
  isO365ConnectivityEnabled?: boolean;
  outlook?: typeof connected;
  type?: string;
}

test.each<[module: string, given: Given, entries: string[]]>([
  ['f', {}, files],
  ['f', microsoft, [...files, 'OneDrive', 'SharePoint']],
  ['od', microsoft, ['Secure Files', 'OneDrive', '  All', 'SharePoint']],
  ['sp', microsoft, ['Secure Files', 'OneDrive', 'SharePoint', 'All']],
  ['oc', microsoft, []],
  ['gc', { ...microsoft, outlook: connected }, ['Microsoft 365 Calendar', '  Past Events', '  Upcoming Events']],
  ['p', { type: 'GUEST' }, ['All']],
  ['p', {}, ['All', 'Professional', 'Guest']],
  ['p', { outlook: connected }, ['Microsoft 365 Directory', 'All', 'Professional', 'Guest']],
  ['c', {}, []],
])('module %s with %o', (module, { type, outlook, ...rights }, entries) => {
  App.portalPermissionsManager = rights as never;
  if (outlook) App.outlookController = outlook;
  ServiceUser.Data.settings = { userGroup: { type } } as never;
  expect(panel(module)).toEqual(entries);
});
