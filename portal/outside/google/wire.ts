import { createHash } from 'node:crypto';
import { type Call, Refusal, type Routes } from '../../routes.ts';
import type { Mailbox } from '../Mailbox.ts';
import { mailboxOf } from '../Outside.ts';
import { parametersOf } from '../operations.ts';
import { requireBearer } from '../tokens.ts';

/** An account's user id, which Google calls `sub`. */
export const userIdOf = (address: string): string =>
  `${createHash('sha256').update(address).digest().readBigUInt64BE()}`;

type Permission = 'mail.google.com' | 'calendar' | 'drive' | 'contacts.readonly';

/** The account of the request's token, which needs the permission. A user id in the path must be its own. */
export function accountOf(call: Call, permission: Permission): Mailbox {
  const owner = requireBearer(call, 'google');
  if (![undefined, 'me', userIdOf(owner)].includes(call.params.user))
    throw new Refusal('forbidden', 'Delegation denied.', 403);
  const account = mailboxOf(call.world, 'google', owner);
  if (account.permissions?.every((url) => !url.includes(permission)))
    throw new Refusal('insufficientPermissions', 'Request had insufficient authentication scopes.', 403);
  return account;
}

export function found<T>(item: T | undefined): T {
  if (item === undefined) throw new Refusal('notFound', 'Requested entity was not found.', 404);
  return item;
}

export const errorRecord = ({ status, message, errorCode }: Refusal) => ({
  error: { code: status, message, errors: [{ reason: errorCode, message }] },
});

/** These belong to every operation. */
const commonParameters = [
  'access_token',
  'alt',
  'callback',
  'fields',
  'key',
  'oauth_token',
  'prettyPrint',
  'quotaUser',
];

/** Has the routes refuse what their operations don't take. Each must be an operation of Google's. */
export const withParameters = (routes: Routes): Routes =>
  Object.fromEntries(
    Object.entries(routes).map(([route, handler]) => {
      const parameters = parametersOf('google', route);
      if (!parameters) throw new Error(`Google has no operation "${route}".`);
      return [
        route,
        (call: Call) => {
          for (const [name, value] of call.query) {
            if (commonParameters.includes(name)) continue;
            const values = parameters.get(name);
            if (!values) throw new Refusal('badRequest', `Unknown parameter "${name}".`);
            if (values.length > 0 && !values.includes(value))
              throw new Refusal('invalidParameter', `Invalid value of "${name}": ${value}`);
          }
          return handler(call);
        },
      ];
    }),
  );

/** The page that the query's `pageToken` and size parameter select, by default of 100 items. */
export function pageOf<T>(
  all: T[],
  query: URLSearchParams,
  { sizeName = 'maxResults', usual = 100, most }: { sizeName?: string; usual?: number; most: number },
): { items: T[]; nextPageToken?: string } {
  const start = Number(query.get('pageToken')?.replace('from-', '') ?? 0);
  const end = start + Math.min(Number(query.get(sizeName)) || usual, most);
  return { items: all.slice(start, end), nextPageToken: end < all.length ? `from-${end}` : undefined };
}
