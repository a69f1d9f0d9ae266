import { vent } from '#base/bus';
import { provide } from '../App';

/** The first part of every address. */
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

/** Stands in an address whose module has no folder. */
export const DefaultFolder = '_';

/** The folders of one module. */
export interface FolderTable {
  /** What the service's filter expects, by the folder part of an address. */
  byId: Record<string, string>;
  /** The folder part of an address, by the folder's name. */
  byName: Record<string, string>;
  byNameCount: Record<string, number>;
  /** Name of the folder that opens first. */
  default: string;
}

/** A table from names to parts of an address. Names may be anybody's, so that none is built in. */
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

/** The folders that messages have before any labels join them. */
export const messageFolders = (): FolderTable =>
  folderTable({ Inbox: 'am', Sent: 's', Draft: 'd', Trash: 't', Archive: 'a' }, 'Inbox');

/** The folders by module. Labels join those of the messages; connected accounts replace their own tables. */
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

/** Folders that are lists of another kind than their module's own: `module/folder`. */
export const NestedRoutes: string[] = ['f/od', 'f/sp'];

/** The pages of a module that has no items but fixed pages, as the guid part of their addresses. */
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

/** Where the user is: `#module/folder/action/guid/subAction/subItem/`. A part may be nothing or empty. */
export type RouteRecord = { [P in RoutePart]?: string | null | undefined } & { isNestedRoute?: boolean };

/**
 * The route as it stands in the page's address behind "#". A part only counts when those before it are there, and is
 * encoded, because the folders of connected accounts may be called anything.
 */
export function routeText({ module, folder, action, guid, subAction, subItem }: RouteRecord): string {
  const parts = [action, guid, subAction, subItem];
  const end = parts.findIndex((part) => !part);
  const written = [module ?? '', folder || DefaultFolder, ...parts.slice(0, end < 0 ? undefined : end)];
  return written.map((part) => `${encodeURIComponent(part ?? '')}/`).join('');
}

/** What an announced route changed, with whatever the caller passed along. */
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
}

declare module '#base/bus' {
  interface AppEvents {
    /** Asks for a route: the given parts over the current ones, empty ones cleared. */
    'app:set:route': [route: RouteRecord, options?: RouteOptions];
    /** Announces the route that the application is on now. */
    'app:on:route': [route: RouteRecord, changes: RouteOptions];
  }
}

declare module '../App' {
  interface Application {
    ModuleNames: typeof ModuleNames;
    ModuleAction: typeof ModuleAction;
    ModuleSubAction: typeof ModuleSubAction;
    DefaultFolder: string;
    Folders: typeof Folders;
    NestedRoutes: typeof NestedRoutes;
    guidConstants: typeof guidConstants;
    setRoute(route: RouteRecord, options?: RouteOptions): void;
  }
}

provide({
  ModuleNames,
  ModuleAction,
  ModuleSubAction,
  DefaultFolder,
  Folders,
  NestedRoutes,
  guidConstants,
  setRoute: (route, options) => vent.pub('app:set:route', route, options),
});
