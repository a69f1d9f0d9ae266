/*
 * Manages the notification sessions that clients open, keyed by a random token in the vault's
 * `listeners`. Creating one returns the token, and every other endpoint passes it to
 * `findListener`, which checks that the session belongs to the caller. Filters and subscriptions
 * are then changed directly on that listener.
 */
import { randomUUID } from 'node:crypto';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { type Listener, vaultOf } from '../vault/Vault.ts';

/** The notification session named in the request. On error 815 the client creates a new one. */
function findListener(call: Call): Listener {
  // A token in the body takes precedence over one in the query. If both are missing, the lookup
  // uses the text "null", which no random UUID equals.
  const token = call.body.notificationSessionToken ?? call.query.get('notificationSessionToken');
  const listener = vaultOf(call).listeners.get(`${token}`);
  // An unknown token and one of another user give the same error.
  if (listener?.emailAddress !== call.user.emailAddress) throw new Refusal('815', 'This notification session is gone.');
  return listener;
}

/**
 * Compares the serialized forms, so letter case is ignored but the order of the properties
 * matters.
 */
const isSame = (one: object, other: object) =>
  JSON.stringify(one).toLowerCase() === JSON.stringify(other).toLowerCase();

export const notificationRoutes: Routes = {
  'POST /notifications': (call) => {
    const { enableUserTrackingNotifications = false, newAssetNotificationFilters = [], deviceType = '' } = call.body;
    const token = randomUUID();
    vaultOf(call).listeners.set(token, {
      token,
      emailAddress: call.user.emailAddress,
      ...{ enableUserTrackingNotifications, newAssetNotificationFilters, deviceType },
      ...{ dashboardNotificationFilters: [], subscriptions: [] },
    });
    return { notificationSessionToken: token };
  },
  'GET /notifications': findListener,
  'DELETE /notifications': (call) => {
    vaultOf(call).listeners.delete(findListener(call).token);
  },
  'PUT /notifications/heartbeat': (call) => {
    // The lookup is the whole check: a session that is gone raises the error that makes the client
    // open a new one.
    findListener(call);
  },
  'PUT /notifications/filters': (call) => {
    findListener(call).dashboardNotificationFilters = call.body.dashboardNotificationFilters ?? [];
  },
  'GET /notifications/subscriptions': (call) => ({ subscriptions: findListener(call).subscriptions }),
  'POST /notifications/subscription': (call) => {
    const { subscriptions } = findListener(call);
    // Checking against the growing list also drops duplicates within the same request.
    for (const one of call.body.subscriptions ?? [])
      if (!subscriptions.some((other) => isSame(one, other))) subscriptions.push(one);
  },
  'DELETE /notifications/subscription': (call) => {
    const listener = findListener(call);
    const ended: object[] = call.body.subscriptions ?? [];
    // With `removeAll` the listed subscriptions are ignored. Otherwise entries without a
    // counterpart in the request stay.
    listener.subscriptions = call.body.removeAll
      ? []
      : listener.subscriptions.filter((one) => !ended.some((other) => isSame(one, other)));
  },
};
