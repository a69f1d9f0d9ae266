import type { ProviderName } from '#app/preferences/preferences';
import type { ConnectionStatus } from '#model/mail/ConnectorAnswer';
import type { RefreshRequest } from '#service/ServiceResource';
import type { ResourceController } from './ResourceController';

/** The events of every connector, after its prefix. `Account` builds their names at run time. */
interface ConnectionEvents {
  /** Both start an authorization. */
  connect: [];
  auth: [];
  /** Disconnects the account and reloads the app. */
  disconnect: [];
  toggle: [];
  refresh: [callback?: (isRefreshed: boolean) => void];
  /** Asks the connector to publish its status and pass it to the callback. */
  'status:check': [callback?: (...status: ConnectionStatus) => void];
  status: ConnectionStatus;
  /** Tells the user that the login has expired, and offers a new one. */
  expired: [];
}

type PrefixedEvents = { [Word in keyof ConnectionEvents as `${ProviderName}:${Word}`]: ConnectionEvents[Word] };

declare module '#app/App' {
  interface Application {
    resourceController: ResourceController;
    /** The connected account's email address by provider; false if none is connected. */
    idProvider?: Record<string, string | false>;
  }
}

declare module '#base/bus' {
  interface AppEvents extends PrefixedEvents {
    'search:resource': [provider: string, answer: (isFound: boolean) => void];
    'connect:resource': [provider: string];
    /** Calls back with the request that fetches a new `AccessToken` and `RefreshToken`. */
    'refresh:resource': [provider: string, refreshToken: string, answer: (request: RefreshRequest) => void];
    /** After a resume: every connected account renews a token that is older than 30 minutes. */
    'oauth:resource:refresh': [];
  }
}
