/*
 * Turns the module of the current route into a flat, ordered list of folder entries. A table maps
 * module letters to builder functions, and the chosen builder reads permissions, labels, connected
 * accounts and texts at the moment of the call, so a later call reflects changes in them. Nesting
 * is expressed by `lv` and by position in the array, not by nested objects. Entries may point to
 * another module through `route`, and their keys are then looked up in that module's folder table.
 */
import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import { Folders, type ModuleLetter, ModuleNames } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import { ServiceUser } from '#service/user/ServiceUser';
import type { FolderItem } from './FolderItem';
import { gmailItems, outlookItems, siteItems } from './mailboxItems';

const { Messages, Timeline, Files, OutlookDrive, SharePoint, OutlookCalendar, GoogleCalendar } = ModuleNames;

/**
 * The map is partial: a module without a builder, such as "c", ends up with an empty panel. The
 * `const` helpers below, such as `all` and `events`, are not yet initialised when this object is
 * created, so they may be used just inside functions that run later. The function declarations are
 * hoisted and can be named directly.
 */
const builders: { [M in ModuleLetter]?: () => FolderItem[] } = {
  [Messages]: messageItems,
  [Timeline]: () => [all(), ...events.map((id) => ({ id, name: Locale.TimelineTracking[id] }))],
  [ModuleNames.ESignatures]: sharedItems,
  // The shared entries sit at the top level in the e-signature module, but here they belong under
  // the "Secure Files" heading, hence the added level.
  [Files]: () => [secureFiles(), ...sharedItems().map((item) => ({ ...item, lv: 1 })), ...driveItems()],
  [OutlookDrive]: () => [secureFiles(), ...driveItems({ ...all(), lv: 1, route: OutlookDrive })],
  // `driveItems` returns nothing when Microsoft 365 is not offered, so the libraries are tied to
  // the same condition. Otherwise they would be listed without their SharePoint heading.
  [SharePoint]: () => [secureFiles(), ...driveItems(), ...(isMicrosoftOffered() ? siteItems() : [])],
  [OutlookCalendar]: calendarItems,
  [GoogleCalendar]: calendarItems,
  [ModuleNames.Contacts]: contactItems,
  [ModuleNames.Apps]: appItems,
  [ModuleNames.Google]: gmailItems,
  [ModuleNames.Outlook]: outlookItems,
};

/** The current module's folders, in display order. */
export function buildFolderItems(): FolderItem[] {
  const module = App.Globals.route?.module as ModuleLetter;
  // The item's own route takes precedence over the current module, because the same id can exist
  // in several tables. A module without a table gives an undefined key.
  const keyOf = ({ id = '', route = module }: FolderItem) => Folders[route]?.byName[id];
  // The item is spread after the looked-up key, so a key set by the builder wins. A label
  // "Clients" thus keeps its `labelGuid` instead of the table's entry.
  return builders[module]?.().map((item) => ({ key: keyOf(item), ...item })) ?? [];
}

const all = (): FolderItem => ({ id: 'All', name: Locale.View.ALL });

function messageItems(): FolderItem[] {
  const { ALL_MAIL, SENT, DRAFTS, ARCHIVED, TRASH, SYSTEM_INBOX } = Locale.View;
  // The message table must exist by now, or the destructuring throws. `first` is the name of the
  // inbox label, or "Inbox" if there is none.
  const { default: first, byName } = Folders[Messages]!;
  // read from `Folders`, because a stored inbox label is available before the labels have loaded
  const inbox = first === 'Inbox' ? undefined : byName[first];
  // The inbox label is skipped here because it gets its own entry at the top. A label that forbids
  // adding or removing, like "Locked" in the tests, cannot serve as a folder.
  const labels = App.labelController.labelList.filter(
    ({ name, allowAssetAdd, allowAssetRemove }) => name !== first && allowAssetAdd && allowAssetRemove,
  );
  // Archive disappears on an explicit `false`; an undefined permission keeps it. Label names are
  // trimmed for display, while the id keeps the name exactly as received.
  return [
    ...(inbox ? [{ id: first, key: inbox, name: SYSTEM_INBOX, icon: 'icon-email-read' }] : []),
    { id: 'Inbox', name: ALL_MAIL, icon: 'icon-secure-email' },
    { id: 'Sent', name: SENT, icon: 'icon-airplane' },
    { id: 'Draft', name: DRAFTS, icon: 'icon-file-text' },
    ...(App.portalPermissionsManager.hasArchive === false
      ? []
      : [{ id: 'Archive', name: ARCHIVED, icon: 'icon-archive' }]),
    { id: 'Trash', name: TRASH, icon: 'icon-trash-bin' },
    ...labels.map(({ name, labelGuid }) => ({ id: name, key: labelGuid, name: name.trim(), icon: 'icon-folder' })),
  ];
}

/**
 * Each entry is both a folder id and a key of `Locale.TimelineTracking`, so a new one needs a text
 * there. `as const` lets the compiler check this.
 */
const events = [
  'MessageSent',
  'MyMessageSent',
  'MessageReceived',
  'MessageReplied',
  'MessageForwarded',
  'AttachmentPreviewed',
  'AttachmentEsignSent',
  'AttachmentEsigned',
] as const;

function sharedItems(): FolderItem[] {
  const { SENT, RECEIVED } = Locale.View;
  return [all(), { id: 'Sent', name: SENT }, { id: 'Received', name: RECEIVED }];
}

// --- Files: three modules that link to each other ---

const isMicrosoftOffered = () => App.portalPermissionsManager.isO365ConnectivityEnabled;

const secureFiles = (): FolderItem => ({ name: Locale.View.SECURE_FILES, icon: 'icon-attachment', route: Files });

/**
 * The arguments are placed between OneDrive and SharePoint, and are dropped along with both if
 * Microsoft 365 is not offered.
 */
function driveItems(...inDrive: FolderItem[]): FolderItem[] {
  if (!isMicrosoftOffered()) return [];
  const { ONEDRIVE, SHAREPOINT } = Locale.Outlook;
  return [
    { id: 'OutlookDrive', name: ONEDRIVE, icon: 'icon-app-one-drive', route: OutlookDrive },
    ...inDrive,
    { id: 'SharePoint', name: SHAREPOINT, icon: 'icon-sharepoint', route: SharePoint },
  ];
}

// --- Calendars: both accounts share one panel ---

function calendarItems(): FolderItem[] {
  const { isO365ConnectivityEnabled, isGoogleConnectivityEnabled } = App.portalPermissionsManager;
  // The account suffix keeps the ids of the two calendars distinct within one list. The route on
  // each entry makes the key lookup use the right table when the other calendar is the current
  // module.
  const ofAccount = (
    account: 'Outlook' | 'Google',
    { TITLE, PAST, UPCOMING }: { TITLE: string; PAST: string; UPCOMING: string },
    heading: Pick<FolderItem, 'icon' | 'route'>,
  ): FolderItem[] => [
    { name: TITLE, ...heading },
    { id: `Past Events ${account}`, name: PAST, lv: 1, route: heading.route },
    { id: `Upcoming Events ${account}`, name: UPCOMING, lv: 1, route: heading.route },
  ];
  const { Outlook, Google } = Locale;
  return [
    ...(isO365ConnectivityEnabled && App.outlookController?.loggedIn
      ? ofAccount('Outlook', Outlook.CALENDAR, { icon: 'icon-app-outlook', route: OutlookCalendar })
      : []),
    ...(isGoogleConnectivityEnabled && App.googleController?.loggedIn
      ? ofAccount('Google', Google.CALENDAR, { icon: 'icon-app-googlechrome', route: GoogleCalendar })
      : []),
  ];
}

function contactItems(): FolderItem[] {
  const { OUTLOOK_USER, GOOGLE_USER, PRO_USER, GUEST_USER } = Locale.View;
  // Guests are handled first, so they see a single entry even with a connected account.
  if (isGuest(ServiceUser.Data.settings)) return [all()];
  return [
    ...(App.outlookController?.loggedIn ? [{ id: 'Outlook', name: OUTLOOK_USER }] : []),
    ...(App.googleController?.loggedIn ? [{ id: 'Google', name: GOOGLE_USER }] : []),
    all(),
    { id: 'Professional', name: PRO_USER },
    { id: 'Guest', name: GUEST_USER },
  ];
}

function appItems(): FolderItem[] {
  const { Windows, Mac, Mobile, Linux } = Locale.Apps;
  return [
    all(),
    { id: 'Windows', name: Windows.Windows },
    { id: 'Mac', name: Mac.Mac },
    { id: 'Mobile', name: Mobile.Mobile },
    { id: 'Linux', name: Linux.Linux },
  ];
}
