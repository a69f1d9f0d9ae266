import { App } from '#app/App';
import { baseUrl, setting, Version } from '#app/settings';
import { vent } from '#base/bus';
import { arrayBufferToBase64 } from '#base/bytes';
import { fetchPrivate } from '#base/fetchPrivate';
import { pageOwner } from '../session/pageOwner';
import { currentSessionToken } from '../session/storedSession';
import { type Answer, failure, noResponse } from './answer';
import { parseAnswer } from './parseAnswer';
import { isRepeated } from './repetitions';

declare module '#base/bus' {
  interface AppEvents {
    /** Reports whether the service is reachable. Published after every successful JSON response. */
    'update:online:status': [online: boolean];
    /** The service rejected the session token as expired. */
    'api:session:expire': [];
    /** A request that was rejected for an expired session has succeeded on a later attempt. */
    'api:session:recover': [];
    'api:set:session:token': [token: string];
  }
}

declare module '#app/settings' {
  interface Settings {
    /** Timeout of directory requests in milliseconds. Development directories need a longer one. */
    SSO_TIMEOUT?: number;
  }
}

declare module '#app/App' {
  interface Application {
    maintenanceMode?(): void;
    suspendedMode?(): void;
    /** Whether the maintenance notice is showing. Further maintenance errors then reach the caller. */
    isMaintenanceShown?(): boolean;
    /**
     * Whether the user is choosing a portal for single sign-on. Maintenance and suspension errors then reach the
     * caller.
     */
    isChoosingPortal?(): boolean;
    /** Set during startup and sign-out, which handle maintenance and suspension errors themselves. */
    isBetweenSessions?: boolean;
  }
}

export interface RequestSpec {
  /** Defaults to the selected portal's API; "central" is the portal directory. */
  base?: 'portal' | 'central';
  /** URL of a portal to use instead of the selected one. No session header is sent to it. */
  otherPortal?: string;
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  path: string;
  /** Query parameters. An array repeats its key, and undefined values are omitted. */
  query?: Record<string, unknown>;
  /** Sent as the JSON body or, for GET, as the whole query string. */
  json?: object;
  /** Sent as a multipart body. */
  form?: FormData;
  headers?: Record<string, string | boolean>;
  /**
   * Not initiated by the user. Does not extend the session, unless the user chose to stay signed in. The repetitions of a
   * request count as such without it.
   */
  isBackground?: boolean;
  /** The response holds only what the user has written, and the service expects to get it back unchanged. */
  isOwnText?: boolean;
  /** For responses other than JSON: a `FileContent`, or an image as a data URL. */
  answer?: 'bytes' | 'image' | undefined;
  /** Passed back to the completion callback. Defaults to `query` or `json` with secrets removed. */
  echo?: Echo;
}

/** A file's content, for saving and for reading. */
export interface FileContent {
  blob: Blob;
  /** Missing if the file is too large for the memory. */
  data?: ArrayBuffer | undefined;
}

/** The request parameters passed back with a response, plus client-only flags. */
export type Echo = Record<string, unknown> & {
  skipEvent?: boolean;
  /** The response came from the cache. A fresh one follows on the bus. */
  isCached?: boolean;
};

export interface RequestHandle {
  request: AbortController;
  echo: Echo;
  /** Resolves to undefined if the response was handled globally (maintenance, suspension) or a download was aborted. */
  answer: Promise<Answer<unknown> | undefined>;
}

/** Matches the names of the parameters that are not kept after the request. */
const secret = /password|token|key|craCode/i;

const withoutSecrets = ({ query, json }: RequestSpec): Echo =>
  Object.fromEntries(Object.entries(query ?? json ?? {}).filter(([name]) => !secret.test(name)));

const historySize = 100;

/** The abort reason of a request that got no response in time. */
const timedOut = Symbol('timed out');

/** The paths of the requests that were rejected for an expired session since the last recovery. */
const expiredPaths = new Set<string>();

const central = () => baseUrl('SSO_URL') || globalThis.location?.origin || '';

/** HTTP transport for the portal directory and the selected portal. */
export const MessagingAPI = {
  ssoUrl: central(),
  /** The base URL of the selected portal's API, or the directory's while there is none. */
  get vpsUrl(): string {
    return pageOwner.portal ?? MessagingAPI.ssoUrl;
  },
  set vpsUrl(address: string) {
    pageOwner.portal = address;
  },
  apiRoute: '/api',
  apiVersion: '/v1',
  buildVersion: undefined as string | undefined,
  authToken: '',
  cookieless: true,
  timeoutTime: 30_000,
  /** The latest requests, oldest first. Never log or store it: some paths hold tokens. */
  historyCall: [] as Array<{ cmd: string; time: number }>,

  /** Sends the request immediately. */
  request(spec: RequestSpec): RequestHandle {
    const { historyCall } = MessagingAPI;
    historyCall.push({ cmd: spec.path, time: Date.now() });
    if (historyCall.length > historySize) historyCall.shift();
    const request = new AbortController();
    return { request, echo: spec.echo ?? withoutSecrets(spec), answer: send(spec, request) };
  },

  /** Calls `completion` with the response, unless `handle.answer` resolves to undefined. */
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

  /** Clears this tab's session token and authentication key. Sends no request. */
  clearTokens(): void {
    MessagingAPI.setSessionToken('');
    MessagingAPI.setAuthToken('');
  },

  /** Whether background requests must not extend the session. */
  skipCheckResetSessionExpiry(): boolean {
    return !App.getPref().keepLoggedIn;
  },

  /** Sends portal requests to the directory until a portal is selected again. */
  resetVPSUrl(): void {
    pageOwner.portal = undefined;
    MessagingAPI.apiVersion = '';
  },

  getPerfProfilerUrl: () => `${MessagingAPI.vpsUrl}${MessagingAPI.apiRoute}/profiler`,
};

const isCentral = ({ base, otherPortal }: RequestSpec) =>
  !otherPortal && (base === 'central' || MessagingAPI.vpsUrl === MessagingAPI.ssoUrl);

const isRead = ({ method = 'GET' }: RequestSpec) => method === 'GET';

/** Builds a request's URL. While no portal is selected, portal requests also go to the directory. */
export function addressOf(spec: RequestSpec): string {
  // prevents path traversal through a value taken from a link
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

/** The profiling flags in the page URL, which are forwarded to the service. */
function flags(): string[] {
  const all = ['perfprofiler', 'executionmetrics'].flatMap((name) => {
    const value = App.launchParameter?.(name);
    return value === undefined ? [] : [value && value !== 'null' ? `${name}=${encodeURIComponent(value)}` : name];
  });
  // Internet Explorer serves a repeated URL from its cache
  if (/MSIE |Trident\//.test(globalThis.navigator?.userAgent)) all.push(`timestamp${Date.now()}`);
  return all;
}

function pairs(query: Record<string, unknown>): string {
  const all = new URLSearchParams();
  for (const [key, value] of Object.entries(query))
    for (const one of Array.isArray(value) ? value : [value]) if (one !== undefined) all.append(key, String(one));
  return all.toString();
}

export function headersOf(spec: RequestSpec): Headers {
  const headers = new Headers({ Accept: 'application/json' });
  if (!spec.answer && !spec.form) headers.set('Content-Type', 'application/json');
  if (!isCentral(spec)) {
    headers.set('x-vp-client-name', 'WebApp');
    headers.set('x-vp-client-version', Version.VERSION);
  }
  // the directory only gets a session that is about to be exchanged
  const session = isCentral(spec) ? App.temporarySessionToken : currentSessionToken();
  if (session && !spec.otherPortal) headers.set('X-vp-session-token', session);
  if (spec.isBackground && MessagingAPI.skipCheckResetSessionExpiry())
    headers.set('x-vp-reset-session-expiry', 'false');
  for (const [name, value] of Object.entries(spec.headers ?? {})) headers.set(name, String(value));
  return headers;
}

async function send(spec: RequestSpec, request: AbortController): Promise<Answer<unknown> | undefined> {
  if (App.Globals.MockMode) return noResponse();
  const limit = (isCentral(spec) && setting('SSO_TIMEOUT')) || MessagingAPI.timeoutTime;
  // downloads have no timeout
  const timer = spec.answer ? undefined : setTimeout(() => request.abort(timedOut), limit);
  const { signal } = request;
  let isOk = false;
  let answer: Answer<unknown>;
  try {
    const { method = 'GET' } = spec;
    const address = addressOf(spec);
    const body = spec.json && !isRead(spec) ? JSON.stringify(spec.json) : (spec.form ?? null);
    const isOwn = isRepeated(`${method} ${address} ${JSON.stringify(withoutSecrets(spec))}`);
    const response = await fetchPrivate(address, {
      method,
      headers: headersOf(isOwn ? { ...spec, isBackground: true } : spec),
      body,
      credentials: spec.answer ? 'omit' : 'include',
      signal,
    });
    const content = await contentOf(response, spec);
    isOk = response.ok && content !== undefined;
    // typically a web server that answers every address with a page
    if (response.ok && !isOk && isCentral(spec))
      console.error(`No directory answers at ${MessagingAPI.ssoUrl}. Check SSO_URL in config/ssourl.js.`);
    const isRecord = isOk || Object(content).responseStatus;
    answer = isRecord ? (content as Answer<unknown>) : failure(response.status, response.statusText);
  } catch {
    answer = failure(0, signal.reason === timedOut ? 'timeout' : signal.aborted ? 'abort' : 'error');
  }
  clearTimeout(timer);
  noteRecovery(spec.path, answer);
  if (spec.answer) return signal.aborted ? undefined : answer;
  if (isOk) vent.pub('update:online:status', true);
  return isDiverted(answer, isOk) ? undefined : answer;
}

function noteRecovery(path: string, { responseStatus }: Answer<unknown>): void {
  if (responseStatus?.errorCode === '811') expiredPaths.add(path);
  if (responseStatus || !expiredPaths.has(path)) return;
  expiredPaths.clear();
  vent.pub('api:session:recover');
}

/** The bytes of a Blob arrive in one piece, whereas reading them from a response keeps the page busy for seconds. */
export const fileContent = async (bytes: Blob): Promise<FileContent> => ({
  // the fixed type keeps the browser from ever opening the file as a page
  blob: new Blob([bytes], { type: 'application/octet-stream' }),
  data: await bytes.arrayBuffer().catch(() => undefined),
});

/** Reads the response body. Returns undefined if it is not in the expected format. */
async function contentOf(response: Response, spec: RequestSpec): Promise<unknown> {
  if (spec.answer && response.status === 200) {
    if (spec.answer === 'image') return `data:image/png;base64, ${arrayBufferToBase64(await response.arrayBuffer())}`;
    return fileContent(await response.blob());
  }
  // only status 200 confirms an upload, with or without a body
  if (spec.form && response.ok && response.status !== 200) return undefined;
  // 204 No Content is a success with an empty result
  if (response.status === 204 && !spec.answer) return {};
  const text = await response.text();
  if (spec.form && response.ok && text === '') return {};
  try {
    return parseAnswer(text, spec.isOwnText ? JSON.parse : undefined) ?? {};
  } catch {
    return undefined;
  }
}

/**
 * Handles the session-expired, maintenance and suspended codes. Returns true if the caller must not get the response.
 */
function isDiverted(answer: Answer<unknown>, isOk: boolean): boolean {
  const code = answer.responseStatus?.errorCode;
  if (code === '811') vent.pub('api:session:expire');
  if (code !== '50' && code !== '31') return false;
  // startup, sign-out and the portal chooser handle an unavailable portal themselves
  if (App.isBetweenSessions || (!isOk && App.isChoosingPortal?.())) return false;
  if (code === '31') App.suspendedMode?.();
  else if (App.isMaintenanceShown?.()) return false;
  else App.maintenanceMode?.();
  return true;
}
