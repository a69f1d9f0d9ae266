import { addressOf, headersOf, type RequestSpec } from './transport/MessagingAPI';
import { type OperationEvents, operation, service } from './transport/operation';
import { path } from './transport/path';

export interface ResourceList {
  /** The outside accounts that the identity proxy can connect: "outlook" or "google". */
  results?: Array<{ provider: string }>;
  /** The identity proxies for re-authentication. */
  proxies?: Array<{ name: string; url: string }>;
}

export interface IdProxyRecord {
  idproxy: true;
  access_token: string;
  refresh_token: string;
  idProviderUrl: string;
  clientId: string;
}

/** The HTTP request that renews a connected account's tokens at the identity proxy. */
export interface RefreshRequest {
  url: string;
  method: string;
  headers?: Record<string, string>;
  body?: string;
}

const resourceOperations = {
  getResources: operation<ResourceList>()('api:get:resources', () => ({ path: '/user/resources' })),
  connectResource: operation<IdProxyRecord>()('api:connect:resource', (provider: string) => ({
    method: 'POST',
    path: path`/user/resources/${provider}/connect`,
    json: {},
  })),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof resourceOperations> {}
}

export const ServiceResource = service(resourceOperations);

/** The connector sends this request itself. It answers `{ AccessToken, RefreshToken }` and spends the old token. */
export function refreshRequest(provider: string, RefreshToken: string): RefreshRequest {
  const spec: RequestSpec = { method: 'POST', path: path`/user/resources/${provider}/refresh`, isBackground: true };
  const headers = Object.fromEntries(headersOf(spec));
  return { url: addressOf(spec), method: 'POST', headers, body: JSON.stringify({ RefreshToken }) };
}
