/*
 * Checks the store slice behind the list by dispatching its actions and reading the state that
 * results: the rows in order, the lookup tables, the selection and the ticks. The tests share one
 * store, so each starts from the same three groups, of which the last has no heading and a row
 * with only an email as its key.
 */
import { beforeEach, expect, it } from 'vitest';
import { App } from '#app/App';
import { addSlices, logoutSuccess, store } from '#app/store';
import { currentListActions as actions, currentListSlice } from './currentList';
import type { ListItem } from './ListItem';

const state = () => store.getState().currentList;
const row = (guid: string, more: Partial<ListItem> = {}): ListItem => ({ guid, ...more });
/**
 * Headings count as rows here, and a contact row appears as an empty string because its key is the
 * email.
 */
const keys = () => state().flatList.map(({ guid }) => guid);
const selected = () => [...state().hashList.values()].filter(({ meta }) => meta?.isSelected).map(({ guid }) => guid);

beforeEach(() => {
  addSlices({ currentList: currentListSlice });
  // A guid left in the route would be selected as soon as its row is loaded.
  App.Globals.route = null;
  actions.resetList();
  actions.setCurrentList([
    { id: 'today', title: 'TODAY', collection: [row('a'), row('b', { attachments: [{ guid: 'file' }] })] },
    { id: 'older', title: 'OLDER', collection: [row('c')] },
    { title: '', collection: [{ guid: '', email: 'ann@example.com' }] },
  ]);
});

it('looks rows up by key, index and attachment, also after paging and updates', () => {
  expect(keys()).toEqual(['today', 'a', 'b', 'older', 'c', '']);
  expect(state().hashMap.get('ann@example.com')).toBe(5);
  actions.setAppendList([{ id: 'today', title: 'TODAY', collection: [row('d')] }]);
  actions.updateListItem('c', row('c', { isRead: true }));
  actions.removeListItem('a');
  expect(keys()).toEqual(['today', 'b', 'd', 'older', 'c', '']);
  // Indexes count headings too: c starts at 4, moves to 5 when d joins the group "today", and
  // returns to 4 when a is removed.
  expect(state().hashMap.get('c')).toBe(4);
  expect(state().hashList.get('c')).toEqual(row('c', { isRead: true }));
  expect(state().subItemsHashMap.get('file')).toBe('b');
  actions.removeListItem(['b', 'd']);
  // A group that loses its last row loses its heading as well.
  expect(keys()).toEqual(['older', 'c', '']);
});

it('replaces only the affected row, and keeps the state when nothing changes', () => {
  const before = state();
  actions.setIsRead('dashed', 'b');
  actions.setIsChecked(true, ['b']);
  expect(before.find('b')).toEqual(row('b', { attachments: [{ guid: 'file' }] }));
  expect(state().find('b')).toMatchObject({ isRead: true, isChecked: true });
  expect(state().find('a')).toBe(before.find('a'));
  const after = state();
  // Repeating the same values, or naming an unknown row, has to give back the same state object
  // and not an equal copy, which `toBe` checks.
  actions.setIsRead('dashed', 'b');
  actions.setIsChecked(true, ['b']);
  actions.removeListItem('unknown');
  actions.showTracking();
  actions.updateCurrentList(after.list);
  expect(state()).toBe(after);
});

it('selects the last selected row, or else the row in the route, once it is loaded', () => {
  const page = (...guids: string[]) => [{ id: 'p', title: 'P', collection: guids.map((guid) => row(guid)) }];
  App.Globals.route = { guid: 'far' };
  actions.setCurrentList(page('a', 'b'));
  expect(selected()).toEqual([]);
  actions.setAppendList(page('c', 'far'));
  expect(selected()).toEqual(['far']);
  actions.selectTile('b');
  actions.updateCurrentList(page('b', 'far'));
  // The user's choice outranks the route: b stays selected though the row "far" is loaded too.
  expect(selected()).toEqual(['b']);
  expect(state().selectedItem?.guid).toBe('b');
  actions.unselectTile();
  expect(selected()).toEqual([]);
});

it('keeps the UI state of an updated row', () => {
  actions.selectTile('a');
  actions.setIsChecked(true, ['a', 'b']);
  actions.showTracking('a');
  actions.updateListItem('a', row('a', { date: 1 }));
  actions.updateListItem('b', row('b', { date: 1 }));
  const kept = { date: 1, isChecked: true, showTrackingDetails: true, meta: { isSelected: true } };
  expect(state().find('a')).toEqual(row('a', kept));
  // The flag keeps the whole existing row, so its date stays 1 instead of 2.
  actions.updateCurrentList([{ id: 'today', title: '', collection: [row('a', { date: 2, skipSoftRefresh: true })] }]);
  expect(state().find('a')).toEqual(row('a', kept));
});

it('marks the given rows as checked in a new list', () => {
  actions.setIsChecked(true);
  // The rows passed in are all ticked, so the given keys must also clear the ticks of the others.
  actions.setCurrentList(state().list, ['b']);
  expect([...state().hashList.values()].filter(({ isChecked }) => isChecked)).toEqual([state().find('b')]);
});

it('is cleared on sign-out', () => {
  actions.selectTile('a');
  store.dispatch(logoutSuccess());
  expect([state().list, state().selectedKey]).toEqual([[], '']);
});
