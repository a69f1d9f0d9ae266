import type { GmailWireMessage, GmailWirePart } from '#model/mail/google';
import type { Mail, MailFile } from '../Mailbox.ts';
import { addressHeader } from '../mime.ts';

const headerList = (headers: Record<string, string | undefined>) =>
  Object.entries(headers).flatMap(([name, value]) => (value ? { name, value } : []));

function textPart(mimeType: string, text: string, charset = 'UTF-8'): GmailWirePart {
  const bytes = Buffer.from(text, charset === 'UTF-8' ? 'utf8' : 'latin1');
  const headers = headerList({ 'Content-Type': `${mimeType}; charset="${charset}"` });
  return { mimeType, filename: '', headers, body: { size: bytes.length, data: bytes.toString('base64url') } };
}

function filePart({ id, name, type, data, contentId }: MailFile): GmailWirePart {
  const headers = headerList({
    'Content-Type': `${type}; name="${name}"`,
    'Content-Disposition': `${contentId ? 'inline' : 'attachment'}; filename="${name}"`,
    'Content-ID': contentId && `<${contentId}>`,
    'X-Attachment-Id': contentId,
  });
  return { mimeType: type, filename: name, headers, body: { size: data.length, attachmentId: id } };
}

function multipart(kind: string, parts: GmailWirePart[]): GmailWirePart {
  const mimeType = `multipart/${kind}`;
  return { mimeType, filename: '', headers: headerList({ 'Content-Type': mimeType }), body: { size: 0 }, parts };
}

/** The attachments, including an invitation's iCalendar file. */
export function filesOf({ files, calendar }: Mail): MailFile[] {
  if (!calendar) return files;
  return [...files, { id: 'invite', name: 'invite.ics', type: 'application/ics', data: Buffer.from(calendar) }];
}

function partTree(mail: Mail): GmailWirePart {
  const { html, text, charset, calendar } = mail;
  // Some programs send the invitation as the whole mail, which then has no attachment.
  if (calendar && !text && !html) return textPart('text/calendar', calendar);
  const texts = [textPart('text/plain', text ?? html?.replace(/<[^>]*>/g, ' ').trim() ?? '', charset)];
  if (html !== undefined) texts.push(textPart('text/html', html, charset));
  if (calendar) texts.push(textPart('text/calendar', calendar));
  const body = texts.length > 1 ? multipart('alternative', texts) : texts[0]!;
  const files = filesOf(mail);
  const related = [body, ...files.filter(({ isRelated }) => isRelated).map(filePart)];
  const content = related.length > 1 ? multipart('related', related) : body;
  const others = files.filter(({ isRelated }) => !isRelated).map(filePart);
  return others.length > 0 ? multipart('mixed', [content, ...others]) : content;
}

export const labelIdsOf = ({ folderIds, isRead }: Mail): string[] => (isRead ? folderIds : [...folderIds, 'UNREAD']);

export function gmailMessage(mail: Mail): GmailWireMessage {
  const tree = partTree(mail);
  const headers = headerList({
    From: addressHeader([mail.from]),
    To: addressHeader(mail.to),
    Cc: addressHeader(mail.cc),
    Bcc: addressHeader(mail.bcc),
    Subject: mail.subject,
    Date: new Date(mail.date).toUTCString(),
    ...mail.headers,
  });
  return {
    id: mail.id,
    threadId: mail.threadId,
    labelIds: labelIdsOf(mail),
    internalDate: `${Date.parse(mail.date)}`,
    payload: { ...tree, headers: [...headers, ...(tree.headers ?? [])] },
  };
}
