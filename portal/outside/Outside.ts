import { addressOf } from '../accounts/people.ts';
import type { World } from '../World.ts';
import { Mailbox, type MailProvider } from './Mailbox.ts';
import { fillSampleMailbox, sampleOwner } from './sampleMailbox.ts';

/** What a token or an authorization code stands for. */
export interface Grant {
  kind: 'access' | 'refresh' | 'code';
  /** The connector's event prefix, such as "outlook" or "box". */
  provider: string;
  /** The account's email address. */
  owner: string;
}

/** The state of the simulated outside providers. */
export interface Outside {
  /** By token or code. */
  grants: Map<string, Grant>;
  mailboxes: Map<string, Mailbox>;
  /** The origin of the latest request, for the links in notices. */
  origin: string;
}

export const createOutside = (): Outside => ({ grants: new Map(), mailboxes: new Map(), origin: '' });

/** A person's account at a provider. It is created on first use: with samples for Petra, empty for everybody else. */
export function mailboxOf({ outside, people }: World, provider: MailProvider, emailAddress: string): Mailbox {
  const address = addressOf(emailAddress);
  const key = `${provider} ${address}`;
  let mailbox = outside.mailboxes.get(key);
  if (!mailbox) {
    const person = people.find((one) => one.emailAddress === address);
    mailbox = new Mailbox(provider, { name: person ? `${person.firstName} ${person.lastName}` : address, address });
    if (address === sampleOwner) fillSampleMailbox(mailbox, outside.origin);
    outside.mailboxes.set(key, mailbox);
  }
  return mailbox;
}
