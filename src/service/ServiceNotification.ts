import { App } from '#app/App';
import { type OperationEvents, operation, service } from './transport/operation';

/** A message or file to receive change notifications for. */
export interface NotificationSubscription {
  subscriptionType: 'Message' | 'Attachment';
  subscriptionGuid: string;
}

interface SessionRecord {
  /** Also the name of the real-time channel. */
  notificationSessionToken?: string;
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** The token of the phone's notification session. Stored, because that session outlives the app's run. */
    deviceSessionToken?: string | false;
  }
}

/** The token of the in-app notification session; false without one. */
let ownToken: string | false = false;

function keepOwnToken({ notificationSessionToken }: SessionRecord): void {
  if (notificationSessionToken) ownToken = notificationSessionToken;
}

function forgetOwnToken(): void {
  ownToken = false;
}

function keepDeviceToken({ notificationSessionToken }: SessionRecord): void {
  if (notificationSessionToken) App.setPref({ deviceSessionToken: notificationSessionToken });
}

const own = () => ({ notificationSessionToken: ownToken });

const notificationOperations = {
  createSession: operation<SessionRecord>()(
    'api:notification:create:session',
    ({
      userTracking = false,
      newAsset = [],
      clientAppId,
    }: {
      /** Whether to receive tracking events for the user's messages and files. */
      userTracking?: boolean;
      /** The types of new items to be notified of. */
      newAsset?: string[];
      clientAppId?: string;
    } = {}) => ({
      method: 'POST',
      path: '/notifications',
      json: {
        enableUserTrackingNotifications: userTracking,
        newAssetNotificationFilters: newAsset,
        deviceType: 'inApp',
        clientAppId: clientAppId || undefined,
      },
    }),
    { keep: keepOwnToken },
  ),
  removeSession: operation<object>()(
    'api:notification:remove:session',
    () => ({ method: 'DELETE', path: '/notifications', json: own() }),
    { keep: forgetOwnToken },
  ),
  /** Registers the device for push notifications. */
  createDeviceSession: operation<SessionRecord>()(
    'api:notification:create:device:session',
    ({
      deviceType,
      authenticationToken,
      deviceId,
      clientAppId,
      pushToken,
    }: {
      deviceType?: string;
      /** The "stay signed in" key. */
      authenticationToken?: string | false;
      deviceId?: string;
      clientAppId?: string;
      pushToken?: string;
    } = {}) => ({
      method: 'POST',
      path: '/notifications',
      json: {
        enableUserTrackingNotifications: true,
        newAssetNotificationFilters: [],
        deviceType: deviceType || undefined,
        authenticationToken: (deviceType && deviceType !== 'inApp' && authenticationToken) || undefined,
        deviceId: deviceId || undefined,
        clientAppId: clientAppId || undefined,
        pushToken: pushToken || undefined,
      },
    }),
    { keep: keepDeviceToken },
  ),
  removeDeviceSession: operation<object>()(
    'api:notification:remove:device:session',
    () => ({
      method: 'DELETE',
      path: '/notifications',
      json: { notificationSessionToken: App.getPref().deviceSessionToken || false },
    }),
    { keep: () => App.removePreference('deviceSessionToken') },
  ),
  getSession: operation<object>()('api:notification:get:session', () => ({ path: '/notifications', query: own() })),
  /** Keeps the notification session alive. Error "815" means that it has expired. */
  updateHeartbeat: operation<object>()('api:notification:update:heartbeat', () => ({
    method: 'PUT',
    path: '/notifications/heartbeat',
    json: own(),
    isBackground: true,
  })),
  updateDashboardFilter: operation<object>()(
    'api:notification:update:dashboard:filter',
    ({ dashboardFilterList = [] }: { dashboardFilterList?: string[] } = {}) => ({
      method: 'PUT',
      path: '/notifications/filters',
      json: { dashboardNotificationFilters: dashboardFilterList, ...own() },
    }),
  ),
  subscribe: operation<object>()(
    'api:notification:subscribe',
    ({ subscriptions = [] }: { subscriptions?: NotificationSubscription[] } = {}) => ({
      method: 'POST',
      path: '/notifications/subscription',
      json: { subscriptions, ...own() },
      isBackground: true,
    }),
  ),
  unsubscribe: operation<object>()(
    'api:notification:unsubscribe',
    ({
      subscriptions = [],
      removeAll = false,
    }: {
      /** Guids. */
      subscriptions?: string[];
      removeAll?: boolean;
    } = {}) => ({
      method: 'DELETE',
      path: '/notifications/subscription',
      json: { ...own(), removeAll, subscriptions: removeAll ? undefined : subscriptions },
      isBackground: true,
    }),
  ),
  getSubscriptions: operation<object>()('api:notification:get:subscription', () => ({
    path: '/notifications/subscriptions',
    query: own(),
  })),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof notificationOperations> {}
}

export const ServiceNotification = service(notificationOperations);
