import { findPerson } from '../accounts/people.ts';
import type { World } from '../World.ts';
import { receive } from './invitations.ts';
import type { Mail, Mailbox } from './Mailbox.ts';
import { mailboxOf } from './Outside.ts';

/** Puts a mail into the sender's Sent folder, and into the inbox of each recipient who has an account there. */
export function sendMail(world: World, sender: Mailbox, fields: Partial<Mail>): Mail {
  const date = new Date().toISOString();
  const sent = sender.addMail(sender.folder('sent'), {
    ...fields,
    id: undefined,
    from: sender.owner,
    date,
    isRead: true,
  });
  const recipients = [...sent.to, ...sent.cc, ...sent.bcc].map(({ address }) => findPerson(world, address));
  for (const person of new Set(recipients)) {
    if (!person) continue;
    const mailbox = mailboxOf(world, sender.provider, person.emailAddress);
    receive(mailbox, mailbox.folder('inbox'), { ...sent, id: undefined, bcc: [], isRead: false });
  }
  return sent;
}
