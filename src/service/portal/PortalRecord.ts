/** A portal as its directory tells it; the service calls a portal "service". */
export interface PortalRecord {
  serviceGuid: string;
  /** The first path segment of the portal's page. */
  serviceCode: string;
  serviceName: string;
  urls: { MessagingApi?: string; Webmail?: string; IdProxy?: string; IdProxyLogout?: string };
  branding?: { Square64x?: string; Square48x?: string; Square24x?: string; Banner?: string };
  /** Older directories give the banner here and not in `branding`. */
  Banner?: string;
  ssoEnabled?: boolean;
  ssoProxyUrl?: string;
  ssoProxyGuid?: string;
  ssoProxyName?: string;
  /** The outside accounts that people can sign in with. Asked for an address, the directory marks the last one used. */
  authenticators?: Array<{ name: string; usedLast?: boolean }>;
  connectors?: Array<{ name: string }>;
  /** Who sells the portal; told to its administrators only. */
  partnerName?: string;
  partnerGuid?: string;
}
