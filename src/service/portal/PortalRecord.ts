/** A portal's directory record. The API calls a portal a "service". */
export interface PortalRecord {
  serviceGuid: string;
  /** The first path segment of the portal's URL. */
  serviceCode: string;
  serviceName: string;
  /** The country where the portal's data is stored, such as "CA". */
  jurisdiction?: string;
  urls: { MessagingApi?: string; Webmail?: string; IdProxy?: string; IdProxyLogout?: string };
  branding?: {
    Square64x?: string;
    Square48x?: string;
    Square24x?: string;
    Banner?: string;
    poweredBy?: { enabled?: boolean; imageLink?: string };
  };
  /** Older directories return the banner here instead of in `branding`. */
  Banner?: string;
  ssoEnabled?: boolean;
  ssoProxyUrl?: string;
  ssoProxyGuid?: string;
  ssoProxyName?: string;
  /** External sign-in providers. In a lookup by email address, `usedLast` marks the one that user last used. */
  authenticators?: Array<{ name: string; usedLast?: boolean }>;
  connectors?: Array<{ name: string }>;
  /** The portal's reseller. Returned to administrators only. */
  partnerName?: string;
  partnerGuid?: string;
}
