import { App } from '#app/App';
import '#app/launch/pageAddress';
import '#app/preferences/preferences';
import { isRegularWeb } from '#app/launch/servicecode';
import { Service } from '#app/portal/Service';

/** Hands the session over to the portal's older web mail, for users who may not use this client; tells its address. */
export function redirectWCI(): string | undefined {
  const link = isRegularWeb() && Service.getData('settings', 'webmailLink');
  if (!link) return undefined;
  const token = App.getPref().token || App.launchParameter?.('t');
  const address = token ? `${link}?t=${encodeURIComponent(token)}` : link;
  App.clearPreferences();
  App.redirectTo(address);
  return address;
}
