import { App } from '../app/App';
import '../app/preferences';
import { setting, Version } from '../app/settings';
import { vent } from '../base/bus';
import { type Answer, type Failure, failure } from './answer';

declare module '../base/bus' {
  interface AppEvents {
    /** The service answered: the connection stands. */
    'update:online:status': [online: boolean];
    /** The service refused the session. */
    'api:session:expire': [];
    'api:set:session:token': [token: string];
  }
}

declare module '../app/App' {
  interface Application {
    /** Third choice of the session header, after the stored token and that of a sign-on proxy. */
    sessionToken?: string;
    proxySessionToken?: string | false;
    /** A token from a link, until it is exchanged; goes before all others. */
    temporarySessionToken?: string;
    maintenanceMode?(): void;
    suspendedMode?(): void;
    /** Whether the maintenance notice is up; further answers are then delivered. */
    isMaintenanceShown?(): boolean;
    /** Whether the user is choosing a portal for single sign-on; refusals then reach the caller. */
    isChoosingPortal?(): boolean;
    /** A launch parameter's value, if it stands in the page's address. */
    launchParameter?(name: string): string | undefined;
  }
}

export interface RequestSpec {
  /** The chosen portal's API unless it says central: the directory of all portals. */
  base?: 'portal' | 'central';
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  path: string;
  /** Sent as pairs in the address; a list repeats its key, undefined is left out. */
  query?: Record<string, unknown>;
  /** Sent as JSON: the body, or for GET the whole query. */
  json?: object;
  headers?: Record<string, string | boolean>;
  /** What the completion gets back as the request it answers; `query` or `json` unless given. */
  echo?: Echo;
}

/** The request that an answer belongs to, with flags that never leave the program. */
export type Echo = Record<string, unknown> & { skipEvent?: boolean; cacheRequest?: boolean };

export interface RequestHandle {
  /** The call in flight, which can be aborted. */
  request: AbortController;
  echo: Echo;
  answer: Promise<Answer<unknown>>;
}

const central = () => setting('SSO_URL') || globalThis.location?.origin || '';

/** The transport to the directory of portals and to the chosen portal. */
export const MessagingAPI = {
  ssoUrl: central(),
  vpsUrl: central(),
  apiRoute: '/api',
  apiVersion: '/v1',
  buildVersion: undefined as string | undefined,
  authToken: '',
  cookieless: true,
  timeoutTime: 30_000,

  /** Sends at once. */
  request(spec: RequestSpec): RequestHandle {
    const request = new AbortController();
    const echo = spec.echo ?? ({ ...(spec.query ?? spec.json) } as Echo);
    return { request, echo, answer: send(spec, request) };
  },

  /**
   * Hands the answer to `completion`, at most once: maintenance and suspension concern the whole application and
   * are not delivered.
   */
  async handleRequest(handle: RequestHandle, completion: (answer: Answer<unknown>, echo: Echo) => void): Promise<void> {
    const answer = await handle.answer;
    if (!isDiverted(answer)) completion(answer, handle.echo);
  },

  setSessionToken(token: string): void {
    App.sessionToken = token;
  },

  setAuthToken(token: string): void {
    MessagingAPI.authToken = token;
  },

  /** Background requests must not extend the session of a user who did not ask to stay signed in. */
  skipCheckResetSessionExpiry(): boolean {
    return !App.getPref().keepLoggedIn;
  },

  /** Points the portal base back at the directory, until a portal is chosen again. */
  resetVPSUrl(): void {
    MessagingAPI.vpsUrl = MessagingAPI.ssoUrl;
    MessagingAPI.apiVersion = '';
  },

  getPerfProfilerUrl: () => `${MessagingAPI.vpsUrl}${MessagingAPI.apiRoute}/profiler`,
};

const isCentral = ({ base }: RequestSpec) => base === 'central' || MessagingAPI.vpsUrl === MessagingAPI.ssoUrl;

/** Where a request goes. While no portal is chosen, portal requests go to the directory too. */
export function addressOf(spec: RequestSpec): string {
  const { ssoUrl, vpsUrl, apiRoute, apiVersion } = MessagingAPI;
  const unversioned = spec.path === '/public/ping' || spec.path.includes('/profiler/');
  const version = isCentral(spec) || unversioned ? '' : apiVersion;
  const query = ['perfprofiler', 'executionmetrics'].flatMap((name) => {
    const value = App.launchParameter?.(name);
    return value === undefined ? [] : [value && value !== 'null' ? `${name}=${encodeURIComponent(value)}` : name];
  });
  if (spec.query) query.push(pairs(spec.query));
  else if (spec.json && isRead(spec)) query.push(encodeURI(JSON.stringify(spec.json)));
  const address = `${isCentral(spec) ? ssoUrl : vpsUrl}${apiRoute}${version}${spec.path}`;
  const more = query.filter(Boolean).join('&');
  return more ? `${address}${address.includes('?') ? '&' : '?'}${more}` : address;
}

const isRead = ({ method = 'GET' }: RequestSpec) => method === 'GET';

function pairs(query: Record<string, unknown>): string {
  const all = new URLSearchParams();
  for (const [key, value] of Object.entries(query))
    for (const one of Array.isArray(value) ? value : [value]) if (one !== undefined) all.append(key, String(one));
  return all.toString();
}

function headersOf(spec: RequestSpec): Headers {
  const headers = new Headers({ Accept: 'application/json', 'Content-Type': 'application/json' });
  if (!isCentral(spec)) {
    const token = App.getPref().token || App.proxySessionToken || App.sessionToken;
    if (token) headers.set('X-vp-session-token', token);
    headers.set('x-vp-client-name', 'WebApp');
    headers.set('x-vp-client-version', Version.VERSION);
  }
  if (App.temporarySessionToken) headers.set('X-vp-session-token', App.temporarySessionToken);
  for (const [name, value] of Object.entries(spec.headers ?? {})) headers.set(name, String(value));
  return headers;
}

async function send(spec: RequestSpec, { signal }: AbortController): Promise<Answer<unknown>> {
  const tooLong = AbortSignal.timeout(MessagingAPI.timeoutTime);
  try {
    const response = await fetch(addressOf(spec), {
      method: spec.method ?? 'GET',
      headers: headersOf(spec),
      body: spec.json && !isRead(spec) ? JSON.stringify(spec.json) : null,
      credentials: 'include',
      signal: AbortSignal.any([signal, tooLong]),
    });
    // nothing to say is a success with nothing in it
    const body = response.status === 204 ? {} : await response.json().catch(() => undefined);
    if (signal.aborted || tooLong.aborted) throw new Error();
    if (typeof body !== 'object' || body === null || (!response.ok && !('responseStatus' in body)))
      return failure(response.status, response.statusText);
    if (response.ok) vent.pub('update:online:status', true);
    return body as Answer<unknown>;
  } catch {
    return failure(0, signal.aborted ? 'abort' : tooLong.aborted ? 'timeout' : 'error');
  }
}

function isDiverted(answer: Answer<unknown>): boolean {
  const code = (answer as Failure).responseStatus?.errorCode;
  if (code === '811') vent.pub('api:session:expire');
  if ((code !== '50' && code !== '31') || App.isChoosingPortal?.()) return false;
  if (code === '31') App.suspendedMode?.();
  else if (App.isMaintenanceShown?.()) return false;
  else App.maintenanceMode?.();
  return true;
}
