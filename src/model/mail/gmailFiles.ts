import type { GmailPart } from './google';

/** The files of a Gmail message, at any depth: all that is neither text nor a container. An attached mail is one file. */
export function filesIn(part: GmailPart): GmailPart[] {
  if (part.mimeType.startsWith('multipart/')) return part.parts.flatMap(filesIn);
  return part.filename || !part.mimeType.startsWith('text/') ? [part] : [];
}

/** What the text refers to after "cid:". */
export function contentIdOf({ headers }: GmailPart): string | undefined {
  const find = (wanted: string) => headers.find(({ name }) => name.toLowerCase() === wanted)?.value;
  return (find('content-id') ?? find('x-attachment-id'))?.trim().replace(/^<|>$/g, '');
}

/** Standard Base64, if the file came with the message. Gmail may send a small one that way, and gives it no id. */
export const enclosedData = ({ body }: GmailPart): string | undefined =>
  body.attachmentId ? undefined : body.data?.replaceAll('-', '+').replaceAll('_', '/');
