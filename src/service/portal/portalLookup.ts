import { convertGuid } from '#base/guid';
import { MessagingAPI } from '../transport/MessagingAPI';
import { type OperationEvents, operation, service } from '../transport/operation';
import { path } from '../transport/path';
import { storedAnswer } from '../transport/storedAnswer';
import type { PortalRecord } from './PortalRecord';

/** The portals that know an address. */
export interface DiscoveryRecord {
  count: number;
  results: PortalRecord[];
  /** How somebody whom no portal knows can sign in. */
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

/** The one portal with this code or guid. */
const single = (query: { serviceCode: string } | { serviceGuid: string }) =>
  ({ base: 'central', path: '/public/services/single', query }) as const;

/** The portals that know an address, or whether the given one does. */
const knowing = (route: 'discovery' | 'sso', emailAddress: string, serviceGuid?: string) =>
  ({
    base: 'central',
    path: `/public/${route}`,
    query: { emailAddress, serviceGuid: serviceGuid || undefined },
  }) as const;

/** The portals that an address and its password open. */
const opening = (route: 'discovery' | 'sso', emailAddress: string, password: string) =>
  ({ base: 'central', method: 'POST', path: `/public/${route}`, json: { emailAddress, password } }) as const;

/** Which portals there are, which of them know an address, and which server answers. */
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
    (emailAddress: string, serviceGuid?: string) => knowing('discovery', emailAddress, serviceGuid),
  ),
  publicGetDiscoveryUser: operation<DiscoveryRecord>()('api:public:get:sso:user', (emailAddress: string) =>
    knowing('discovery', emailAddress),
  ),
  publicAuthenticateDiscoveryUser: operation<DiscoveryRecord>()(
    'api:public:auth:sso:user',
    (emailAddress: string, password: string) => opening('discovery', emailAddress, password),
    { completes: 'api:public:post:auth:service:admin:user' },
  ),
  // the older forms of the three above, which end under the same names
  publicGetSSOUserService: operation<DiscoveryRecord>()(
    'api:public:sso:get:user:service',
    (emailAddress: string, serviceGuid?: string) => knowing('sso', emailAddress, serviceGuid),
    { completes: 'api:public:get:sso:user:service:complete' },
  ),
  publicGetSSOUser: operation<DiscoveryRecord>()(
    'api:public:sso:get:user',
    (emailAddress: string) => knowing('sso', emailAddress),
    { completes: 'api:public:get:sso:user:complete' },
  ),
  publicAuthenticateSSOUser: operation<DiscoveryRecord>()(
    'api:public:sso:auth:user',
    (emailAddress: string, password: string) => opening('sso', emailAddress, password),
    { completes: 'api:public:post:auth:service:admin:user' },
  ),
  /** Which identity proxy signs a user in. */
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
    query: { domain: decodeURIComponent(domain), refetch: false },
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

  /** The portal that was looked up last, whichever that is, without asking the service. */
  localGetSingle(_serviceCode?: string, callback?: (portal: PortalRecord) => void): PortalRecord | false {
    const portal = storedPortal().read();
    if (portal) callback?.(portal);
    return portal ?? false;
  },
};
