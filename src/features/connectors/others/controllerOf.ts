import type { Account } from '../account/Account';
import type { Connector } from './events';

/** A connector's member of `App`: its own operations, and a `loggedIn` that follows the account. */
export const controllerOf = <T extends object>(account: Account, members: T): T & Connector =>
  Object.defineProperty(members, 'loggedIn', { get: () => account.loggedIn }) as T & Connector;
