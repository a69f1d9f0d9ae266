import { baseUrl, setting } from '#app/settings';

const defaultAddresses = {
  GRAPH_URL: 'https://graph.microsoft.com',
  MICROSOFT_LOGIN_URL: 'https://login.microsoftonline.com',
  OUTLOOK_API_URL: 'https://outlook.office.com',
  GOOGLE_API_URL: 'https://www.googleapis.com',
  GOOGLE_PEOPLE_URL: 'https://people.googleapis.com',
  GOOGLE_LOGIN_URL: 'https://accounts.google.com',
  DOCUSIGN_URL: 'https://account-d.docusign.com',
  ADOBESIGN_LOGIN_URL: 'https://secure.na1.echosign.com',
  ADOBESIGN_API_URL: 'https://api.na1.echosign.com',
  DROPBOX_LOGIN_URL: 'https://www.dropbox.com',
  DROPBOX_API_URL: 'https://api.dropboxapi.com',
  BOX_LOGIN_URL: 'https://account.box.com',
  BOX_API_URL: 'https://api.box.com',
  QUICKBOOKS_URL: 'https://appcenter.intuit.com',
};

export type AddressSetting = keyof typeof defaultAddresses;

export interface OauthClient {
  clientId?: string;
  clientSecret?: string;
  redirectUrl?: string;
}

declare module '#app/settings' {
  interface Settings extends Partial<Record<AddressSetting, string>> {
    GOOGLE_SCOPES?: string[];
    /** The domains under which an Adobe Sign account's access points may lie. */
    ADOBESIGN_DOMAINS?: string[];
    /** By event prefix, plus "activesync". */
    OAUTH_CLIENTS?: Record<string, OauthClient>;
  }
}

/** A provider's base URL, without a trailing slash. */
export const providerUrl = (name: AddressSetting): string => baseUrl(name) || defaultAddresses[name];

export const oauthClient = (name: string): OauthClient => setting('OAUTH_CLIENTS')?.[name] ?? {};
