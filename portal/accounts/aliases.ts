/*
 * Lets a user receive messages for further addresses and swap one of them with the main address. A
 * new alias is pending and a ticket is mailed to it; the link works without a session, and
 * confirming it merges any account that the address already has. Only a confirmed alias can become
 * the main address. Sessions, keys and vault contents refer to people by address, so both
 * confirming and swapping must rewrite the address there as well.
 */
import { type Call, Refusal, type Routes } from '../routes.ts';
import { serviceSettings } from '../settings.ts';
import { mergeInboxes } from '../vault/labels.ts';
import type { World } from '../World.ts';
import { createTicket, findTicket, sendMail } from './mails.ts';
import { checkNewPassword, checkPassword } from './passwords.ts';
import { addressOf, findPerson, type Person } from './people.ts';
import { launchLink, setPassword } from './registration.ts';

/** Recursively replaces an address in values and map keys. An existing map entry for the new address is kept. */
function readdress(value: unknown, from: string, to: string): void {
  // Moving a from {a: x, b: y} to b leaves {b: y}: the entry x is dropped, not merged.
  if (value instanceof Map) {
    if (value.has(from)) {
      if (!value.has(to)) value.set(to, value.get(from));
      value.delete(from);
    }
    for (const one of value.values()) readdress(one, from, to);
  } else if (typeof value === 'object' && value !== null && !Buffer.isBuffer(value)) {
    // Arrays take this path too, with their indexes as names. Only a string that equals the
    // address is replaced, not one that contains it. Buffers are left out above, as they would be
    // walked byte by byte. The walk keeps no record of visited objects, so the data must have no
    // cycles.
    const record = value as Record<string, unknown>;
    for (const [name, one] of Object.entries(record))
      if (one === from) record[name] = to;
      else readdress(one, from, to);
  }
}

/** Reassigns all sessions, messages and files of one address to another. */
function transferOwnership({ sessions, keys, consoles, vaults }: World, from: string, to: string): void {
  // The outer keys are tokens and portal codes and stay as they are. The addresses are in the
  // values.
  for (const store of [sessions, keys, consoles, vaults]) readdress(store, from, to);
}

/** The existing account of an alias address, if any. Confirming the alias merges it into the main account. */
const accountOf = ({ people }: World, emailAddress: string): Person | undefined =>
  people.find((one) => one.emailAddress === emailAddress);

const findAlias = ({ user }: Call, typed: unknown) => {
  const alias = user.aliases.find((one) => one.emailAddress === addressOf(typed));
  if (!alias) throw new Refusal('1046', 'There is no such email alias.');
  return alias;
};

function findRequest({ world }: Call, token: unknown) {
  const ticket = findTicket(world, 'alias', token, '1047');
  const master = findPerson(world, ticket.data);
  // The ticket holds the alias as its address and the main address as its data. An alias that was
  // deleted after the email went out is no longer found, so its link is refused.
  const alias = master?.aliases.find((one) => one.emailAddress === ticket.emailAddress);
  if (!master || !alias) throw new Refusal('1047', 'There is no such email alias.');
  return { master, alias, token: ticket.token, account: accountOf(world, alias.emailAddress) };
}

/** Routes for the emailed confirmation link, which need no session. */
export const openAliasRoutes: Routes = {
  'GET /user/aliases/confirm/{token}': (call) => {
    const { master, alias, account } = findRequest(call, call.params.token);
    return {
      masterEmailAddress: master.emailAddress,
      aliasEmailAddress: alias.emailAddress,
      isPasswordRequired: Boolean(account?.password),
    };
  },
  'POST /user/aliases/confirm': (call) => {
    const { world, body } = call;
    const { master, alias, account, token } = findRequest(call, body.confirmationToken);
    // An existing account's password proves that its owner agrees to the merge. The check comes
    // first, so a wrong password changes nothing and the link can be used again.
    if (account?.password) checkPassword(call, account, body.password);
    // The merged account must go, or two people would claim the same messages.
    if (account) world.people.splice(world.people.indexOf(account), 1);
    transferOwnership(world, alias.emailAddress, master.emailAddress);
    // This follows the transfer, because only then does the vault's content carry the main
    // address.
    for (const vault of world.vaults.values()) mergeInboxes(vault, master.emailAddress);
    alias.status = 'Confirmed';
    world.tickets.delete(token);
  },
};

export const aliasRoutes: Routes = {
  'GET /user/aliases': ({ user }) => ({ results: user.aliases }),
  'POST /user/aliases': (call) => {
    const { world, user, portal, body } = call;
    const emailAddress = addressOf(body.emailAlias);
    if (!serviceSettings(call).identities?.enabled) throw new Refusal('1043', 'This portal has no email aliases.');
    const account = accountOf(world, emailAddress);
    // An account of another group does not block the request, since confirming merges it.
    if (account === user || account?.group === 'Professional')
      throw new Refusal('1042', 'This is the main address of an account.');
    // Pending aliases count as well, so two users cannot wait for the same address.
    if (world.people.some(({ aliases }) => aliases.some((one) => one.emailAddress === emailAddress)))
      throw new Refusal('1045', 'This email alias exists already.');
    user.aliases.push({ emailAddress, status: 'Pending' });
    const token = createTicket(world, { use: 'alias', emailAddress, portal: portal.code, data: user.emailAddress });
    sendMail(world, {
      to: emailAddress,
      subject: `Confirm your email alias for ${portal.name}`,
      text: `${user.emailAddress} wants to receive secure messages for this address too.`,
      link: launchLink(call, portal, 'ic', token),
    });
  },
  'DELETE /user/aliases': (call) => {
    // `findAlias` throws for an unknown address, so `indexOf` cannot return -1, with which
    // `splice` would remove the last alias.
    call.user.aliases.splice(call.user.aliases.indexOf(findAlias(call, call.body.emailAlias)), 1);
  },
  /** Swaps an alias with the main address. */
  'PUT /user/aliases': (call) => {
    const { world, user, portal, body } = call;
    const alias = findAlias(call, body.emailAlias);
    if (alias.status !== 'Confirmed') throw new Refusal('1044', 'This email alias is not confirmed yet.');
    // Users who sign in through single sign-on or a provider skip the password step. Others must
    // set a new password along with the new address.
    if (!portal.isSingleSignOn && !user.provider) {
      if (body.oldPassword !== user.password) throw new Refusal('800', 'The password is wrong.');
      checkNewPassword(call, body.newPassword);
      setPassword(world, user, body.newPassword);
    }
    // With main address a and alias b, the user ends up with main address b and alias a, which
    // stays confirmed, so the swap can be undone the same way.
    const former = user.emailAddress;
    user.emailAddress = alias.emailAddress;
    alias.emailAddress = former;
    // Without this, the current session would still name the former address, and `resumeSession`
    // would find nobody for it.
    transferOwnership(world, former, user.emailAddress);
  },
};
