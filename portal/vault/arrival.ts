import { archive, deliver, discard, open, recall, reserve } from './delivery.ts';
import { note, type Visit } from './events.ts';
import { addFile, setUploadedShare } from './files.ts';
import {
  attach,
  dashed,
  defaultOptions,
  guidFrom,
  type Message,
  type MessageOptions,
  type StoredFile,
  type Vault,
} from './Vault.ts';

/** An attachment of a seeded message. */
export type Enclosure = {
  name: string;
  data: Buffer | Promise<Buffer>;
  /** The share that its sender has uploaded so far, from 0 to 1. */
  uploaded?: number;
} & Partial<Pick<StoredFile, 'type' | 'deadline' | 'signers' | 'extensions'>>;

/** The user actions that can be simulated on a message and its files. */
const acts = {
  review: (vault, message, visit) => open(vault, message, visit, false),
  read: (vault, message, visit) => open(vault, message, visit, true),
  print: (vault, message, visit) => note(vault, visit, 'MessagePrinted', { message }),
  trash: discard,
  archive,
  purge: (_, message, { actor }) => {
    message.copies.get(actor)!.place = 'purged';
  },
  preview: (vault, message, visit) => noteFiles(vault, message, visit, 'AttachmentPreviewed'),
  download: (vault, message, visit) => noteFiles(vault, message, visit, 'AttachmentDownloaded'),
  sign: (vault, message, visit) => {
    for (const signer of signersOf(vault, message, visit)) signer.signedDate = visit.date;
    noteFiles(vault, message, visit, 'AttachmentEsigned', 'ESignature');
  },
  decline: (vault, message, visit) => {
    for (const signer of signersOf(vault, message, visit))
      Object.assign(signer, {
        declinedDate: visit.date,
        declineReason: 'The amount on page 1 is not what we agreed on.',
      });
    noteFiles(vault, message, visit, 'AttachmentEsignDeclined', 'ESignature');
  },
} satisfies Record<string, (vault: Vault, message: Message, visit: Visit) => void>;

export type Act = keyof typeof acts;

export const isAct = (name: string): name is Act => Object.hasOwn(acts, name);

const filesOf = ({ files }: Vault, { fileGuids }: Message) => fileGuids.map((guid) => files.get(guid)!);

const signersOf = (vault: Vault, message: Message, { actor }: Visit) =>
  filesOf(vault, message).flatMap(({ signers }) => signers.filter(({ emailAddress }) => emailAddress === actor));

function noteFiles(vault: Vault, message: Message, visit: Visit, type: string, kind?: StoredFile['type']): void {
  for (const file of filesOf(vault, message)) if (!kind || file.type === kind) note(vault, visit, type, { file });
}

/** Describes a message and its history, to seed in one step for samples, tests and demos. */
export interface Arrival
  extends Partial<Pick<Message, 'cc' | 'bcc' | 'bodyFormat' | 'password' | 'extensions' | 'isLowerCase'>> {
  /** The guid is derived from this, so that it is stable across restarts. */
  key?: string;
  from: string;
  to: string[];
  subject: string;
  body: string;
  date: string;
  options?: Partial<MessageOptions>;
  files?: Enclosure[];
  isDraft?: boolean;
  expiryDate?: string;
  expiryGroup?: string;
  retentionDate?: string;
  /** If set, the sender recalled the message with this reason. */
  recall?: string;
  action?: Message['action'];
  parentGuid?: string;
  /** Each user's actions on the message, in order, keyed by address. */
  acts?: Record<string, Act[]>;
}

const minute = 60_000;

/** Adds minutes to a date, capped at the current time. */
const later = (date: string, minutes: number): string =>
  new Date(Math.min(Date.parse(date) + minutes * minute, Date.now())).toISOString();

/** Stores a file as uploaded by the draft's sender, and attaches it. */
export function addEnclosure(vault: Vault, draft: Message, enclosure: Enclosure & { data: Buffer }): void {
  const { name, data, uploaded, ...more } = enclosure;
  const facts = { fileName: name, size: data.length, chunks: [data], uploadedBy: draft.sender, uploadDate: draft.date };
  const file = addFile(vault, { ...facts, ...more });
  if (uploaded !== undefined) setUploadedShare(file, data, uploaded);
  attach(vault, draft, file.guid);
}

export async function arrive(vault: Vault, arrival: Arrival): Promise<Message> {
  const {
    key,
    from,
    date,
    options,
    files = [],
    isDraft,
    recall: reason,
    acts: done = {},
    parentGuid,
    ...rest
  } = arrival;
  const visitBy = (actor: string, after = 0): Visit => ({
    ...{ actor, date: later(date, after), clientName: 'WebApp', clientVersion: '7.20' },
    ipAddress: '192.0.2.17',
  });

  const loadedFiles = await Promise.all(files.map(async (file) => ({ ...file, data: await file.data })));
  const message = reserve(vault, visitBy(from), {
    ...rest,
    ...(key && { guid: guidFrom(key) }),
    ...(parentGuid && { parentGuid: dashed(parentGuid) }),
    ...(options && { options: { ...defaultOptions, ...options } }),
  });
  for (const [i, file] of loadedFiles.entries())
    addEnclosure(vault, message, { ...file, ...(key && { guid: guidFrom(`${key} file ${i}`) }) });
  if (isDraft) return message;

  deliver(vault, message, visitBy(from));
  for (const [i, [actor, names]] of Object.entries(done).entries())
    for (const [j, name] of names.entries()) acts[name](vault, message, visitBy(actor, 17 + 53 * i + 6 * j));
  if (reason !== undefined) recall(vault, message, visitBy(from, 240), reason, true);
  return message;
}

/** The `Arrival` fields for a reply to, or forward of, the seeded message with this key. */
export const answerTo = (key: string, action: Message['action'] = 'reply') => ({ parentGuid: guidFrom(key), action });
