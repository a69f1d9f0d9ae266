import { type OperationEvents, operation, service } from './transport/operation';

/** An item whose changes the service is to tell. */
export interface NotificationSubscription {
  subscriptionType: 'Message' | 'Attachment';
  subscriptionGuid: string;
}

interface SessionRecord {
  /** Also the name of the real-time channel. */
  notificationSessionToken?: string;
}

/** The sessions for notices: the program's own, and that of the phone it runs on. False where there is none. */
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
      /** Whether to tell what others do with the user's messages and files. */
      userTracking?: boolean;
      /** The kinds of new items to tell of. */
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
  /** Lets the platform's push service reach the phone. */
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
      /** The key that keeps the user signed in. */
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
  /** Keeps the session; "815" says that it is gone. */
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
      subscriptions?: NotificationSubscription[];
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
