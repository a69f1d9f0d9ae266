/*
 * Connects the service objects to the event bus in one place. Both functions walk the same list,
 * so a service added there is bound and unbound with the others, and its events go unhandled until
 * `bindEvent` runs.
 */
import { ServiceAttachment } from './attachments/ServiceAttachment';
import { ServiceHash } from './attachments/ServiceHash';
import { K7Mailbox } from './k7/K7Mailbox';
import { ServiceLabel } from './messages/ServiceLabel';
import { ServiceMessage } from './messages/ServiceMessage';
import { ServiceACX } from './portal/ServiceACX';
import { ServiceAPI } from './portal/ServiceAPI';
import { ServiceService } from './portal/ServiceService';
import { ServiceCampaign } from './ServiceCampaign';
import { ServiceNotification } from './ServiceNotification';
import { ServiceResource } from './ServiceResource';
import { ServiceTracking } from './ServiceTracking';
import { ServiceUser } from './user/ServiceUser';

/** The services that handle "api:" events. */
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
  ServiceResource,
  ServiceHash,
  ServiceACX,
  K7Mailbox,
];

/** Subscribes all services to their bus events. Safe to call repeatedly. */
export function bindEvent(): void {
  // Removes earlier subscriptions first; otherwise a second call could make an event run its
  // handler twice.
  unbindEvent();
  for (const one of services) one.bind();
}

/**
 * Must also work when nothing is bound, because `bindEvent` calls it before the first binding.
 */
export function unbindEvent(): void {
  for (const one of services) one.unbind();
}
