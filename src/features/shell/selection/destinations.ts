import { App } from '#app/App';
import { currentMailbox, isInMessages } from '#app/routing/currentRoute';
import { buildFolderItems } from '../folders/buildFolderItems';
import type { FolderItem } from '../folders/FolderItem';
import { inTree } from '../folders/mailboxItems';

/** The folders that the current list's selected messages can be moved to. */
export function destinations(): FolderItem[] {
  const folder = App.Globals.route?.folder;
  const items = buildFolderItems();
  if (isInMessages()) return items.filter(({ key = '' }) => key in App.labelController.labelHash && key !== folder);
  const mailbox = currentMailbox();
  // Gmail refuses a mail for its sent mails, its drafts and its chats
  const excluded = [folder, 'TRASH', 'SENT', 'DRAFT', 'CHAT'];
  if (mailbox === 'google') return inTree(items.filter(({ key = '' }) => !excluded.includes(key)));
  // until all are known, there are some standard ones without the ids that a move needs
  return mailbox === 'outlook' && App.outlookController?.folderRoute ? items : [];
}

/** The identifier to use in a move request: the folder id for Outlook, otherwise the key. */
export const targetOf = ({ key = '' }: FolderItem): string =>
  (currentMailbox() === 'outlook' && App.outlookController?.folderRoute?.[key]?.id) || key;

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
