import { arrayBufferToBase64 } from '#base/bytes';
import type { MailAddress } from '#model/mail/BasicMail';
import type { GmailFile, GmailHeaders } from '#model/mail/google';
import { parseAddresses } from '#model/mail/mailAddresses';

const base64Of = (text: string) => arrayBufferToBase64(new TextEncoder().encode(text).buffer);
const isPlainAscii = (text: string) => /^[\t -~]*$/.test(text);
/** A line break in a value would start another header. */
const oneLine = (text: string) => text.replace(/[\r\n]+/g, ' ');

/** RFC 2047 allows 75 characters for a word; eleven code points always fit. */
const encodedWords = (text: string) =>
  (text.match(/.{1,11}/gsu) ?? []).map((piece) => `=?UTF-8?B?${base64Of(piece)}?=`).join('\r\n ');

function displayName(name: string): string {
  if (!isPlainAscii(name)) return encodedWords(name);
  return /[()<>[\]:;@\\,."]/.test(name) ? `"${name.replace(/["\\]/g, '\\$&')}"` : name;
}

function addressList(addresses: readonly MailAddress[]): string {
  const entries = addresses.map(({ name, address }) => {
    const bracketed = `<${address.replace(/[\r\n<>]/g, '')}>`;
    return name ? `${displayName(oneLine(name))} ${bracketed}` : bracketed;
  });
  return entries.join(', ');
}

function headerValue(name: string, value: GmailHeaders[string] = ''): string {
  if (typeof value !== 'string') return addressList(value);
  const text = oneLine(value);
  if (isPlainAscii(text)) return text;
  return /^(to|cc|bcc)$/i.test(name) ? addressList(parseAddresses(text)) : encodedWords(text);
}

/** RFC 2231 reserves four signs that a URL leaves as they are. */
const encodedFileName = (name: string) =>
  encodeURIComponent(name).replace(/['()*]/g, (sign) => `%${sign.charCodeAt(0).toString(16)}`);

const isInline = (html: string, { contentId }: GmailFile) => Boolean(contentId) && html.includes(`cid:${contentId}`);

function filePart({ name, mime, data, contentId }: GmailFile, disposition: 'attachment' | 'inline'): string[] {
  const id = oneLine(contentId ?? '');
  return [
    `Content-Type: ${oneLine(mime) || 'application/octet-stream'}`,
    `Content-Disposition: ${disposition}${name && `; filename*=UTF-8''${encodedFileName(name)}`}`,
    // Gmail knows its own pictures by the second
    ...(id ? [`Content-ID: <${id}>`, `X-Attachment-Id: ${id}`] : []),
    'Content-Transfer-Encoding: base64',
    '',
    data.replace(/.{76}(?=.)/g, '$&\r\n'),
  ];
}

/** Joins parts, each given as its lines. A single one needs no container. */
function multipart(kind: 'mixed' | 'related', parts: string[][]): string[] {
  if (parts.length === 1) return parts[0]!;
  const boundary = `part-${crypto.getRandomValues(new Uint32Array(4)).join('-')}`;
  const lines = parts.flatMap((part) => [`--${boundary}`, ...part]);
  return [`Content-Type: multipart/${kind}; boundary="${boundary}"`, '', ...lines, `--${boundary}--`];
}

/** The lines from the Content-Type header on. */
function contentLines(html: string, files: readonly GmailFile[]): string[] {
  const text = ['Content-Type: text/html; charset="UTF-8"', '', html];
  const pictures = files.filter((file) => isInline(html, file)).map((file) => filePart(file, 'inline'));
  const others = files.filter((file) => !isInline(html, file)).map((file) => filePart(file, 'attachment'));
  return multipart('mixed', [multipart('related', [text, ...pictures]), ...others]);
}

/** Builds an HTML mail in URL-safe Base64. Gmail adds the From, Date and MIME-Version headers. */
export function formatMessage(
  headers: GmailHeaders,
  html: string,
  callback?: (raw: string) => void,
  files: readonly GmailFile[] = [],
): string {
  const fields = Object.entries(headers).flatMap(([name, value]) => {
    const text = headerValue(name, value);
    // a line may have 998 characters, which many recipients or a long thread would exceed
    return text ? `${name}: ${text}`.replace(/(.{60,}?) (?=<)/g, '$1\r\n ') : [];
  });
  const lines = [...fields, ...contentLines(html, files), ''];
  const raw = base64Of(lines.join('\r\n')).replaceAll('+', '-').replaceAll('/', '_');
  callback?.(raw);
  return raw;
}
