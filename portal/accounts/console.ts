/*
 * Answers the admin console's requests. An administrator gets in with a password or by exchanging
 * a portal session, and either way receives a cookie for an entry in `world.consoles`. The
 * handlers that show or change data look that entry up again on each request, and those with a
 * portal in their path also require that the administrator belongs to it. Requests do not extend a
 * console session, so it ends an hour after sign-in.
 */
import { findPortal, type Portal, portals } from '../portals.ts';
import { Bytes, type Call, Refusal, type Routes } from '../routes.ts';
import { portalRecord } from '../settings.ts';
import { pageOf } from '../vault/pages.ts';
import { vaultOf } from '../vault/Vault.ts';
import { openConsole, resumeSession } from '../World.ts';
import { findPerson, type Person } from './people.ts';
import { invite } from './registration.ts';

/**
 * The order matters: the `adminusers` route takes the first entry as the role that makes someone
 * an administrator.
 */
const roles = [
  { name: 'Default#Admin', guid: 'e1a7c9d2-3b54-4f68-8a01-7c2d9e5f6b10' },
  { name: 'Default#Support', guid: 'e1a7c9d2-3b54-4f68-8a01-7c2d9e5f6b11' },
];

/**
 * The name must start the header or follow a separator, so a cookie called `myconsole` is not
 * mistaken for this one. Without a match, the lookup finds no session, as the tokens are UUIDs.
 */
const cookieOf = ({ headers }: Call) => /(?:^|; )console=([^;]*)/.exec(headers.cookie ?? '')?.[1] ?? '';

/** Opens a console session. It uses a cookie, because directory requests carry no session header. */
function signIn({ world }: Call, person: Person, portal: string): Bytes {
  const { token } = openConsole(world, person.emailAddress, portal);
  return new Bytes(JSON.stringify({ userName: person.emailAddress, sessionId: token }), 'application/json', {
    'Set-Cookie': `console=${token}; Path=/api; HttpOnly; SameSite=Lax`,
  });
}

function requireAdministrator(call: Call): Person {
  const session = call.world.consoles.get(cookieOf(call));
  const isLive = session && session.expires > Date.now();
  // The person is read afresh each time, so someone who loses the admin role is locked out at the
  // next request, even with a live session.
  const person = isLive ? findPerson(call.world, session.emailAddress) : undefined;
  if (!person?.isAdmin) throw new Refusal('800', 'Please sign in as an administrator.', 401);
  return person;
}

/** The portal in the path. Throws unless the user administers it. */
function ownPortal(call: Call): Portal {
  const portal = findPortal(call.params.guid);
  // An unknown portal and one that belongs to others get the same 403. A missing or expired
  // console session fails earlier, with the 401 of `requireAdministrator`.
  if (!portal || !requireAdministrator(call).portals.includes(portal.code))
    throw new Refusal('800', 'You do not administer this portal.', 403);
  return portal;
}

function findUser(call: Call, { emailAddress, serviceUserGuid }: Record<string, unknown>): Person {
  const portal = ownPortal(call);
  // If both are given, the guid decides and the address is ignored. Either way the person must
  // belong to the portal in the path, so an administrator cannot reach users of other portals.
  const person = serviceUserGuid
    ? call.world.people.find(({ guid, portals }) => guid === serviceUserGuid && portals.includes(portal.code))
    : findPerson(call.world, emailAddress, portal);
  if (!person) throw new Refusal('920', 'The portal does not know this address.', 404);
  return person;
}

/** The directory's admin routes. */
export const consoleRoutes: Routes = {
  'POST /authenticate': (call) => {
    const { userName, password } = call.body;
    const person = findPerson(call.world, userName);
    if (!person?.isAdmin || person.password !== password) throw new Refusal('800', 'Invalid user name or password.');
    // An administrator needs at least one portal, as the session is opened for the first.
    return signIn(call, person, person.portals[0]!);
  },
  'POST /services/{guid}/authenticate': (call) => {
    const portal = findPortal(call.params.guid);
    // `resumeSession` also extends the portal session and returns nobody for a disabled user. An
    // unknown portal leaves `person` undefined and ends in the refusal below.
    const person = portal && resumeSession(call.world, `${call.body.token}`, portal.code);
    // status 200, because the client makes this request for every user at sign-in and most are not admins
    if (!person?.isAdmin) throw new Refusal('800', 'You do not administer this portal.', 200);
    return signIn(call, person, portal!.code);
  },
  'POST /logout': (call) => {
    // Signing out needs no valid session; deleting an unknown token does nothing.
    call.world.consoles.delete(cookieOf(call));
  },
  'GET /user': (call) => {
    const { emailAddress, firstName, lastName } = requireAdministrator(call);
    return { emailAddress, firstName, lastName };
  },
  'GET /roles': (call) => {
    requireAdministrator(call);
    return { results: roles };
  },
  'GET /services': (call) => {
    const { portals: own } = requireAdministrator(call);
    const code = call.query.get('code')?.toLowerCase();
    // Without a code, all of the administrator's own portals are listed. The code was lowercased,
    // so `ACME` finds `acme`.
    const found = portals.filter((one) => own.includes(one.code) && (!code || one.code === code));
    return pageOf(call, found, (portal) => portalRecord(call, portal));
  },
  'GET /services/{guid}': (call) => {
    const portal = ownPortal(call);
    // Where both have a field of the same name, the one from `portalRecord` wins.
    return { ...portal.partner, ...portalRecord(call, portal) };
  },
  'GET /services/{guid}/idpx': (call) => {
    const { ssoEnabled, ssoProxyUrl, ssoProxyGuid, urls } = portalRecord(call, ownPortal(call));
    return { ssoEnabled, ssoProxyGuid, ssoProxyUrl: ssoProxyUrl || urls.IdProxy };
  },
  'GET /services/{guid}/serviceusage': (call) => {
    // The vault is that of the portal in the path, so this passes its own pair of world and portal
    // instead of the call.
    const { messages, files } = vaultOf({ world: call.world, portal: ownPortal(call) });
    const stored = [...files.values()].filter(({ isDeleted }) => !isDeleted);
    // Storage is given in units of 1,024 bytes, rounded up: 1,500 bytes count as 2.
    return {
      totalMessageCount: [...messages.values()].filter(({ isDraft }) => !isDraft).length,
      totalAttachmentCount: stored.length,
      attachmentStorageUsage: Math.ceil(stored.reduce((sum, { size }) => sum + size, 0) / 1024),
    };
  },
  'GET /services/{guid}/users': (call) => {
    const { code } = ownPortal(call);
    const users = call.world.people.filter(({ portals }) => portals.includes(code));
    return pageOf(call, users, ({ emailAddress, firstName, lastName, group }) => ({
      emailAddress,
      firstName,
      lastName,
      serviceUserGroupType: group,
    }));
  },
  'POST /services/{guid}/users/inviteuser': (call) => {
    // `ownPortal` runs while the arguments are evaluated, so nobody is invited before the check
    // has passed.
    invite(call, call.body.emailAddress, ownPortal(call));
  },
  'GET /services/{guid}/users/single': (call) => {
    const { guid, emailAddress, group } = findUser(call, Object.fromEntries(call.query));
    return { serviceUserGuid: guid, emailAddress, serviceUserGroupType: group };
  },
  'PUT /services/{guid}/users/group': (call) => {
    const person = findUser(call, call.body);
    // A request without a group leaves the current one in place.
    person.group = call.body.serviceUserGroupType ?? person.group;
  },
  'POST /services/{guid}/adminusers': (call) => {
    const person = findUser(call, call.body);
    // A single guid and a list both work. The flag is set either way: a request with only the
    // support role, or with none, takes the admin role away.
    person.isAdmin = [call.body.roleGuids].flat().includes(roles[0]!.guid);
  },
};
