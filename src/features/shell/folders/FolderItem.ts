import type { ModuleLetter } from '#app/routing/route';

/** An entry of the folder panel. */
export interface FolderItem {
  /** The folder's name in `Folders[module]`. A heading has none and links to its module's default folder. */
  id?: string;
  /** The folder segment of the route. */
  key?: string;
  /** The parent folder's key. */
  p?: string | undefined;
  name: string;
  /** Set only for folders of connected accounts. Other folders get their counts from the store. */
  count?: number;
  hasSubfolder?: boolean;
  /** Nesting depth, starting at 0. */
  lv?: number;
  /** CSS class of the icon. */
  icon?: string;
  /** The folder's module. Defaults to the current one. */
  route?: ModuleLetter;
}
