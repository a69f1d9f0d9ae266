// The rows of the fixed lists. They are built at each call, so that they are in the current language.
import { guidConstants, ModuleNames } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import type { AppItem, PageItem } from '#model/apps/AppDataItem';

export function appRows(): AppItem[] {
  // Read inside the function, because values kept at module level would stay in the first
  // language.
  const { Windows, Mac, Linux, Mobile, Chrome, Quickbooks, COMING } = Locale.AppsList;
  const windows = { subject: Windows.WINDOWS, tags: ['Windows'] };
  const desktops = { subject: [Windows.WINDOWS, Mac.MAC, Linux.LINUX].join(' / '), tags: ['Windows', 'Mac', 'Linux'] };
  // The subject is the same for all phones, so only the tags tell them apart. The Windows phone
  // shares its tag with the desktop rows.
  const mobile = (...tags: string[]) => ({ subject: Mobile.MOBILE, tags });
  // Joins the fixed keys with the texts of the current language. The platforms bring only
  // `subject` and `tags`.
  const app = (
    key: string,
    type: string,
    texts: { TITLE: string; DES: string },
    platforms: Pick<AppItem, 'subject' | 'tags'>,
  ) => ({ key, type, name: texts.TITLE, description: texts.DES, ...platforms });
  // The order here is that of the list. For Quickbooks, `DES` comes after the spread, so that the
  // "coming" text replaces its own description.
  return [
    { ...app('outlookToolbar', 'app-outlook', Windows.Outlook, windows), guid: 'outlook' },
    app('chromeExtension', 'app-googlechrome', Chrome, desktops),
    app('edgeExtension', 'app-edge', Windows.Edge, windows),
    app('macApp', 'app-store', Mac.App, { subject: Mac.MAC, tags: ['Mac'] }),
    app('android', 'app-google-play', Mobile.Android, mobile('Android', 'Mobile')),
    app('iOS', 'app-store', Mobile.iOS, mobile('iOS', 'Mobile')),
    app('windowsPhone8', 'app-windows', Mobile.Windows, mobile('Windows')),
    app('quickbooks', 'app-quickbooks', { ...Quickbooks, DES: COMING }, desktops),
  ];
}

/**
 * Guid, icon and key in `Locale.SettingsList`, in the order of the rows. `as const` keeps the keys
 * as literal types, so a misspelt one does not compile.
 */
const settingsPages = [
  ['profile', 'user', 'USER_PROFILE_INFO'],
  ['password', 'circle-lock', 'CHANGE_PASSWORD_INFO'],
  ['notifications', 'notifications', 'ALERTS_SETTINGS_INFO'],
  ['aliases', 'group', 'ALIAS_MANAGEMENT_INFO'],
  ['replies', 'briefcase-case-two', 'OUT_OF_OFFICE_INFO'],
  ['signature', 'file-text', 'SIGNATURE_MESSAGE_INFO'],
  ['esignature', 'signature', 'USER_SIGNATURE'],
  ['help', 'question', 'HELP_INFO'],
] as const;

export const settingsRows = (): PageItem[] =>
  settingsPages.map(([guid, icon, section]) => {
    const { TITLE, TOOLTIP } = Locale.SettingsList[section];
    // The tooltip's title doubles as the description, and the whole tooltip goes along as well.
    return { guid, icon, name: TITLE, description: TOOLTIP.TITLE, tooltipInfo: TOOLTIP };
  });

/**
 * Each name is a key both of the admin guids and of `Locale.PortalAdminList`, so `ADD_USERS` leads
 * to the guid `add-users` and to its texts.
 */
const adminPages = [
  ['DASHBOARD', 'admin-dashboard'],
  ['ADD_USERS', 'admin-add'],
  ['MANAGE_USERS', 'admin-users'],
  ['DLP', 'admin-dlp'],
  ['AUTH_MANAGEMENT', 'admin-sso'],
] as const;

/**
 * Same form as above. Moving a pair from one list to the other changes whether its row is
 * disabled, and its place.
 */
const disabledAdminPages = [
  ['DOMAINS', 'admin-domains'],
  ['SETTINGS', 'admin-features'],
  ['ARCHIVING', 'archive'],
  ['FILES', 'admin-files'],
  ['ESIGNATURES', 'admin-esign'],
  ['QRCODE', 'admin-qrcode'],
  ['BULK', 'admin-bulk'],
  ['DISCLAIMERS', 'admin-disclaimers'],
  ['ACCOUNT', 'admin-payments'],
  ['SYSTEM', 'admin-system'],
  ['PORTAL_STATS', 'admin-stats'],
  ['PORTAL_REPORTS', 'admin-reports'],
  ['APPS', 'admin-apps'],
] as const;

type AdminPage = keyof (typeof guidConstants)[typeof ModuleNames.Admin];

/**
 * Passed straight to `map`, which also hands over an index: a second parameter added here would
 * receive it.
 */
function adminRow([page, icon]: readonly [AdminPage, string]): PageItem {
  const texts = Locale.PortalAdminList[page];
  const row = { guid: guidConstants[ModuleNames.Admin][page], icon, name: texts.TITLE, description: texts.DES };
  // Only some pages have a tooltip. The others get no `tooltipInfo` key at all.
  return 'TOOLTIP' in texts ? { ...row, tooltipInfo: texts.TOOLTIP } : row;
}

/**
 * Usable rows come first and have no `disabled` key, so test it for being falsy, not for `false`.
 */
export const adminRows = (): PageItem[] => [
  ...adminPages.map(adminRow),
  ...disabledAdminPages.map((page) => ({ ...adminRow(page), disabled: true })),
];
