import { vent } from '#base/bus';
import { base64ToBytes } from '#base/bytes';
import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import { textsOf } from '#model/mail/gmailBody';
import type { GmailAttachmentRecord, GmailAttachmentReference, GmailMessageRecord } from '#model/mail/google';
import { saveFile } from '#service/attachments/saveFile';
import { path } from '#service/transport/path';
import { serve } from '../account/serve';
import { type GoogleApi, silentPolicy } from './GoogleApi';
import { decodePart, standardBase64 } from './messageRecord';

const resourceOf = ({ messageGuid, attachmentGuid }: GmailAttachmentReference) =>
  path`/messages/${messageGuid}/attachments/${attachmentGuid}`;

const standardized = (record: GmailAttachmentRecord) => ({ ...record, data: standardBase64(record.data ?? '') });

const blobOf = (data: string, type?: string) => new Blob([base64ToBytes(data)], { type });

async function readOne(
  api: GoogleApi,
  reference: GmailAttachmentReference,
  policy?: typeof silentPolicy,
): Promise<ConnectorAnswer<GmailAttachmentRecord>> {
  const answer = await api.get<GmailAttachmentRecord>('mail', resourceOf(reference), policy);
  return answer.error ? answer : standardized(answer);
}

/** Adds the texts that are too long for their mail: Gmail hands them out like files. */
export async function withLongTexts(
  api: GoogleApi,
  mail: GmailMessageRecord,
): Promise<ConnectorAnswer<GmailMessageRecord>> {
  for (const part of textsOf(mail.payload)) {
    const { attachmentId } = part.body;
    if (!attachmentId) continue;
    const file = await readOne(api, { messageGuid: mail.id, attachmentGuid: attachmentId });
    if (file.error) return file;
    part.content = decodePart(part, file.data);
  }
  return mail;
}

export function serveAttachments(api: GoogleApi): void {
  async function readAll(references: GmailAttachmentReference[]) {
    const batch = await api.groupCall<GmailAttachmentRecord>('mail', references.map(resourceOf));
    if (batch.error) return batch;
    const data = batch.data.map((entry, index) => {
      const reference = references[index];
      if (entry.error || !reference) return entry;
      const { messageGuid, attachmentGuid, mimeType, filename } = reference;
      return { ...standardized(entry), messageGuid, eventAttachment: attachmentGuid, mimeType, name: filename };
    });
    return { ...batch, data };
  }

  const { account } = api;
  serve(
    account,
    {
      'google:get:message:attachment': (reference) => readOne(api, reference, silentPolicy),
      'google:get:message:attachment:list': readAll,
    },
    'answer',
  );
  // Callers pass on the answer of a read as it is, and a failed one has no `data`.
  vent.on(
    'google:get:attachment:blob:url',
    ({ data }, { mimeType }, callback) => data !== undefined && callback(URL.createObjectURL(blobOf(data, mimeType))),
    account,
  );
  vent.on(
    'google:download:attachment',
    ({ data }, { mimeType, fileName }) => data !== undefined && saveFile(blobOf(data, mimeType), fileName),
    account,
  );
}
