import type { IncomingHttpHeaders } from 'node:http';
import type { Control } from './control.ts';
import type { Portal } from './portals.ts';
import type { Person, World } from './World.ts';

/** The request context passed to a handler. */
export interface Call {
  world: World;
  /** The portal named in the URL. */
  portal: Portal;
  /** The signed-in user. On routes that need no session, a placeholder with an empty address. */
  user: Person;
  token: string;
  /** Values of the `{name}` placeholders in the route's path. */
  params: Record<string, string>;
  query: URLSearchParams;
  // biome-ignore lint/suspicious/noExplicitAny: the body is unvalidated client input
  body: any;
  /** The raw body, for uploads. */
  bytes: Buffer;
  headers: IncomingHttpHeaders;
  /** The request's origin, for building URLs in responses. */
  origin: string;
  /** Called when the response goes out, which a rule can delay. */
  onAnswer: Array<() => void>;
  /** The rule for a request that is a part of this one. */
  ruleFor: Control['ruleFor'];
}

export type Handler = (call: Call) => unknown;

/** Handlers by method and path, such as `'GET /labels/{guid}'`. The return value is sent as JSON. */
export type Routes = Record<string, Handler>;

/** The routes under one path prefix. */
export interface Area {
  /** Matches the prefix. Its capture group, if any, is the portal code. */
  address: RegExp;
  /** Routes that need no session. */
  open: Routes;
  /** Routes that need a session. */
  closed?: Routes;
  /** Formats a refusal, where the area has a format of its own. */
  refuse?(refusal: Refusal, command: string): unknown;
}

/** A non-JSON response. */
export class Bytes {
  constructor(
    /** A list is sent piece by piece, so that a large file is not copied. */
    readonly data: Buffer | Buffer[] | string,
    readonly type = 'application/octet-stream',
    readonly headers: Record<string, string> = {},
    readonly status?: number,
  ) {}
}

/** Has the browser save a response under this name. `encodeURIComponent` leaves some characters that may not stand here. */
export const attached = (name: string) => ({
  'Content-Disposition': `attachment; filename*=UTF-8''${encodeURIComponent(name).replace(/['()*]/g, hexOf)}`,
});

const hexOf = (character: string) => `%${character.charCodeAt(0).toString(16)}`;

/** Thrown by a handler to send an error response. `record` holds extra fields for the response body. */
export class Refusal extends Error {
  constructor(
    readonly errorCode: string,
    message: string,
    readonly status = 400,
    readonly record: object = {},
    readonly errors?: Array<{ errorCode: string; message: string }>,
  ) {
    super(message);
  }

  answer(): object {
    const { errorCode, message, errors, record } = this;
    return { ...record, responseStatus: { errorCode, message, ...(errors && { errors }) } };
  }
}

/** The first route that matches the method and path, with its path parameters. */
export function findRoute(
  routes: Routes,
  method: string,
  path: string,
): { handler: Handler; params: Record<string, string> } | undefined {
  for (const [route, handler] of Object.entries(routes)) {
    const [wanted, pattern = ''] = route.split(' ');
    if (wanted !== method) continue;
    const names: string[] = [];
    const form = pattern.replace(/\{(\w+)\}/g, (_, name: string) => {
      names.push(name);
      return '([^/]+)';
    });
    const found = new RegExp(`^${form}/?$`).exec(path);
    if (found)
      return { handler, params: Object.fromEntries(names.map((name, i) => [name, decodeURIComponent(found[i + 1]!)])) };
  }
  return undefined;
}
