/*
 * Runs the folder slice in the real store: actions are dispatched, then the visible keys and
 * counts are compared. The move menu's `openBranch` is checked on the same sample tree, but with
 * its own set of open keys.
 */
import { afterEach, expect, it } from 'vitest';
import { addSlices, logoutSuccess, store } from '#app/store';
import { openBranch } from '../selection/destinations';
import type { FolderItem } from './FolderItem';
import { folderActions, folderCount, foldersSlice, visibleFolders } from './folders';

addSlices({ folders: foldersSlice });
afterEach(() => {
  store.dispatch(logoutSuccess());
});

const folder = (key: string, p?: string, hasSubfolder = false): FolderItem => ({
  id: key,
  key,
  p,
  name: key,
  hasSubfolder,
});
/**
 * Parents come before their children, which `visibleFolders` relies on.
 */
const tree = [
  folder('inbox', undefined, true),
  folder('work', 'inbox', true),
  folder('2020', 'work'),
  folder('2021', 'work'),
  folder('home', 'inbox', true),
  folder('garden', 'home'),
  folder('sent'),
];
const visible = () => visibleFolders(store.getState().folders).map(({ key }) => key);

it('expands the path to the current folder, and keeps folders that the user expanded', () => {
  folderActions.getFolders(tree, 'sent');
  expect(visible()).toEqual(['inbox', 'sent']);
  // "2020" lies in "work", which lies in "inbox", so both open. "home" stays closed and hides
  // "garden".
  folderActions.setFolderActive('2020');
  expect(visible()).toEqual(['inbox', 'work', '2020', '2021', 'home', 'sent']);
  folderActions.toggleFolder('home');
  folderActions.getFolders(tree, 'sent');
  expect(visible()).toEqual(tree.map(({ key }) => key));
  // a collapsed folder hides all its descendants
  folderActions.toggleFolder('inbox');
  expect(visible()).toEqual(['inbox', 'sent']);
});

it('takes counts from the store, unless the folder has its own', () => {
  folderActions.getFolderCounts({ inbox: 3 });
  // The first matches "inbox" in lower case, the second fails because of its trailing spaces, and
  // in the third its own 0 beats the stored 3.
  const counts = [{ id: 'Inbox' }, { id: 'Inbox  ' }, { id: 'Inbox', count: 0 }, {}];
  expect(counts.map((item) => folderCount(store.getState().folders, { name: '', ...item }))).toEqual([3, 0, 0, 0]);
});

it('expands one branch at a time in the move menu', () => {
  const find = (key: string) => tree.find((one) => one.key === key)!;
  let open = openBranch(tree, new Set(), find('inbox'));
  open = openBranch(tree, open, find('work'));
  open = openBranch(tree, open, find('home'));
  // Opening "home" closed its sibling "work". Choosing the open "inbox" then closes the whole
  // branch.
  expect([...open]).toEqual(['inbox', 'home']);
  expect([...openBranch(tree, open, find('inbox'))]).toEqual([]);
});
