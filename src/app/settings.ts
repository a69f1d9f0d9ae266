/**
 * What a deployment sets, in the page's settings file `config/ssourl.js`. A room adds its own:
 * `declare module './settings' { interface Settings { NAME?: string } }`
 */
export interface Settings {
  /** Origin of the central directory API, without a path; the page's own origin when it is empty. */
  SSO_URL: string;
  /** Key of the application at the real-time channel. */
  PUSHER_KEY?: string;
  /** Keeps the sign-in form from looking up portals by e-mail address. */
  DISCOVERY_LOCK?: boolean;
  /** Names the phone app when it registers for push notices. */
  APP_ID?: string;
  /** Client id for the fingerprint check on Android; only the phone app has one. */
  CLIENT_ID?: string;
  /** Both are handed to the administrator's console. */
  GATEWAY_GUID?: string;
  MESSAGE_RULE_GUID?: string;
}

const page = globalThis as unknown as Partial<Settings>;

/** One setting of the page, or undefined when its file leaves it out. */
export function setting<K extends keyof Settings>(name: K): Settings[K] | undefined {
  return page[name];
}

/** The client's version as the service and the user see it. */
export const Version = { office: '1.0', chrome: '2.1', time: '2020.07.31.10.52', VERSION: '7.20.2020731.03' };
