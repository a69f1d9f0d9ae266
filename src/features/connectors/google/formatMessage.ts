import { arrayBufferToBase64 } from '#base/bytes';
import type { MailAddress } from '#model/mail/BasicMail';
import type { GmailHeaders } from '#model/mail/google';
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

/** Builds an HTML mail in URL-safe Base64. Gmail adds the From, Date and MIME-Version headers. */
export function formatMessage(headers: GmailHeaders, html: string, callback?: (raw: string) => void): string {
  const fields = Object.entries(headers).flatMap(([name, value]) => {
    const text = headerValue(name, value);
    return text ? `${name}: ${text}` : [];
  });
  const lines = [...fields, 'Content-Type: text/html; charset="UTF-8"', '', html, ''];
  const raw = base64Of(lines.join('\r\n')).replaceAll('+', '-').replaceAll('/', '_');
  callback?.(raw);
  return raw;
}
