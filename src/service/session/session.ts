import { App } from '#app/App';
import { setAnswer } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { MessagingAPI } from '../transport/MessagingAPI';
import { type OperationEvents, operation, service } from '../transport/operation';
import { path } from '../transport/path';
import { currentSessionToken, storeSessionToken } from './storedSession';

interface SessionRecord {
  sessionToken: string;
}

/** Keeps the token in memory only. The sign-in flow decides whether to persist it. */
const keepSession = ({ sessionToken }: SessionRecord) => MessagingAPI.setSessionToken(sessionToken);

function replaceSession({ sessionToken }: SessionRecord): void {
  storeSessionToken(sessionToken);
  vent.pub('api:set:session:token', sessionToken);
}

/** Clears the cached user settings: the next session may be another user's, whatever email address is stored. */
const forgetUser = () => setAnswer('usersettings');

/** Request that exchanges an authentication key for a session. Defaults to the "stay signed in" key. */
const forKey = (authenticationToken = MessagingAPI.authToken) =>
  ({
    method: 'POST',
    path: '/authenticate',
    json: { authenticationToken, cookieless: MessagingAPI.cookieless },
  }) as const;

/** Sign-in and sign-out operations, and the one-time records that a sign-on proxy stores at the portal. */
const sessionOperations = {
  login: operation<SessionRecord>()(
    'api:login',
    (username: string, password: string) => ({
      method: 'POST',
      path: '/login',
      json: { username, password, cookieless: MessagingAPI.cookieless },
    }),
    { keep: keepSession },
  ),
  authenticate: operation<SessionRecord>()('api:auth', () => forKey(), { keep: keepSession }),
  authenticateT: operation<SessionRecord>()('api:auth:t', (key: string) => forKey(key)),
  authenticateRenew: operation<SessionRecord>()('api:auth:renew', () => forKey(), { keep: replaceSession }),
  logout: operation<object>()('api:logout', () => ({ method: 'POST', path: '/logout', json: {} })),
  logoutProxy: operation<object>()('api:logout:proxy', () => ({
    method: 'POST',
    path: '/logout',
    json: {},
    headers: { 'X-vp-session-token': App.proxySessionToken || currentSessionToken() || '' },
  })),

  /** `authData` and `data` are the JSON text of a record with a `SessionToken`. */
  getAuthData: operation<{ authData?: string }>()(
    'api:get:auth:data',
    (authGuid: string) => ({ path: path`/authdata/${authGuid}`, query: { authGuid } }),
    { keep: forgetUser },
  ),
  getData: operation<{ data?: string }>()(
    'api:get:data',
    (token: string) => ({ path: path`/data/${token}`, query: { token } }),
    { keep: forgetUser },
  ),
  setData: operation<object>()('api:set:data', (record: object) => ({
    method: 'POST',
    path: '/data',
    json: { data: JSON.stringify(record) },
  })),
  getProfiler: operation<object>()('api:get:profiler', (key: string) => ({ path: path`/profiler/${key}` })),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof sessionOperations> {}
}

export const session = service(sessionOperations, (plain) => ({
  logout(callback) {
    forgetUser();
    return plain.logout(callback);
  },
}));
