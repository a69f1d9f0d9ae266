import type { IncomingHttpHeaders } from 'node:http';
import type { Portal } from './portals.ts';
import type { Person, World } from './World.ts';

/** One request as a handler sees it. */
export interface Call {
  world: World;
  /** The portal that the address names. */
  portal: Portal;
  /** Who asks; only routes marked `open` are reached without. */
  user: Person;
  token: string;
  /** The `{names}` of the route's path. */
  params: Record<string, string>;
  query: URLSearchParams;
  // biome-ignore lint/suspicious/noExplicitAny: whatever a client sends
  body: any;
  /** The body as it came, for uploads. */
  bytes: Buffer;
  headers: IncomingHttpHeaders;
  /** The page's origin, for addresses in answers. */
  origin: string;
}

export type Handler = (call: Call) => unknown;

/** Handlers by method and path: `'GET /labels/{guid}'`. What they return is the JSON answer. */
export type Routes = Record<string, Handler>;

/** An answer other than JSON. */
export class Bytes {
  constructor(
    readonly data: Buffer | string,
    readonly type = 'application/octet-stream',
    readonly headers: Record<string, string> = {},
    readonly status?: number,
  ) {}
}

/** Says no with the service's code and words; `record` adds what such an answer shows all the same. */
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

/** The handler whose path fits, with the values of its names. */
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
