import { type OperationEvents, operation, service } from '../transport/operation';
import { path } from '../transport/path';
import type { PortalRecord } from './PortalRecord';

export interface Credentials {
  username: string;
  password: string;
  rememberMe?: boolean;
}

export interface ConsoleUser {
  emailAddress: string;
}

/** Operations of the partner and reseller console, whose users sign in to the portal directory instead of a portal. */
const consoleOperations = {
  authenticate: operation<{ sessionId: string }>()(
    'api:acx:authenticate',
    ({ username, password, rememberMe = true }: Credentials) => ({
      base: 'central',
      method: 'POST',
      path: '/authenticate',
      json: { userName: username, password, rememberMe },
    }),
  ),
  logout: operation<object>()('api:acx:logout', () => ({ base: 'central', method: 'POST', path: '/logout', json: {} })),
  getUser: operation<ConsoleUser>()('api:acx:get:user', () => ({ base: 'central', path: '/user' })),
  getServices: operation<object>()(
    'api:acx:get:services',
    ({ domain, page, pageSize }: { domain?: string; page?: number; pageSize?: number } = {}) => ({
      base: 'central',
      path: '/services',
      query: { domain: domain || '.', page: page || 1, pageSize: pageSize || 25 },
    }),
  ),
  getService: operation<PortalRecord>()('api:acx:get:service', (guid: string) => ({
    base: 'central',
    path: path`/services/${guid}`,
    query: { serviceGuid: guid },
  })),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof consoleOperations> {}
}

declare module '#app/App' {
  interface Application {
    /** True while the user is signed in to the administrator's console. */
    isACXLogin?: boolean;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** The console's session, the portal it manages, and its user. */
    acxSession?: string;
    acxService?: PortalRecord;
    acxUser?: ConsoleUser;
  }
}

export const ServiceACX = service(consoleOperations);
