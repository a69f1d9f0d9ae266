import { type Call, Refusal } from '../../routes.ts';
import { readParts } from '../mimeParts.ts';

/** In bytes. */
export const mostJson = 5 * 2 ** 20;
const mostUploaded = 35 * 2 ** 20;

export function checkSize({ length }: Buffer, most: number): void {
  if (length > most) throw new Refusal('uploadTooLarge', 'Payload Too Large', 413);
}

/** An upload has a record and the mail as two parts. Returns what a request in JSON would have as its body. */
export function readUpload({ query, headers, bytes }: Call, kind: 'draft' | 'message'): object {
  if (query.get('uploadType') !== 'multipart')
    throw new Refusal('badRequest', 'This service takes only uploads of the type "multipart".');
  const source = [Buffer.from(`Content-Type: ${headers['content-type']}\r\n\r\n`), bytes];
  const [first, mail] = readParts(Buffer.concat(source)).parts;
  if (first?.type !== 'application/json' || mail?.type !== 'message/rfc822')
    throw new Refusal('badContent', 'An upload has a part in JSON, then the mail.');
  checkSize(mail.content, mostUploaded);
  const record = JSON.parse(`${first.content}`);
  const raw = mail.content.toString('base64url');
  return kind === 'draft' ? { ...record, message: { ...record.message, raw } } : { ...record, raw };
}
