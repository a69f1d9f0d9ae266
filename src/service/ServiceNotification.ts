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

/** The notification session tokens of the app and of the mobile device; false without a session. */
const tokens = { program: false as string | false, device: false as string | false };

const keepToken =
  (owner: keyof typeof tokens) =>
  ({ notificationSessionToken }: SessionRecord): void => {
    if (notificationSessionToken) tokens[owner] = notificationSessionToken;
  };

const forgetToken = (owner: keyof typeof tokens) => () => {
  tokens[owner] = false;
};

const own = () => ({ notificationSessionToken: tokens.program });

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
    { keep: keepToken('program') },
  ),
  removeSession: operation<object>()(
    'api:notification:remove:session',
    () => ({ method: 'DELETE', path: '/notifications', json: own() }),
    { keep: forgetToken('program') },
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
    { keep: keepToken('device') },
  ),
  removeDeviceSession: operation<object>()(
    'api:notification:remove:device:session',
    () => ({ method: 'DELETE', path: '/notifications', json: { notificationSessionToken: tokens.device } }),
    { keep: forgetToken('device') },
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
