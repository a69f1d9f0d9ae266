import type { PortalPermissions } from '#app/permissions/permissions';
import {
  DefaultFolder,
  Folders,
  guidConstants,
  ModuleAction,
  type ModuleLetter,
  ModuleNames,
  type RouteRecord,
} from '#app/routing/route';
import type { Texts } from '#locale/Locale';

/** A button of the module bar. */
export interface ModuleTile {
  /** The module letter, or "cl" for the tile shared by both calendars. Portals use it to select tiles to hide. */
  rel: ModuleLetter | 'cl';
  text: keyof Texts['SmartDashboard'];
  icon: string;
  /** The key of this tile's count in the count events. */
  badge?: 'message' | 'attachment' | 'esignature';
  /** Modules without a tile of their own, for which this tile is highlighted. */
  alsoFor?: readonly ModuleLetter[];
}

const { Outlook, OutlookCalendar, OutlookDrive, Google, GoogleCalendar, SharePoint, Admin } = ModuleNames;
const { Messages, Files, ESignatures, Contacts, Campaigns, Settings, Apps } = ModuleNames;

const tiles: readonly ModuleTile[] = [
  { rel: Outlook, text: 'OUTLOOK', icon: 'icon-app-outlook' },
  { rel: Google, text: 'GOOGLE', icon: 'icon-gsuite' },
  { rel: Messages, text: 'MESSAGES', icon: 'icon-secure-email', badge: 'message' },
  { rel: 'cl', text: 'CALENDAR', icon: 'icon-calendar', alsoFor: [OutlookCalendar, GoogleCalendar] },
  { rel: Files, text: 'FILES', icon: 'icon-lock-note', badge: 'attachment', alsoFor: [OutlookDrive, SharePoint] },
  { rel: ESignatures, text: 'ESIGNATURES', icon: 'icon-ribbon-b', badge: 'esignature' },
  { rel: Contacts, text: 'CONTACTS', icon: 'icon-people' },
  { rel: Campaigns, text: 'CAMPAIGNS', icon: 'icon-campaign' },
  { rel: Settings, text: 'SETTINGS', icon: 'icon-settings' },
  { rel: Apps, text: 'APPS', icon: 'icon-apps' },
  { rel: Admin, text: 'ADMIN', icon: 'icon-admin' },
];

type Connectivity = 'isO365ConnectivityEnabled' | 'isGoogleConnectivityEnabled';

/** The inputs that determine which tiles are shown. */
export interface Surroundings extends Partial<Pick<PortalPermissions, Connectivity | 'isCampaignEnabled'>> {
  /** The mail accounts that are connected. */
  connected: readonly ModuleLetter[];
  isAdmin: boolean;
  /** Hides the Apps tile: iOS users get apps from the App Store. */
  isApplePhone: boolean;
}

/** The calendar module of the connected account, if any. */
function calendar(place: Surroundings): ModuleLetter | undefined {
  if (place.isO365ConnectivityEnabled && place.connected.includes(Outlook)) return OutlookCalendar;
  return place.isGoogleConnectivityEnabled && place.connected.includes(Google) ? GoogleCalendar : undefined;
}

export function shownTiles(place: Surroundings): ModuleTile[] {
  const conditions: Partial<Record<ModuleTile['rel'], boolean | undefined>> = {
    [Outlook]: place.isO365ConnectivityEnabled,
    [Google]: place.isGoogleConnectivityEnabled,
    cl: calendar(place) !== undefined,
    [Campaigns]: place.isCampaignEnabled,
    [Apps]: !place.isApplePhone,
    [Admin]: place.isAdmin,
  };
  return tiles.filter(({ rel }) => !(rel in conditions) || conditions[rel]);
}

export const isTileOf = ({ rel, alsoFor }: ModuleTile, module: string | null | undefined): boolean =>
  rel === module || (alsoFor as readonly unknown[] | undefined)?.includes(module) === true;

/** A tile's target: the module's default folder, or the admin dashboard. */
export function routeOf({ rel }: ModuleTile, place: Surroundings): RouteRecord & { module: ModuleLetter } {
  const module = rel === 'cl' ? (calendar(place) ?? OutlookCalendar) : rel;
  if (module === Admin)
    return { module, folder: DefaultFolder, action: ModuleAction.View, guid: guidConstants[Admin].DASHBOARD };
  const table = Folders[module];
  return { module, folder: table?.byName[table.default] ?? DefaultFolder };
}

/**
 * How many tiles fit after the menu button. If some don't, one slot goes to the overflow button. Each tile is counted
 * 0.4 px wider, because measured widths are rounded and the last tile must not overflow.
 */
export function tilesInBar(count: number, barWidth: number, tileWidth: number): number {
  const places = Math.floor(barWidth / (tileWidth + 0.4)) - 1;
  return places >= count ? count : Math.max(places - 1, 0);
}
