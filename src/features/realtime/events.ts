import type { NotificationSessionOptions } from '#service/notificationPayloads';

declare module '#base/bus' {
  interface AppEvents {
    // --- Notification sessions ---
    /** Creates the in-app session and opens its channel. */
    'notification:init': [options?: NotificationSessionOptions];
    /** Here and for the device, `done` is called once the service has answered, also with a refusal. */
    'notification:destroy': [done?: () => void];
    /** Creates the session through which push notices reach the phone. */
    'notification:init:device': [options: NotificationSessionOptions];
    'notification:destroy:device': [done?: () => void];
    /** Reads the session at the service. Nothing in the application publishes it. */
    'notification:check': [];
    /** Sends one heartbeat at once. Nothing in the application publishes it. */
    'notification:heartbeat': [];

    /** Like "notification:subscribe", but the calls of one second are sent as one request. */
    'notification:resource:subscribe': [guids: string | string[], kind: 'message' | 'attachment'];

    // --- Throttled refresh of a cached first page. The trigger is a hint to the service ---
    'refresh:messages:cache': [trigger?: string];
    'refresh:attachments:cache': [trigger?: string];
    'refresh:esignatures:cache': [trigger?: string];
  }
}
