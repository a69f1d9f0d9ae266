import { App } from '#app/App';
import { recordOf } from '#base/recordOf';

/** Also the prefix of the connector's events. */
export type ProviderName = 'outlook' | 'google' | 'docusign' | 'quickbooks' | 'dropbox' | 'box' | 'adobesign';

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

declare module '#app/preferences/preferences' {
  interface Preferences extends Partial<Record<`${ProviderName}Hash`, string>> {
    /** The provider whose authorize page the user was sent to, and the portal to come back to. */
    oauth?: ProviderName | false;
    oauthPortal?: string | false;
  }
}

const hashKey = (provider: ProviderName) => `${provider}Hash` as const;

/** The stored record, if it has a token or a code. */
export function storedToken(provider: ProviderName): OauthTokenRecord | undefined {
  const record: OauthTokenRecord = recordOf(App.getPref()[hashKey(provider)]);
  return record.access_token || record.code ? record : undefined;
}

export function storeToken(provider: ProviderName, record: OauthTokenRecord): void {
  const text = JSON.stringify(record);
  // Writing back what a starting tab has just read could replace a token that another tab has renewed meanwhile.
  if (text !== App.getPref()[hashKey(provider)]) App.setPref({ [hashKey(provider)]: text });
}

export function removeToken(provider: ProviderName): void {
  App.removePreference(hashKey(provider));
  App.setUniPref({ [hashKey(provider)]: undefined });
}
