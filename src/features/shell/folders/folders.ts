import { type Reducer, store, untilSignOut } from '#app/store';
import type { FolderItem } from './FolderItem';

/** The panel of folders above the list. */
interface FoldersState {
  items: readonly FolderItem[];
  /** The key of the folder on screen. */
  active?: string | undefined;
  /** The keys of the folders that show what is inside them. */
  expanded: ReadonlySet<string>;
  /** Numbers of unread items, by folder in small letters. */
  counts: Readonly<Record<string, number>>;
  /** The list shows what was searched for. */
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

/** Changes the panel. Folders go by their keys. */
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

const empty: FoldersState = { items: [], expanded: new Set(), counts: {}, isSearchResult: false };

export const foldersSlice: Reducer<'folders'> = untilSignOut((state = empty, action) => {
  switch (action.type) {
    case 'GET_FOLDERS':
      return openTo(action.active, { ...state, items: action.items });
    case 'SET_FOLDER_ACTIVE':
      return openTo(action.id, state);
    case 'TOGGLE_FOLDER': {
      const expanded = new Set(state.expanded);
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

/** Marks a folder as the one on screen, and opens the tree down to it. What the user has opened stays open. */
function openTo(active: string | undefined, state: FoldersState): FoldersState {
  const expanded = new Set(state.expanded);
  const folders = new Map(state.items.map((item) => [item.key, item]));
  const folder = folders.get(active);
  if (active && folder?.hasSubfolder) expanded.add(active);
  for (let inner = folder; inner?.p; inner = folders.get(inner.p)) expanded.add(inner.p);
  return { ...state, active, expanded };
}

/** The folders without those inside a closed one. */
export function visibleFolders({ items, expanded }: Pick<FoldersState, 'items' | 'expanded'>): FolderItem[] {
  const open = new Set<string | undefined>([undefined]);
  return items.filter(({ key, p }) => {
    if (open.has(p) && key && expanded.has(key)) open.add(key);
    return open.has(p);
  });
}

export const folderCount = ({ counts }: FoldersState, { id = '', count }: FolderItem): number =>
  count ?? counts[id.toLowerCase()] ?? 0;
