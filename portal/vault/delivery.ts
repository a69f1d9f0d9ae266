import { randomUUID } from 'node:crypto';
import { recipientsOf } from './access.ts';
import { note, type Visit } from './events.ts';
import { inboxOf } from './labels.ts';
import { attach, type Copy, defaultOptions, type Message, type StoredFile, type Vault } from './Vault.ts';

/** Creates a draft. Fields missing from `known` get defaults. */
export function reserve(vault: Vault, { actor, date }: Visit, known: Partial<Message> = {}): Message {
  const parent = vault.messages.get(known.parentGuid ?? '');
  const guid = known.guid ?? randomUUID();
  const message: Message = {
    conversationGuid: parent?.conversationGuid ?? guid,
    action: 'new',
    isDraft: true,
    sender: actor,
    to: [],
    cc: [],
    bcc: [],
    subject: '',
    body: '',
    bodyFormat: 'HTML',
    password: '',
    fileGuids: [],
    extensions: [],
    date,
    options: defaultOptions,
    ...known,
    guid,
    copies: new Map([[actor, { place: 'mailbox', isRetrieved: true }]]),
  };
  vault.messages.set(guid, message);
  for (const fileGuid of message.fileGuids) attach(vault, message, fileGuid);
  return message;
}

/** Sends a draft to its recipients. */
export function deliver(vault: Vault, message: Message, visit: Visit): void {
  message.isDraft = false;
  message.date = visit.date;
  const recipients = recipientsOf(message);
  for (const address of recipients) {
    if (!message.copies.has(address)) message.copies.set(address, { place: 'mailbox', isRetrieved: false });
    inboxOf(vault, address).messageGuids.add(message.guid);
    note(vault, visit, 'MessageSent', { message, owner: address });
  }
  if (!message.campaignGuid) note(vault, visit, 'MyMessageSent', { message });

  const parent = vault.messages.get(message.parentGuid ?? '');
  const answer = message.action === 'forward' ? 'MessageForwarded' : 'MessageReplied';
  if (parent) note(vault, visit, answer, { message: parent, related: message });

  for (const guid of message.fileGuids) share(vault, vault.files.get(guid)!, message, visit);
}

function share(vault: Vault, file: StoredFile, message: Message, visit: Visit): void {
  if (file.type === 'ESignature' && !file.isSent)
    file.signers = message.to.map((emailAddress) => {
      const planned = file.signers.find((signer) => signer.emailAddress === emailAddress);
      return { emailAddress, order: planned?.order ?? 1, placeholders: planned?.placeholders ?? [] };
    });
  file.isSent = true;
  const signers = file.signers.map(({ emailAddress }) => emailAddress);
  for (const owner of recipientsOf(message))
    note(vault, visit, signers.includes(owner) ? 'AttachmentEsignSent' : 'AttachmentSent', { file, owner });
}

/** Records the tracking events for a recipient opening a message. `isUnlocked` means that the body was shown. */
export function open(vault: Vault, message: Message, visit: Visit, isUnlocked: boolean): void {
  const copy = message.copies.get(visit.actor);
  if (!copy || !recipientsOf(message).includes(visit.actor)) return;
  const isFirst = (type: string) =>
    !vault.events.some(
      (event) => event.type === type && event.messageGuid === message.guid && event.actor === visit.actor,
    );
  if (isFirst('MessageReviewed')) note(vault, visit, 'MessageReviewed', { message });
  if (isUnlocked && isFirst('MessageReceived')) retrieve(vault, message, visit);
}

/** Records that a recipient sees the body for the first time. */
export function retrieve(vault: Vault, message: Message, visit: Visit): void {
  message.copies.get(visit.actor)!.isRetrieved = true;
  note(vault, visit, 'MessageReceived', { message });
  for (const guid of message.fileGuids) note(vault, visit, 'AttachmentReviewed', { file: vault.files.get(guid) });
}

/** The sent messages that directly reply to or forward this one. */
export const answersTo = ({ messages }: Vault, { guid }: Message): Message[] =>
  [...messages.values()].filter(({ parentGuid, isDraft }) => parentGuid === guid && !isDraft);

/** Recalls a message and, unless `isSingle`, its replies and forwards recursively. */
export function recall(vault: Vault, message: Message, visit: Visit, reason: string, isSingle: boolean): void {
  if (!message.recall) {
    message.recall = { date: visit.date, reason };
    for (const owner of recipientsOf(message)) note(vault, visit, 'MessageRecalled', { message, owner });
  }
  if (!isSingle) for (const answer of answersTo(vault, message)) recall(vault, answer, visit, reason, false);
}

/** Moves a message to the trash, or restores it if it is already there. */
export function discard(vault: Vault, message: Message, visit: Visit): void {
  const copy = message.copies.get(visit.actor)!;
  copy.earlier = { place: copy.place, until: Date.now() };
  copy.place = copy.place === 'trash' ? 'mailbox' : 'trash';
  const isRecipient = recipientsOf(message).includes(visit.actor);
  if (copy.place === 'trash' && isRecipient) note(vault, visit, 'MessageDeleted', { message });
}

export function archive(vault: Vault, message: Message, visit: Visit): void {
  Object.assign(message.copies.get(visit.actor)!, {
    place: 'archive',
    archiveDate: visit.date,
  } satisfies Partial<Copy>);
  note(vault, visit, 'MessageArchived', { message });
}
