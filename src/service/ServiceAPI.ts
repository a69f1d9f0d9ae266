import { MessagingAPI } from './MessagingAPI';
import { type OperationEvents, operation, service } from './operation';

/** A portal as its directory tells it; the service calls a portal "service". */
export interface PortalRecord {
  serviceGuid: string;
  serviceCode: string;
  serviceName: string;
  urls: { MessagingApi?: string; Webmail?: string; IdProxy?: string; IdProxyLogout?: string };
  branding?: { Square64x?: string; Square48x?: string; Square24x?: string };
  Banner?: string;
  ssoEnabled?: boolean;
  ssoProxyUrl?: string;
  ssoProxyGuid?: string;
  ssoProxyName?: string;
  authenticators?: Array<{ name: string }>;
  connectors?: Array<{ name: string }>;
}

export interface PingRecord {
  version?: string | number;
  build?: string;
}

export const apiOperations = {
  publicGetServiceSingle: operation<PortalRecord>()('api:public:get:single:service', (serviceCode: string) => ({
    base: 'central',
    path: '/public/services/single',
    query: { serviceCode },
  })),
  ping: operation<PingRecord>()('api:ping', () => ({ path: '/public/ping' }), {
    keep({ version, build }) {
      if (!version) return;
      MessagingAPI.apiVersion = '/v1';
      MessagingAPI.buildVersion = build;
    },
  }),
};

declare module '../base/bus' {
  interface AppEvents extends OperationEvents<typeof apiOperations> {}
}

export const ServiceAPI = service(apiOperations);
