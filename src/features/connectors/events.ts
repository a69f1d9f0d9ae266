/** The way into an account, as the service's identity proxy renews it. */
export interface RefreshRequest {
  url: string;
  method: string;
  headers?: Record<string, string>;
  body?: string;
}

/** The accounts that the service's identity proxy holds for the user. */
export interface ResourceController {
  /** Whether an account of this provider ("outlook", "google") is among them. */
  search(provider: string): boolean;
  /** The provider by which the user signed in. */
  findAuth(): 'outlook' | 'google' | false;
  /** The identity proxy where the user can prove once more who they are. */
  getReauthIdPx(name: string): object | false;
}

declare module '#app/App' {
  interface Application {
    resourceController?: ResourceController;
    /** The address of the connected account by provider; false where there is none. */
    idProvider?: Record<string, string | false>;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    'search:resource': [provider: string, answer: (isFound: boolean) => void];
    'connect:resource': [provider: string];
    /** Answers with the request that brings a new `AccessToken` and `RefreshToken`. */
    'refresh:resource': [provider: string, refreshToken: string, answer: (request: RefreshRequest) => void];
  }
}
