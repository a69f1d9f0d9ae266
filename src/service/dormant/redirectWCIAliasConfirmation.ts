import { App } from '#app/App';
import { isRegularWeb } from '#app/launch/servicecode';
import { Service } from '#app/portal/Service';

/** Opens the legacy web mail's page that confirms an alias. Returns the URL. */
export function redirectWCIAliasConfirmation(token: string): string | undefined {
  const link = isRegularWeb() && Service.getData('settings', 'webmailLink');
  if (!link || !token) return link || undefined;
  const address = `${link}confirm.aspx?ic=${encodeURIComponent(token)}`;
  // lets the other subscribers of the current event run first
  setTimeout(() => App.redirectTo(address), 100);
  return address;
}
