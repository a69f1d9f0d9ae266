import { Service } from '#app/portal/Service';
import { setting } from '#app/settings';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';

interface ChooserApp {
  /** The member of the portal's `universalAccess` setting. */
  key: string;
  className: string;
  icon: string;
  texts: { Title: string; Description: string };
}

export interface OfferedApp extends ChooserApp {
  link: string;
}

export interface Level {
  platform: string;
  label: string;
  icon: string;
  apps: OfferedApp[];
}

/** The address of an app that the portal offers. The Edge extension is offered unless the portal says otherwise. */
export function downloadLink(key: string): string | undefined {
  const member = Service.getData('settings', 'universalAccess')?.[key];
  if (!member && key === 'edgeExtension') return webAddress(setting('EDGE_STORE_URL'));
  return member?.enabled ? webAddress(member.downloadLink) : undefined;
}

/** The chooser's three platforms, each with the apps that the portal offers for it. */
export function levels(): Level[] {
  const { Windows, Mac, Mobile } = Locale.Apps;
  return [
    level('windows', Windows.Windows, 'microsoft', [
      { key: 'outlookToolbar', className: 'app-windows-outlook', icon: 'app-outlook', texts: Windows.Outlook },
      { key: 'chromeExtension', className: 'app-windows-chrome', icon: 'app-googlechrome', texts: Windows.Chrome },
      { key: 'edgeExtension', className: 'app-windows-edge', icon: 'app-edge', texts: Windows.Edge },
    ]),
    level('mac', Mac.Mac, 'app-apple', [
      { key: 'macApp', className: 'app-mac-app', icon: 'app-store', texts: Mac.App },
      { key: 'chromeExtension', className: 'app-mac-chrome', icon: 'app-googlechrome', texts: Mac.Chrome },
    ]),
    level('mobile', Mobile.Mobile, 'phones', [
      { key: 'android', className: 'app-mobile-android', icon: 'app-google-play', texts: Mobile.Android },
      { key: 'iOS', className: 'app-mobile-ios', icon: 'app-store', texts: Mobile.iOS },
      { key: 'blackBerry', className: 'app-mobile-blackberry', icon: 'app-blackberry', texts: Mobile.BlackBerry },
    ]),
  ];
}

function level(platform: string, label: string, icon: string, known: ChooserApp[]): Level {
  const apps = known.flatMap((app) => {
    const link = downloadLink(app.key);
    return link ? [{ ...app, link }] : [];
  });
  return { platform, label, icon, apps };
}
