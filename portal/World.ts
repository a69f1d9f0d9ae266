import { randomUUID } from 'node:crypto';
import type { Mail, Ticket } from './accounts/mails.ts';
import type { Person } from './accounts/people.ts';
import { createOutside, type Outside } from './outside/Outside.ts';
import { samplePeople } from './samples/samplePeople.ts';
import { sampleVaults } from './samples/sampleVaults.ts';
import type { SettingsChange } from './settings.ts';
import type { Vault } from './vault/Vault.ts';

export type { Person } from './accounts/people.ts';

export interface Session {
  token: string;
  emailAddress: string;
  /** Code of the portal that the session belongs to. */
  portal: string;
  expires: number;
}

/** All state of the local service. A reset replaces it. */
export interface World {
  people: Person[];
  sessions: Map<string, Session>;
  /** "Keep me logged in" keys, which can be exchanged for new sessions. */
  keys: Map<string, Session>;
  /** Admin console sessions, by cookie value. */
  consoles: Map<string, Session>;
  /** Single-use tokens from emailed links and data hand-overs, by token. */
  tickets: Map<string, Ticket>;
  /** Consecutive wrong passwords, by person guid. */
  mistakes: Map<string, { count: number; since: number }>;
  /** The emails that the service has sent. */
  mails: Mail[];
  settingsChanges: SettingsChange[];
  /** Overrides of `config/ssourl.js`, by the name of the setting. */
  deployment: Record<string, unknown>;
  /** If set, the size of the chunks of all later uploads. */
  chunkSize?: number;
  /** How many status requests report a new zip as unfinished. */
  zipPolls: number;
  /** Messages and files, by portal code. */
  vaults: Map<string, Vault>;
  outside: Outside;
}

const hour = 3_600_000;
const twoWeeks = 14 * 24 * hour;

export const createWorld = async (): Promise<World> => ({
  people: samplePeople(),
  sessions: new Map(),
  keys: new Map(),
  consoles: new Map(),
  tickets: new Map(),
  mistakes: new Map(),
  mails: [],
  settingsChanges: [],
  deployment: {},
  zipPolls: 0,
  outside: createOutside(),
  vaults: await sampleVaults(),
});

function open(store: Map<string, Session>, emailAddress: string, portal: string, lifetime: number): Session {
  const session = { token: randomUUID(), emailAddress, portal, expires: Date.now() + lifetime };
  store.set(session.token, session);
  return session;
}

export const openSession = (world: World, emailAddress: string, portal = 'acme'): Session =>
  open(world.sessions, emailAddress, portal, hour);

export const openConsole = (world: World, emailAddress: string, portal: string): Session =>
  open(world.consoles, emailAddress, portal, hour);

export const createKey = (world: World, emailAddress: string, portal: string): Session =>
  open(world.keys, emailAddress, portal, twoWeeks);

/** Returns the user of a valid session. Extends its expiry unless `isExtended` is false, as for background polls. */
export function resumeSession(world: World, token: string, portal: string, isExtended = true): Person | undefined {
  const session = world.sessions.get(token);
  if (!session || session.portal !== portal || session.expires < Date.now()) return undefined;
  if (isExtended) session.expires = Date.now() + hour;
  return world.people.find(({ emailAddress, state }) => emailAddress === session.emailAddress && state === 'Enabled');
}

/** Ends all of a person's sessions, including console sessions, and revokes their keys. */
export function endSessions({ sessions, keys, consoles }: World, { emailAddress }: Person): void {
  for (const store of [sessions, keys, consoles])
    for (const [token, session] of store) if (session.emailAddress === emailAddress) store.delete(token);
}
