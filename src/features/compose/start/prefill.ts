import { App } from '#app/App';
import type { UserSettings } from '#app/portal/portalSettings';
import { isSameGuid } from '#base/guid';
import { isSameAddress } from '#base/isSameAddress';
import { Locale } from '#locale/Locale';
import type { ComposeAction } from '#model/messages/ComposeOptions';
import { fullName, getContactName, localPart } from '#model/people/contactNames';
import { isOwnAddress } from '#model/people/isOwnAddress';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import type { PersonRecord } from '#service/user/PersonRecord';
import { isAnswer, type Recipient, type Recipients, withoutDuplicates } from '../draft/Draft';

/** A person as a secure message or a mail names them. */
export type Addressee = PersonRecord & { name?: string };

/** Puts "RE: " or "FW: " before a subject, in place of the prefixes that it has. */
export function replaceSubject(subject = '', prefix: 'RE' | 'FW'): string {
  const without = (text: string, start: string) => (text.startsWith(start) ? text.slice(start.length) : text);
  const { RE, FW } = Locale.Compose;
  return `${Locale.Compose[prefix]}: ${without(without(subject, `${RE}: `), `${FW}: `)}`;
}

/** The body that a compose begins with: the user's signature below two empty lines, where it is wanted. */
export function signatureFor(action: ComposeAction, settings: UserSettings | undefined): string {
  const { signatureHtml, includeSignatureOnReplyForward } = settings ?? {};
  const isWanted = action === 'new' || (isAnswer(action) && includeSignatureOnReplyForward);
  return isWanted && signatureHtml && signatureHtml !== '<p></p>' ? `<p></p><p></p>${signatureHtml}` : '';
}

/** One recipient for each address. */
export const recipientsFrom = (people: readonly Addressee[]): Recipient[] =>
  withoutDuplicates(
    people.filter(({ email }) => email).map((person) => ({ address: person.email, text: textOf(person) })),
  );

function textOf(person: Addressee): string {
  const { email, firstName, name } = person;
  const text = fullName(firstName ? person : { firstName: name, email }) || getContactName(email);
  return text.trim() || (App.portalPermissionsManager.isHideEmailEnabled ? localPart(email) : email);
}

/** The recipients of a reply, a reply to all or a forward of `parent`. */
export function answerRecipients(action: ComposeAction, parent: MessageAnswer): Recipients {
  const { sender, to = [], cc = [], bcc = [] } = parent;
  if (action === 'forward' || !sender) return { to: [], cc: [], bcc: [] };
  const isOwn = isOwnAddress(sender.email);
  const isOther = ({ email }: PersonRecord) => !isOwnAddress(email);
  if (action === 'reply') {
    const person = isOwn ? to.find(isOther) : sender;
    return { to: replyRecipient(person, parent), cc: [], bcc: [] };
  }

  const isSender = ({ email }: PersonRecord) => isSameAddress(email, sender.email);
  const isSenderListed =
    !isOwn && [...to, ...cc, ...bcc].some((one) => isSender(one) || (sender.guid && isSameGuid(one.guid, sender.guid)));
  const first = isSenderListed ? [] : replyRecipient(isOwn ? undefined : sender, parent);
  const moved = [...cc, ...bcc].some(isSender) ? [sender] : [];
  const copies = (people: PersonRecord[]) => recipientsFrom(people.filter((one) => isOther(one) && !isSender(one)));
  return {
    to: withoutDuplicates([...first, ...recipientsFrom([...to, ...moved].filter(isOther))]),
    cc: copies(cc),
    bcc: copies(bcc),
  };
}

function replyRecipient(person: PersonRecord | undefined, { replyTo }: MessageAnswer): Recipient[] {
  if (replyTo) return [{ address: replyTo, text: replyTo }];
  return person ? [{ address: person.email, text: fullName(person).trim() || person.email }] : [];
}
