import { App } from '#app/App';
import { accountsOf, type ProviderName } from '#app/preferences/preferences';
import { recordOf } from '#base/recordOf';
import { ownsStoredSession } from '#service/session/storedSession';

export interface OauthTokenRecord {
  token_type?: string;
  access_token?: string;
  refresh_token?: string;
  /** The token's lifetime in seconds. */
  expires_in?: number | string;
  /** Whether the token came from the user's single sign-on, and from which identity provider. */
  idproxy?: boolean;
  idProviderUrl?: string;
  clientId?: string;
  /** An authorization code that has yet to be exchanged for a token. */
  code?: string;
  /** Adobe Sign only. */
  api_access_point?: string;
  web_access_point?: string;
}

const hashKey = (provider: ProviderName) => `${provider}Hash` as const;

/** The accounts belong to the user of the stored session, who may be another one than this tab's. */
const preferences = () => (ownsStoredSession() ? App.getPref() : {});

export const connectedAccounts = (): ProviderName[] => accountsOf(preferences());

/** The stored record, if it has a token or a code. */
export function storedToken(provider: ProviderName): OauthTokenRecord | undefined {
  const record: OauthTokenRecord = recordOf(preferences()[hashKey(provider)]);
  return record.access_token || record.code ? record : undefined;
}

export function storeToken(provider: ProviderName, record: OauthTokenRecord): void {
  const text = JSON.stringify(record);
  // Writing back what a starting tab has just read could replace a token that another tab has renewed meanwhile.
  if (!ownsStoredSession() || text === App.getPref()[hashKey(provider)]) return;
  const accounts = new Set([...connectedAccounts(), provider]);
  App.setPref({ [hashKey(provider)]: text, connectedAccounts: [...accounts].join(' ') });
}

export function removeToken(provider: ProviderName): void {
  if (!ownsStoredSession()) return;
  const others = connectedAccounts().filter((name) => name !== provider);
  App.setPref({ [hashKey(provider)]: undefined, connectedAccounts: others.join(' ') || undefined });
}
