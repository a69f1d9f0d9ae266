import { setting } from '#app/settings';
import { bareGuid } from '#base/guid';
import { lookUp } from '#locale/lookUp';
import type { PortalRecord } from '#service/portal/PortalRecord';
import { portalLookup } from '#service/portal/portalLookup';
import { askAsAdmin, serviceGuid } from '../adminSession';

declare module '#app/settings' {
  interface Settings {
    /** The partners that manage their portals' users themselves: codes by guid, in lower case without dashes. */
    PARTNERS?: Record<string, string>;
  }
}

export interface Partner {
  /** Names the logo file. */
  code: string;
  name: string;
}

/** The partner at whose dashboard this portal's users are managed, if any. A failed request counts as none. */
export async function detectPartner(signal: AbortSignal): Promise<Partner | undefined> {
  const portal = await askAsAdmin<PortalRecord>((done) => portalLookup.getService(serviceGuid(), done), signal);
  if (portal.responseStatus || !portal.partnerGuid) return undefined;
  const code = lookUp(setting('PARTNERS') ?? {}, bareGuid(portal.partnerGuid));
  return code ? { code, name: portal.partnerName ?? '' } : undefined;
}
