import type { NotificationSessionOptions } from '#service/notificationPayloads';

declare module '#base/bus' {
  interface AppEvents {
    // --- Notification sessions ---
    /** Creates the in-app session and opens its channel. */
    'notification:init': [options?: NotificationSessionOptions];
    'notification:destroy': [];
    /** Creates the session through which push notices reach the phone. */
    'notification:init:device': [options: NotificationSessionOptions];
    'notification:destroy:device': [];
    /** Reads the session at the service. */
    'notification:check': [];
    /** Sends one heartbeat at once. */
    'notification:heartbeat': [];

    /** Like "notification:subscribe", but the calls of one second are sent as one request. */
    'notification:resource:subscribe': [guids: string | string[], kind: 'message' | 'attachment'];

    // --- Throttled refresh of a cached first page. The trigger is a hint to the service ---
    'refresh:messages:cache': [trigger?: string];
    'refresh:attachments:cache': [trigger?: string];
    'refresh:esignatures:cache': [trigger?: string];
  }
}
