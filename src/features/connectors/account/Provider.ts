import type { ProviderName } from '#app/preferences/preferences';
import type { ConnectorAnswer, ConnectorFailure } from '#model/mail/ConnectorAnswer';
import type { OauthTokenRecord } from '../storedTokens';

/** The outcome of an account check. After "unknown" the token stays, and the next request checks again. */
export type AccountCheck = { address?: string | null } | 'refused' | 'unknown';

/** What distinguishes one provider's `Account` from another's. */
export interface Provider {
  prefix: ProviderName;
  /** How many requests the provider takes at once. Without it, there is no limit. */
  atOnce?: number;
  /** Whether the token is renewed before it expires. */
  expireCounter: boolean;
  /** The host name that the `idProviderUrl` of a token from the identity proxy must contain. */
  authKey?: string;
  authorizeUrl(request: { clientId: string; redirectUri: string; state: string }): string;
  /** Replaces the whole authorization, for a provider whose own script runs it. */
  authorize?(): void;
  /** Exchanges the record's `code`. The answer is stored as the token record. */
  exchange?(record: OauthTokenRecord): Promise<ConnectorAnswer<OauthTokenRecord>>;
  /** Defaults to "Authorization: Bearer". */
  tokenHeader?(accessToken: string): Record<string, string>;
  /** Runs after every token intake; it must use `Account.sendUnchecked`. Without it, a token counts as confirmed. */
  check?(): Promise<AccountCheck>;
  /** Whether a failure means that the token was rejected. Defaults to the codes 401 and 403. */
  isRejection?(failure: ConnectorFailure): boolean;
  /**
   * - "replay": renews the token and repeats the call, up to three times; then asks the user to connect again.
   * - "refresh": the call fails; the connection ends unless the token can be renewed.
   * - "disconnect": the call fails and the connection ends.
   */
  onRejection: 'replay' | 'refresh' | 'disconnect';
  /** The provider's name in the expired-login dialog. */
  displayName?(): string;
  /** The connection was confirmed. Not called again after a refresh. */
  onConnected?(): void;
  /** A request got no response. */
  onUnreachable?(): void;
  /** Drops everything that was read from the account. */
  onClean?(): void;
}
