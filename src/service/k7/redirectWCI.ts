import { App } from '#app/App';
import { isRegularWeb } from '#app/launch/servicecode';
import { Service } from '#app/portal/Service';
import { currentSessionToken } from '../session/storedSession';

/**
 * Redirects to the legacy web mail with the current session, for users who may not use this client. Returns the URL.
 */
export function redirectWCI(): string | undefined {
  const link = isRegularWeb() && Service.getData('settings', 'webmailLink');
  if (!link) return undefined;
  const token = currentSessionToken() || App.launchParameter?.('t');
  const address = token ? `${link}?t=${encodeURIComponent(token)}` : link;
  App.clearPreferences();
  // Until the page is left, responses that are still on their way are cached.
  window.addEventListener('pagehide', () => App.clearPreferences(), { once: true });
  App.redirectTo(address);
  return address;
}
