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

/** Leads to a module. */
export interface ModuleTile {
  /** The letter of the module, by which portals find the tile to hide it; "cl" is one calendar for both accounts. */
  rel: ModuleLetter | 'cl';
  text: keyof Texts['SmartDashboard'];
  icon: string;
  /** Under which name others tell how many new items there are. */
  badge?: 'message' | 'attachment' | 'esignature';
  /** Further modules that have no tile of their own. */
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

/** What decides which tiles there are. */
export interface Surroundings extends Partial<Pick<PortalPermissions, Connectivity | 'isCampaignEnabled'>> {
  /** The mail accounts that are connected. */
  connected: readonly ModuleLetter[];
  isAdmin: boolean;
  /** The store of these phones leads to all other apps. */
  isApplePhone: boolean;
}

/** The calendar of the connected account; nothing where there is none. */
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

/** Where a tile leads: to the module's first folder, or to the first page of the administration. */
export function routeOf({ rel }: ModuleTile, place: Surroundings): RouteRecord & { module: ModuleLetter } {
  const module = rel === 'cl' ? (calendar(place) ?? OutlookCalendar) : rel;
  if (module === Admin)
    return { module, folder: DefaultFolder, action: ModuleAction.View, guid: guidConstants[Admin].DASHBOARD };
  const table = Folders[module];
  return { module, folder: table?.byName[table.default] ?? DefaultFolder };
}

/**
 * How many tiles stand in the bar behind the menu button. The others go into a menu, whose own button takes a place. A
 * width that is no whole number must not push the last one out, so that each counts a little more.
 */
export function tilesInBar(count: number, barWidth: number, tileWidth: number): number {
  const places = Math.floor(barWidth / (tileWidth + 0.4)) - 1;
  return places >= count ? count : Math.max(places - 1, 0);
}
