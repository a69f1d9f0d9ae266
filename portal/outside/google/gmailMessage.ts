/*
 * Turns a stored mail into the record in which Gmail hands out a message. gmailMessage and
 * attachedData each write the mail as MIME and parse it into a tree of parts. Nothing is kept
 * between the two calls: an attachment id carries the mail id and the part id, and it matches as
 * long as the mail's parts stay the same.
 */
import { randomUUID } from 'node:crypto';
import type { GmailWireMessage, GmailWirePart } from '#model/mail/google';
import type { Mail } from '../Mailbox.ts';
import { addressHeader, rawOf } from '../mime.ts';
import { type MimePart, readParts } from '../mimeParts.ts';

/** The bytes of a text that still comes with its mail. A longer one is fetched like a file. */
const textLimit = 500_000;

/** Gmail gives a file another id each time that its mail is read. All of them stay good. */
const attachmentId = ({ id }: Mail, part: MimePart) => `${id}-${part.id}-${randomUUID()}`;

function wirePart(mail: Mail, part: MimePart): GmailWirePart {
  const { type: mimeType, name: filename, headers, content, parts } = part;
  // An unnamed text of up to 500,000 bytes comes inline. A named or longer one gets an attachment
  // id, and a multipart has neither, only its children.
  const isEnclosed = mimeType.startsWith('text/') && !filename && content.length <= textLimit;
  const data = isEnclosed
    ? { data: content.toString('base64url') }
    : !mimeType.startsWith('multipart/') && { attachmentId: attachmentId(mail, part) };
  const children = parts.length > 0 && { parts: parts.map((child) => wirePart(mail, child)) };
  return { mimeType, filename, headers, body: { size: content.length, ...data }, ...children };
}

const allParts = (part: MimePart): MimePart[] => [part, ...part.parts.flatMap(allParts)];

export const attachedData = (mail: Mail, id = ''): Buffer | undefined =>
  allParts(readParts(rawOf(mail))).find((part) => id.startsWith(`${mail.id}-${part.id}-`))?.content;

export const labelIdsOf = ({ folderIds, isRead }: Mail): string[] => (isRead ? folderIds : [...folderIds, 'UNREAD']);

export function gmailMessage(mail: Mail): GmailWireMessage {
  const payload = wirePart(mail, readParts(rawOf(mail)));
  const fields = {
    From: addressHeader([mail.from]),
    To: addressHeader(mail.to),
    Cc: addressHeader(mail.cc),
    Bcc: addressHeader(mail.bcc),
    Subject: mail.subject,
    Date: new Date(mail.date).toUTCString(),
    ...mail.headers,
  };
  // Empty values are dropped, so a mail without copies has no Cc header. A header stored with the
  // mail replaces the computed one of the same name.
  const headers = Object.entries(fields).flatMap(([name, value]) => (value ? [{ name, value }] : []));
  // The content headers exist only in the parsed tree. Its other headers are left out, since the
  // mail's own fields supply them.
  const contentHeaders = payload.headers?.filter(({ name }) => /^content-/i.test(name)) ?? [];
  return {
    id: mail.id,
    threadId: mail.threadId,
    labelIds: labelIdsOf(mail),
    internalDate: `${Date.parse(mail.date)}`,
    payload: { ...payload, headers: [...headers, ...contentHeaders] },
  };
}
