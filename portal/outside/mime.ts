import { randomUUID } from 'node:crypto';
import PostalMime, { addressParser, type Address as ParsedAddress } from 'postal-mime';
import type { Address, MailContent } from './Mailbox.ts';

const flatten = (parsed: ParsedAddress[] = []): Address[] =>
  parsed.flatMap((one) => one.group ?? [one]).map(({ name, address = '' }) => ({ name, address }));

export const readAddresses = (header: string | string[] = ''): Address[] =>
  flatten(addressParser([header].flat().join(', ')));

/** Who gets the replies, if not the sender. */
export const replyToOf = ({ headers }: MailContent): Address[] =>
  readAddresses(Object.entries(headers).find(([name]) => name.toLowerCase() === 'reply-to')?.[1]);

/** The headers that have a field of their own, or describe the encoding. */
const ownHeader = /^(from|to|cc|bcc|subject|date|mime-version|content-.*)$/;

/** Parses a MIME text. `from` and `date` are absent if their headers are. */
export async function readMime(raw: string | Buffer): Promise<Partial<MailContent>> {
  const mail = await PostalMime.parse(raw);
  const files = mail.attachments.map(({ filename, mimeType, content, contentId, related }) => ({
    id: randomUUID(),
    name: filename ?? '',
    type: mimeType,
    data: Buffer.from(content as ArrayBuffer),
    contentId: contentId?.replace(/^<|>$/g, ''),
    isRelated: related,
  }));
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
    files: files.filter(({ type }) => type !== 'text/calendar'),
    calendar: files.find(({ type }) => type === 'text/calendar')?.data.toString(),
    raw: `${raw}`,
  };
}

export const addressHeader = (addresses: Address[]): string =>
  addresses.map(({ name, address }) => (name ? `${JSON.stringify(name)} <${address}>` : address)).join(', ');

/** The MIME text that a mail was handed in as, or else its headers and body, without files. */
export function rawOf({ raw, from, to, cc, bcc, subject, headers, html, text }: MailContent): string {
  const fields = {
    From: addressHeader([from]),
    To: addressHeader(to),
    Cc: addressHeader(cc),
    Bcc: addressHeader(bcc),
    Subject: subject,
    ...headers,
    'Content-Type': `text/${html === undefined ? 'plain' : 'html'}; charset=utf-8`,
  };
  const lines = Object.entries(fields).flatMap(([name, value]) => (value ? [`${name}: ${value}`] : []));
  return raw ?? [...lines, '', html ?? text ?? ''].join('\r\n');
}
