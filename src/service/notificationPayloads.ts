/** A new item has arrived for the user. */
export interface NewAssetPayload {
  /** "message", "attachment", "esignature" or "tracking", in any letter case. */
  Type: string;
}

/** A subscribed message or file has changed. */
export interface SubscriptionPayload {
  AssetGuid: string;
}

/** What a notification session is created with. */
export interface NotificationSessionOptions {
  /** The key that keeps the user signed in. Sent only for a device session. */
  authenticationToken?: string | false;
  /** Whether tracking events are wanted. */
  userTracking?: boolean;
  /** The kinds of new items to announce. */
  newAsset?: string[];
  /** "inApp", or the phone's platform name for a device session. */
  deviceType?: string;
  /** These three are for device sessions only. */
  deviceId?: string;
  clientAppId?: string;
  pushToken?: string;
}
