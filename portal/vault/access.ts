import type { Person } from '../accounts/people.ts';
import { type Call, Refusal } from '../routes.ts';
import { dashed, type Message, type StoredFile, type Vault, vaultOf } from './Vault.ts';

export const isPast = (date: string | undefined): boolean => date !== undefined && Date.parse(date) <= Date.now();

export const recipientsOf = ({ to, cc, bcc }: Message): string[] => [...new Set([...to, ...cc, ...bcc])];

/** The blind copies that somebody may know of: all of the own messages, else only oneself. */
export const blindCopiesFor = ({ sender, bcc }: Message, address: string): string[] =>
  sender === address ? bcc : bcc.filter((one) => one === address);

export function statusOf({ isDraft, recall, retentionDate, expiryDate }: Message) {
  if (isDraft) return 'Draft';
  if (recall) return 'Recalled';
  if (isPast(retentionDate)) return 'Shredded';
  return isPast(expiryDate) ? 'Expired' : 'Active';
}

/** A message that destroys itself opens once for each recipient. */
export const isSpent = (message: Message, address: string): boolean =>
  message.expiryGroup === 'OnceOnly' && message.sender !== address && Boolean(message.copies.get(address)?.isRetrieved);

/** Whether somebody can still read a message and fetch its files; for its sender only shredding ends that. */
export function isOpenTo(message: Message, address: string): boolean {
  const status = statusOf(message);
  if (message.sender === address) return status !== 'Shredded';
  return status === 'Active' && !isSpent(message, address);
}

/** The password that a request carries in its header. */
export const passwordOf = ({ headers }: Call): string =>
  Buffer.from(`${headers['x-vp-password'] ?? ''}`, 'base64').toString();

/** The code of the lock that stays closed to this password; the sender's copy is locked as well. */
export function lockOf({ options, isDraft, password }: Message, reader: Person, typed: string): string | undefined {
  if (options.fyeoType === 'Disabled' || isDraft) return undefined;
  const isOwn = options.fyeoType === 'UniquePassword';
  if (!typed) return isOwn ? '37' : '36';
  return typed === (isOwn ? password : reader.password) ? undefined : '38';
}

/** A message that the user takes part in. */
export function findMessage(call: Call, guid: unknown = call.params.guid): Message {
  const message = vaultOf(call).messages.get(dashed(guid));
  const copy = message?.copies.get(call.user.emailAddress);
  if (message && copy?.place === 'purged') throw new Refusal('78', 'This message was deleted.');
  if (message && copy) return message;
  const isElsewhere = [...call.world.vaults.values()].some(({ messages }) => !message && messages.has(dashed(guid)));
  if (isElsewhere) throw new Refusal('3', 'This message belongs to another portal.');
  throw new Refusal('907', 'You have no access to this message.');
}

export function findDraft(call: Call, guid?: unknown): Message {
  const message = findMessage(call, guid);
  if (!message.isDraft) throw new Refusal('907', 'This message was sent already.');
  return message;
}

/** The message through which somebody has a file: an open one first, then the newest. */
export function carrierOf({ messages }: Vault, { guid }: StoredFile, address: string): Message | undefined {
  let best: Message | undefined;
  for (const message of messages.values()) {
    if (!message.fileGuids.includes(guid)) continue;
    const copy = message.copies.get(address);
    if (!copy || copy.place === 'purged') continue;
    const gain = best ? Number(isOpenTo(message, address)) - Number(isOpenTo(best, address)) : 1;
    if (gain > 0 || (gain === 0 && best && message.date > best.date)) best = message;
  }
  return best;
}

/** A file that the user can open, with the message that brought it. */
export function findFile(call: Call, guid: unknown = call.params.guid): { file: StoredFile; message?: Message } {
  const vault = vaultOf(call);
  const file = vault.files.get(dashed(guid));
  const { emailAddress } = call.user;
  const message = file && carrierOf(vault, file, emailAddress);
  const hasAccess = message ? isOpenTo(message, emailAddress) : file?.uploadedBy === emailAddress;
  if (!file || file.isDeleted || !hasAccess) throw new Refusal('907', 'This file was deleted, or you have no access.');
  return { file, message };
}

/** A file that only its uploader may change. */
export function findOwnFile(call: Call, guid?: unknown): StoredFile {
  const { file } = findFile(call, guid);
  if (file.uploadedBy !== call.user.emailAddress) throw new Refusal('907', 'Only who uploaded this file may do this.');
  return file;
}
