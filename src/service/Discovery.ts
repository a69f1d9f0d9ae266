import type { PortalRecord } from './PortalRecord';

/** Outside accounts that have a button of their own. */
export type KnownProvider = 'microsoft' | 'google' | 'facebook';

/** The way to those who sign people in elsewhere. The start hands it in. */
export interface Discovery {
  /** The portal as the directory tells it; nothing until it is found. */
  discoveryData?: PortalRecord | undefined;
  /**
   * Whether the people of a portal sign in at its identity proxy. Unless it is only asked, the browser then leaves for
   * that page.
   */
  idProxyCheck(portal: PortalRecord, isOnlyAsked?: boolean): boolean;
  /** The known provider that a name means, in any letter case. */
  parseIdProxy(name: string): KnownProvider | false;
  /** Leaves for the provider, where the owner of the address signs in. */
  userAuthCheck(authenticator: { name: string }, emailAddress: string, provider: string): void;
}

declare module '../app/App' {
  interface Application {
    Discovery: Discovery;
  }
}
