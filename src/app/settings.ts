import type { OfferedFeature } from './permissions/permissions';

/**
 * Deployment settings from `config/ssourl.js`. A feature adds its own:
 * `declare module './settings' { interface Settings { NAME?: string } }`
 */
export interface Settings {
  /** Origin of the central directory API, without a path; the page's own origin when it is empty. */
  SSO_URL: string;
  /** The application's key for the real-time service. */
  PUSHER_KEY?: string;
  /** `wss://host:port/path` of the real-time service; `/channel` on the page's own host when it is empty. */
  PUSHER_URL?: string;
  /** Keeps the sign-in form from looking up portals by e-mail address. */
  DISCOVERY_LOCK?: boolean;
  /** Identifies the phone app when it registers for push notifications. */
  APP_ID?: string;
  /** Client id for the fingerprint check on Android; only the phone app has one. */
  CLIENT_ID?: string;
  /** Both GUIDs are passed to the admin console. */
  GATEWAY_GUID?: string;
  MESSAGE_RULE_GUID?: string;
  /** The optional features that this deployment offers. */
  OFFERED_FEATURES?: OfferedFeature[];
}

const page = globalThis as unknown as Partial<Settings>;

/** A deployment setting, or undefined if the settings file omits it. */
export function setting<K extends keyof Settings>(name: K): Settings[K] | undefined {
  return page[name];
}

type TextSetting = { [K in keyof Settings]-?: Settings[K] extends string | undefined ? K : never }[keyof Settings];

/** The address that a setting holds, without slashes at its end, for a path to follow. Empty if it is not set. */
export const baseUrl = (name: TextSetting): string => (setting(name) ?? '').replace(/\/+$/, '');

/** The client's version as the service and the user see it. */
export const Version = { office: '1.0', chrome: '2.1', time: '2020.07.31.10.52', VERSION: '7.20.2020731.03' };
