import { vent } from '#base/bus';

/** The first segment of a route. */
export const ModuleNames = {
  Messages: 'm',
  Timeline: 'n',
  Campaigns: 'c',
  Files: 'f',
  Contacts: 'p',
  ESignatures: 'd',
  Settings: 's',
  Apps: 'a',
  Outlook: 'o',
  OutlookCalendar: 'oc',
  OutlookDrive: 'od',
  SharePoint: 'sp',
  Google: 'g',
  GoogleCalendar: 'gc',
  GoogleDrive: 'gd',
  Admin: 'admin',
} as const;
export type ModuleLetter = (typeof ModuleNames)[keyof typeof ModuleNames];

export const ModuleAction = {
  View: 'v',
  Compose: 'c',
  Reply: 'r',
  ReplyAll: 'ra',
  Forward: 'f',
  Timeline: 'n',
  ViewDocument: 'vd',
  Audit: 'au',
  ComposeD: 'cd',
  QuickbooksCompletedESignature: 'qce',
  QuickbooksPendingESignature: 'qpe',
  QuickbooksUnreadMessage: 'qum',
  QuickbooksMessage: 'qm',
  QuickbooksQuote: 'qq',
} as const;

export const ModuleSubAction = { Trackleaf: 'tl', ESignatureDesign: 'ed', ESignaturePreview: 'ep' } as const;

/** Placeholder for the folder segment of a module without folders. */
export const DefaultFolder = '_';

/** The folders of one module. */
export interface FolderTable {
  /** Folder name, as the service's filter expects it, by route segment. */
  byId: Record<string, string>;
  /** Route segment by folder name. */
  byName: Record<string, string>;
  byNameCount: Record<string, number>;
  /** Name of the folder that opens first. */
  default: string;
}

/** Builds the lookup tables. They have no prototype, because users can name a folder anything. */
export function folderTable(byName: Record<string, string>, first: string): FolderTable {
  const table = <T>(entries: Array<[string, T]>): Record<string, T> =>
    Object.assign(Object.create(null), Object.fromEntries(entries));
  const entries = Object.entries(byName);
  return {
    byId: table(entries.map(([name, id]) => [id, name])),
    byName: table(entries),
    byNameCount: table<number>([]),
    default: first,
  };
}

const calendars = {
  'Past Events Outlook': 'op',
  'Upcoming Events Outlook': 'ou',
  'Past Events Google': 'gp',
  'Upcoming Events Google': 'gu',
};

/** The built-in message folders, without labels. */
export const messageFolders = (): FolderTable =>
  folderTable({ Inbox: 'am', Sent: 's', Draft: 'd', Trash: 't', Archive: 'a' }, 'Inbox');

/** Folders by module. Labels are added to the messages' table; connected accounts replace their own tables. */
export const Folders: { [M in ModuleLetter]?: FolderTable } = {
  [ModuleNames.Messages]: messageFolders(),
  [ModuleNames.Files]: folderTable(
    { All: 'a', Sent: 's', Received: 'r', OutlookDrive: 'od', SharePoint: 'sp', GoogleDrive: 'gd' },
    'All',
  ),
  [ModuleNames.ESignatures]: folderTable({ All: 'a', Sent: 's', Received: 'r' }, 'All'),
  [ModuleNames.Timeline]: folderTable(
    {
      All: 'a',
      MessageSent: 'sent',
      MyMessageSent: 'delivered',
      MessageReceived: 'retrieved',
      MessageReplied: 'replied',
      MessageForwarded: 'forwarded',
      AttachmentPreviewed: 'previewed',
      AttachmentEsignSent: 'requested',
      AttachmentEsigned: 'signed',
    },
    'All',
  ),
  [ModuleNames.Contacts]: folderTable(
    { All: 'a', Outlook: 'outlook', Google: 'google', Professional: 'professional', Guest: 'guest' },
    'All',
  ),
  [ModuleNames.Apps]: folderTable(
    { All: 'a', Windows: 'windows', Mac: 'mac', Mobile: 'mobile', Linux: 'linux' },
    'All',
  ),
  [ModuleNames.Outlook]: folderTable({ Inbox: 'inbox', Drafts: 'drafts', 'Sent Items': 'sent items' }, 'Inbox'),
  [ModuleNames.OutlookCalendar]: folderTable(calendars, 'Upcoming Events Outlook'),
  [ModuleNames.OutlookDrive]: folderTable({ All: 'a', OutlookDrive: 'od', SharePoint: 'sp' }, 'All'),
  [ModuleNames.SharePoint]: folderTable({ All: 'a' }, 'All'),
  [ModuleNames.Google]: folderTable({ Inbox: 'INBOX', Sent: 'SENT', Draft: 'DRAFT' }, 'Inbox'),
  [ModuleNames.GoogleCalendar]: folderTable(calendars, 'Upcoming Events Google'),
};

/** Folders with a different list type than their module, as `module/folder`. */
export const NestedRoutes: string[] = ['f/od', 'f/sp'];

/** The fixed pages of modules without items, as the route's guid segment. */
export const guidConstants = {
  [ModuleNames.Admin]: {
    DASHBOARD: 'dashboard',
    ADD_USERS: 'add-users',
    MANAGE_USERS: 'manage-users',
    DLP: 'dlp',
    AUTH_MANAGEMENT: 'auth-management',
    DOMAINS: 'domains',
    SETTINGS: 'settings',
    ARCHIVING: 'archiving',
    FILES: 'files',
    ESIGNATURES: 'esignatures',
    QRCODE: 'qr-code',
    BULK: 'bulk',
    DISCLAIMERS: 'disclaimers',
    ACCOUNT: 'account',
    SYSTEM: 'system',
    PORTAL_STATS: 'portal-stats',
    PORTAL_REPORTS: 'portal-reports',
    APPS: 'apps',
  },
} as const;

export type RoutePart = 'module' | 'folder' | 'action' | 'guid' | 'subAction' | 'subItem';

/** A parsed route: `#module/folder/action/guid/subAction/subItem/`. Any segment may be missing or empty. */
export type RouteRecord = { [P in RoutePart]?: string | null | undefined } & { isNestedRoute?: boolean };

const compositions: unknown[] = [ModuleAction.Compose, ModuleAction.Reply, ModuleAction.ReplyAll, ModuleAction.Forward];

/** Whether this is a compose, reply or forward route. */
export const isComposition = ({ action }: RouteRecord): boolean => compositions.includes(action);

/** An outside account with a mailbox. The events of its connector start with this name. */
export type MailAccount = 'outlook' | 'google';

const mailboxes = new Map<unknown, MailAccount>([
  [ModuleNames.Outlook, 'outlook'],
  [ModuleNames.Google, 'google'],
]);

/** The account whose mails the route shows. An account's calendar and drives are modules of their own. */
export const mailboxOf = ({ module }: RouteRecord): MailAccount | undefined => mailboxes.get(module);

/**
 * Formats a route as a URL fragment, without "#". After the folder, it stops at the first missing segment. Segments are
 * encoded because folder names of connected accounts can contain any character.
 */
export function routeText({ module, folder, action, guid, subAction, subItem }: RouteRecord): string {
  const parts = [action, guid, subAction, subItem];
  const end = parts.findIndex((part) => !part);
  const written = [module ?? '', folder || DefaultFolder, ...parts.slice(0, end < 0 ? undefined : end)];
  return written.map((part) => `${encodeURIComponent(part ?? '')}/`).join('');
}

/** Which segments a navigation changed, plus the caller's parameters. */
export interface RouteChanges {
  hasModuleChanged?: boolean;
  hasFolderChanged?: boolean;
  hasActionChanged?: boolean;
  hasGuidChanged?: boolean;
  hasSubActionChanged?: boolean;
  hasSubItemChanged?: boolean;
  params?: { to?: string; subject?: string; body?: string; pw?: string };
}

/** What a caller may pass with a route; a feature adds its own fields. */
export interface RouteOptions extends RouteChanges {
  to?: string;
  subject?: string;
  body?: string;
  forceChange?: boolean;
  target?: HTMLElement;
  /** The open item is gone, so Back must not lead to it again. */
  isItemGone?: boolean;
  /** The user asks for it by going so many entries through the browser history. */
  steps?: number;
}

declare module '#base/bus' {
  interface AppEvents {
    /** Requests navigation. The given segments are merged into the current route; empty ones are cleared. */
    'app:set:route': [route: RouteRecord, options?: RouteOptions];
    /** Published with the new route after navigation. */
    'app:on:route': [route: RouteRecord, changes: RouteOptions];
  }
}

export const routeMembers = {
  ModuleNames,
  ModuleAction,
  ModuleSubAction,
  DefaultFolder,
  Folders,
  NestedRoutes,
  guidConstants,
  setRoute: (route: RouteRecord, options?: RouteOptions): void => vent.pub('app:set:route', route, options),
};
