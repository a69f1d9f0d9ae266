/*
 * Keeps the notification sessions of a vault and serves the routes by which clients create, renew,
 * configure and end them. A client creates a session first and names its token in later requests,
 * which go through `findListener`. Expired sessions stay in the map but are filtered out on
 * reading, so a late heartbeat cannot revive one.
 */
import { randomUUID } from 'node:crypto';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { serviceSettings } from '../settings.ts';
import { dashed, type Listener, type Vault, vaultOf } from '../vault/Vault.ts';

const minute = 60_000;

/** The notification sessions whose last heartbeat is recent enough. */
export const listenersOf = ({ listeners }: Vault): Listener[] =>
  [...listeners.values()].filter(({ expires }) => expires > Date.now());

/**
 * Compares the dashed forms, so the same guid with and without dashes counts as one subscription.
 */
const isSubscribed = ({ subscriptions }: Listener, guid: string): boolean =>
  subscriptions.some(({ subscriptionGuid }) => dashed(subscriptionGuid) === dashed(guid));

/**
 * A timeout of 0 counts as unset and gives 20 minutes, or 1,200,000 ms.
 */
const nextExpiry = (call: Call) => Date.now() + (serviceSettings(call).notificationSessionTimeout || 20) * minute;

/** The notification session named in the request. On error 815 the client creates a new one. */
function findListener(call: Call): Listener {
  const token = call.body.notificationSessionToken ?? call.query.get('notificationSessionToken');
  const listener = listenersOf(vaultOf(call)).find((one) => one.token === token);
  // An unknown token, an expired session and another user's session all end in the same refusal.
  if (listener?.emailAddress !== call.user.emailAddress) throw new Refusal('815', 'This notification session is gone.');
  return listener;
}

function create(call: Call) {
  const { body } = call;
  const token = randomUUID();
  vaultOf(call).listeners.set(token, {
    token,
    emailAddress: call.user.emailAddress,
    expires: nextExpiry(call),
    deviceType: body.deviceType ?? '',
    deviceId: body.deviceId,
    clientAppId: body.clientAppId,
    pushToken: body.pushToken,
    enableUserTrackingNotifications: body.enableUserTrackingNotifications ?? false,
    newAssetNotificationFilters: body.newAssetNotificationFilters ?? [],
    dashboardNotificationFilters: [],
    subscriptions: [],
  });
  return { notificationSessionToken: token };
}

export const notificationRoutes: Routes = {
  'POST /notifications': create,
  'GET /notifications': findListener,
  'DELETE /notifications': (call) => {
    // The lookup comes first, so a session that is gone or belongs to somebody else is refused,
    // not deleted.
    vaultOf(call).listeners.delete(findListener(call).token);
  },
  'PUT /notifications/heartbeat': (call) => {
    findListener(call).expires = nextExpiry(call);
  },
  'PUT /notifications/filters': (call) => {
    // Replaces the whole list; a request without filters empties it.
    findListener(call).dashboardNotificationFilters = call.body.dashboardNotificationFilters ?? [];
  },
  'GET /notifications/subscriptions': (call) => ({ subscriptions: findListener(call).subscriptions }),
  'POST /notifications/subscription': (call) => {
    // Each new entry is stored before the next is checked, so duplicates within one request are
    // dropped too.
    const listener = findListener(call);
    for (const one of call.body.subscriptions ?? [])
      if (!isSubscribed(listener, one.subscriptionGuid)) listener.subscriptions.push(one);
  },
  'DELETE /notifications/subscription': (call) => {
    const listener = findListener(call);
    // The guids come as plain strings here, not as the objects that a subscription is made with.
    const ended = new Set((call.body.subscriptions ?? []).map(dashed));
    listener.subscriptions = call.body.removeAll
      ? []
      : listener.subscriptions.filter(({ subscriptionGuid }) => !ended.has(dashed(subscriptionGuid)));
  },
};
