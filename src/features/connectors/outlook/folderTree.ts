import { type FolderTable, folderTable } from '#app/routing/route';
import { nestedFirst } from '#model/mail/folderNames';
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
  taken = new Set<string>(),
  parent?: MailFolder,
): MailFolder[] {
  return folders.flatMap((listed) => {
    const name = (englishNames.get(listed.id) ?? listed.displayName).toLowerCase();
    let filterId = parent ? `${parent.filterId}_${name}` : name;
    // "Work_2026" would have the key of "2026" in "Work"
    while (taken.has(filterId)) filterId += '_';
    taken.add(filterId);
    const folder = Object.assign(listed, { filterId, lv: parent ? parent.lv + 1 : 0 });
    return [folder, ...withKeys(folder.childList, englishNames, taken, folder)];
  });
}

/**
 * Gives each folder its route key and builds the lookup tables. `englishNames` has the standard folders of a mailbox in
 * another language, by id.
 */
export function organize(topLevel: ListedFolder[], englishNames: ReadonlyMap<string, string>): FolderTree {
  const folders = withKeys(topLevel, englishNames);
  const first = folders.find(({ filterId }) => filterId === 'inbox') ?? folders[0];
  const table = folderTable({}, first?.displayName ?? 'Inbox');
  for (const { filterId, displayName } of folders) table.byId[filterId] = displayName;
  for (const folder of nestedFirst(folders)) {
    const { id, filterId, displayName } = folder;
    for (const name of [displayName, englishNames.get(id) ?? displayName]) table.byName[name] = filterId;
    table.byNameCount[displayName] = shownCount(folder);
  }
  return {
    folderRoute: tableOf(folders.map((folder) => [folder.filterId, folder])),
    folderHash: tableOf(folders.map((folder) => [folder.id, folder])),
    table,
  };
}
