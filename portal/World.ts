import { randomUUID } from 'node:crypto';

export interface Person {
  guid: string;
  emailAddress: string;
  firstName: string;
  lastName: string;
  password: string;
  group: 'Professional' | 'Guest';
  isAdmin: boolean;
}

export interface Session {
  token: string;
  emailAddress: string;
  expires: number;
}

/** Everything that the service remembers; made anew by a reset. */
export interface World {
  people: Person[];
  sessions: Map<string, Session>;
}

const password = 'Quorvel-1';
const hour = 3_600_000;

export function createWorld(): World {
  const people: Person[] = [
    person('5a0c6a52-7a5e-4c55-9a0e-0d4f3b1c0001', 'professional@acme.example', 'Petra', 'Probe', 'Professional'),
    person('5a0c6a52-7a5e-4c55-9a0e-0d4f3b1c0002', 'guest@acme.example', 'Gustav', 'Gastmann', 'Guest'),
    person('5a0c6a52-7a5e-4c55-9a0e-0d4f3b1c0003', 'admin@acme.example', 'Adele', 'Amtmann', 'Professional', true),
  ];
  return { people, sessions: new Map() };
}

const person = (
  guid: string,
  emailAddress: string,
  firstName: string,
  lastName: string,
  group: Person['group'],
  isAdmin = false,
): Person => ({ guid, emailAddress, firstName, lastName, group, isAdmin, password });

export function openSession(world: World, emailAddress: string): Session {
  const session = { token: randomUUID(), emailAddress, expires: Date.now() + hour };
  world.sessions.set(session.token, session);
  return session;
}
