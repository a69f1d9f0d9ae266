import { randomUUID } from 'node:crypto';
import type { Mail, Ticket } from './accounts/mails.ts';
import type { Person } from './accounts/people.ts';
import { samplePeople } from './samples/samplePeople.ts';
import { sampleVaults } from './samples/sampleVaults.ts';
import type { SettingsChange } from './settings.ts';
import type { Vault } from './vault/Vault.ts';

export type { Person } from './accounts/people.ts';

export interface Session {
  token: string;
  emailAddress: string;
  /** Code of the portal that it was opened on. */
  portal: string;
  expires: number;
}

/** Everything that the service remembers; made anew by a reset. */
export interface World {
  people: Person[];
  sessions: Map<string, Session>;
  /** Keys that open new sessions for people who stay signed in. */
  keys: Map<string, Session>;
  /** Signed-in administrators of the directory, by the value of their cookie. */
  consoles: Map<string, Session>;
  /** What mailed links and handed-over tokens stand for. */
  tickets: Map<string, Ticket>;
  /** Wrong passwords in a row, by address. */
  mistakes: Map<string, { count: number; since: number }>;
  /** The mails that left the service. */
  mails: Mail[];
  settingsChanges: SettingsChange[];
  /** Messages and files, by portal code. */
  vaults: Map<string, Vault>;
}

const hour = 3_600_000;
const twoWeeks = 14 * 24 * hour;

export const createWorld = (): World => ({
  people: samplePeople(),
  sessions: new Map(),
  keys: new Map(),
  consoles: new Map(),
  tickets: new Map(),
  mistakes: new Map(),
  mails: [],
  settingsChanges: [],
  vaults: sampleVaults(),
});

function open(place: Map<string, Session>, emailAddress: string, portal: string, lifetime: number): Session {
  const session = { token: randomUUID(), emailAddress, portal, expires: Date.now() + lifetime };
  place.set(session.token, session);
  return session;
}

export const openSession = (world: World, emailAddress: string, portal = 'acme'): Session =>
  open(world.sessions, emailAddress, portal, hour);

export const openConsole = (world: World, emailAddress: string, portal: string): Session =>
  open(world.consoles, emailAddress, portal, hour);

export const createKey = (world: World, emailAddress: string, portal: string): Session =>
  open(world.keys, emailAddress, portal, twoWeeks);

/** Who a live session belongs to. Using it extends it, unless the client only looks in from time to time. */
export function resumeSession(world: World, token: string, portal: string, isExtended = true): Person | undefined {
  const session = world.sessions.get(token);
  if (!session || session.portal !== portal || session.expires < Date.now()) return undefined;
  if (isExtended) session.expires = Date.now() + hour;
  return world.people.find(({ emailAddress, state }) => emailAddress === session.emailAddress && state === 'Enabled');
}

/** Signs a person out everywhere and forgets the keys. */
export function endSessions({ sessions, keys, consoles }: World, { emailAddress }: Person): void {
  for (const place of [sessions, keys, consoles])
    for (const [token, session] of place) if (session.emailAddress === emailAddress) place.delete(token);
}
