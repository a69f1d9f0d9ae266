import { findPerson } from '../accounts/people.ts';
import type { Call } from '../routes.ts';
import type { World } from '../World.ts';
import { blindCopiesFor, carrierOf, isOpenTo, isSpent, recipientsOf, statusOf } from './access.ts';
import { countActors } from './events.ts';
import { canPreview, extensionOf } from './fileKinds.ts';
import { labelsOf } from './labels.ts';
import { type Label, type Message, type StoredFile, undashed, vaultOf } from './Vault.ts';

/** An address as a client has to expect it: not always in the letter case of the account. */
function spelled(world: World, address: string): string {
  const { typedAddress = '' } = findPerson(world, address) ?? {};
  return typedAddress.toLowerCase() === address ? typedAddress : address;
}

export const personRecord = (world: World, address: string) => {
  const person = findPerson(world, address);
  const { guid, firstName = '', lastName = '' } = person ?? {};
  return { guid, email: spelled(world, address), firstName, lastName };
};

export const labelRecord = ({ guid, name, systemType, parentGuid }: Label) => ({
  labelGuid: guid,
  name,
  systemType,
  isSystem: systemType !== '',
  allowAssetAdd: true,
  allowAssetRemove: true,
  parentLabelGuid: parentGuid,
});

/** Tracking is visible to the sender, and to recipients if the sender shares it. */
export const seesTracking = ({ options, sender, isDraft }: Message, address: string): boolean =>
  !isDraft && options.allowTracking && (options.shareTracking || sender === address);

function messageSummary(call: Call, message: Message) {
  const { events } = vaultOf(call);
  const own = events.filter(({ messageGuid }) => messageGuid === message.guid);
  const count = (...types: string[]) => countActors(own, ...types);
  return {
    totalRecipients: recipientsOf(message).length,
    totalReceived: count('MessageReceived'),
    totalRetrieved: count('MessageReceived'),
    totalReviewed: count('MessageReviewed'),
    totalSeen: count('MessageReceived', 'MessageReviewed'),
    totalReplied: count('MessageReplied'),
    totalForwarded: count('MessageForwarded'),
    totalPrinted: count('MessagePrinted'),
    totalDeleted: count('MessageDeleted'),
  };
}

/** A word as this message's records spell it: a client has to expect any letter case. */
const written = (message: Message | undefined, word: string) => (message?.isLowerCase ? word.toLowerCase() : word);

const optionsOf = (message: Message) => ({
  ...message.options,
  fyeoType: written(message, message.options.fyeoType),
});

/** The searchable texts of a message. The body is excluded if it is password-protected or no longer readable. */
export function textsOf({ world, user }: Call, message: Message): string[] {
  const people = [message.sender, ...recipientsOf(message)].map((address) => personRecord(world, address));
  const isLocked = message.options.fyeoType !== 'Disabled' || !isOpenTo(message, user.emailAddress);
  return [
    message.subject,
    isLocked ? '' : message.body.replace(/<[^>]*>/g, ' '),
    ...people.map(({ firstName, lastName, email }) => `${firstName} ${lastName} ${email}`),
  ];
}

/** The fields common to a list row and a full message. */
function messageHead(call: Call, message: Message) {
  const { world, user } = call;
  const { emailAddress } = user;
  const people = (addresses: string[]) => addresses.map((address) => personRecord(world, address));
  const { files } = vaultOf(call);
  return {
    subject: message.subject,
    date: message.date,
    sender: personRecord(world, message.sender),
    to: people(message.to),
    cc: people(message.cc),
    bcc: people(blindCopiesFor(message, emailAddress)),
    messageOptions: optionsOf(message),
    expiryDate: message.expiryDate,
    retentionDate: message.retentionDate,
    attachments: message.fileGuids.flatMap((guid) => fileRecord(call, files.get(guid)!, message)),
  };
}

export function messageRow(call: Call, message: Message) {
  const { emailAddress } = call.user;
  const copy = message.copies.get(emailAddress);
  const method = message.sender === emailAddress ? 'Sent' : 'Received';
  const isUsedUp = isSpent(message, emailAddress);
  return {
    guid: undashed(message.guid),
    ...messageHead(call, message),
    retrieved: copy?.isRetrieved ?? false,
    status: written(message, copy?.place === 'archive' ? 'Archive' : isUsedUp ? 'Expired' : statusOf(message)),
    ...{ method, direction: method, senderIpAddress: '127.0.0.1' },
    trackingSummary: seesTracking(message, emailAddress) ? messageSummary(call, message) : undefined,
  };
}

export function messageRecord(call: Call, message: Message) {
  const { emailAddress } = call.user;
  const copy = message.copies.get(emailAddress);
  return {
    ...messageHead(call, message),
    guid: message.guid,
    parentGuid: message.parentGuid,
    action: message.isDraft ? message.action : undefined,
    conversationGuid: message.isDraft ? undefined : message.conversationGuid,
    status: written(message, statusOf(message)),
    messageOptions: {
      ...optionsOf(message),
      retentionDate: message.retentionDate,
      archive: copy?.place === 'archive' || undefined,
    },
    expiryGroup: message.expiryGroup,
    recallReason: message.recall?.reason,
    recallDate: message.recall?.date,
    lastArchiveDate: copy?.archiveDate,
    extensions: message.extensions,
    labels: labelsOf(vaultOf(call), emailAddress)
      .filter(({ messageGuids }) => messageGuids.has(message.guid))
      .map(labelRecord),
  };
}

function fileStatus({ isDeleted, chunks }: StoredFile, message: Message | undefined, hasAccess: boolean): string {
  if (isDeleted) return 'Deleted';
  if (!chunks.every(Boolean)) return chunks.some(Boolean) ? 'Uploading' : 'Created';
  if (hasAccess || !message) return 'Completed';
  return message.recall ? 'Recalled' : 'Expired';
}

function fileSummary(call: Call, { guid, signers }: StoredFile, message: Message) {
  const events = vaultOf(call).events.filter(({ fileGuid }) => fileGuid === guid);
  const others = events.filter(({ actor }) => actor !== message.sender);
  return {
    totalRecipients: recipientsOf(message).length,
    totalReviewed: countActors(others, 'AttachmentReviewed'),
    totalSeen: countActors(others, 'AttachmentReviewed', 'AttachmentPreviewed', 'AttachmentDownloaded'),
    totalPreviewed: countActors(others, 'AttachmentPreviewed'),
    totalDownloaded: countActors(others, 'AttachmentDownloaded'),
    totalPrinted: countActors(others, 'AttachmentPrinted'),
    totalEsigned: signers.filter(({ signedDate }) => signedDate).length,
    totalESignaturesRequired: signers.length,
  };
}

/** The API record of a file for the current user. `message` is the one it is attached to, looked up if omitted. */
export function fileRecord(call: Call, file: StoredFile, message?: Message) {
  const { emailAddress } = call.user;
  const carrier = message ?? carrierOf(vaultOf(call), file, emailAddress);
  const hasAccess = !file.isDeleted && (carrier ? isOpenTo(carrier, emailAddress) : file.uploadedBy === emailAddress);
  const own = file.signers.find((signer) => signer.emailAddress === emailAddress);
  const isOpenForSigning =
    carrier !== undefined && !carrier.isDraft && !file.signers.some(({ declinedDate }) => declinedDate);
  return {
    guid: file.guid,
    fileName: file.fileName,
    fileSize: file.size,
    type: written(carrier, file.type),
    status: written(carrier, fileStatus(file, carrier, hasAccess)),
    uploadDate: file.uploadDate,
    uploadedBy: spelled(call.world, file.uploadedBy),
    canPreview: canPreview(file.fileName),
    hasAccess,
    originalFileExtension: extensionOf(file.fileName),
    attachmentOptions: {
      fyeoType: written(carrier, carrier?.options.fyeoType ?? 'Disabled'),
      trackingEnabled: carrier?.options.allowTracking ?? true,
      trackingShared: carrier?.options.shareTracking ?? true,
      retentionDate: carrier?.retentionDate,
    },
    trackingSummary: carrier && seesTracking(carrier, emailAddress) ? fileSummary(call, file, carrier) : undefined,
    eSignatureRequired: isOpenForSigning && own !== undefined && !own.signedDate,
    eSignatureDeclined: own?.declinedDate !== undefined,
    eSignatureDeadline: file.deadline,
    dateSigned: own?.signedDate,
    expiryDate: carrier?.expiryDate,
    retentionDate: carrier?.retentionDate,
    qrCodeXPosition: file.qrCodeXPosition,
    qrCodeYPosition: file.qrCodeYPosition,
    recipients: carrier
      ? [...carrier.to, ...carrier.cc, ...blindCopiesFor(carrier, emailAddress)].map((one) =>
          personRecord(call.world, one),
        )
      : [],
    shares: carrier?.recall
      ? [{ assetGuid: file.guid, unshareDate: carrier.recall.date, unshareReason: 'Recalled by Message' }]
      : [],
    extensions: file.extensions,
  };
}
