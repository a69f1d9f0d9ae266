import { afterEach, beforeEach, expect, it } from 'vitest';
import { App, provide } from '#app/App';
import { forgetRoute } from '#app/Globals';
import { Folders } from '#app/routing/route';
import { labelEntries } from './labelEntries';

const label = (name: string, more: object = {}) => ({
  ...{ labelGuid: name.toLowerCase(), name: `${name}  `, count: 3, allowAssetRemove: true },
  ...more,
});

beforeEach(() => {
  const labelList = [
    label('Clients', { count: 0 }),
    label('Kept', { allowAssetRemove: false }),
    label('Inbox', { isSystem: true }),
    label('Friends'),
  ];
  provide({
    labelController: { labelList } as never,
    outlookController: {
      loggedIn: true,
      folderRoute: { inbox_late: { id: 'AAMk', filterId: 'inbox_late', displayName: 'Late', totalItemCount: 7 } },
    } as never,
    googleController: {
      loggedIn: true,
      labelVisibility: { labelList: ['INBOX', 'SENT', 'TRASH', 'Label_1'].map((id) => ({ id, name: id })) },
    },
  });
  Folders.m!.default = 'Inbox  ';
});

afterEach(() => {
  forgetRoute();
  provide({ outlookController: undefined as never, googleController: undefined as never });
});

const gmail = (id: string) => ({ id, folder: id, name: id, count: 0, isDeletable: true });

it.each([
  [
    'm',
    [
      { id: 'inbox', folder: 'inbox', name: 'Verified Inbox', count: 3, isDeletable: false },
      { id: 'clients', folder: 'clients', name: 'Clients', count: 0, isDeletable: true },
      { id: 'friends', folder: 'friends', name: 'Friends', count: 3, isDeletable: true },
    ],
  ],
  ['o', [{ id: 'AAMk', folder: 'inbox_late', name: 'Late', count: 7, isDeletable: true }]],
  ['g', [gmail('INBOX'), gmail('Label_1')]],
  ['f', []],
])('lists the labels or folders of module "%s"', (module, expected) => {
  App.Globals.route = { module };
  expect(labelEntries()).toEqual(expected);
});
