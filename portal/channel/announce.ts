/*
 * Drains the events and changed guids that each vault has collected and publishes them on the
 * channels of its live notification sessions. A session can get a tracking payload for an event, a
 * payload for each wanted kind of delivered item, and one for each subscribed guid that changed.
 * The helpers decide from the vault's state at the time of the call, not from the state when an
 * event occurred.
 */
import { findPerson } from '../accounts/people.ts';
import { isInActivity } from '../messages/tracking.ts';
import { findPortal } from '../portals.ts';
import { carrierOf } from '../vault/access.ts';
import { personRecord } from '../vault/records.ts';
import { dashed, type Listener, type TrackingEvent, type Vault } from '../vault/Vault.ts';
import type { World } from '../World.ts';
import type { ChannelServer } from './ChannelServer.ts';
import { listenersOf } from './notificationSessions.ts';

/** The tracking events that users can be notified of. */
const notifiedTypes = new Set([
  'MessageSent',
  'MessageReviewed',
  'MessageReceived',
  'MessageReplied',
  'MessageForwarded',
  'MessagePrinted',
  'MessageDeleted',
  'MessageRecalled',
  'MessageArchived',
  'MyMessageSent',
  'AttachmentDownloaded',
  'AttachmentPrinted',
  'AttachmentPreviewed',
  'AttachmentEsignSent',
  'AttachmentEsigned',
  'AttachmentEsignDeclined',
]);

/** Tells the notification sessions what has happened since the last call. Call it when an action is complete. */
export function announce(world: World, channel: ChannelServer): void {
  for (const [code, vault] of world.vaults) {
    // Taking the entries out here keeps the next call from repeating them. They are gone even if
    // nobody is listening.
    const events = vault.unannounced.events.splice(0);
    const changedGuids = new Set([...events.map(assetOf), ...vault.unannounced.guids.splice(0)]);
    // Each event adds a guid to the set, so an empty set also means that there are no events.
    if (changedGuids.size === 0) continue;

    for (const listener of listenersOf(vault)) {
      const send = (event: string, data: object) => channel.publish(listener.token, event, data);
      for (const event of events) {
        if (wantsTracking(world, code, listener, event))
          send('UserTrackingPayload', trackingPayload(world, vault, event));
        for (const Type of newKinds(vault, listener, event)) send('NewAssetPayload', { Type });
      }
      // Clients may subscribe with or without dashes, so the guids are brought to one form before
      // the comparison.
      const subscribed = new Set(listener.subscriptions.map(({ subscriptionGuid }) => dashed(subscriptionGuid)));
      for (const AssetGuid of changedGuids)
        if (subscribed.has(AssetGuid) && hasAsset(vault, listener.emailAddress, AssetGuid))
          send('SubscriptionPayload', { AssetGuid });
    }
  }
}

/**
 * An event that names both a file and a message counts as one about the file.
 */
const assetOf = ({ fileGuid, messageGuid }: TrackingEvent): string => fileGuid ?? messageGuid ?? '';

function wantsTracking(world: World, portalCode: string, listener: Listener, event: TrackingEvent): boolean {
  if (!listener.enableUserTrackingNotifications || !notifiedTypes.has(event.type)) return false;
  // People hear nothing of their own actions, except that `MyMessageSent` still reaches the
  // sender.
  if (event.actor === listener.emailAddress && event.type !== 'MyMessageSent') return false;
  const [portal, user] = [findPortal(portalCode), findPerson(world, listener.emailAddress)];
  return portal !== undefined && user !== undefined && isInActivity({ world, portal, user }, event);
}

function trackingPayload(world: World, { messages, files }: Vault, event: TrackingEvent) {
  const guid = assetOf(event);
  const { firstName, lastName } = personRecord(world, event.actor);
  return {
    Type: event.type.charAt(0).toLowerCase() + event.type.slice(1),
    AssetGuid: guid,
    AssetName: files.get(guid)?.fileName ?? messages.get(guid)?.subject,
    RelatedMessageGuid: event.relatedGuid,
    UserEmail: event.actor,
    UserName: `${firstName} ${lastName}`.trim(),
    Timestamp: event.date,
  };
}

/** The kinds of items that a delivery brings to the listener, as far as its filters name them. */
function newKinds({ messages, files }: Vault, listener: Listener, event: TrackingEvent): string[] {
  if (event.type !== 'MessageSent' || event.owner !== listener.emailAddress) return [];
  const { fileGuids = [] } = messages.get(assetOf(event)) ?? {};
  const fileKinds = fileGuids.map((guid) => (files.get(guid)?.type === 'ESignature' ? 'ESignature' : 'Attachment'));
  const wanted = listener.newAssetNotificationFilters.map((kind) => `${kind}`.toLowerCase());
  // Two text files and an `ESignature` file give Message, Attachment, Attachment, ESignature. The
  // set leaves one of each, and the filter `esignature` alone would then keep only the last.
  return [...new Set(['Message', ...fileKinds])].filter((kind) => wanted.includes(kind.toLowerCase()));
}

/**
 * A file counts for its uploader and for those with a carrier, a message for those with a copy. An
 * unknown guid gives false, so subscribing to somebody else's item yields nothing.
 */
function hasAsset(vault: Vault, address: string, guid: string): boolean {
  const file = vault.files.get(guid);
  if (file) return file.uploadedBy === address || carrierOf(vault, file, address) !== undefined;
  return vault.messages.get(guid)?.copies.has(address) ?? false;
}
