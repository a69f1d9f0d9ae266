import { App } from '#app/App';
import { Discovery } from '../portal/Discovery';
import type { PortalRecord } from '../portal/PortalRecord';
import { portalLookup } from '../portal/portalLookup';

/** Selects a portal and redirects to its identity proxy. Returns false if the portal has no single sign-on. */
export function idProxyLogin(portal: PortalRecord): boolean {
  if (!Discovery.idProxyCheck(portal, true)) return false;
  App.setPref({ penGuid: portal.serviceGuid, penCode: portal.serviceCode });
  // here the portal's own proxy takes precedence over the directory's
  return Discovery.idProxyCheck(portal.ssoProxyUrl ? { ...portal, urls: {} } : portal);
}

/** Whether the portal that was looked up last signs its users in at the directory's identity proxy. */
export function checkSSOUser(): boolean {
  const portal = portalLookup.localGetSingle() || undefined;
  return Boolean(portal?.ssoEnabled && portal.urls.IdProxy);
}
