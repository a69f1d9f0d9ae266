/*
 * Keeps the folder panel's items, active folder, expanded keys and unread counts in the store.
 * `folderActions` dispatches the changes and `foldersSlice` applies them, while `visibleFolders`
 * and `folderCount` derive what to display from the resulting state. The tree is a flat list in
 * which `p` names the parent's key. Expanded keys survive a new list of items, so folders opened
 * by the user stay open after a reload.
 */
import { type Reducer, store, untilSignOut } from '#app/store';
import type { FolderItem } from './FolderItem';

/** State of the folder panel above the list. */
interface FoldersState {
  items: readonly FolderItem[];
  /** The current folder's key. */
  active?: string | undefined;
  /** Keys of the expanded folders. */
  expanded: ReadonlySet<string>;
  /** Unread counts, keyed by lower-case folder id. */
  counts: Readonly<Record<string, number>>;
  /** The list shows search results. */
  isSearchResult: boolean;
}

declare module '#app/store' {
  interface State {
    folders: FoldersState;
  }
  interface Actions {
    GET_FOLDERS: { items: readonly FolderItem[]; active?: string | undefined };
    SET_FOLDER_ACTIVE: { id?: string | undefined };
    TOGGLE_FOLDER: { id: string };
    GET_FOLDER_COUNTS: { counts: Record<string, number> };
    UPDATE_FOLDER: { isSearchResult: boolean };
    RESET_FOLDERS: object;
  }
}

/** The `id` and `active` arguments are folder keys (`FolderItem.key`). */
export const folderActions = {
  getFolders(items: readonly FolderItem[], active?: string): void {
    store.dispatch({ type: 'GET_FOLDERS', items, active });
  },
  setFolderActive(id?: string): void {
    store.dispatch({ type: 'SET_FOLDER_ACTIVE', id });
  },
  toggleFolder(id: string): void {
    store.dispatch({ type: 'TOGGLE_FOLDER', id });
  },
  getFolderCounts(counts: Record<string, number>): void {
    store.dispatch({ type: 'GET_FOLDER_COUNTS', counts });
  },
  updateHeader(isSearchResult: boolean): void {
    store.dispatch({ type: 'UPDATE_FOLDER', isSearchResult });
  },
  resetFolders(): void {
    store.dispatch({ type: 'RESET_FOLDERS' });
  },
};

/**
 * Also the state after a reset. Its set is shared, so reducers must copy it before changing it, as
 * they do below.
 */
const empty: FoldersState = { items: [], expanded: new Set(), counts: {}, isSearchResult: false };

export const foldersSlice: Reducer<'folders'> = untilSignOut((state = empty, action) => {
  switch (action.type) {
    case 'GET_FOLDERS':
      // The new items go in first, because the path to the active folder is looked up in them.
      return openTo(action.active, { ...state, items: action.items });
    case 'SET_FOLDER_ACTIVE':
      return openTo(action.id, state);
    case 'TOGGLE_FOLDER': {
      const expanded = new Set(state.expanded);
      // `delete` returns false if the key was absent, so one call both tests and collapses.
      if (!expanded.delete(action.id)) expanded.add(action.id);
      return { ...state, expanded };
    }
    case 'GET_FOLDER_COUNTS':
      return { ...state, counts: action.counts };
    case 'UPDATE_FOLDER':
      return { ...state, isSearchResult: action.isSearchResult };
    case 'RESET_FOLDERS':
      return empty;
    default:
      return state;
  }
});

/** Makes a folder the active one and expands the path to it. Other expanded folders stay expanded. */
function openTo(active: string | undefined, state: FoldersState): FoldersState {
  const expanded = new Set(state.expanded);
  const folders = new Map(state.items.map((item) => [item.key, item]));
  const folder = folders.get(active);
  if (active && folder?.hasSubfolder) expanded.add(active);
  // Climbs from the folder to its root: for "2020" it adds "work", then "inbox". It stops at a
  // parent that is not in the list, so the chain of parents must not form a circle.
  for (let inner = folder; inner?.p; inner = folders.get(inner.p)) expanded.add(inner.p);
  return { ...state, active, expanded };
}

/** The folders whose ancestors are all expanded. */
export function visibleFolders({ items, expanded }: Pick<FoldersState, 'items' | 'expanded'>): FolderItem[] {
  // `undefined` stands for the root, which makes items without a parent visible.
  const open = new Set<string | undefined>([undefined]);
  return items.filter(({ key, p }) => {
    // A folder opens for its children only if it is visible itself. One pass is enough because
    // parents precede children; a child listed before its parent would be hidden.
    if (open.has(p) && key && expanded.has(key)) open.add(key);
    return open.has(p);
  });
}

/**
 * `??` lets an item's own count of 0 override the stored one.
 */
export const folderCount = ({ counts }: FoldersState, { id = '', count }: FolderItem): number =>
  count ?? counts[id.toLowerCase()] ?? 0;
