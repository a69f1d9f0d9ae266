import { vent } from '#base/bus';
import { session } from '../session/session';
import { MessagingAPI } from '../transport/MessagingAPI';
import { administration } from './administration';
import { portalLookup } from './portalLookup';

export type { PortalRecord } from './PortalRecord';

const services = [portalLookup, session, administration];

/** Portal lookup, session and administration operations. */
export const ServiceAPI = {
  ...portalLookup,
  ...session,
  ...administration,

  bind(): void {
    for (const one of services) one.bind();
    vent.on('api:set:session:token', MessagingAPI.setSessionToken);
  },

  unbind(): void {
    for (const one of services) one.unbind();
    vent.off('api:set:session:token', MessagingAPI.setSessionToken);
  },
};
