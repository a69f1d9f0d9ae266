import { isSameGuid } from '#base/guid';
import { getAttachmentsInfo } from '#model/files/attachmentsInfo';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageRecord } from '#service/messages/MessageRecord';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { codeOf, type Failure, SESSION_EXPIRED } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Callback } from '#service/transport/operation';

interface StoredFileChange {
  messageGuid: string;
  attachmentGuid: string;
  send(callback: Callback<object>): unknown;
  /** Whether the draft is as wished. `file` is undefined if the draft does not have the file. */
  isDone(file: AttachmentRecord | undefined): boolean;
  signal?: AbortSignal;
}

/**
 * Changes a file of a draft. Without an answer the change may have been made, and a browser that repeats a request by
 * itself gets the refusal of the second one. So after a failure the stored draft decides. Resolves with the failure if
 * the change was not made, or if that is unknown.
 */
export async function changeStoredFile(change: StoredFileChange): Promise<Failure | undefined> {
  const { messageGuid, attachmentGuid, send, isDone, signal } = change;
  const answer = await askRenewing(send, signal);
  if (!answer.responseStatus) return undefined;
  if (!messageGuid || codeOf(answer) === SESSION_EXPIRED) return answer;
  const password = getAttachmentsInfo().fyeoPassword;
  const draft = await askRenewing<MessageRecord>(
    (callback) => ServiceMessage.getMessage({ messageGuid, password }, callback),
    signal,
  );
  if (draft.responseStatus) return answer;
  return isDone(draft.attachments?.find(({ guid }) => isSameGuid(guid, attachmentGuid))) ? undefined : answer;
}
