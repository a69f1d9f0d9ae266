import { enterRequest } from '#app/unsavedWork';
import { bareGuid, convertGuid, isSameGuid } from '#base/guid';
import { K7Mailbox } from '../k7/K7Mailbox';
import { legacyFailure } from '../k7/K7RequestHandler';
import { type Answer, codeOf, type ResultPage } from '../transport/answer';
import { askRenewing } from '../transport/ask';
import { inHundreds } from '../transport/inHundreds';
import type { MessageListItem } from './MessageRecord';
import { messageSearch } from './messageSearch';

/** Where messages are to go: into the trash, out of it again, or out of it for good. */
export type Removal = 'trash' | 'restore' | 'forever';

/** This tab's latest removal of each message. The next one waits for it, because it depends on where the message is. */
const latest = new Map<string, Promise<unknown>>();

/**
 * Moves the messages that are not yet where they are to go. The service's operation puts a message into the trash or
 * takes it out, whichever is possible, so a second request would undo the first.
 */
export function requestRemoval(guids: readonly string[], removal: Removal): Promise<Answer<object>> {
  const keys = guids.map(bareGuid);
  const earlier = Promise.all(keys.map((key) => latest.get(key)));
  // the row has left the list already, so the user takes it for done
  const answer = enterRequest(
    earlier.then(() => whileReserved([...new Set(keys)].sort(), () => remove(keys, removal))),
  );
  for (const key of keys) latest.set(key, answer);
  void answer.then(() => {
    for (const key of keys) if (latest.get(key) === answer) latest.delete(key);
  });
  return answer;
}

/**
 * Runs `action` once no other tab moves any of the messages. The keys are sorted, so that no two tabs can wait for each
 * other. A page served over plain HTTP has no locks, and some frames may not use them: those go without.
 */
function whileReserved<T>([key, ...others]: string[], action: () => Promise<T>): Promise<T> {
  const locks = globalThis.navigator?.locks;
  if (!key || !locks) return action();
  return locks.request(`removal ${key}`, () => whileReserved(others, action)).catch(action);
}

async function remove(guids: string[], removal: Removal): Promise<Answer<object>> {
  const inTrash = await findIn('Trash', guids);
  if (!Array.isArray(inTrash)) return inTrash;
  const misplaced = removal === 'trash' ? guids.filter((guid) => !inTrash.includes(guid)) : inTrash;
  if (misplaced.length === 0) return {};
  const answer = await send(misplaced, removal);
  if (answer.responseStatus && codeOf(answer) !== 0) return answer;
  // After a lost response, the request may have been carried out. If the browser repeated it, it was also undone.
  const left = await findIn(removal === 'trash' ? ['Inbox', 'Sent', 'Draft'] : 'Trash', misplaced);
  if (!Array.isArray(left)) return answer;
  return left.length > 0 ? send(left, removal) : {};
}

function send(guids: string[], removal: Removal): Promise<Answer<object>> {
  return askRenewing((callback) =>
    K7Mailbox.deleteMessage(guids.map(convertGuid), removal === 'forever', (result) =>
      callback(result.success ? {} : legacyFailure(result), {}),
    ),
  );
}

/** Resolves to those of the messages that are in one of the folders, or to the failure. */
async function findIn(types: string | string[], guids: string[]) {
  const found: string[] = [];
  for (const messageGuids of inHundreds(guids)) {
    const answer = await askRenewing<ResultPage<MessageListItem>>((callback) =>
      messageSearch.searchMessagesSingle({ filter: { types, messageGuids } }, callback),
    );
    if (answer.responseStatus) return answer;
    found.push(...messageGuids.filter((guid) => answer.results?.some((row) => isSameGuid(row.guid, guid))));
  }
  return found;
}
