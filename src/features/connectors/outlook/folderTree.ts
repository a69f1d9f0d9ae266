import { type FolderTable, folderTable } from '#app/routing/route';
import type { OutlookFolder } from '#model/mail/outlook';
import { tableOf } from '../account/tableOf';

export type GraphFolder = Omit<OutlookFolder, 'filterId' | 'lv'> & {
  childFolderCount: number;
  unreadItemCount: number;
};
export type ListedFolder = GraphFolder & { childList: ListedFolder[] };
export type MailFolder = ListedFolder & OutlookFolder;

export interface FolderTree {
  folderRoute: Record<string, MailFolder>;
  folderHash: Record<string, MailFolder>;
  table: FolderTable;
}

/** The folders that the application knows by name: their well-known names at Graph, and their English display names. */
export const standardFolders = { inbox: 'Inbox', drafts: 'Drafts', sentitems: 'Sent Items' };

const hiddenFolders = ['conversation history', 'rss feeds', 'sync issues'];

/** Applies to top-level folders only. */
export const isShown = ({ displayName }: GraphFolder): boolean => !hiddenFolders.includes(displayName.toLowerCase());

export const shownCount = (folder: MailFolder): number =>
  folder.filterId === 'drafts' ? folder.totalItemCount : folder.unreadItemCount;

function withKeys(
  folders: ListedFolder[],
  englishNames: ReadonlyMap<string, string>,
  parent?: MailFolder,
): MailFolder[] {
  return folders.flatMap((listed) => {
    const name = (englishNames.get(listed.id) ?? listed.displayName).toLowerCase();
    const place = parent ? { filterId: `${parent.filterId}_${name}`, lv: parent.lv + 1 } : { filterId: name, lv: 0 };
    const folder = Object.assign(listed, place);
    return [folder, ...withKeys(folder.childList, englishNames, folder)];
  });
}

/**
 * Gives each folder its route key and builds the lookup tables. Of two folders with one name, the later has it.
 * `englishNames` has the standard folders of a mailbox in another language, by id.
 */
export function organize(topLevel: ListedFolder[], englishNames: ReadonlyMap<string, string>): FolderTree {
  const folders = withKeys(topLevel, englishNames);
  const first = folders.find(({ filterId }) => filterId === 'inbox') ?? folders[0];
  const table = folderTable({}, first?.displayName ?? 'Inbox');
  for (const folder of folders) {
    table.byId[folder.filterId] = folder.displayName;
    table.byName[folder.displayName] = folder.filterId;
    table.byName[englishNames.get(folder.id) ?? folder.displayName] = folder.filterId;
    table.byNameCount[folder.displayName] = shownCount(folder);
  }
  return {
    folderRoute: tableOf(folders.map((folder) => [folder.filterId, folder])),
    folderHash: tableOf(folders.map((folder) => [folder.id, folder])),
    table,
  };
}
