// A draft may have been sent without this page knowing: from another window, or by a request whose answer was lost.
import { type Answer, codeOf, DELETED, isSettled } from '../transport/answer';
import { type Ask, askRenewing } from '../transport/ask';
import type { MessageAnswer, MessageRecord } from './MessageRecord';
import { findTrashed, type Removal, requestRemoval } from './requestRemoval';
import { ServiceMessage } from './ServiceMessage';

export const readDraft = (messageGuid: string, ask: Ask = askRenewing): Promise<Answer<MessageRecord>> =>
  ask((callback) => ServiceMessage.getMessage({ messageGuid, retrieveBody: false }, callback));

/** Also from the refusal to read a locked message. A draft may count as recalled because the one it answers is. */
export const isSent = ({ status = 'Draft' }: MessageAnswer): boolean => status !== 'Draft' && status !== 'Recalled';

/** Resolves with false if the service does not answer. */
export const hasBeenSent = async (messageGuid: string): Promise<boolean> => isSent(await readDraft(messageGuid));

/** The code for a draft that the service no longer takes from this user, as after it was sent. */
export const INCORRECT_AUTH = 907;

/** Whether a draft was sent, or is certain to have been deleted since it was written. */
export async function isDraftOver(messageGuid: string, isFromTrash: boolean): Promise<boolean> {
  if (await hasBeenSent(messageGuid)) return true;
  const trashed = isFromTrash || (await findTrashed([messageGuid]));
  return trashed instanceof Map && trashed.get(messageGuid) === true;
}

/** Deletes a draft. Resolves with "sent" if it turns out to be a message by now, which is kept. */
export async function deleteDraft(messageGuid: string, removal: Removal = 'trash'): Promise<Answer<object> | 'sent'> {
  const stored = await readDraft(messageGuid);
  if (isSent(stored)) return 'sent';
  if (stored.responseStatus && codeOf(stored) === DELETED) return {};
  return isSettled(stored) ? requestRemoval([messageGuid], removal) : stored;
}
