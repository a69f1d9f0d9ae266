import { provide } from '#app/App';
import { setting } from '#app/settings';
import { decodeText } from '#base/decodeText';
import { path } from '#service/transport/path';
import { Account } from '../account/Account';
import { send } from '../account/send';
import { serve } from '../account/serve';
import { oauthClient, providerUrl } from '../settings';
import type { OauthTokenRecord } from '../storedTokens';
import { checkByReading } from './accountCheck';
import { controllerOf } from './controllerOf';

const scope = 'user_login:account+user_read:account+agreement_read:account';
const defaultDomains = ['echosign.com', 'adobesign.com'];

const defaultApi = () => `${providerUrl('ADOBESIGN_API_URL')}/`;

/** The access point as a base URL, if it is Adobe Sign's. It comes from the return URL, and receives our secrets. */
export function trustedAccessPoint(text = ''): string | undefined {
  let url: URL;
  try {
    url = new URL(decodeText(text));
  } catch {
    return undefined;
  }
  const base = url.origin + url.pathname.replace(/\/?$/, '/');
  const domains = setting('ADOBESIGN_DOMAINS') ?? defaultDomains;
  const isInDomain = url.protocol === 'https:' && domains.some((domain) => `.${url.hostname}`.endsWith(`.${domain}`));
  return isInDomain || base.startsWith(defaultApi()) ? base : undefined;
}

async function exchange(record: OauthTokenRecord) {
  const api = trustedAccessPoint(record.api_access_point);
  const { clientId = '', clientSecret = '' } = oauthClient('adobesign');
  const answer = await send<OauthTokenRecord>({
    url: `${api ?? `${providerUrl('ADOBESIGN_LOGIN_URL')}/public/`}oauth/token`,
    method: 'POST',
    form: {
      grant_type: 'authorization_code',
      code: record.code ?? '',
      client_id: clientId,
      client_secret: clientSecret,
      redirect_uri: location.origin,
    },
  });
  return { ...answer, api_access_point: api, web_access_point: trustedAccessPoint(record.web_access_point) };
}

export function startAdobeSign(): Account {
  const account: Account = new Account({
    prefix: 'adobesign',
    expireCounter: true,
    onRejection: 'refresh',
    authorizeUrl: ({ clientId, redirectUri, state }) =>
      `${providerUrl('ADOBESIGN_LOGIN_URL')}/public/oauth?client_id=${clientId}&response_type=code&scope=${scope}&redirect_uri=${redirectUri}&state=${state}`,
    exchange,
    tokenHeader: (token) => ({ 'Access-Token': token }),
    check: () => checkByReading(account, urlOf('users')),
  });

  function urlOf(resource: string): string {
    return `${trustedAccessPoint(account.token?.api_access_point) ?? defaultApi()}api/rest/v5/${resource}`;
  }

  async function get(resource: string) {
    // The access point is known only after a pending code exchange.
    await account.ready();
    return account.request({ url: urlOf(resource) });
  }

  serve(account, {
    'adobesign:get:users': () => get('users'),
    'adobesign:get:agreements': () => get('agreements'),
    'adobesign:get:agreement': (id) => get(path`agreements/${id}`),
    'adobesign:get:agreement:documents': (id) => get(path`agreements/${id}/documents`),
    'adobesign:get:agreement:document': ({ aid, did }) => get(path`agreements/${aid}/documents/${did}`),
    'adobesign:get:agreement:document:url': ({ aid, did }) => get(path`agreements/${aid}/documents/${did}/url`),
  });
  const members = {
    get webUrl() {
      return account.token?.web_access_point;
    },
  };
  provide({ adobeSignController: controllerOf(account, members) });
  return account;
}
