import { arrayBufferToBase64 } from '#base/bytes';
import { Locale } from '#locale/Locale';
import type { OutlookAttachment } from '#model/mail/outlook';
import { path } from '#service/transport/path';
import { type BytesAnswer, readBytes } from '../account/send';
import type { Graph } from './Graph';

/** What can be attached besides files, by the beginning of its text. The last one is a mail. */
const kinds = [
  { start: 'BEGIN:VCALENDAR', ending: 'ics', contentType: 'text/calendar' },
  { start: 'BEGIN:VCARD', ending: 'vcf', contentType: 'text/vcard' },
  { start: '', ending: 'eml', contentType: 'message/rfc822' },
];

/** Makes a file of an attached mail, event or contact, which Graph lists without its bytes. */
export async function asFile(graph: Graph, mailId: string, attachment: OutlookAttachment): Promise<OutlookAttachment> {
  if (attachment['@odata.type'] !== '#microsoft.graph.itemAttachment') return attachment;
  const resource = path`me/messages/${mailId}/attachments/${attachment.id}/$value`;
  const answer = await graph.get<BytesAnswer>(resource, { read: readBytes });
  if (answer.error) return attachment;
  const buffer = await answer.data.arrayBuffer();
  const text = new TextDecoder().decode(buffer.slice(0, 20));
  const { ending, contentType } = kinds.find(({ start }) => text.startsWith(start))!;
  const name = `${attachment.name || Locale.Message.NO_SUBJECT}.${ending}`;
  return { ...attachment, name, contentType, contentBytes: arrayBufferToBase64(buffer) };
}
