import { App } from '#app/App';
import { DefaultFolder, Folders, ModuleNames, type RouteRecord } from '#app/routing/route';
import { isGuid } from '#base/guid';
import type { SearchFilter } from '#service/transport/search';

/** The event types of the unfiltered timeline. */
const allEvents = [
  'MyMessageSent',
  'MessageSent',
  'MessageReceived',
  'MessageReplied',
  'MessageForwarded',
  'MessagePrinted',
  'MessageDeleted',
  'MessageRecalled',
  'MessageArchived',
  'AttachmentDownloaded',
  'AttachmentPrinted',
  'AttachmentPreviewed',
  'AttachmentEsignSent',
  'AttachmentEsigned',
];

const tableOf = ({ module }: RouteRecord) => Folders[module as keyof typeof Folders];

/** The route's folder key, with the default placeholder resolved to the module's default folder. */
export function folderOf(route: RouteRecord): string {
  const table = tableOf(route);
  return (route.folder === DefaultFolder ? table?.byName[table.default] : route.folder) ?? '';
}

export const currentFolder = (): string => folderOf(App.Globals.route ?? {});

/** The search filter for the route's folder. */
export function folderFilter(route: RouteRecord): SearchFilter {
  const key = folderOf(route);
  if (!key) return {};
  const name = tableOf(route)?.byId[key];
  switch (route.module) {
    case ModuleNames.Messages:
      // a folder key that is a guid identifies a label
      return isGuid(key) ? { LabelGuids: [key] } : { types: name, folderId: key };
    case ModuleNames.Timeline:
      return { types: name === 'All' ? allEvents : name };
    case ModuleNames.Files:
    case ModuleNames.ESignatures:
      if (name === 'All') return { associations: ['Sent', 'Received'] };
      return name && name !== 'OutlookDrive' ? { associations: [name] } : {};
    case ModuleNames.Contacts:
    case ModuleNames.Apps:
      return { group: name };
    case ModuleNames.Outlook:
    case ModuleNames.Google:
    case ModuleNames.OutlookCalendar:
    case ModuleNames.GoogleCalendar:
    case ModuleNames.SharePoint:
      return { types: key };
    default:
      return {};
  }
}
