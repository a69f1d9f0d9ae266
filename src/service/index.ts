import { K7Mailbox } from './K7Mailbox';
import { ServiceACX } from './ServiceACX';
import { ServiceAPI } from './ServiceAPI';
import { ServiceAttachment } from './ServiceAttachment';
import { ServiceCampaign } from './ServiceCampaign';
import { ServiceHash } from './ServiceHash';
import { ServiceLabel } from './ServiceLabel';
import { ServiceMessage } from './ServiceMessage';
import { ServiceNotification } from './ServiceNotification';
import { ServiceService } from './ServiceService';
import { ServiceTracking } from './ServiceTracking';
import { ServiceUser } from './ServiceUser';

/** Every object that answers "api:" events. */
const services = [
  ServiceAPI,
  ServiceAttachment,
  ServiceMessage,
  ServiceCampaign,
  ServiceLabel,
  ServiceService,
  ServiceTracking,
  ServiceUser,
  ServiceNotification,
  ServiceHash,
  ServiceACX,
  K7Mailbox,
];

/** Lets the bus reach the service; each event is answered once, however often this is called. */
export function bindEvent(): void {
  unbindEvent();
  for (const one of services) one.bind();
}

export function unbindEvent(): void {
  for (const one of services) one.unbind();
}
