/*
 * Answers the routes for signing in and out, for authentication keys, for stored data and for
 * diagnostics. A login by password or by key ends in `openSession`, whose token the client gets
 * back, while a refusal is thrown as a `Refusal` with a code. The handlers share the `world` of
 * the call: its sessions, keys and tickets. Data travels through a ticket, which `POST /data`
 * creates and a later GET with its token uses up.
 */
import { Bytes, type Call, Refusal, type Routes } from '../routes.ts';
import { buildOf, publicSettings, serviceSettings } from '../settings.ts';
import { createKey, openSession } from '../World.ts';
import { createTicket, findTicket } from './mails.ts';
import { checkPassword } from './passwords.ts';
import { findPerson } from './people.ts';

/** Returns the data stored under a single-use token, and deletes it. */
function takeData({ world }: Call, token?: string): string | undefined {
  const ticket = findTicket(world, 'data', token);
  world.tickets.delete(ticket.token);
  return ticket.data;
}

/** Routes that need no session. */
export const openRoutes: Routes = {
  'GET /public/service/settings': (call) => publicSettings(call),
  'POST /login': (call) => {
    const { world, portal, body } = call;
    if (!body.username || !body.password) throw new Refusal('928', 'Address or password is missing.');
    const person = findPerson(world, body.username, portal);
    // An invited person gets the same answer as an unknown address. Both come before the single
    // sign-on check, so even there an unknown address is refused with 920.
    if (!person || person.state === 'Invited') throw new Refusal('920', 'This address is not registered.');
    if (portal.isSingleSignOn) throw new Refusal('907', `Please sign in with your ${portal.name} account.`);
    // The result is not used, so a wrong password must end the call by throwing. The states below
    // are thus told only to somebody who knows the password.
    checkPassword(call, person, body.password);
    if (person.state === 'Pending') throw new Refusal('804', 'This registration is not confirmed yet.');
    if (person.state === 'Disabled') throw new Refusal('802', 'This account is disabled.');
    if (person.isPasswordExpired) throw new Refusal('56', 'This password is too old.');
    return { sessionToken: openSession(world, person.emailAddress, portal.code).token };
  },
  'POST /authenticate': ({ world, portal, body }) => {
    const key = world.keys.get(body.authenticationToken);
    // A key works only in the portal it was created for, and up to and including the millisecond
    // in `expires`. It is not deleted here, so it can open further sessions until then.
    if (!key || key.portal !== portal.code || key.expires < Date.now())
      throw new Refusal('803', 'Please sign in again.');
    return { sessionToken: openSession(world, key.emailAddress, portal.code).token };
  },
  'GET /authdata/{token}': (call) => ({ authData: takeData(call, call.params.token) }),
  'GET /data/{token}': (call) => ({ data: takeData(call, call.params.token) }),
};

export const sessionRoutes: Routes = {
  'POST /logout': ({ world, token }) => {
    world.sessions.delete(token);
  },
  'GET /user/authenticationtoken': ({ world, user, portal }) => ({
    authenticationToken: createKey(world, user.emailAddress, portal.code).token,
  }),
  'DELETE /user/authenticationtoken': ({ world, user, body }) => {
    // An unknown token gives undefined, which matches no address, so it is ignored just as another
    // person's key is.
    if (world.keys.get(body.authenticationToken)?.emailAddress === user.emailAddress)
      world.keys.delete(body.authenticationToken);
  },
  'DELETE /user/authenticationtokens': ({ world, user }) => {
    // Compares only the address, so the person's keys for other portals go too. Deleting from a
    // Map while looping over it skips no entry.
    for (const [token, { emailAddress }] of world.keys)
      if (emailAddress === user.emailAddress) world.keys.delete(token);
  },
  'POST /data': ({ world, user, portal, body }) => ({
    token: createTicket(world, {
      use: 'data',
      emailAddress: user.emailAddress,
      portal: portal.code,
      data: `${body.data}`,
    }),
  }),
  'GET /service/settings': (call) => serviceSettings(call),
  'GET /service/productType': (call) => ({ productType: serviceSettings(call).productType }),
};

/**
 * `rss` is in bytes, so 157286400 becomes 150.
 */
const figures = ({ world }: Call) => ({
  uptimeSeconds: Math.round(process.uptime()),
  memoryMegabytes: Math.round(process.memoryUsage().rss / 1024 / 1024),
  openSessions: world.sessions.size,
});

/** Routes outside the versioned API path. */
export const plainRoutes: Routes = {
  'GET /public/ping': (call) => ({ version: 1, build: buildOf(call) }),
  'GET /profiler': (call) => new Bytes(`<pre>${JSON.stringify(figures(call), null, 2)}</pre>`, 'text/html'),
  'GET /profiler/{key}': figures,
};
