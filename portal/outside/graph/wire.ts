import { Bytes, type Call, Refusal, type Routes } from '../../routes.ts';
import type { Mailbox } from '../Mailbox.ts';
import { mailboxOf } from '../Outside.ts';
import { requireBearer } from '../tokens.ts';

/** Handlers that also get the mailbox of the bearer token's owner. */
export type GraphRoutes = Record<string, (mailbox: Mailbox, call: Call) => unknown>;

/** How many requests of one mailbox Graph takes at once. */
const atOnce = 4;

export const withBearer = (routes: GraphRoutes): Routes =>
  Object.fromEntries(
    Object.entries(routes).map(([route, handler]) => [
      route,
      (call: Call) => {
        const mailbox = mailboxOf(call.world, 'outlook', requireBearer(call, 'outlook'));
        if (mailbox.running === atOnce)
          throw new Refusal('ApplicationThrottled', 'Application is over its MailboxConcurrency limit.', 429);
        mailbox.running++;
        call.onAnswer.push(() => mailbox.running--);
        return handler(mailbox, call);
      },
    ]),
  );

export const accepted = new Bytes('', 'text/plain', {}, 202);
export const noContent = new Bytes('', 'text/plain', {}, 204);

export function found<T>(item: T | undefined): T {
  if (item === undefined) throw new Refusal('ErrorItemNotFound', 'The item was not found.', 404);
  return item;
}

export const byId = <T extends { id: string }>(items: T[], id: string | undefined): T =>
  found(items.find((item) => item.id === id));

/** A collection's link to its next page: this request with other paging parameters. */
export function nextLink({ origin, query }: Call, path: string, paging: Record<string, string>): string {
  const next = new URLSearchParams({ ...Object.fromEntries(query), ...paging });
  return `${origin}/outside/graph/v1.0/${path}?${next}`;
}

/** The page that `$skip` and `$top` select. */
export function pageOf<T>(call: Call, path: string, items: T[]) {
  const skip = Number(call.query.get('$skip'));
  const top = Number(call.query.get('$top')) || 10;
  const link = skip + top < items.length && nextLink(call, path, { $top: `${top}`, $skip: `${skip + top}` });
  return { value: items.slice(skip, skip + top), ...(link && { '@odata.nextLink': link }) };
}
