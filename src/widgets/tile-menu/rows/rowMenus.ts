/*
 * Decides which options a list row offers, as a list of names without looks or actions. The
 * current route's module selects a function, which picks a menu name from the folder and the row's
 * fields, and rowOptionNames turns that name into the list for the layout. The route is read again
 * on each call, so one row can have different menus in different folders. Within a module's
 * function the order of the tests matters, since the first match wins.
 */
import { App } from '#app/App';
import { currentMailbox } from '#app/routing/currentRoute';
import { DefaultFolder, Folders, type ModuleLetter, ModuleNames } from '#app/routing/route';
import { dateUtils } from '#base/dates/dateUtils';
import { isSameGuid } from '#base/guid';
import { isOwnAddress } from '#model/people/isOwnAddress';
import type { MenuRow } from './MenuRow';

const answers = ['reply', 'replyAll', 'forward'] as const;
const answersOnPhone = ['replyOrForward', 'move'] as const;

/** The options of each menu, in display order. */
const menus = {
  none: [],
  received: [...answers, 'delete'],
  sent: ['recall', ...answers],
  basicSent: answers,
  notification: ['delete'],
  /** A draft, or a message that is recalled or expired. */
  deleteOnly: ['delete'],
  trash: ['restore', 'delete'],
  foreignDocument: ['dismiss'],
  invitation: ['accept', 'maybe', 'decline', 'deleteEvent'],
  calendarEvent: ['accept', 'maybe', 'decline'],
  invitationResponse: ['dismissEvent'],
  file: ['download', 'preview', 'print'],
  documentToSign: ['sign', 'download', 'downloadOriginal', 'print'],
  signedDocument: ['preview', 'download', 'downloadOriginal', 'print'],
  outlookFile: ['outlookDownload'],
  googleFile: ['googleDownload'],
  contact: ['compose', 'composeFile', 'composeDocument'],
} as const;

type MenuName = keyof typeof menus;
/**
 * Derived from the lists, so a name added to a menu joins the union by itself. The phone names are
 * added separately because they occur in no entry of menus.
 */
export type RowOptionName = (typeof menus)[MenuName][number] | (typeof answersOnPhone)[number];

/** The menus that differ in the phone layout. */
const phoneMenus: { [M in MenuName]?: readonly RowOptionName[] } = {
  received: [...answersOnPhone, 'delete'],
  sent: ['recall', ...answersOnPhone],
  basicSent: answersOnPhone,
  notification: ['move', 'delete'],
};

const { Messages, Files, Outlook, Google } = ModuleNames;

const menuByModule: { [M in ModuleLetter]?: (row: MenuRow) => MenuName } = {
  [Messages]: messageMenu,
  [Files]: fileMenu,
  // Either a signature or a passed deadline takes the sign option away: an unsigned document with
  // a deadline in 2001 gets 'signedDocument'.
  [ModuleNames.ESignatures]: ({ signed, eSignatureDeadline }) =>
    signed || dateUtils.isPastTime(eSignatureDeadline) ? 'signedDocument' : 'documentToSign',
  [ModuleNames.Contacts]: () => 'contact',
  [Outlook]: outlookMenu,
  [Google]: gmailMenu,
  [ModuleNames.OutlookCalendar]: calendarMenu,
  [ModuleNames.GoogleCalendar]: calendarMenu,
  [ModuleNames.OutlookDrive]: () => 'outlookFile',
  [ModuleNames.SharePoint]: () => 'outlookFile',
  [ModuleNames.GoogleDrive]: () => 'googleFile',
};

/** The options that a row has in the current module, folder and layout. */
export function rowOptionNames(row: MenuRow): readonly RowOptionName[] {
  // A missing route, or a module without an entry in menuByModule, gives 'none' and so an empty
  // list.
  const menu = menuByModule[App.Globals.route?.module as ModuleLetter]?.(row) ?? 'none';
  const { isMobile, isMobileSize } = App.platformInfo;
  // A menu without a phone version falls back to the ordinary one: 'trash' is restore and delete
  // in both layouts.
  return (isMobile || isMobileSize ? phoneMenus[menu] : undefined) ?? menus[menu];
}

/** False for a row whose menu would be empty. */
export const hasTileMenu = (row: MenuRow): boolean => rowOptionNames(row).length > 0;

/**
 * Looks up the folder that the module lists under this name and compares it with the route's.
 * Without the Boolean test, a route with no folder would match a name that the module does not
 * know, as both sides would be undefined.
 */
function isInFolder(module: ModuleLetter, name: string): boolean {
  const folder = App.Globals.route?.folder;
  return Boolean(folder) && folder === Folders[module]?.byName[name];
}

/**
 * Folders of connected drives inside the files module get the same menus as the modules of those
 * drives.
 */
function fileMenu(): MenuName {
  if (isInFolder(Files, 'OutlookDrive') || isInFolder(Files, 'SharePoint')) return 'outlookFile';
  return isInFolder(Files, 'GoogleDrive') ? 'googleFile' : 'file';
}

const isWithdrawn = ({ status }: MenuRow) => status === 'Recalled' || status === 'Expired';

/**
 * The folder decides first. Status matters only in the inbox and in labels, so a recalled message
 * in Archive keeps the 'received' menu, and its answers are disabled elsewhere.
 */
function messageMenu(row: MenuRow): MenuName {
  if (isInFolder(Messages, 'Sent')) return 'sent';
  if (isInbox()) return isWithdrawn(row) ? 'deleteOnly' : 'received';
  if (isInFolder(Messages, 'Archive')) return 'received';
  if (isInFolder(Messages, 'Trash')) return 'trash';
  return isInFolder(Messages, 'Draft') ? 'deleteOnly' : labelledMessageMenu(row);
}

/** The default folder may be a label that the portal uses as its inbox. */
function isInbox(): boolean {
  // A route without a folder counts as the default folder, and so as the inbox.
  const folder = App.Globals.route?.folder ?? DefaultFolder;
  return folder === DefaultFolder || isInFolder(Messages, 'Inbox') || isInFolder(Messages, Folders[Messages]!.default);
}

/**
 * A label can hold sent and received messages, so the sender tells them apart. An own address
 * gives 'sent' whatever the status. For other senders 'Active' gives the answers, 'Expired' only
 * delete, and 'Shredded' nothing.
 */
function labelledMessageMenu(row: MenuRow): MenuName {
  if (!row.sender) return 'none';
  if (isOwnAddress(row.sender.email)) return 'sent';
  if (isWithdrawn(row)) return 'deleteOnly';
  return row.status === 'Active' ? 'received' : 'none';
}

function outlookMenu(row: MenuRow): MenuName {
  // Events are recognised only outside 'Sent Items'. Inside it, any type but 'basic' gets the menu
  // with recall.
  if (!isInFolder(Outlook, 'Sent Items')) return row.type === 'event' ? invitationMenu(row) : mailMenu(row);
  return row.type === 'basic' ? 'basicSent' : 'sent';
}

function gmailMenu(row: MenuRow): MenuName {
  // Unlike in outlookMenu, events are tested before the folder, so they keep the invitation menu
  // in Sent too.
  if (row.type === 'event') return invitationMenu(row);
  return isInFolder(Google, 'Sent') && row.type === 'secure-portal' ? 'sent' : mailMenu(row);
}

function mailMenu(row: MenuRow): MenuName {
  if (isWithdrawn(row)) return 'deleteOnly';
  // Tested before the type, so a secure message with a document of another portal offers dismiss
  // instead of the notification menu.
  if (row.document && !isOfOwnPortal(row)) return 'foreignDocument';
  return row.type === 'secure' ? 'notification' : 'received';
}

/**
 * All three ids must be present, so a row that lacks one counts as foreign. The user's own id is
 * compared with serviceGuid; secureGuid only has to exist.
 */
function isOfOwnPortal({ secureGuid, serviceGuid }: MenuRow): boolean {
  const { penGuid } = App.getPref();
  return Boolean(secureGuid && serviceGuid && penGuid && isSameGuid(serviceGuid, penGuid));
}

/** "tenatively" is the mail service's own spelling. */
const outlookResponses = ['meetingcancelled', 'meetingaccepted', 'meetingtenativelyaccepted', 'meetingdeclined'];
const gmailResponses = ['accept', 'decline', 'maybe', 'cancel'];

/**
 * Outlook's values are lowercased first, so 'meetingCancelled' matches. Google's must match
 * exactly and count only while the Google mailbox is current; a 'cancel' row in the Google
 * calendar is expected to keep accept, maybe and decline.
 */
function isResponse({ meetingMessageType, messageType = '' }: MenuRow): boolean {
  if (currentMailbox() === 'google' && gmailResponses.includes(messageType)) return true;
  return outlookResponses.includes(meetingMessageType?.toLowerCase() ?? '');
}

function invitationMenu(row: MenuRow): MenuName {
  return isResponse(row) ? 'invitationResponse' : 'invitation';
}

/**
 * Differs from invitationMenu only for rows that still await an answer: 'calendarEvent' has no
 * deleteEvent option.
 */
function calendarMenu(row: MenuRow): MenuName {
  return isResponse(row) ? 'invitationResponse' : 'calendarEvent';
}
