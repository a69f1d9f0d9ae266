/*
 * Plays the identity provider in a redirect-based sign-in. A GET shows the account chooser, whose
 * hidden fields carry the portal, provider and return address to the POST, so nothing is stored on
 * the server in between. The POST then sends the browser back with a session token, a
 * re-authentication token or an error in the query. A session cookie remembers the address, which
 * lets a later GET skip the chooser.
 */
import { findPortal, type Portal, portals } from '../portals.ts';
import { Bytes, type Call, Refusal, type Routes } from '../routes.ts';
import { publicSettings } from '../settings.ts';
import { openSession } from '../World.ts';
import { createTicket } from './mails.ts';
import { addPerson, addressOf, findPerson } from './people.ts';

/**
 * The keys must cover the characters in the pattern of escapeHtml, which looks them up without a
 * check. Single quotes are not replaced, so attribute values have to stand in double quotes.
 */
const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
export const escapeHtml = (value: string) => value.replace(/[&<>"]/g, (character) => entities[character]!);

/**
 * Escapes the title but inserts the content as it is, so callers must escape the values they put
 * into it. Headers passed in are spread last and can replace the default Cache-Control.
 */
export const page = (title: string, content: string, headers = {}) =>
  new Bytes(
    `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">` +
      `<link rel="icon" href="data:,">` +
      `<title>${escapeHtml(title)}</title><style>body{font:1rem/1.5 sans-serif;max-width:24rem;margin:3rem auto;padding:0 1rem}` +
      `button,input{font:inherit;box-sizing:border-box;width:100%;padding:.5rem;margin:.25rem 0}</style>` +
      `<h1>${escapeHtml(title)}</h1>${content}</html>`,
    'text/html; charset=utf-8',
    { 'Cache-Control': 'no-store', ...headers },
  );

/**
 * Signing out overwrites the cookie with this marker instead of deleting it. When read back, the
 * marker and a missing cookie mean the same: nobody is signed in.
 */
const loggedOff = 'LOGGEDOFF';

/** The provider's session cookie. The client on the same host reads it to detect a sign-out. */
const cookie = (value: string) => ({ 'Set-Cookie': `SMSESSION=${encodeURIComponent(value)}; Path=/; SameSite=Lax` });

function knownAddress({ headers }: Call): string | undefined {
  // The group before the name accepts only the start of the header or a separator, so a cookie
  // whose name merely ends in SMSESSION does not match.
  const value = /(?:^|; )SMSESSION=([^;]*)/.exec(headers.cookie ?? '')?.[1] ?? loggedOff;
  return value === loggedOff ? undefined : decodeURIComponent(value);
}

const requirePortal = (guid: string | null): Portal => {
  const portal = findPortal(guid);
  if (!portal) throw new Refusal('800', 'There is no such portal.', 404);
  return portal;
};

/** The URL to redirect back to. Restricted to this host, because the redirect carries a session token. */
function returnAddress({ origin }: Call, address: string | null, portal: Portal): URL {
  // A relative address is resolved against the origin, while an absolute one replaces it, which is
  // why the host is compared afterwards. An empty or missing address leads to the portal's start
  // page.
  const found = new URL(address || `/${portal.code}/`, origin);
  if (found.hostname !== new URL(origin).hostname) throw new Refusal('800', 'This page belongs to another host.');
  return found;
}

/**
 * Parameters meant for the provider itself. The others in the query travel on to the return
 * address, where they replace parameters of the same name.
 */
const ownParameters = ['ServiceGuid', 'IdPXGuid', 'EmailAddress', 'Client', 'Url', 'Provider', 'Reauth'];

/**
 * Renders the account chooser, or redirects back immediately if the user is already signed in at the provider. A
 * re-authentication always asks.
 */
function ask(call: Call): Bytes {
  const { world, query } = call;
  const portal = requirePortal(query.get('ServiceGuid') ?? query.get('IdPXGuid'));
  const back = returnAddress(call, query.get('Url'), portal);
  for (const [name, value] of query) if (!ownParameters.includes(name)) back.searchParams.set(name, value);

  const provider = query.get('Provider') ?? '';
  const reauth = query.get('Reauth') ?? '';
  const known = !reauth && knownAddress(call);
  // The shortcut needs a member of this portal and no named provider. An address known only to
  // another portal still gets the chooser.
  if (known && !provider && findPerson(world, known, portal)) return redirectBack(call, portal, back, known, null);

  // These fields come back from the browser and may have changed on the way, so answer resolves
  // the portal and checks the return address again.
  const hidden = Object.entries({ portal: portal.code, provider, reauth, back: back.href })
    .map(([name, value]) => `<input type="hidden" name="${name}" value="${escapeHtml(value)}">`)
    .join('');
  // Offers enabled members as buttons. Invited or pending people can still type their address into
  // the second form.
  const people = world.people
    .filter(({ state, portals }) => state === 'Enabled' && portals.includes(portal.code))
    .map(({ emailAddress, firstName, lastName }) => {
      const name = escapeHtml(`${firstName} ${lastName}`);
      return `<button name="emailAddress" value="${escapeHtml(emailAddress)}">${name}<br>${escapeHtml(emailAddress)}</button>`;
    })
    .join('');
  // The Cancel form sends no emailAddress. It reaches redirectBack as an empty string and ends
  // there as error 521.
  return page(
    `Sign in with your ${provider || portal.name} account`,
    `<form method="post" action="/idp/login">${hidden}${people}</form>` +
      `<form method="post" action="/idp/login">${hidden}<p><label>Another email address ` +
      `<input name="emailAddress" type="email" required value="${escapeHtml(query.get('EmailAddress') ?? '')}"></label>` +
      `<button>Sign in</button></p></form>` +
      `<form method="post" action="/idp/login">${hidden}<button>Cancel</button></form>`,
  );
}

/** Whether the user may sign in. Registers invited users, and unknown ones if the portal has open registration. */
function admit(call: Call, portal: Portal, emailAddress: string, provider: string | null): boolean {
  const { world } = call;
  let person = findPerson(world, emailAddress, portal);
  if (!person && emailAddress && publicSettings(call, portal).consumerMode?.enabled)
    person = addPerson(world, { emailAddress, portals: [portal.code] });
  if (!person || person.state === 'Disabled') return false;
  // Lifts invited, pending and newly added people to Enabled, so signing in here takes the place
  // of the emailed confirmation.
  person.state = 'Enabled';
  // Without a provider the earlier value stays, and with it the usedLast mark in portal discovery.
  if (provider) person.provider = provider;
  return true;
}

function answer(call: Call): Bytes {
  const form = new URLSearchParams(`${call.body}`);
  const portal = requirePortal(form.get('portal'));
  const back = returnAddress(call, form.get('back'), portal);
  const emailAddress = addressOf(form.get('emailAddress'));
  if (form.get('reauth')) return confirmIdentity(call, portal, back, emailAddress);
  return redirectBack(call, portal, back, emailAddress, form.get('provider'));
}

/** Redirects back to the client with a token for one signature or an error in the query. Opens no session. */
function confirmIdentity({ world }: Call, portal: Portal, back: URL, emailAddress: string): Bytes {
  // Does not go through admit, so a failed confirmation neither registers anyone nor changes a
  // state.
  const person = findPerson(world, emailAddress, portal);
  if (person?.state === 'Enabled') {
    const token = createTicket(world, { use: 'reauth', emailAddress: person.emailAddress, portal: portal.code });
    back.searchParams.set('ReauthToken', token);
  } else {
    back.searchParams.set('Error', '521');
    back.searchParams.set('ErrorMsg', 'Your identity was not confirmed.');
  }
  // Status 303 makes the browser fetch the return address with GET, although the form was sent
  // with POST.
  return new Bytes('', 'text/plain', { Location: back.href }, 303);
}

/** Redirects back to the client with a session token or an error in the query. */
function redirectBack(call: Call, portal: Portal, back: URL, emailAddress: string, provider: string | null): Bytes {
  const isAdmitted = admit(call, portal, emailAddress, provider);
  if (isAdmitted) {
    // The person exists once admit has agreed. Looking them up again yields the main address for
    // the session, even if an alias was typed.
    const person = findPerson(call.world, emailAddress, portal)!;
    back.searchParams.set('t', openSession(call.world, person.emailAddress, portal.code).token);
  } else {
    // 520 means that an address was given but not admitted, 521 that none was given.
    back.searchParams.set('Error', emailAddress ? '520' : '521');
    back.searchParams.set('ErrorMsg', emailAddress ? `${portal.name} does not know you.` : 'You did not sign in.');
  }
  // Remembers the user only after a sign-in without a named provider. In the other cases the
  // spread value is falsy and adds no header.
  const headers = { Location: back.href, ...(isAdmitted && !provider && cookie(emailAddress)) };
  return new Bytes('', 'text/plain', headers, 303);
}

/** A simulated identity provider, for corporate single sign-on and external accounts. */
export const identityRoutes: Routes = {
  'GET /login': ask,
  'POST /login': answer,
  'GET /logout': ({ query }) => {
    // An unknown or missing guid falls back to the first portal, so signing out still ends on a
    // page and resets the cookie.
    const { code, name } = findPortal(query.get('ServiceGuid')) ?? portals[0]!;
    return page('You are signed out', `<p><a href="/${code}/">Back to ${escapeHtml(name)}</a></p>`, cookie(loggedOff));
  },
};
