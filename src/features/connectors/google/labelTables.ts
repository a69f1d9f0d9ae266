import { type FolderTable, folderTable } from '#app/routing/route';
import { nestedFirst } from '#model/mail/folderNames';
import type { GmailLabelRecord, GmailLabelTables, GmailWireLabel } from '#model/mail/google';
import { tableOf } from '../account/tableOf';

const capitalized = (text: string) => text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();

function displayName({ name, type }: GmailWireLabel): string {
  const lastSegment = name.split('/').at(-1)!;
  return type === 'system' ? capitalized(lastSegment.replace(/^CATEGORY_/i, '')) : lastSegment;
}

/** Gives the labels their display names, and nests the visible ones by their full names. */
export function organizeLabels(answers: GmailWireLabel[]): GmailLabelTables {
  const labels = answers.map(
    (label): GmailLabelRecord => ({ ...label, originalName: label.name, name: displayName(label) }),
  );
  const system = labels.filter(({ type }) => type === 'system');
  const user = labels.filter(({ type }) => type === 'user').sort((one, other) => (one.id < other.id ? -1 : 1));
  const shown = user.filter(({ labelListVisibility = 'labelShow' }) => labelListVisibility === 'labelShow');
  const byFullName = new Map(user.map((label) => [label.originalName, label]));
  for (const label of shown) {
    const ancestors = label.originalName!.split('/').slice(0, -1);
    label.lv = ancestors.length;
    const parent = byFullName.get(ancestors.join('/'));
    if (!parent) continue;
    label.parentFolderId = parent.id;
    parent.hasSubfolder = true;
  }
  const byId = (list: GmailLabelRecord[]) => tableOf(list.map((label) => [label.id, label]));
  const messageList = byId(labels.filter(({ messageListVisibility = 'show' }) => messageListVisibility === 'show'));
  const labelList = [...system, ...shown];
  return { labels, labelHash: byId(labels), labelVisibility: { labelList, messageList, user, system } };
}

export function labelFolders(labelList: GmailLabelRecord[]): FolderTable {
  const table = folderTable({}, 'Inbox');
  // Filled label by label, because two labels may share a display name and both need their `byId` entry.
  for (const { id, name } of labelList) table.byId[id] = name;
  for (const { id, name, messagesUnread = 0 } of nestedFirst(labelList)) {
    table.byName[name] = id;
    table.byNameCount[name] = messagesUnread;
  }
  return table;
}
