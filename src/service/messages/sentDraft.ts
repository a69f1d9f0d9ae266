// A draft may have been sent without this page knowing: from another window, or by a request whose answer was lost.
import { type Answer, codeOf, type ResultPage, SESSION_EXPIRED } from '../transport/answer';
import { ask, askRenewing } from '../transport/ask';
import type { MessageAnswer, MessageListItem, MessageRecord } from './MessageRecord';
import { messageSearch } from './messageSearch';
import { type Removal, requestRemoval } from './requestRemoval';
import { ServiceMessage } from './ServiceMessage';

export const readDraft = (messageGuid: string): Promise<Answer<MessageRecord>> =>
  askRenewing((callback) => ServiceMessage.getMessage({ messageGuid, retrieveBody: false }, callback));

/** Also from the refusal to read a locked message. A draft may count as recalled because the one it answers is. */
export const isSent = ({ status = 'Draft' }: MessageAnswer): boolean => status !== 'Draft' && status !== 'Recalled';

/** Resolves with false if the service does not answer. */
export const hasBeenSent = async (messageGuid: string): Promise<boolean> => isSent(await readDraft(messageGuid));

/** The code for a message that the user has deleted for good. */
export const DELETED = 78;

/** The code for a draft that the service no longer takes from this user, as after it was sent. */
export const INCORRECT_AUTH = 907;

/** Whether the message is in one of these folders. Resolves with false if the service does not answer. */
export async function isIn(types: string[], messageGuid: string): Promise<boolean> {
  const answer = await ask<ResultPage<MessageListItem>>((callback) =>
    messageSearch.searchMessagesSingle({ filter: { types, messageGuids: [messageGuid] } }, callback),
  );
  return !answer.responseStatus && Boolean(answer.results?.length);
}

/** Deletes a draft. Resolves with "sent" if it turns out to be a message by now, which is kept. */
export async function deleteDraft(messageGuid: string, removal: Removal = 'trash'): Promise<Answer<object> | 'sent'> {
  const stored = await readDraft(messageGuid);
  if (isSent(stored)) return 'sent';
  if (stored.responseStatus && codeOf(stored) === DELETED) return {};
  const isUnknown = stored.responseStatus && [0, SESSION_EXPIRED].includes(codeOf(stored));
  return isUnknown ? stored : requestRemoval([messageGuid], removal);
}
