import type { GmailPart } from './google';

const isText = (part: GmailPart | undefined, type: string) => part?.mimeType === type && !part.filename;

/** A direct HTML part wins over nested ones, and of those the last. */
function findHtml(part: GmailPart): GmailPart | undefined {
  if (isText(part, 'text/html')) return part;
  return part.parts.findLast((child) => isText(child, 'text/html')) ?? part.parts.map(findHtml).findLast(Boolean);
}

const findText = (part: GmailPart): GmailPart | undefined =>
  isText(part, 'text/plain') ? part : part.parts.map(findText).find(Boolean);

/** The text of a Gmail message, as HTML if it has any. The content is untrusted. */
export function gmailBody(payload: GmailPart): { content: string; isHtml: boolean } {
  const html = findHtml(payload);
  return { content: (html ?? findText(payload) ?? payload).content ?? '', isHtml: html !== undefined };
}
