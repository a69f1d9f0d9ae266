import { App } from '#app/App';
import { Folders, type ModuleLetter, ModuleNames } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import { countOf } from '#model/mail/folderNames';
import type { FolderItem } from './FolderItem';

const { Google, Outlook, SharePoint } = ModuleNames;

/** The folders that a connector has registered in `Folders[module]`. */
function tableItems(module: ModuleLetter, parentOf: (key: string) => string | undefined): FolderItem[] {
  const table = Folders[module]!;
  return Object.entries(table.byId).map(([key, name]) => ({
    id: name,
    key,
    name,
    count: countOf(table, key),
    p: parentOf(key),
  }));
}

/** Orders folders depth-first and sets their levels. A folder whose parent is missing becomes a root. */
export function inTree(items: readonly FolderItem[]): FolderItem[] {
  const keys = new Set(items.map(({ key }) => key));
  const branch = (parent: string | undefined, lv: number): FolderItem[] =>
    items
      .filter(({ p }) => (keys.has(p) ? p : undefined) === parent)
      .flatMap((item) => {
        const inside = branch(item.key, lv + 1);
        return [{ ...item, lv, hasSubfolder: inside.length > 0 }, ...inside];
      });
  return branch(undefined, 0);
}

const byName = (one: FolderItem, other: FolderItem) => one.name.toUpperCase().localeCompare(other.name.toUpperCase());

/** Gives the inbox its "mixed-mode" name, because it lists secure messages as well as regular mail. */
const withInbox = (items: FolderItem[], isInbox: (item: FolderItem) => boolean) =>
  items.map((item) => (isInbox(item) ? { ...item, name: Locale.Lists.UNIFIED_INBOX } : item));

export function gmailItems(): FolderItem[] {
  const labels = App.googleController?.labelHash ?? {};
  const items = tableItems(Google, (key) => labels[key]?.parentFolderId);
  return withInbox(inTree(items.sort(byName)), ({ key }) => key === 'INBOX');
}

export function outlookItems(): FolderItem[] {
  const { folderRoute = {}, folderHash = {} } = App.outlookController ?? {};
  const items = tableItems(Outlook, (key) => folderHash[folderRoute[key]?.parentFolderId ?? '']?.filterId);
  return withInbox(inTree(items.sort(byName)), ({ key }) => key === 'inbox');
}

/** The SharePoint libraries, in the order received. */
export function siteItems(): FolderItem[] {
  const { siteRoute = {}, siteHash = {} } = App.outlookController?.sites ?? {};
  return inTree(tableItems(SharePoint, (key) => siteHash[siteRoute[key]?.parentFolderId ?? '']?.filterId));
}
