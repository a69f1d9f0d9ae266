import { addressParser, decodeWords } from 'postal-mime';
import { forwardName } from '#base/readingDirection';
import type { MailAddress } from './BasicMail';

/**
 * Reads a From, To, Cc or Bcc header. Groups are flattened, encoded names are decoded, and entries without an address
 * are dropped. The names are untrusted text.
 */
export function parseAddresses(header = ''): MailAddress[] {
  return addressParser(header, { flatten: true }).flatMap(({ name, address }) =>
    address ? [{ name: forwardName(decodeWords(name)), address: forwardName(address) }] : [],
  );
}
