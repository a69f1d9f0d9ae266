import { App } from '#app/App';
import { preferencesSaved } from '#app/preferences/preferences';
import { type ProviderName, storeToken } from './storedTokens';

/** In session storage, so that only the tab that started an authorization can finish it. */
const stateKey = 'oauthState';

const outcomeFields = ['access_token', 'refresh_token', 'expires_in', 'code', 'api_access_point', 'web_access_point'];

/** Sends the page to a provider's authorize page. The provider returns to the page's origin. */
export async function leaveForProvider(provider: ProviderName, authorizeUrl: (state: string) => string): Promise<void> {
  const state = crypto.getRandomValues(new Uint32Array(4)).join('-');
  sessionStorage.setItem(stateKey, state);
  App.setUniPref({ oauth: provider, oauthPortal: App.getPref().penCode ?? '' });
  await preferencesSaved();
  App.redirectTo(authorizeUrl(state));
}

/**
 * Finishes a pending authorization at startup: restores the portal's URL and stores the token or code, which the
 * connector picks up after sign-in.
 */
export async function returnFromProvider(): Promise<void> {
  const outcome = [location.hash, location.search]
    .map((text) => new URLSearchParams(text.slice(1)))
    .find((fields) => ['access_token', 'code', 'error'].some((name) => fields.has(name)));
  const state = sessionStorage.getItem(stateKey);
  // The authorization belongs to another tab.
  if (!outcome && !state) return;

  const { oauth: provider, oauthPortal } = App.getUniPref();
  sessionStorage.removeItem(stateKey);
  App.setUniPref({ oauth: undefined, oauthPortal: undefined });
  if (!outcome) return;

  // First, because the path selects the portal whose preferences receive the token.
  history.replaceState(null, '', oauthPortal ? `/${encodeURIComponent(oauthPortal)}/` : '/');
  if (!provider || !state || outcome.get('state') !== state || outcome.has('error')) return;
  storeToken(provider, Object.fromEntries([...outcome].filter(([name]) => outcomeFields.includes(name))));
  await preferencesSaved();
}
