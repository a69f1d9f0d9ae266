import { randomUUID } from 'node:crypto';
import { findTicket, sendMail } from '../accounts/mails.ts';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { serviceSettings } from '../settings.ts';
import { carrierOf, findFile, findOwnFile, isOpenTo, isPast, passwordOf } from '../vault/access.ts';
import { mainAddress } from '../vault/addresses.ts';
import { note, noteChange, visitOf } from '../vault/events.ts';
import { personRecord } from '../vault/records.ts';
import { dashed, type Message, type Placeholder, type Signer, vaultOf } from '../vault/Vault.ts';
import { picturesOf } from './signature.ts';

type SentSigner = Partial<Omit<Signer, 'placeholders'>> & { placeholders?: Array<Partial<Placeholder>> };

function readPlaceholder(sent: Partial<Placeholder>): Placeholder {
  const { guid = randomUUID(), type = 'Signature', xPosition = 0, yPosition = 0, page = 1 } = sent;
  if (!['Signature', 'Initials'].includes(type)) throw new Refusal('928', 'This type of box is unknown.');
  if (![xPosition, yPosition, page].every(Number.isInteger))
    throw new Refusal('928', 'The position and the page of a box must be whole numbers.');
  return { guid, type, xPosition, yPosition, page };
}

/** Finds the document and the user's signer entry. Throws unless the user has still to sign. */
function findPendingSigner(call: Call) {
  const vault = vaultOf(call);
  const file = vault.files.get(dashed(call.params.guid));
  const message = file && carrierOf(vault, file, call.user.emailAddress);
  if (!message) throw new Refusal('907', 'You have no access to this document.');
  if (file.isDeleted || message.isDraft || !isOpenTo(message, call.user.emailAddress))
    throw new Refusal('1091', 'This document is not open for signing.');
  const signer = file.signers.find(({ emailAddress }) => emailAddress === call.user.emailAddress);
  if (!signer) throw new Refusal('1094', 'You are not asked to sign this document.');
  if (file.signers.some(({ declinedDate }) => declinedDate)) throw new Refusal('1091', 'This document was declined.');
  if (signer.signedDate) throw new Refusal('1092', 'You signed this document already.');
  if (isPast(file.deadline)) throw new Refusal('800', 'The deadline for signing has passed.');
  return { file, signer, message };
}

/** Whether the request proves the user's identity, as far as the portal or the message demands it. */
function hasProof(call: Call, { options, password: pin }: Message): boolean {
  const password = passwordOf(call);
  const isForced = serviceSettings(call, call.portal).forceESignatureReauthentication?.enabled;
  if (isForced || options.fyeoType === 'AccountPassword')
    return password ? password === call.user.password : redeemReauthToken(call);
  return options.fyeoType !== 'UniquePassword' || password === pin;
}

/** A token from the identity provider serves its own person, once. */
function redeemReauthToken({ world, headers, user, portal }: Call): boolean {
  const ticket = findTicket(world, 'reauth', headers['x-vp-auth-audit'], '907');
  world.tickets.delete(ticket.token);
  return ticket.emailAddress === user.emailAddress && ticket.portal === portal.code;
}

function sign(call: Call) {
  const { file, signer, message } = findPendingSigner(call);
  if (file.signers.some(({ order, signedDate }) => order < signer.order && !signedDate))
    throw new Refusal('1094', 'Others have to sign before you.');
  if (!hasProof(call, message)) throw new Refusal('907', 'This password is wrong.');
  const { firstName, lastName } = call.user;
  const plain = (name: unknown) => `${name ?? ''}`.trim().replace(/\s+/g, ' ').toLowerCase();
  if (plain(call.body.answer) !== plain(`${firstName} ${lastName}`))
    throw new Refusal('1093', 'This is not your full name.');
  const visit = visitOf(call);
  signer.signedDate = visit.date;
  signer.pictures = picturesOf(call.user);
  note(vaultOf(call), visit, 'AttachmentEsigned', { file });
}

function decline(call: Call) {
  const { file, signer } = findPendingSigner(call);
  const visit = visitOf(call);
  signer.declinedDate = visit.date;
  signer.declineReason = call.body.reason;
  note(vaultOf(call), visit, 'AttachmentEsignDeclined', { file });
}

function remind(call: Call) {
  const file = findOwnFile(call);
  const addresses: string[] = [call.body.emailAddresses ?? []].flat();
  for (const address of addresses) {
    const to = mainAddress(call, address);
    note(vaultOf(call), visitOf(call), 'ReminderSent', { file, owner: to });
    const text = `${file.fileName} waits for you at ${call.portal.name}.`;
    sendMail(call.world, { to, subject: 'A document still waits for you', text });
  }
}

export const signatureRoutes: Routes = {
  'GET /attachments/{guid}/signatures': (call) => ({
    signatures: findFile(call).file.signers.map(({ emailAddress, pictures, ...signer }) => ({
      user: personRecord(call.world, emailAddress),
      ...signer,
    })),
  }),
  'GET /attachments/{guid}/draft/signatures': (call) => ({
    signatures: findOwnFile(call).signers.map(({ emailAddress, order, placeholders }) => ({
      ...{ emailAddress, order, placeholders },
    })),
  }),
  'PUT /attachments/{guid}/draft/signatures': (call) => {
    const file = findOwnFile(call);
    if (file.isSent) throw new Refusal('800', 'This document was sent already.');
    const signatures: SentSigner[] = call.body.signatures ?? [];
    file.signers = signatures.map(({ emailAddress = '', order = 1, placeholders = [] }) => ({
      emailAddress: mainAddress(call, emailAddress),
      order,
      placeholders: placeholders.map(readPlaceholder),
    }));
  },
  'POST /attachments/{guid}/signature': sign,
  'POST /attachments/{guid}/signature/decline': decline,
  'POST /attachments/{guid}/reminder': remind,
  'PUT /attachments/{guid}/deadline': (call) => {
    const file = findOwnFile(call);
    file.deadline = call.body.eSignatureDeadline;
    noteChange(vaultOf(call), file);
  },
};
