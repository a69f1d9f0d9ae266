import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import type { ConnectorAnswer, ConnectorCallback } from '#model/mail/ConnectorAnswer';
import { path } from '#service/transport/path';
import { send } from '../account/send';
import { oauthClient, providerUrl } from '../settings';
import type { OauthTokenRecord } from '../storedTokens';

type Fields = Record<string, string> | false;

interface MessagePage {
  value: object[];
  '@odata.nextLink'?: string;
}

const scope = 'https://outlook.office.com/mail.read';

const loginUrl = (endpoint: string) => `${providerUrl('MICROSOFT_LOGIN_URL')}/common/oauth2/v2.0/${endpoint}`;

/** Reads a mailbox through the Outlook REST API v2.0, with the authorization code that the page was launched with. */
export class ActiveSync {
  readonly KEY = {
    OUTLOOK: 'outlook',
    FOLDER: { INBOX: 'Inbox', DRAFT: 'Drafts', SENT: 'SentItems', TRASH: 'DeletedItems' },
  };
  code: string | false = false;
  sessionState: string | false = false;
  /** The tokens by key. The reader is connected while it has one for "outlook". */
  data: Record<string, OauthTokenRecord | undefined> | false = false;
  nextPageUrl: string | false = false;
  private exchanging?: Promise<void>;

  init(): void {
    if (!QueryString.get('activesync')) return;
    this.code = QueryString.get('code');
    this.sessionState = QueryString.get('session_state');
    QueryString.hideAuthorizationCode();
    void this.outlookAuth();
  }

  authCall(): void {
    const { clientId = '', redirectUrl = '' } = oauthClient('activesync');
    const query = path`?client_id=${clientId}&response_type=code&redirect_uri=${redirectUrl}&scope=${scope}`;
    App.redirectTo(loginUrl('authorize') + query);
  }

  /** A read that comes during an exchange shares it, because the code is good only once. */
  async outlookAuth(callback?: () => void): Promise<void> {
    this.exchanging ??= this.tokenCall(this.KEY.OUTLOOK).finally(() => {
      this.exchanging = undefined;
    });
    await this.exchanging;
    callback?.();
  }

  async tokenCall(key: string, callback?: () => void): Promise<void> {
    const { clientId = '', clientSecret = '', redirectUrl = '' } = oauthClient('activesync');
    const answer = await this.call<OauthTokenRecord>(loginUrl('token'), 'POST', {
      client_id: clientId,
      code: this.code || '',
      grant_type: 'authorization_code',
      redirect_uri: redirectUrl,
      client_secret: clientSecret,
    });
    this.data ||= {};
    if (!answer.error && answer.access_token) this.data[key] = answer;
    else delete this.data[key];
    callback?.();
  }

  /** Sends a request without a token. */
  call<T>(url: string, method: string, fields: Fields, callback?: ConnectorCallback<T>): Promise<ConnectorAnswer<T>> {
    return this.serviceCall('', url, method, fields, callback);
  }

  /** Sends a request with the token that is held under `key`, if any. */
  async serviceCall<T>(
    key: string,
    url: string,
    method: string,
    fields: Fields,
    callback?: ConnectorCallback<T>,
  ): Promise<ConnectorAnswer<T>> {
    const token = this.tokenOf(key);
    const headers = token ? { Authorization: `${token.token_type} ${token.access_token}` } : undefined;
    const query = fields && method === 'GET' ? `${url.includes('?') ? '&' : '?'}${new URLSearchParams(fields)}` : '';
    const form = fields && method !== 'GET' ? fields : undefined;
    const answer = await send<T>({ url: url + query, method, headers, form });
    callback?.(answer);
    return answer;
  }

  async outlookCall<T>(command: string, callback?: ConnectorCallback<T>): Promise<void> {
    const { OUTLOOK } = this.KEY;
    if (!this.tokenOf(OUTLOOK)) await this.outlookAuth();
    await this.serviceCall(OUTLOOK, `${providerUrl('OUTLOOK_API_URL')}/api/v2.0/me/${command}`, 'GET', false, callback);
  }

  getMessages(folder: string | undefined, callback: ConnectorCallback<MessagePage>): void {
    void this.outlookCall(path`MailFolders/${folder || 'inbox'}/messages`, this.keepingNextLink(callback));
  }

  /** Returns whether there is a next page. */
  getNextMessages(callback: ConnectorCallback<MessagePage>): boolean {
    if (!this.nextPageUrl) return false;
    void this.serviceCall(this.KEY.OUTLOOK, this.nextPageUrl, 'GET', false, this.keepingNextLink(callback));
    return true;
  }

  getMessage(id: string, callback: ConnectorCallback): void {
    void this.outlookCall(path`messages/${id}`, callback);
  }

  getFolders(callback: ConnectorCallback): void {
    void this.outlookCall('MailFolders/', callback);
  }

  getSubFolders(folderId: string, callback: ConnectorCallback): void {
    void this.outlookCall(path`MailFolders/${folderId}/childfolders`, callback);
  }

  private tokenOf(key: string): OauthTokenRecord | undefined {
    return this.data ? this.data[key] : undefined;
  }

  private keepingNextLink(callback: ConnectorCallback<MessagePage>): ConnectorCallback<MessagePage> {
    return (page) => {
      if (!page.error) this.nextPageUrl = page['@odata.nextLink'] ?? false;
      callback(page);
    };
  }
}

/** Puts the reader on `window`, where its callers look for it. */
export function startActiveSync(): void {
  const reader = new ActiveSync();
  Object.assign(window, { ActiveSync: reader });
  reader.init();
}
