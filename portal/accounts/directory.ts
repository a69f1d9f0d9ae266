/*
 * Tells a client which portals exist, which of them an email address can use and how to sign in
 * there. A handler first resolves a portal or a person, and portalRecord then builds what goes
 * out. The GET and POST lookups by address share discover, but the POST ones check a password
 * before they reach it.
 */
import { findPortal, type Portal, portals } from '../portals.ts';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { portalRecord, publicSettings, serviceSettings } from '../settings.ts';
import { resumeSession } from '../World.ts';
import { consoleRoutes } from './console.ts';
import { findPerson, type Person } from './people.ts';

/**
 * Turns a failed lookup into a 404 refusal, so the handlers can use the result without a check of
 * their own.
 */
function requirePortal(name: string | null | undefined): Portal {
  const portal = findPortal(name);
  if (!portal) throw new Refusal('800', 'There is no such portal.', 404);
  return portal;
}

/** The portals that an address belongs to or is invited to, with the sign-in methods of each. */
function discover(call: Call, emailAddress: unknown, isWanted = (_: Portal) => true) {
  // For an unknown address this is undefined, the filter below then drops every portal, and the
  // answer is a count of 0 with empty results, not an error.
  const person: Person | undefined = findPerson(call.world, emailAddress);
  const found = portals.filter((one) => person?.portals.includes(one.code) && isWanted(one));
  const results = found.map((portal) => {
    const record = portalRecord(call, portal);
    // Copies the sign-in method before adding usedLast, because that flag depends on the person
    // and does not belong in the portal's record.
    const authenticators = record.authenticators.map((one) => ({ ...one, usedLast: one.name === person?.provider }));
    return { ...record, authenticators };
  });
  // A client that already has a portal in mind gets that portal's sign-in methods at the top
  // level, even if the address matched nothing.
  const asked = findPortal(call.query.get('serviceGuid'));
  const { authenticators } = asked ? portalRecord(call, asked) : {};
  return { count: results.length, results, ...(authenticators?.length && { authenticators }) };
}

function discoverWithPassword(call: Call, isWanted?: (portal: Portal) => boolean) {
  const { emailAddress, password } = call.body;
  const person = findPerson(call.world, emailAddress);
  // The check for an empty stored password comes first. Without it, an empty password in the
  // request would match an invited person, whose password is still ''.
  if (!person?.password || person.password !== password) throw new Refusal('800', 'Address or password is wrong.');
  return discover(call, emailAddress, isWanted);
}

const hasSingleSignOn = ({ isSingleSignOn }: Portal) => isSingleSignOn;

/** The directory API: portal records, lookup of portals by email address, and administration. */
export const directoryRoutes: Routes = {
  'GET /ping': () => ({ version: 1 }),
  'GET /public/services/single': (call) =>
    portalRecord(call, requirePortal(call.query.get('serviceCode') ?? call.query.get('serviceGuid'))),
  'GET /public/services/{guid}': (call) => portalRecord(call, requirePortal(call.params.guid)),
  'GET /public/discovery': (call) => discover(call, call.query.get('emailAddress')),
  'POST /public/discovery': (call) => discoverWithPassword(call),
  'GET /public/sso': (call) => discover(call, call.query.get('emailAddress'), hasSingleSignOn),
  'POST /public/sso': (call) => discoverWithPassword(call, hasSingleSignOn),
  'GET /public/emailprovider': ({ query }) => ({ hostname: `mail.${domainOf(query)}` }),
  'GET /public/domains/validate': ({ query }) => ({ isValid: /^[\w-]+(\.[\w-]+)+$/.test(domainOf(query)) }),
  /** Default public settings, for a page whose URL names no portal. */
  'GET /public/service/settings': (call) => publicSettings(call),
  'GET /temp/services/{guid}/settings': (call) => {
    const portal = requirePortal(call.params.guid);
    if (!resumeSession(call.world, call.query.get('token') ?? '', portal.code))
      throw new Refusal('811', 'Your session has expired.', 401);
    const names = call.query.getAll('names');
    const settings = Object.entries(serviceSettings(call, portal));
    // The parameter may repeat, as in names=a&names=b. Without it, the full settings are returned.
    return Object.fromEntries(settings.filter(([name]) => !names.length || names.includes(name)));
  },
  ...consoleRoutes,
};

/** Clients send either a domain or a full email address. */
const domainOf = (query: URLSearchParams): string => (query.get('domain') ?? '').replace(/^.*@/, '').toLowerCase();
