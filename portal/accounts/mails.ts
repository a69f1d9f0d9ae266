import { randomUUID } from 'node:crypto';
import { Refusal } from '../routes.ts';
import type { World } from '../World.ts';

/** A mail that the service would send; kept so that a person or a test can follow its link. */
export interface Mail {
  to: string;
  subject: string;
  text: string;
  /** The page that the mail leads to. */
  link?: string;
  date: string;
}

export function sendMail({ mails }: World, mail: Omit<Mail, 'date'>): void {
  mails.push({ ...mail, date: new Date().toISOString() });
}

/** What a mailed link or a handed-over token stands for. It can be used once. */
export interface Ticket {
  use: 'registration' | 'invitation' | 'password' | 'alias' | 'data';
  emailAddress: string;
  /** Code of the portal that gave it out. */
  portal: string;
  /** What a token for single use hands over. */
  data?: string;
  expires: number;
}

const day = 24 * 3_600_000;

export function createTicket({ tickets }: World, ticket: Omit<Ticket, 'expires'>): string {
  const token = randomUUID();
  tickets.set(token, { ...ticket, expires: Date.now() + day });
  return token;
}

/** Looks a token up, with or without its dashes; `errorCode` is what the operation answers for a bad one. */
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
