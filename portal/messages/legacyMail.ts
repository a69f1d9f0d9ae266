/*
 * Answers the mail commands of the legacy API. Listing and counting only read the vault, while
 * deleting and archiving resolve their messages through `named` and then change them one by one.
 * Because `named` looks up the whole list before the first change, a lookup that throws leaves
 * every message as it was.
 */
import type { Commands } from '../legacy.ts';
import type { Call } from '../routes.ts';
import { findMessage } from '../vault/access.ts';
import { archive, discard } from '../vault/delivery.ts';
import { visitOf } from '../vault/events.ts';
import { hasWords, inOrder } from '../vault/pages.ts';
import { personRecord, textsOf } from '../vault/records.ts';
import { type Message, vaultOf } from '../vault/Vault.ts';
import { countUnread } from './tracking.ts';

/** The messages listed in the command's `guids`. */
const named = (call: Call): Message[] => [call.body.guids ?? []].flat().map((guid: string) => findMessage(call, guid));

/** The archive is the only list that the client still fetches through the legacy API. */
function listArchive(call: Call) {
  // Pages are numbered from 1.
  const { pageNum = 1, pageSize = 25, filter = {} } = call.body;
  const { emailAddress } = call.user;
  const found = [...vaultOf(call).messages.values()].filter(
    (message) =>
      message.copies.get(emailAddress)?.place === 'archive' &&
      hasWords(filter.searchCriteria ?? '', () => textsOf(call, message)),
  );
  // Page 2 with size 25 takes the indexes 25 to 49. A page past the end is empty.
  const messages = inOrder(found, ({ date }) => date).slice((pageNum - 1) * pageSize, pageNum * pageSize);
  return {
    messages: messages.map((message) => ({
      guid: message.guid,
      date: new Date(message.date),
      isRetrieved: message.copies.get(emailAddress)!.isRetrieved,
      sender: personRecord(call.world, message.sender),
      subject: message.subject,
    })),
  };
}

export const mailCommands: Commands = {
  // Another group gets an empty list instead of an error.
  getMessageList: (call) => (call.body.filter?.group === 'archive' ? listArchive(call) : { messages: [] }),
  getUnreadCount: (call) => ({ activeMsgs: countUnread(call) }),
  /** Moves messages to the trash, or restores those already in it. With `purgeMsg`, deletes them permanently. */
  deleteMessage: (call) => {
    // Purging marks only the caller's copy, so the other participants keep the message.
    for (const message of named(call))
      if (call.body.purgeMsg) message.copies.get(call.user.emailAddress)!.place = 'purged';
      else discard(vaultOf(call), message, visitOf(call));
  },
  archiveMessage: (call) => {
    for (const message of named(call)) archive(vaultOf(call), message, visitOf(call));
  },
};
