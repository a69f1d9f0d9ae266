import { App } from '#app/App';
import { type ProviderName, preferencesSaved } from '#app/preferences/preferences';
import { recordOf } from '#base/recordOf';
import { lastSaves } from '#service/session/keptWork';
import { keepPlace } from '#service/session/place';
import { storeToken } from './storedTokens';

/** What this tab's last authorization was for. In session storage, so that only this tab can finish it. */
interface Authorization {
  portal?: string;
  /** Absent once the provider has returned: a state is good only once. */
  state?: string;
  provider?: ProviderName;
}

const storageKey = 'authorization';

const outcomeFields = ['access_token', 'refresh_token', 'expires_in', 'code', 'api_access_point', 'web_access_point'];

const remember = (authorization: Authorization) => sessionStorage.setItem(storageKey, JSON.stringify(authorization));

/**
 * Sends the page to a provider's authorize page. The provider returns to the page's origin, where the user goes on with
 * what they were doing.
 */
export async function leaveForProvider(provider: ProviderName, authorizeUrl: (state: string) => string): Promise<void> {
  const state = crypto.getRandomValues(new Uint32Array(4)).join('-');
  remember({ portal: App.getPref().penCode, state, provider });
  // Unsaved work is kept as at the end of a session, and not asked about.
  App.isBetweenSessions = true;
  await lastSaves();
  keepPlace();
  await preferencesSaved();
  App.redirectTo(authorizeUrl(state));
}

/**
 * Takes the outcome of an authorization out of the page's URL, and restores the portal's. Returns a function that stores
 * the token or code, which the connector picks up after sign-in.
 */
export function returnFromProvider(): (() => Promise<void>) | undefined {
  const outcome = [location.hash, location.search]
    .map((text) => new URLSearchParams(text.slice(1)))
    .find((fields) => fields.has('state') && ['access_token', 'code', 'error'].some((name) => fields.has(name)));
  if (!outcome) return undefined;

  const { portal, state, provider }: Authorization = recordOf(sessionStorage.getItem(storageKey));
  remember({ portal });
  history.replaceState(null, '', portal ? `/${encodeURIComponent(portal)}/` : '/');
  if (!provider || outcome.get('state') !== state || outcome.has('error')) return undefined;
  return () => {
    storeToken(provider, Object.fromEntries([...outcome].filter(([name]) => outcomeFields.includes(name))));
    return preferencesSaved();
  };
}
