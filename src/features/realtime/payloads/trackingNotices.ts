import { bareGuid } from '#base/guid';
import type { UserTrackingPayload } from '#service/ServiceTracking';

/** The notices for a burst of tracking events, in the order shown: a summary of the excess, then the newest first. */
export function trackingNotices(payloads: UserTrackingPayload[], maxCount: number) {
  const events = withoutImplied(payloads);
  const notices = events
    .slice(-maxCount)
    .reverse()
    .map(({ UserEmail, Type, AssetName, AssetGuid }) => ({
      sender: UserEmail,
      type: Type,
      subject: AssetName,
      guid: AssetGuid,
    }));
  const excess = events.length - maxCount;
  return excess > 0 ? [{ type: 'notificationMessage', guid: excess }, ...notices] : notices;
}

/** Leaves out events that another of the burst implies, such as "sent" for a message that is announced as a reply. */
function withoutImplied(payloads: UserTrackingPayload[]): UserTrackingPayload[] {
  const kept = new Set<UserTrackingPayload>();
  /** The latest event of each type, under its own guid and under its related one. */
  const latest = new Map<string, UserTrackingPayload>();
  const keyOf = (type: string, guid: string) => `${type} ${bareGuid(guid)}`;
  const has = (type: string, guid: string) => latest.has(keyOf(type, guid));
  const drop = (type: string, guid: string | undefined) => {
    const earlier = guid && latest.get(keyOf(type, guid));
    if (earlier) kept.delete(earlier);
  };

  for (const payload of payloads) {
    const { Type, AssetGuid, RelatedMessageGuid } = payload;
    if (Type === 'messageSent' && has('messageReplied', AssetGuid)) continue;
    if (Type === 'messageReceived' && has('messageReviewed', AssetGuid)) continue;
    if (Type === 'messageReplied' || Type === 'messageForwarded') drop('messageSent', RelatedMessageGuid);
    if (Type === 'messageReplied') drop('messageSent', AssetGuid);
    if (Type === 'messageReviewed') drop('messageReceived', AssetGuid);
    kept.add(payload);
    for (const guid of [AssetGuid, RelatedMessageGuid]) if (guid) latest.set(keyOf(Type, guid), payload);
  }
  return [...kept];
}
