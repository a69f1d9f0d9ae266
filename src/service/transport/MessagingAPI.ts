import { App } from '#app/App';
import '#app/preferences/preferences';
import { setting, Version } from '#app/settings';
import { vent } from '#base/bus';
import { arrayBufferToBase64 } from '#base/bytes';
import { type Answer, failure } from './answer';

declare module '#base/bus' {
  interface AppEvents {
    /** The service answered: the connection stands. */
    'update:online:status': [online: boolean];
    /** The service refused the session. */
    'api:session:expire': [];
    'api:set:session:token': [token: string];
  }
}

declare module '#app/settings' {
  interface Settings {
    /** Milliseconds that the directory may take to answer; a directory under development needs more than others. */
    SSO_TIMEOUT?: number;
  }
}

declare module '#app/App' {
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
    /** The program starts or ends: its steps then take every answer and go on by themselves. */
    isBetweenSessions?: boolean;
  }
}

export interface RequestSpec {
  /** The chosen portal's API unless it says central: the directory of all portals. */
  base?: 'portal' | 'central';
  /** The address of a portal to ask in place of the chosen one. It gets no session. */
  otherPortal?: string;
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  path: string;
  /** Sent as pairs in the address; a list repeats its key, undefined is left out. */
  query?: Record<string, unknown>;
  /** Sent as JSON: the body, or for GET the whole query. */
  json?: object;
  headers?: Record<string, string | boolean>;
  /** Not asked for by the user: it does not extend the session, unless the user wants to stay signed in. */
  isBackground?: boolean;
  /** What comes instead of JSON: bytes, or a picture as a data address. */
  answer?: 'bytes' | 'image' | undefined;
  /** What the completion gets back as the request it answers; `query` or `json` without secrets unless given. */
  echo?: Echo;
}

/** The request that an answer belongs to, with flags that never leave the program. */
export type Echo = Record<string, unknown> & {
  skipEvent?: boolean;
  /** The answer was stored earlier; the service's own follows on the bus. */
  isCached?: boolean;
};

export interface RequestHandle {
  /** The call in flight, which can be aborted. */
  request: AbortController;
  echo: Echo;
  /** Nothing comes where an answer concerns the whole application, or where a download was aborted. */
  answer: Promise<Answer<unknown> | undefined>;
}

/** Names of values that are nothing for those who hear of an answer. */
const secret = /password|token|key|craCode/i;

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
    const sent = Object.entries(spec.query ?? spec.json ?? {});
    const echo = spec.echo ?? Object.fromEntries(sent.filter(([name]) => !secret.test(name)));
    return { request, echo, answer: send(spec, request) };
  },

  /** Hands the answer to `completion`, if there is one to deliver. */
  async handleRequest(handle: RequestHandle, completion: (answer: Answer<unknown>, echo: Echo) => void): Promise<void> {
    const answer = await handle.answer;
    if (answer !== undefined) completion(answer, handle.echo);
  },

  setSessionToken(token: string): void {
    App.sessionToken = token;
  },

  setAuthToken(token: string): void {
    MessagingAPI.authToken = token;
  },

  /** Whether background requests must leave the session's end where it is. */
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

const isCentral = ({ base, otherPortal }: RequestSpec) =>
  !otherPortal && (base === 'central' || MessagingAPI.vpsUrl === MessagingAPI.ssoUrl);

const isRead = ({ method = 'GET' }: RequestSpec) => method === 'GET';

/** Where a request goes. While no portal is chosen, portal requests go to the directory too. */
export function addressOf(spec: RequestSpec): string {
  // a value from a link must not lead to another operation
  if (/\/\.\.?(\/|$)/.test(spec.path)) throw new RangeError('A path may not hold dot segments');
  const { ssoUrl, vpsUrl, apiRoute, apiVersion } = MessagingAPI;
  const base = spec.otherPortal ?? (isCentral(spec) ? ssoUrl : vpsUrl);
  const isUnversioned =
    spec.otherPortal || isCentral(spec) || spec.path === '/public/ping' || spec.path.includes('/profiler/');
  const address = `${base}${apiRoute}${isUnversioned ? '' : apiVersion}${spec.path}`;
  const query = spec.otherPortal || spec.answer ? [] : flags();
  if (spec.query) query.push(pairs(spec.query));
  else if (spec.json && isRead(spec)) query.push(JSON.stringify(spec.json).replace(/[%#&+]/g, encodeURIComponent));
  const more = query.filter(Boolean).join('&');
  return more ? `${address}${address.includes('?') ? '&' : '?'}${more}` : address;
}

/** What the page's address asks the service to measure. */
function flags(): string[] {
  const all = ['perfprofiler', 'executionmetrics'].flatMap((name) => {
    const value = App.launchParameter?.(name);
    return value === undefined ? [] : [value && value !== 'null' ? `${name}=${encodeURIComponent(value)}` : name];
  });
  // Internet Explorer repeats its stored answer when an address comes again
  if (/MSIE |Trident\//.test(globalThis.navigator?.userAgent)) all.push(`timestamp${Date.now()}`);
  return all;
}

function pairs(query: Record<string, unknown>): string {
  const all = new URLSearchParams();
  for (const [key, value] of Object.entries(query))
    for (const one of Array.isArray(value) ? value : [value]) if (one !== undefined) all.append(key, String(one));
  return all.toString();
}

function headersOf(spec: RequestSpec): Headers {
  const headers = new Headers({ Accept: 'application/json' });
  if (!spec.answer) headers.set('Content-Type', 'application/json');
  if (!isCentral(spec)) {
    headers.set('x-vp-client-name', 'WebApp');
    headers.set('x-vp-client-version', Version.VERSION);
  }
  const session = spec.otherPortal ? '' : sessionOf(spec);
  if (session) headers.set('X-vp-session-token', session);
  if (spec.isBackground && MessagingAPI.skipCheckResetSessionExpiry())
    headers.set('x-vp-reset-session-expiry', 'false');
  for (const [name, value] of Object.entries(spec.headers ?? {})) headers.set(name, String(value));
  return headers;
}

function sessionOf(spec: RequestSpec): string | false | undefined {
  if (App.temporarySessionToken || isCentral(spec)) return App.temporarySessionToken;
  return App.getPref().token || (!spec.answer && App.proxySessionToken) || App.sessionToken;
}

async function send(spec: RequestSpec, { signal }: AbortController): Promise<Answer<unknown> | undefined> {
  const limit = (isCentral(spec) && setting('SSO_TIMEOUT')) || MessagingAPI.timeoutTime;
  // a download takes as long as it takes
  const tooLong = spec.answer ? undefined : AbortSignal.timeout(limit);
  let isOk = false;
  let answer: Answer<unknown>;
  try {
    const response = await fetch(addressOf(spec), {
      method: spec.method ?? 'GET',
      headers: headersOf(spec),
      body: spec.json && !isRead(spec) ? JSON.stringify(spec.json) : null,
      credentials: spec.answer ? 'omit' : 'include',
      signal: tooLong ? AbortSignal.any([signal, tooLong]) : signal,
    });
    const content = await contentOf(response, spec);
    isOk = response.ok && content !== undefined;
    const isRecord = isOk || Object(content).responseStatus;
    answer = isRecord ? (content as Answer<unknown>) : failure(response.status, response.statusText);
  } catch {
    answer = failure(0, signal.aborted ? 'abort' : tooLong?.aborted ? 'timeout' : 'error');
  }
  if (spec.answer) return signal.aborted ? undefined : answer;
  if (isOk) vent.pub('update:online:status', true);
  return isDiverted(answer, isOk) ? undefined : answer;
}

/** What an answer holds, or undefined where that is not what was asked for. */
async function contentOf(response: Response, spec: RequestSpec): Promise<unknown> {
  if (spec.answer && response.status === 200) {
    const bytes = await response.arrayBuffer();
    return spec.answer === 'image' ? `data:image/png;base64, ${arrayBufferToBase64(bytes)}` : bytes;
  }
  // nothing to say is a success with nothing in it
  if (response.status === 204 && !spec.answer) return {};
  const text = await response.text();
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return undefined;
  }
}

/** Acts on the codes that concern the whole application; tells whether the answer ends there. */
function isDiverted(answer: Answer<unknown>, isOk: boolean): boolean {
  const code = answer.responseStatus?.errorCode;
  if (code === '811') vent.pub('api:session:expire');
  if (code !== '50' && code !== '31') return false;
  // who chooses among portals wants to know which of them are closed
  if (App.isBetweenSessions || (!isOk && App.isChoosingPortal?.())) return false;
  if (code === '31') App.suspendedMode?.();
  else if (App.isMaintenanceShown?.()) return false;
  else App.maintenanceMode?.();
  return true;
}
