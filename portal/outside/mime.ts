import { randomUUID } from 'node:crypto';
import PostalMime, { addressParser, decodeWords, type Address as ParsedAddress } from 'postal-mime';
import { type Address, headerOf, type MailContent, type MailFile } from './Mailbox.ts';

const flatten = (parsed: ParsedAddress[] = []): Address[] =>
  parsed.flatMap((one) => one.group ?? [one]).map(({ name, address = '' }) => ({ name, address }));

export const readAddresses = (header: string | string[] = ''): Address[] =>
  flatten(addressParser([header].flat().join(', ')));

/** Who gets the replies, if not the sender. */
export const replyToOf = (mail: MailContent): Address[] => readAddresses(headerOf(mail, 'Reply-To'));

/** The headers that have a field of their own, or describe the encoding. */
const ownHeader = /^(from|to|cc|bcc|subject|date|mime-version|content-.*)$/;

const subjectOf = (mail: ArrayBuffer) => decodeWords(/^Subject: *(.*)/im.exec(Buffer.from(mail).toString())?.[1] ?? '');

/** Parses a MIME text. `from` and `date` are absent if their headers are. */
export async function readMime(raw: string | Buffer): Promise<Partial<MailContent>> {
  const mail = await PostalMime.parse(raw, { forceRfc822Attachments: true });
  const invitation = mail.attachments.find(({ method }) => method && method !== 'PUBLISH');
  const files = mail.attachments.filter((file) => file !== invitation);
  const headers = mail.headers.filter(({ key }) => !ownHeader.test(key));
  return {
    ...(mail.from && { from: flatten([mail.from])[0] }),
    ...(mail.date && { date: mail.date }),
    to: flatten(mail.to),
    cc: flatten(mail.cc),
    bcc: flatten(mail.bcc),
    subject: mail.subject ?? '',
    html: mail.html,
    text: mail.text,
    headers: Object.fromEntries(headers.map(({ originalKey, value }) => [originalKey, value])),
    files: files.map(({ filename, mimeType, content, contentId, disposition }) => ({
      id: randomUUID(),
      // Graph names an attached mail by its subject, and leaves out the ending
      name: filename ?? (mimeType === 'message/rfc822' ? subjectOf(content as ArrayBuffer) : ''),
      type: mimeType,
      data: Buffer.from(content as ArrayBuffer),
      contentId: contentId?.replace(/^<|>$/g, ''),
      isInline: disposition ? disposition === 'inline' : undefined,
    })),
    calendar: invitation && Buffer.from(invitation.content as ArrayBuffer).toString(),
    raw: `${raw}`,
  };
}

export const addressHeader = (addresses: Address[]): string =>
  addresses.map(({ name, address }) => (name ? `${JSON.stringify(name)} <${address}>` : address)).join(', ');

const part = (type: string, content: Buffer, ...headers: string[]) =>
  [`Content-Type: ${type}`, ...headers, 'Content-Transfer-Encoding: base64', '', content.toString('base64')].join(
    '\r\n',
  );

const textPart = (type: string, text: string, charset: MailContent['charset'] = 'UTF-8') =>
  part(`${type}; charset="${charset}"`, Buffer.from(text, charset === 'UTF-8' ? 'utf8' : 'latin1'));

function calendarPart(text: string): string {
  const method = /^METHOD:(\w+)/m.exec(text)?.[1];
  return textPart(`text/calendar${method ? `; method=${method}` : ''}`, text);
}

function filePart({ name, type, data, contentId }: Pick<MailFile, 'name' | 'type' | 'data' | 'contentId'>): string {
  const file = JSON.stringify(name);
  const id = contentId ? [`Content-ID: <${contentId}>`, `X-Attachment-Id: ${contentId}`] : [];
  const disposition = `Content-Disposition: ${contentId ? 'inline' : 'attachment'}; filename=${file}`;
  return part(`${type}; name=${file}`, data, disposition, ...id);
}

/** A single part needs no container. The parts are in Base64, so none of them has the boundary. */
function multipart(kind: string, parts: string[]): string {
  if (parts.length === 1) return parts[0]!;
  const lines = parts.flatMap((text) => [`--${kind}`, text]);
  return [`Content-Type: multipart/${kind}; boundary=${kind}`, '', ...lines, `--${kind}--`].join('\r\n');
}

function contentText({ html, text, charset, calendar, files }: MailContent): string {
  // Some programs send the invitation as the whole mail, which then has no attachment.
  if (calendar && !text && !html && files.length === 0) return calendarPart(calendar);
  const texts = [textPart('text/plain', text ?? html?.replace(/<[^>]*>/g, ' ').trim() ?? '', charset)];
  if (html !== undefined) texts.push(textPart('text/html', html, charset));
  if (calendar) texts.push(calendarPart(calendar));
  const attached = calendar ? [{ name: 'invite.ics', type: 'application/ics', data: Buffer.from(calendar) }] : [];
  return multipart('mixed', [multipart('alternative', texts), ...[...files, ...attached].map(filePart)]);
}

/** The MIME text that a mail was handed in as, or else one that is made of its fields. */
export function rawOf(mail: MailContent): string {
  if (mail.raw !== undefined) return mail.raw;
  const fields = {
    From: addressHeader([mail.from]),
    To: addressHeader(mail.to),
    Cc: addressHeader(mail.cc),
    Bcc: addressHeader(mail.bcc),
    Subject: mail.subject,
    ...mail.headers,
  };
  const lines = Object.entries(fields).flatMap(([name, value]) => (value ? [`${name}: ${value}`] : []));
  return [...lines, contentText(mail)].join('\r\n');
}
