import { fragmentForPage } from '#base/html/striptags';
import type { MailBody } from '#model/mail/BasicMail';

const address = /https?:\/\/[^\s<>"']+/g;

const sourceOf = ({ content }: MailBody) => content.replaceAll('&amp;', '&');

/** Letters and digits only, because each program lays a text out in its own way. */
function lettersOf({ content, isHtml }: MailBody): string {
  const text = isHtml ? fragmentForPage(content).textContent : content;
  return text.replace(address, '').replace(/[^\p{L}\p{N}]+/gu, '');
}

/** Whether a text has all the words and links of another. A link may be written out in one and not in the other. */
export function saysAll(text: MailBody, other: MailBody): boolean {
  const source = sourceOf(text);
  const links = sourceOf(other).match(address) ?? [];
  return links.every((link) => source.includes(link)) && lettersOf(text).includes(lettersOf(other));
}
