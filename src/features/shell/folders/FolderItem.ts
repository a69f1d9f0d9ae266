import type { ModuleLetter } from '#app/routing/route';

/** An entry of the panel of folders. */
export interface FolderItem {
  /** The folder's name in its module's table. A heading has none, and leads to its module's first folder. */
  id?: string;
  /** The folder part of its addresses. */
  key?: string;
  /** The key of the folder around it. */
  p?: string | undefined;
  name: string;
  /** Comes with the folders of connected accounts. Those of the service are counted by the service. */
  count?: number;
  hasSubfolder?: boolean;
  /** How deep it stands, from 0. */
  lv?: number;
  /** Class of its icon. */
  icon?: string;
  /** The module that it belongs to, where that may be another than the one on screen. */
  route?: ModuleLetter;
}
