import { App } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { isInbox, labelName } from './labelName';

/** A label or mail folder in the label list. */
export interface LabelEntry {
  id: string;
  /** The folder key used in routes. */
  folder: string;
  name: string;
  count: number;
  isDeletable: boolean;
}

const builders: Partial<Record<string, () => LabelEntry[]>> = {
  [ModuleNames.Messages]: messageLabels,
  [ModuleNames.Outlook]: outlookFolders,
  [ModuleNames.Google]: gmailLabels,
};

/** The labels or folders of the module on screen. */
export const labelEntries = (): LabelEntry[] => builders[App.Globals.route?.module ?? '']?.() ?? [];

/** System labels come first. */
function messageLabels(): LabelEntry[] {
  const labels = App.labelController.labelList.filter(({ allowAssetRemove }) => allowAssetRemove);
  const isOwn = ({ isSystem = false }) => !isSystem;
  return [...labels.filter(({ isSystem }) => isSystem), ...labels.filter(isOwn)].map((label) => ({
    id: label.labelGuid,
    folder: label.labelGuid,
    name: labelName(label),
    count: label.count,
    isDeletable: !isInbox(label),
  }));
}

function outlookFolders(): LabelEntry[] {
  const folders = Object.entries(App.outlookController?.folderRoute ?? {});
  return folders.map(([folder, { id, displayName, totalItemCount }]) => ({
    ...{ id, folder, name: displayName, count: totalItemCount },
    isDeletable: true,
  }));
}

function gmailLabels(): LabelEntry[] {
  const labels = App.googleController?.labelVisibility?.labelList ?? [];
  return labels
    .filter(({ id }) => id !== 'TRASH' && id !== 'SENT')
    .map(({ id, name, messagesTotal = 0 }) => ({ id, folder: id, name, count: messagesTotal, isDeletable: true }));
}
