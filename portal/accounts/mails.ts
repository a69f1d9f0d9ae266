import { randomUUID } from 'node:crypto';
import { Refusal } from '../routes.ts';
import type { World } from '../World.ts';

/** An email that the real service would send. Stored so that a developer or a test can follow its link. */
export interface Mail {
  to: string;
  subject: string;
  text: string;
  link?: string;
  date: string;
}

export function sendMail({ mails }: World, mail: Omit<Mail, 'date'>): void {
  mails.push({ ...mail, date: new Date().toISOString() });
}

/** The data behind a single-use token, such as the one in an emailed link. */
export interface Ticket {
  use: 'registration' | 'invitation' | 'password' | 'alias' | 'data' | 'reauth';
  emailAddress: string;
  /** Code of the portal that issued it. */
  portal: string;
  /** The payload of a "data" ticket, or the main address for an "alias" ticket. */
  data?: string;
  expires: number;
}

const day = 24 * 3_600_000;

export function createTicket({ tickets }: World, ticket: Omit<Ticket, 'expires'>): string {
  const token = randomUUID();
  tickets.set(token, { ...ticket, expires: Date.now() + day });
  return token;
}

/** Finds a ticket by token, with or without dashes. Throws with `errorCode` if it is unknown or expired. */
export function findTicket(
  { tickets }: World,
  use: Ticket['use'],
  token: unknown,
  errorCode = '800',
): Ticket & { token: string } {
  const wanted = plain(`${token ?? ''}`);
  for (const [one, ticket] of tickets)
    if (plain(one) === wanted && ticket.use === use && ticket.expires > Date.now()) return { ...ticket, token: one };
  throw new Refusal(errorCode, 'This link was already used, or it is too old.');
}

const plain = (token: string) => token.replaceAll('-', '').toLowerCase();
