import { base64ToBytes } from '#base/bytes';
import type { GmailMessageRecord, GmailPart, GmailWireMessage, GmailWirePart } from '#model/mail/google';
import { tableOf } from '../account/tableOf';

export const standardBase64 = (urlSafe: string): string => urlSafe.replaceAll('-', '+').replaceAll('_', '/');

/** Decodes a part's `body.data`. An unknown charset counts as UTF-8, and damaged data as no text. */
export function decode(data: string, charset = 'utf-8'): string {
  try {
    return decoderFor(charset).decode(base64ToBytes(standardBase64(data)));
  } catch {
    return '';
  }
}

function decoderFor(charset: string): TextDecoder {
  try {
    return new TextDecoder(charset);
  } catch {
    return new TextDecoder();
  }
}

/** The headers by name, found in any letter case. */
function headerTable(headers: GmailPart['headers'] = []): Record<string, string | undefined> {
  const table = tableOf(headers.map(({ name, value }) => [name.toLowerCase(), value]));
  const keyOf = (name: string | symbol) => name.toString().toLowerCase();
  return new Proxy(table, { get: (_, name) => table[keyOf(name)], has: (_, name) => keyOf(name) in table });
}

function preparePart(part: GmailWirePart): GmailPart {
  const { filename = '', headers = [], body = { size: 0 } } = part;
  const parts = (part.parts ?? []).map(preparePart);
  const charset = /charset\s*=\s*"?([^";\s]+)/i.exec(headerTable(headers)['Content-Type'] ?? '')?.[1];
  return {
    ...part,
    filename,
    headers,
    body,
    parts,
    partHash: tableOf(parts.map((child) => [child.mimeType, child])),
    ...(body.data && { content: decode(body.data, charset) }),
  };
}

/** Adds the lookup tables, the decoded texts and the attachment count to a mail as Gmail sends it. */
export function prepareMessage(message: GmailWireMessage): GmailMessageRecord {
  const payload = preparePart(message.payload);
  const attachmentCount = payload.parts.filter(({ filename }) => filename).length;
  return {
    ...message,
    payload: { ...payload, headerHash: headerTable(payload.headers) },
    labelHash: tableOf((message.labelIds ?? []).map((id) => [id, true as const])),
    attachmentCount,
    ...(attachmentCount > 0 && { hasAttachments: true }),
  };
}
