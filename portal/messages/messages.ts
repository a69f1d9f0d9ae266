/*
 * Serves the endpoints for searching and reading messages, for reply trees and conversations, and
 * for a few actions on a single message. A search turns its filter into a predicate once and runs
 * it over the messages of the vault, then sorts and pages the hits. Reading is a chain of checks
 * whose order decides which error code wins, and it records the attempt on the way. Both work from
 * the caller's own copy of a message, so the same message can appear differently to each
 * participant.
 */
import { qrCode } from '../bytes/qrCode.ts';
import { Bytes, type Call, Refusal, type Routes } from '../routes.ts';
import { isStrict, searchLag } from '../settings.ts';
import { findMessage, isSpent, lockOf, passwordOf, recipientsOf, statusOf } from '../vault/access.ts';
import { answersTo, open } from '../vault/delivery.ts';
import { note, visitOf } from '../vault/events.ts';
import { type Filter, readFilter } from '../vault/jsv.ts';
import { inboxOf } from '../vault/labels.ts';
import { inOrder, meets, pageOf } from '../vault/pages.ts';
import { fileRecord, messageRecord, messageRow, textsOf } from '../vault/records.ts';
import { dashed, type Message, undashed, vaultOf } from '../vault/Vault.ts';

/** The user's folders that contain the message, named as in the search filter's `types`. */
function foldersOf(call: Call, message: Message): string[] {
  const { emailAddress } = call.user;
  // The caller must make sure that the user has a copy; `matcherFor` checks this before it asks
  // for the folders.
  const { place: current, earlier } = message.copies.get(emailAddress)!;
  // A strict service keeps reporting the earlier place for a while after a move. With `until` at
  // 10,000 and a lag of 500, the old folder is still given at 10,499 and the new one from 10,500.
  const place = isStrict(call) && earlier && Date.now() < earlier.until + searchLag ? earlier.place : current;
  // Whatever is neither in the mailbox nor in the trash counts as archived. Purged copies would
  // too, so they must be filtered out beforehand.
  if (place !== 'mailbox') return [place === 'trash' ? 'Trash' : 'Archive'];
  if (message.isDraft) return ['Draft'];
  // A message that users send to themselves is in both the inbox and the sent folder.
  const isReceived = recipientsOf(message).includes(emailAddress);
  return [...(isReceived ? ['Inbox'] : []), ...(message.sender === emailAddress ? ['Sent'] : [])];
}

/** Parses the search filter into a predicate for messages. */
function matcherFor(call: Call, filter: Filter): (message: Message) => boolean {
  const vault = vaultOf(call);
  const { emailAddress } = call.user;
  const types = filter.all('types');
  const guids = new Set(filter.all('messageGuids').map(dashed));
  const campaignGuid = dashed(filter.one('campaignGuid'));
  // An unknown label stays in the list as undefined and matches nothing. A filter that names only
  // unknown labels therefore finds no messages, instead of dropping the restriction.
  const labels = filter.all('labelGuids').map((guid) => vault.labels.get(dashed(guid)));
  // The inbox excludes messages that were moved to another label.
  if (!labels.length && types.length === 1 && types[0] === 'Inbox') labels.push(inboxOf(vault, emailAddress));

  return (message) => {
    const copy = message.copies.get(emailAddress);
    if (!copy || copy.place === 'purged') return false;
    if (guids.size && !guids.has(message.guid)) return false;
    if (campaignGuid && message.campaignGuid !== campaignGuid) return false;
    // The template and per-recipient copies of the user's own campaigns would flood the list.
    const isOwnCampaign = vault.campaigns.get(message.campaignGuid ?? '')?.owner === emailAddress;
    // Naming the campaign or single messages in the filter brings them back.
    if (isOwnCampaign && !campaignGuid && !guids.size) return false;
    const folders = foldersOf(call, message);
    // a strict service finds these messages wherever they are
    if (guids.size && isStrict(call)) return true;
    if (types.length && !types.some((type) => folders.includes(type))) return false;
    // One matching label is enough, but it applies in addition to the folder types.
    if (labels.length && !labels.some((label) => label?.messageGuids.has(message.guid))) return false;
    return meets(filter, message, message.date, () => textsOf(call, message));
  };
}

function search(call: Call) {
  const found = [...vaultOf(call).messages.values()].filter(matcherFor(call, readFilter(call.query.get('filter'))));
  const direction = readFilter(call.query.get('sort')).one('direction');
  return pageOf(
    call,
    inOrder(found, ({ date }) => date, direction),
    (message) => messageRow(call, message),
  );
}

/** Returns a message with its body. If it is locked or unavailable, responds with an error code and its metadata. */
function read(call: Call) {
  const vault = vaultOf(call);
  const message = findMessage(call);
  const isSender = message.sender === call.user.emailAddress;
  const status = statusOf(message);
  const record = messageRecord(call, message);
  const text = { body: message.body, bodyFormat: message.bodyFormat };
  // Attaches the metadata to the refusal, so that the client can still show which message it could
  // not open.
  const refuse = (code: string, words: string, more = {}) => new Refusal(code, words, 200, { ...record, ...more });

  // Trying to open a recalled, expired or shredded message marks it as read.
  if (status !== 'Active') message.copies.get(call.user.emailAddress)!.isRetrieved = true;
  const parent = vault.messages.get(message.parentGuid ?? '');
  if (message.isDraft && parent?.recall) throw refuse('915', 'The message that this one answers was recalled.');
  // Shredding applies to the sender as well, unlike the recall and expiry checks that follow.
  if (status === 'Shredded') throw refuse('69', 'This message was shredded.');
  if (status === 'Recalled' && !isSender) throw refuse('915', 'This message was recalled.');
  if (status === 'Expired' && !isSender) throw refuse('53', 'This message expired.');
  // This refusal carries no metadata, unlike the others here.
  if (isSpent(message, call.user.emailAddress)) throw new Refusal('71', 'This message destroyed itself.');

  // Only the literal text "false" leaves out the body; an absent parameter means that it is
  // wanted.
  const isBodyWanted = call.query.get('retrieveBody') !== 'false';
  const password = passwordOf(call);
  // a draft whose PIN is chosen with the send opens with any
  const isLockable = !message.isDraft || (isStrict(call) && !(password && !message.password));
  // The lock is judged on a copy marked as sent, which leaves the stored draft untouched.
  const lock = isLockable ? lockOf({ ...message, isDraft: false }, call.user, password) : undefined;
  // This has to run before the refusals below, so that a locked attempt is passed on too. The last
  // argument is true only if the body is wanted and nothing locks it.
  open(vault, message, visitOf(call), isBodyWanted && !lock);
  const isProtected = message.options.fyeoType !== 'Disabled';
  // Only the sender gets this far with a recalled message. Without protection the refusal includes
  // the text. With it, a missing password is refused without the text, while a supplied one goes
  // on to the lock check and, if right, opens the message normally.
  if (status === 'Recalled' && !(isProtected && password))
    throw refuse('915', 'This message was recalled.', isProtected ? {} : text);
  const words = lock === '38' ? 'This password is wrong.' : 'This message needs a password.';
  if (lock) throw refuse(lock, words, message.isDraft ? { date: undefined } : {});
  return isBodyWanted ? { ...record, ...text } : record;
}

interface Branch {
  guid: string;
  childMessages: Branch[];
}

function conversation(call: Call) {
  const vault = vaultOf(call);
  const guid = dashed(call.params.guid);
  const { emailAddress } = call.user;
  const messages = [...vault.messages.values()].filter(
    ({ conversationGuid, isDraft, copies }) => conversationGuid === guid && !isDraft && copies.has(emailAddress),
  );
  if (!messages.length) throw new Refusal('907', 'You have no access to this conversation.');
  // The map is keyed by file, so a file attached to several messages is listed once, with the last
  // of them.
  const files = new Map(messages.flatMap((message) => message.fileGuids.map((one) => [one, message])));
  return {
    conversationOwner: { emailAddress: vault.messages.get(guid)?.sender },
    messageSummaries: inOrder(messages, ({ date }) => date, 'asc').map((message) => ({ guid: message.guid })),
    attachmentSummaries: [...files].map(([one, message]) => fileRecord(call, vault.files.get(one)!, message)),
  };
}

export const messageRoutes: Routes = {
  'GET /messages/search': search,
  'GET /messages/{guid}': read,
  'GET /messages/{guid}/tree': (call) => {
    // Follows the answers downwards; a message without any ends its branch with an empty list.
    const branch = (message: Message): Branch => ({
      guid: message.guid,
      childMessages: answersTo(vaultOf(call), message).map(branch),
    });
    return { messageTree: branch(findMessage(call)) };
  },
  'GET /conversations/{guid}': conversation,
  'POST /messages/{guid}/tracking/print': (call) => {
    note(vaultOf(call), visitOf(call), 'MessagePrinted', { message: findMessage(call) });
  },
  'GET /messages/{guid}/qrcode': (call) => {
    const { guid } = findMessage(call);
    return new Bytes(qrCode(`${call.origin}/${call.portal.code}/#m/_/v/${undashed(guid)}`), 'image/png');
  },
  'PUT /messages/{guid}/extensions': (call) => {
    // Replaces the whole list, and a request without one clears it.
    findMessage(call).extensions = call.body.extensions ?? [];
  },
};
