import { DefaultFolder, Folders, ModuleNames, type RouteRecord } from '#app/routing/route';
import { isGuid } from '#base/guid';
import type { SearchFilter } from '#service/transport/search';

/** What the timeline shows: everything that somebody did. */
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

/** The folder that the route is in, also where it names none. */
export function folderOf(route: RouteRecord): string {
  const table = tableOf(route);
  return (route.folder === DefaultFolder ? table?.byName[table.default] : route.folder) ?? '';
}

/** What narrows a module's list to the folder of the route. */
export function folderFilter(route: RouteRecord): SearchFilter {
  const key = folderOf(route);
  if (!key) return {};
  const name = tableOf(route)?.byId[key];
  switch (route.module) {
    case ModuleNames.Messages:
      // labels are the folders with a guid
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
