import { escapeHtml, page } from '../accounts/identityProvider.ts';
import { Bytes, type Call, Refusal, type Routes } from '../routes.ts';
import type { MailProvider } from './Mailbox.ts';
import { mailboxOf } from './Outside.ts';
import { issue, tokenLifetimeSeconds } from './tokens.ts';

/**
 * Ends an authorization for `owner`, or as cancelled without one. As the query's `response_type` asks, a token goes
 * back in the fragment or a code in the query, together with `more`.
 */
export function finishAuthorization(call: Call, provider: string, owner: string | null, more = {}): Bytes {
  const { world, query, origin } = call;
  const back = new URL(query.get('redirect_uri') ?? '/', origin);
  if (back.hostname !== new URL(origin).hostname) throw new Refusal('invalid_request', 'Unknown redirect address.');

  const wantsCode = query.get('response_type') === 'code';
  const outcome = new URLSearchParams(more);
  if (!owner) outcome.set('error', 'access_denied');
  else if (wantsCode) outcome.set('code', issue(world, 'code', provider, owner));
  else {
    outcome.set('access_token', issue(world, 'access', provider, owner));
    outcome.set('expires_in', `${tokenLifetimeSeconds}`);
  }
  if (query.has('state')) outcome.set('state', query.get('state')!);
  if (wantsCode) for (const [name, value] of outcome) back.searchParams.set(name, value);
  else back.hash = `${outcome}`;
  return new Bytes('', 'text/plain', { Location: back.href }, 303);
}

/** An authorize page at `path`, with a box for each permission that the client asks for, and a button for each person. */
export const authorizeRoutes = (path: string, provider: MailProvider, title: string): Routes => ({
  [`GET ${path}`]: ({ world, query }) => {
    const permissions = (query.get('scope') ?? '').split(' ').filter((scope) => scope.includes('/'));
    const boxes = permissions.map((permission) => {
      const url = escapeHtml(permission);
      return `<label><input type="checkbox" name="permission" value="${url}" checked style="width:auto"> ${url}</label><br>`;
    });
    const buttons = world.people
      .filter(({ state }) => state === 'Enabled')
      .map(({ emailAddress, firstName, lastName }) => {
        const address = escapeHtml(emailAddress);
        return `<button name="owner" value="${address}">${escapeHtml(`${firstName} ${lastName}`)}<br>${address}</button>`;
      });
    return page(title, `<form method="post">${boxes.join('')}${buttons.join('')}<button>Cancel</button></form>`);
  },
  [`POST ${path}`]: (call) => {
    const form = new URLSearchParams(`${call.bytes}`);
    const owner = form.get('owner');
    if (owner) mailboxOf(call.world, provider, owner).permissions = form.getAll('permission');
    return finishAuthorization(call, provider, owner);
  },
});
