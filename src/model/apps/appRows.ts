import { App } from '#app/App';
import type { ServiceSettings } from '#app/portal/portalSettings';
import { Service } from '#app/portal/Service';
import { setting } from '#app/settings';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';
import type { SearchFilter } from '#service/transport/search';
import type { AppItem } from './AppDataItem';

declare module '#app/settings' {
  interface Settings {
    /** The store pages of the two apps that every portal offers. An app without one is not listed. */
    EDGE_STORE_URL?: string;
    WINDOWS_STORE_URL?: string;
  }
}

/** An app that the portal offers and that suits this device. */
export interface AppRow extends AppItem {
  /** The download address, always http(s). */
  link: string;
  /** The app runs on this device's platform. */
  isInstallable: boolean;
  meta: { iconClass: string; isSelected: boolean; installText: string | undefined };
}

const HIDDEN_ON_IOS = ['Android', 'Windows', 'WindowsPhone'];

/** The portal's apps by key, with the two that the deployment adds; undefined when the portal offers none. */
export function universalAccess(): ServiceSettings['universalAccess'] {
  const offered = Service.getData('settings', 'universalAccess');
  if (!offered) return undefined;
  return {
    ...offered,
    edgeExtension: { enabled: true, downloadLink: setting('EDGE_STORE_URL') },
    windowsPhone8: { enabled: true, downloadLink: setting('WINDOWS_STORE_URL') },
  };
}

/** The rows of the Apps list and of the home page's footer. The filter's `group` is a platform tag, or "All". */
export function refactorList({ results }: { results: AppItem[] }, { group = 'All' }: SearchFilter = {}): AppRow[] {
  const offered = universalAccess() ?? {};
  const { isMobile, isIOS } = App.platformInfo;
  return results.flatMap((app) => {
    const { enabled, downloadLink } = offered[app.key] ?? {};
    const link = webAddress(downloadLink);
    if (!enabled || !link || app.key === 'quickbooks') return [];
    if (group !== 'All' && !app.tags.includes(group)) return [];
    if (isMobile && isIOS && app.tags.some((tag) => HIDDEN_ON_IOS.includes(tag))) return [];
    return [appRow(app, link)];
  });
}

function appRow(app: AppItem, link: string): AppRow {
  const isInstallable = app.tags.some((tag) => tag.toLowerCase() === App.platformInfo.platform);
  const meta = {
    iconClass: `icon-${app.type}`,
    isSelected: app.guid !== undefined && app.guid === App.Globals.route?.guid,
    installText: isInstallable ? Locale.AppsList.INSTALL : undefined,
  };
  return { ...app, link, isInstallable, meta };
}
