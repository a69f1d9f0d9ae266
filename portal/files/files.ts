import { Bytes, type Call, Refusal, type Routes } from '../routes.ts';
import { carrierOf, findFile, findOwnFile, lockOf, passwordOf, recipientsOf } from '../vault/access.ts';
import { hasDigest } from '../vault/content.ts';
import { note, visitOf } from '../vault/events.ts';
import { type Filter, readFilter } from '../vault/jsv.ts';
import { inOrder, meets, pageOf } from '../vault/pages.ts';
import { fileRecord } from '../vault/records.ts';
import { dashed, type Message, type StoredFile, vaultOf } from '../vault/Vault.ts';
import { qrCodeOf } from './signedDocument.ts';

interface Found {
  file: StoredFile;
  /** The user's messages that the file is attached to. */
  messages: Message[];
}

function filesOf(call: Call): Found[] {
  const vault = vaultOf(call);
  const found = new Map<string, Found>();
  for (const message of vault.messages.values()) {
    const copy = message.copies.get(call.user.emailAddress);
    if (!copy || copy.place === 'purged') continue;
    for (const guid of message.fileGuids) {
      if (!found.has(guid)) found.set(guid, { file: vault.files.get(guid)!, messages: [] });
      found.get(guid)!.messages.push(message);
    }
  }
  return [...found.values()];
}

/** Parses the search filter into a predicate for files. */
function matcherFor(call: Call, filter: Filter): (found: Found) => boolean {
  const { emailAddress } = call.user;
  const types = filter.all('types');
  const associations = filter.all('associations');
  const guids = filter.all('attachmentGuids').map(dashed);
  const groups = filter.all('attachmentGroupGuids').map(dashed);
  const campaignGuid = dashed(filter.one('campaignGuid'));
  const digest = filter.one('hashValue').toLowerCase();
  const isList = !guids.length && !groups.length && !campaignGuid;

  return ({ file, messages }) => {
    if (guids.length && !guids.includes(file.guid)) return false;
    if (groups.length && !groups.includes(file.groupGuid ?? '')) return false;
    if (campaignGuid && !messages.some((message) => message.campaignGuid === campaignGuid)) return false;
    if (types.length && !types.includes(file.type)) return false;

    const sent = messages.filter(({ isDraft }) => !isDraft);
    const isSent = sent.some(({ sender }) => sender === emailAddress);
    const isReceived = sent.some((message) => recipientsOf(message).includes(emailAddress));
    // Lists omit files of drafts and the per-recipient copies of the user's own campaigns.
    if (isList && (!sent.length || (isSent && file.groupGuid))) return false;
    const kinds = [isSent && 'Sent', isReceived && 'Received'];
    if (associations.length && !associations.some((one) => kinds.includes(one))) return false;

    if (digest && !hasDigest(file, filter.one('hashAlgorithm'), digest)) return false;
    const texts = () => [file.fileName, file.uploadedBy, ...messages.map(({ subject }) => subject)];
    return meets(filter, file, file.uploadDate, texts);
  };
}

function search(call: Call) {
  const found = filesOf(call).filter(matcherFor(call, readFilter(call.query.get('filter'))));
  const direction = readFilter(call.query.get('sort')).one('direction');
  return pageOf(
    call,
    inOrder(found, ({ file }) => file.uploadDate, direction),
    ({ file }) => fileRecord(call, file),
  );
}

/** The record of a file that the user received in a message since recalled. It tells when and why access ended. */
function recalledRecord(call: Call) {
  const vault = vaultOf(call);
  const { emailAddress } = call.user;
  const file = vault.files.get(dashed(call.params.guid));
  const message = file && !file.isDeleted ? carrierOf(vault, file, emailAddress) : undefined;
  return file && message?.recall && message.sender !== emailAddress ? fileRecord(call, file, message) : undefined;
}

function details(call: Call) {
  const recalled = recalledRecord(call);
  if (recalled) return recalled;
  const { file, message } = findFile(call);
  const record = fileRecord(call, file, message);
  const { canPreview, attachmentOptions } = record;
  if (message && lockOf(message, call.user, passwordOf(call)))
    throw new Refusal('38', 'This file needs its password.', 200, { canPreview, attachmentOptions });
  return record;
}

function update(call: Call) {
  const file = findOwnFile(call);
  const { type, useQrCodeCoordinates, qrCodeXPosition, qrCodeYPosition } = call.body;
  if (type) file.type = `${type}`.toLowerCase() === 'esignature' ? 'ESignature' : 'Normal';
  if (useQrCodeCoordinates) Object.assign(file, { qrCodeXPosition, qrCodeYPosition });
}

export const fileRoutes: Routes = {
  'GET /attachments/search': search,
  'GET /attachments/{guid}/details': details,
  'PUT /attachments/{guid}': update,
  'DELETE /attachments/{guid}': (call) => {
    const file = findOwnFile(call);
    file.isDeleted = true;
    note(vaultOf(call), visitOf(call), 'AttachmentDeleted', { file });
  },
  'PUT /attachments/{guid}/extensions': (call) => {
    findOwnFile(call).extensions = call.body.extensions ?? [];
  },
  'POST /attachments/{guid}/tracking/print': (call) => {
    note(vaultOf(call), visitOf(call), 'AttachmentPrinted', { file: findFile(call).file });
  },
  'GET /attachments/{guid}/qrcode': (call) => new Bytes(qrCodeOf(call, findFile(call).file), 'image/png'),
};
