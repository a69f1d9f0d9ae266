// The changes of a draft's files at the service. Each resolves with the failure, if there is one.
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { getAttachmentsInfo } from '#model/files/attachmentsInfo';
import { isDocument } from '#model/files/fileLook';
import { Upload } from '#model/files/Upload';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { MessageRecord } from '#service/messages/MessageRecord';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { hasBeenSent } from '#service/messages/sentDraft';
import { codeOf, type Failure, failure, hasAnswered, SESSION_EXPIRED } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Callback } from '#service/transport/operation';

type Outcome = Promise<Failure | undefined>;
type Send = (callback: Callback<object>) => unknown;
/** Whether the stored file shows the change. It gets nothing if the draft lacks the file. */
type IsDone = (file: AttachmentRecord | undefined) => boolean;

interface StoredFile {
  attachmentGuid: string;
  /** Defaults to the message that the upload belongs to, or else to the one being composed. */
  messageGuid?: string;
  signal?: AbortSignal;
}

export const linkStoredFile = (messageGuid: string, attachmentGuid: string): Outcome =>
  change(
    { messageGuid, attachmentGuid },
    (done) => ServiceMessage.linkAttachment(messageGuid, attachmentGuid, done),
    (file) => file !== undefined,
  );

export const unlinkStoredFile = (messageGuid: string, attachmentGuid: string): Outcome =>
  change(
    { messageGuid, attachmentGuid },
    (done) => ServiceMessage.unlinkAttachment(messageGuid, attachmentGuid, done),
    (file) => file === undefined,
  );

// From a window that still shows the draft of a sent message, these two would change the file for the recipients too.

export const removeStoredFile = (messageGuid: string, attachmentGuid: string, signal?: AbortSignal): Outcome =>
  change(
    { messageGuid, attachmentGuid, signal },
    (done) => ServiceAttachment.removeAttachment(messageGuid, attachmentGuid, done),
    (file) => file === undefined,
    hasBeenSent,
  );

export const storeType = (file: StoredFile, toDocument: boolean): Outcome =>
  change(
    file,
    (done) => ServiceAttachment.updateAttachment(file.attachmentGuid, toDocument ? 'eSignature' : 'normal', done),
    (stored) => stored !== undefined && isDocument(stored) === toDocument,
    hasBeenSent,
  );

/** Null removes the deadline. */
export function storeDeadline(file: StoredFile, deadline: string | null): Outcome {
  const { attachmentGuid } = file;
  // the service may write the date in another form, and without milliseconds
  const seconds = (date: string | null = '') => Math.floor(Date.parse(date ?? '') / 1000);
  return change(
    file,
    (done) => ServiceAttachment.updateEsignatureDeadline({ attachmentGuid, deadline: deadline ?? undefined }, done),
    (stored) => stored !== undefined && Object.is(seconds(stored.eSignatureDeadline), seconds(deadline)),
  );
}

/**
 * Without an answer the change may have been made, and a browser that repeats a request by itself gets the refusal of
 * the second one. So after a failure the stored draft decides. On a line that has lost one answer, the next one may get
 * lost too: the change is then made again, which alters nothing if it was made already. `isTooLate` prevents a change.
 */
async function change(
  { attachmentGuid, messageGuid = draftOf(attachmentGuid), signal }: StoredFile,
  send: Send,
  isDone: IsDone,
  isTooLate?: (messageGuid: string) => Promise<boolean>,
): Outcome {
  for (let isRepeated = false; ; isRepeated = true) {
    if (isTooLate && messageGuid && (await isTooLate(messageGuid))) return failure('907', Locale.Compose.SENT_MESSAGE);
    const answer = await askRenewing(send, signal);
    if (!answer.responseStatus) return undefined;
    if (!messageGuid || codeOf(answer) === SESSION_EXPIRED) return answer;
    const password = getAttachmentsInfo().fyeoPassword;
    const draft = await askRenewing<MessageRecord>(
      (callback) => ServiceMessage.getMessage({ messageGuid, password }, callback),
      signal,
    );
    const isStored = ({ guid }: AttachmentRecord) => isSameGuid(guid, attachmentGuid);
    if (!draft.responseStatus && isDone(draft.attachments?.find(isStored))) return undefined;
    // who has waited so long should learn of it
    const isSilent = draft.responseStatus?.message === 'timeout';
    if (isRepeated || isSilent || hasAnswered(answer)) return answer;
  }
}

const draftOf = (attachmentGuid: string) => Upload.recordOf(attachmentGuid)?.messageGuid ?? (Upload.msgGuid || '');
