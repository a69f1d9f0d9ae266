import { App } from '#app/App';
import '#app/Globals';
import { ModuleNames } from '#app/routing/route';
import { buildFolderItems } from '../folders/buildFolderItems';
import type { FolderItem } from '../folders/FolderItem';
import { inTree } from '../folders/mailboxItems';

/** Where the ticked messages of the list on screen can go. */
export function destinations(): FolderItem[] {
  const { module, folder } = App.Globals.route ?? {};
  const items = buildFolderItems();
  if (module === ModuleNames.Messages)
    return items.filter(({ key = '' }) => key in App.labelController.labelHash && key !== folder);
  if (module === ModuleNames.Google)
    return inTree(items.filter(({ key = '' }) => ![folder, 'TRASH', 'SENT'].includes(key)));
  return module === ModuleNames.Outlook ? items : [];
}

/** The folder as whoever moves messages into it knows it. */
export const targetOf = ({ key = '' }: FolderItem): string =>
  (App.Globals.route?.module === ModuleNames.Outlook && App.outlookController?.folderRoute?.[key]?.id) || key;

/** Opens one folder of a tree, or closes it: those that are open always lead from the top to a single one. */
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
