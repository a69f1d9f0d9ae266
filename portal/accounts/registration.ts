/*
 * Takes a person from an unknown address to an account with a session, and lets them replace a
 * forgotten password. The state moves from Invited or nothing to Pending and then Enabled, while
 * an invitation key skips Pending. Each emailed link carries a ticket that a later request
 * presents again. Handlers check everything first, then change the person, and delete the ticket
 * once it has served, so a refused request can be repeated with the same link.
 */
import type { Portal } from '../portals.ts';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { publicSettings, serviceSettings } from '../settings.ts';
import { arrive } from '../vault/arrival.ts';
import { vaultOf } from '../vault/Vault.ts';
import { endSessions, openSession, type World } from '../World.ts';
import { createTicket, findTicket, sendMail } from './mails.ts';
import { checkNewPassword } from './passwords.ts';
import { addPerson, addressOf, findPerson, type Person } from './people.ts';

/** The URL for an emailed link: the portal's page with one query parameter. */
export const launchLink = ({ origin }: Call, { code }: Portal, key: string, value: string): string =>
  `${origin}/${code}/?${key}=${value}`;

function requireAddress(typed: unknown): string {
  const emailAddress = addressOf(typed);
  // Tests the normalized address and asks for just one @ with text on both sides and no spaces. A
  // domain without a dot passes.
  if (!/^[^\s@]+@[^\s@]+$/.test(emailAddress)) throw new Refusal('928', 'The email address is missing or wrong.');
  return emailAddress;
}

function sendConfirmation(call: Call, { emailAddress }: Person): void {
  const { world, portal } = call;
  // Adds a ticket without removing earlier ones, so older codes for the same registration remain
  // valid until they expire.
  const code = createTicket(world, { use: 'registration', emailAddress, portal: portal.code });
  sendMail(world, {
    to: emailAddress,
    subject: `Confirm your registration with ${portal.name}`,
    text: `Your activation code is ${code}.`,
    link: launchLink(call, portal, 'rc', code),
  });
}

/** Adds an address to a portal, and emails an invitation unless it is already registered. */
export function invite(call: Call, typed: unknown, portal = call.portal): Person {
  const { world } = call;
  const emailAddress = requireAddress(typed);
  // Searches all portals, so someone known elsewhere is reused instead of added twice. A new
  // person starts with no portals, which overrides the default list, and the next line adds the
  // right one.
  const person = findPerson(world, emailAddress) ?? addPerson(world, { emailAddress, portals: [] });
  if (!person.portals.includes(portal.code)) person.portals.push(portal.code);
  // Comes after the portal was added: someone already registered gains access without a mail.
  // Someone still invited gets a fresh key with every call.
  if (person.state !== 'Invited') return person;
  const key = createTicket(world, { use: 'invitation', emailAddress, portal: portal.code });
  sendMail(world, {
    to: emailAddress,
    subject: `${portal.name} invites you to secure messages`,
    text: 'Register with the link below to read and write secure messages.',
    link: launchLink(call, portal, 'ik', key),
  });
  return person;
}

/** Finds the person with an unconfirmed registration, by address or by an earlier activation code. */
function findPending({ world, portal, body }: Call): Person {
  const code = body.registrationConfirmationToken;
  // An address in the body wins. Otherwise the earlier code must still be a valid ticket, or
  // findTicket refuses the request.
  const emailAddress = body.emailAddress ?? findTicket(world, 'registration', code).emailAddress;
  const person = findPerson(world, emailAddress, portal);
  if (!person || person.state === 'Invited') throw new Refusal('920', 'This address is not registered.');
  if (person.state !== 'Pending') throw new Refusal('801', 'This registration is confirmed already.');
  return person;
}

/**
 * All refusals come before the first change, so a failed attempt leaves the person and the
 * invitation as they were.
 */
function register(call: Call): object {
  const { world, portal, body } = call;
  const emailAddress = requireAddress(body.emailAddress);
  if (!body.firstName || !body.lastName) throw new Refusal('928', 'Please enter your first and last name.');
  if (portal.isSingleSignOn) throw new Refusal('907', `Please sign in with your ${portal.name} account.`);

  // Looks beyond this portal, because a person has one account and one password for all their
  // portals.
  const known = findPerson(world, emailAddress);
  if (known?.state === 'Pending') throw new Refusal('804', 'This registration is not confirmed yet.');
  if (known && known.state !== 'Invited') throw new Refusal('801', 'This address is registered already.');
  if (publicSettings(call).terms?.enabled && !body.termsAccepted)
    throw new Refusal('929', 'Please accept the terms first.');
  const caption = publicSettings(call).cra?.craCaption;
  // Applies only to invited people with an agreed code. A missing and a wrong code share the error
  // number and differ in the message.
  if (known?.recipientCode && known.recipientCode !== body.craCode)
    throw new Refusal('47', body.craCode ? `This ${caption} is wrong.` : `Please enter your ${caption}.`);
  checkNewPassword(call, body.password);

  // Without a key this stays falsy and the registration has to be confirmed by email. A key that
  // is unknown or expired is refused, not ignored.
  const key = body.quickRegistrationKey && findTicket(world, 'invitation', body.quickRegistrationKey);
  // The key replaces the email confirmation, so it may only vouch for the address it was sent to.
  if (key && key.emailAddress !== emailAddress) throw new Refusal('800', 'This invitation is for another address.');

  const person = known ?? addPerson(world, { emailAddress, portals: [portal.code] });
  const { firstName, lastName, password, language = browserLanguage(call) } = body;
  // Fills in the invited person instead of replacing them, which keeps their guid, portals and
  // aliases.
  Object.assign(person, { firstName, lastName, password, state: key ? 'Enabled' : 'Pending' });
  person.settings.language = language;
  // With a key the answer holds a session token at once. Without one it is empty, and the session
  // follows when the emailed code is confirmed.
  if (key) return useTicket(call, key.token, emailAddress);
  sendConfirmation(call, person);
  return {};
}

/** The default for a registration that specifies no language. */
const browserLanguage = ({ headers }: Call): string => /^[a-z]{2}/.exec(headers['accept-language'] ?? '')?.[0] ?? 'en';

async function welcome(call: Call, emailAddress: string): Promise<void> {
  // A portal without an administrator address still sends the welcome message, with an empty
  // sender.
  const { administratorEmailAddress: from = '' } = serviceSettings(call, call.portal);
  await arrive(vaultOf(call), {
    ...{ from, to: [emailAddress], date: new Date().toISOString() },
    subject: `Welcome to ${call.portal.name}`,
    body: '<p>Here you read and write secure messages, share large files and sign documents. Reply to try it out.</p>',
  });
}

/** Completes a registration: consumes the ticket, delivers the welcome message and opens a session. */
async function useTicket(call: Call, token: string, emailAddress: string): Promise<object> {
  const { world, portal } = call;
  // Deleted before the first await. Otherwise a second request with the same token could still
  // find the ticket while the message is being delivered.
  world.tickets.delete(token);
  await welcome(call, emailAddress);
  return { sessionToken: openSession(world, emailAddress, portal.code).token };
}

/** Public routes for registration, invitations and password reset. */
export const registrationRoutes: Routes = {
  'POST /public/users/registration': register,
  'PUT /public/users/registration': (call) => {
    const ticket = findTicket(call.world, 'registration', call.body.registrationConfirmationToken);
    const person = findPerson(call.world, ticket.emailAddress);
    // Also catches a second code for the same registration: after a resend two tickets exist, and
    // once one is used the other ends here.
    if (person?.state !== 'Pending') throw new Refusal('801', 'This registration is confirmed already.');
    person.state = 'Enabled';
    return useTicket(call, ticket.token, person.emailAddress);
  },
  'POST /public/users/registration/resendconfirmation': (call) => sendConfirmation(call, findPending(call)),
  'GET /public/users/quickregistration': ({ world, query }) => ({
    emailAddress: encodeURIComponent(findTicket(world, 'invitation', query.get('quickRegistrationToken')).emailAddress),
  }),
  'POST /public/users/invite': (call) => {
    // A person who was just added or was invited before is still Invited, so only registered
    // addresses are refused.
    if (invite(call, call.body.emailAddress).state !== 'Invited')
      throw new Refusal('800', 'This address is registered already.');
  },
  'POST /public/users/forgotpassword': (call) => {
    const { world, portal, body } = call;
    const person = findPerson(world, requireAddress(body.emailAddress), portal);
    // Must precede the password check below. Invited people have no password yet and would
    // otherwise be told to sign in with another account.
    if (!person || person.state === 'Invited') throw new Refusal('920', 'This address is not registered.');
    if (portal.isSingleSignOn || !person.password)
      throw new Refusal('907', 'This address signs in with another account.');
    if (person.state === 'Pending') throw new Refusal('804', 'This registration is not confirmed yet.');
    const { emailAddress } = person;
    const token = createTicket(world, { use: 'password', emailAddress, portal: portal.code });
    sendMail(world, {
      to: emailAddress,
      subject: `Reset your password for ${portal.name}`,
      text: 'Choose a new password with the link below.',
      link: launchLink(call, portal, 'fp', token),
    });
  },
  'POST /public/users/resetpassword': (call) => {
    const { world, body } = call;
    const ticket = findTicket(world, 'password', body.forgotPasswordToken);
    // Runs while the ticket still exists, so someone whose new password breaks the rules can try
    // again with the same link.
    checkNewPassword(call, body.newPassword);
    const person = findPerson(world, ticket.emailAddress);
    if (!person) throw new Refusal('800', 'This account is gone.');
    setPassword(world, person, body.newPassword);
    // sign out anyone who used the old password
    endSessions(world, person);
    world.tickets.delete(ticket.token);
  },
};

/**
 * Also clears the expiry mark and the count of wrong passwords, so a locked account can sign in at
 * once with the new password. It leaves open sessions alone, and ending them is up to the caller.
 */
export function setPassword({ mistakes }: World, person: Person, password: string): void {
  person.password = password;
  person.isPasswordExpired = false;
  mistakes.delete(person.guid);
}
