import { decodeText } from '#base/decodeText';
import { convertGuid } from '#base/guid';
import { MessagingAPI } from '../transport/MessagingAPI';
import { type OperationEvents, operation, service } from '../transport/operation';
import { path } from '../transport/path';
import { storedAnswer } from '../transport/storedAnswer';
import type { PortalRecord } from './PortalRecord';

/** The portals on which an email address has an account. */
export interface DiscoveryRecord {
  count: number;
  results?: PortalRecord[];
  /** Sign-in providers for a user who has no account on any portal. */
  authenticators?: Array<{ name: string }>;
}

export interface PingRecord {
  version?: string | number;
  /** The server's build, four numbers with dots. */
  build?: string;
  timestamp?: number;
}

declare module '../transport/storedAnswer' {
  interface StoredAnswers {
    /** The portal that was looked up last. */
    publicgetservicesingle: PortalRecord;
    ping: PingRecord;
  }
}

const storedPortal = (fits: (portal: PortalRecord) => boolean = () => true) =>
  storedAnswer('publicgetservicesingle', { base: 'central', fits });

const isSame = (one: string | undefined, other: string) => one?.toLowerCase() === other.toLowerCase();

function keepVersion({ version, build }: PingRecord): void {
  if (!version) return;
  MessagingAPI.apiVersion = '/v1';
  MessagingAPI.buildVersion = build;
}

/** Takes the server's build from the last ping, however old it is. Returns false if there was none. */
export function useLastBuild(): boolean {
  const last = storedAnswer('ping').read();
  if (last) keepVersion(last);
  return last !== undefined;
}

/** Request for the portal with this code or guid. */
const single = (query: { serviceCode: string } | { serviceGuid: string }) =>
  ({ base: 'central', path: '/public/services/single', query }) as const;

/** Request for the portals on which an email address has an account, optionally limited to one portal. */
const lookupByEmail = (route: 'discovery' | 'sso', emailAddress: string, serviceGuid?: string) =>
  ({
    base: 'central',
    path: `/public/${route}`,
    query: { emailAddress, serviceGuid: serviceGuid || undefined },
  }) as const;

/** Request for the portals that accept an email address and password. */
const lookupByCredentials = (route: 'discovery' | 'sso', emailAddress: string, password: string) =>
  ({ base: 'central', method: 'POST', path: `/public/${route}`, json: { emailAddress, password } }) as const;

/** Portal lookups by code, guid or email address, and server pings. */
const lookupOperations = {
  publicGetServiceSingle: operation<PortalRecord>()(
    'api:public:get:single:service',
    (serviceCode: string) => single({ serviceCode }),
    { stored: (serviceCode) => storedPortal((portal) => isSame(portal.serviceCode, serviceCode)) },
  ),
  publicGetServiceSingleNoCache: operation<PortalRecord>()(
    'api:public:get:single:service:nocache',
    (serviceCode: string) => single({ serviceCode }),
  ),
  publicGetServiceSingleGuid: operation<PortalRecord>()(
    'api:public:get:single:service:guid',
    (serviceGuid: string) => single({ serviceGuid }),
    { stored: (serviceGuid) => storedPortal((portal) => isSame(portal.serviceGuid, serviceGuid)) },
  ),
  publicGetServiceSingleGuidNoCache: operation<PortalRecord>()(
    'api:public:get:single:service:guid:nocache',
    (serviceGuid: string) => single({ serviceGuid }),
  ),
  publicGetService: operation<PortalRecord>()(
    'api:public:get:service',
    (serviceGuid: string) => ({ base: 'central', path: path`/public/services/${serviceGuid}`, json: { serviceGuid } }),
    { keep: (portal) => storedPortal().write(portal) },
  ),
  getService: operation<PortalRecord>()('api:get:service', (serviceGuid: string) => ({
    base: 'central',
    path: path`/services/${serviceGuid}`,
    json: { serviceGuid },
  })),
  searchService: operation<object>()('api:search:service', (code: string) => ({
    base: 'central',
    path: '/services/',
    query: { code },
  })),

  publicGetDiscoveryUserService: operation<DiscoveryRecord>()(
    'api:public:get:sso:user:service',
    (emailAddress: string, serviceGuid?: string) => lookupByEmail('discovery', emailAddress, serviceGuid),
  ),
  publicGetDiscoveryUser: operation<DiscoveryRecord>()('api:public:get:sso:user', (emailAddress: string) =>
    lookupByEmail('discovery', emailAddress),
  ),
  publicAuthenticateDiscoveryUser: operation<DiscoveryRecord>()(
    'api:public:auth:sso:user',
    (emailAddress: string, password: string) => lookupByCredentials('discovery', emailAddress, password),
    { completes: 'api:public:post:auth:service:admin:user' },
  ),
  // legacy endpoints for the three operations above, with the same completion events
  publicGetSSOUserService: operation<DiscoveryRecord>()(
    'api:public:sso:get:user:service',
    (emailAddress: string, serviceGuid?: string) => lookupByEmail('sso', emailAddress, serviceGuid),
    { completes: 'api:public:get:sso:user:service:complete' },
  ),
  publicGetSSOUser: operation<DiscoveryRecord>()(
    'api:public:sso:get:user',
    (emailAddress: string) => lookupByEmail('sso', emailAddress),
    { completes: 'api:public:get:sso:user:complete' },
  ),
  publicAuthenticateSSOUser: operation<DiscoveryRecord>()(
    'api:public:sso:auth:user',
    (emailAddress: string, password: string) => lookupByCredentials('sso', emailAddress, password),
    { completes: 'api:public:post:auth:service:admin:user' },
  ),
  /** Looks up the identity proxy for a user. */
  getServiceIdpx: operation<object>()(
    'api:get:service:idpx',
    ({ guid, email, resource }: { guid: string; email?: string; resource?: string }) => ({
      base: 'central',
      path: path`/services/${convertGuid(guid)}/idpx`,
      query: { emailAddress: email || undefined, ResourceRequest: resource || undefined },
    }),
  ),
  publicGetEmailProvider: operation<{ hostname?: string }>()('api:public:get:email:provider', (domain: string) => ({
    base: 'central',
    path: '/public/emailprovider',
    query: { domain, refetch: false },
  })),
  publicValidateDomain: operation<object>()('api:public:validate:domain', (domain: string) => ({
    base: 'central',
    path: '/public/domains/validate',
    query: { domain: decodeText(domain), refetch: false },
  })),

  ping: operation<PingRecord>()('api:ping', () => ({ path: '/public/ping' }), {
    keep: keepVersion,
    stored: () => storedAnswer('ping', { lifetime: 600_000 }),
  }),
  pingVPS: operation<PingRecord>()(
    'api:ping:vps',
    (address: string) => ({ otherPortal: address.replace('/services/api.aspx', ''), path: '/public/ping' }),
    { keep: keepVersion },
  ),
  cping: operation<PingRecord>()('api:cping', () => ({ base: 'central', path: '/ping' })),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof lookupOperations> {}
}

export const portalLookup = {
  ...service(lookupOperations),

  /** Returns the cached portal from the last lookup, without a request. The code is ignored. */
  localGetSingle(_serviceCode?: string, callback?: (portal: PortalRecord) => void): PortalRecord | false {
    const portal = storedPortal().read();
    if (portal) callback?.(portal);
    return portal ?? false;
  },
};
