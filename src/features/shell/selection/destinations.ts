import { App } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { buildFolderItems } from '../folders/buildFolderItems';
import type { FolderItem } from '../folders/FolderItem';
import { inTree } from '../folders/mailboxItems';

/** The folders that the current list's selected messages can be moved to. */
export function destinations(): FolderItem[] {
  const { module, folder } = App.Globals.route ?? {};
  const items = buildFolderItems();
  if (module === ModuleNames.Messages)
    return items.filter(({ key = '' }) => key in App.labelController.labelHash && key !== folder);
  if (module === ModuleNames.Google)
    return inTree(items.filter(({ key = '' }) => ![folder, 'TRASH', 'SENT'].includes(key)));
  return module === ModuleNames.Outlook ? items : [];
}

/** The identifier to use in a move request: the folder id for Outlook, otherwise the key. */
export const targetOf = ({ key = '' }: FolderItem): string =>
  (App.Globals.route?.module === ModuleNames.Outlook && App.outlookController?.folderRoute?.[key]?.id) || key;

/** Toggles a folder and returns the new expanded keys. Only one path from the root is expanded at a time. */
export function openBranch(
  items: readonly FolderItem[],
  expanded: ReadonlySet<string>,
  { key, p }: FolderItem,
): Set<string> {
  const path = new Set<string>();
  for (let outer = p; outer; outer = items.find((item) => item.key === outer)?.p) path.add(outer);
  if (key && !expanded.has(key)) path.add(key);
  return path;
}
