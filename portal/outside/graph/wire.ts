import { Bytes, type Call, Refusal, type Routes } from '../../routes.ts';
import type { Mailbox } from '../Mailbox.ts';
import { mailboxOf } from '../Outside.ts';
import { parametersOf } from '../operations.ts';
import { requireBearer } from '../tokens.ts';

/** Handlers that also get the mailbox of the bearer token's owner. */
export type GraphRoutes = Record<string, (mailbox: Mailbox, call: Call) => unknown>;

/** How many requests of one mailbox Graph takes at once. */
const atOnce = 4;

/** For an operation that is not listed. */
const commonParameters = ['$count', '$expand', '$filter', '$orderby', '$search', '$select', '$skip', '$top'];

/** Refuses a parameter of OData's that the operation doesn't take. Graph ignores other unknown ones. */
function checkParameters(route: string, { query }: Call): void {
  const listed = parametersOf('graph', route.replace(/^\w+ /, ''))?.keys() ?? commonParameters;
  // A link to the next page may hold a `$skiptoken`.
  const known = new Set([...listed, '$skiptoken']);
  const unknown = [...query.keys()].find((name) => name.startsWith('$') && !known.has(name));
  if (unknown) throw new Refusal('BadRequest', `Unknown query option: ${unknown}`);
}

/** Mails, events and contacts are in the mailbox. */
const isInMailbox = (route: string) => /^\w+ \/me\/(?!drive)/.test(route);

export const withBearer = (routes: GraphRoutes): Routes =>
  Object.fromEntries(
    Object.entries(routes).map(([route, handler]) => [
      route,
      (call: Call) => {
        const mailbox = mailboxOf(call.world, 'outlook', requireBearer(call, 'outlook'));
        if (!mailbox.hasMailbox && isInMailbox(route))
          throw new Refusal(
            'MailboxNotEnabledForRESTAPI',
            'The mailbox is either inactive, soft-deleted, or is hosted on-premise.',
            404,
          );
        checkParameters(route, call);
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

/** How many items a page has without `$top`, the most that it can have, and the parameter that holds its position. */
interface Paging {
  usual: number;
  most: number;
  position: '$skip' | '$skiptoken';
}

const outlookPaging: Paging = { usual: 10, most: 1000, position: '$skip' };
export const directoryPaging: Paging = { usual: 100, most: 999, position: '$skiptoken' };
export const drivePaging: Paging = { usual: 200, most: 1000, position: '$skiptoken' };

export function topOf({ query }: Call, { usual, most } = outlookPaging): number {
  const top = Number(query.get('$top')) || usual;
  if (top > most) throw new Refusal('BadRequest', `A page holds at most ${most} items.`);
  return top;
}

/** The page that the query selects. */
export function pageOf<T>(call: Call, path: string, items: T[], paging = outlookPaging) {
  const { position } = paging;
  const start = Number(call.query.get(position));
  const top = topOf(call, paging);
  const end = start + top;
  const link = end < items.length && nextLink(call, path, { $top: `${top}`, [position]: `${end}` });
  return { value: items.slice(start, end), ...(link && { '@odata.nextLink': link }) };
}
