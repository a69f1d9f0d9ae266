import type { IdentityProxy } from '#model/signing/IdentityProxy';

/** The HTTP request that renews a connected account's tokens at the identity proxy. */
export interface RefreshRequest {
  url: string;
  method: string;
  headers?: Record<string, string>;
  body?: string;
}

/** The user's connected accounts, as stored by the identity proxy. */
export interface ResourceController {
  /** Whether an account of this provider ("outlook", "google") is connected. */
  search(provider: string): boolean;
  /** The provider that the user signed in with. */
  findAuth(): 'outlook' | 'google' | false;
  /** The identity proxy to use for re-authentication. */
  getReauthIdPx(name: string): IdentityProxy | false;
}

declare module '#app/App' {
  interface Application {
    resourceController?: ResourceController;
    /** The connected account's email address by provider; false if none is connected. */
    idProvider?: Record<string, string | false>;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    'search:resource': [provider: string, answer: (isFound: boolean) => void];
    'connect:resource': [provider: string];
    /** Calls back with the request that fetches a new `AccessToken` and `RefreshToken`. */
    'refresh:resource': [provider: string, refreshToken: string, answer: (request: RefreshRequest) => void];
    /** After a resume: every connected account renews a token that is older than 30 minutes. */
    'oauth:resource:refresh': [];
  }
}
