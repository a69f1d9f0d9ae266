/*
 * Serves the searches and counts over a vault's tracking events, and lets a control route add
 * events. A search takes the vault's events through the requested filters, finds the user's
 * message for each one, applies the visibility rules, and then sorts, pages and converts what is
 * left. The same message lookup and visibility rules decide what belongs to a user's activity.
 * Recorded events are first matched to a vault by their guids and then noted there, where later
 * searches find them.
 */
import { type Call, Refusal, type Routes } from '../routes.ts';
import { blindCopiesFor, carrierOf, recipientsOf } from '../vault/access.ts';
import { note } from '../vault/events.ts';
import { readFilter } from '../vault/jsv.ts';
import { inboxOf, labelsOf } from '../vault/labels.ts';
import { inOrder, pageOf } from '../vault/pages.ts';
import { personRecord, seesTracking } from '../vault/records.ts';
import { dashed, type Message, type TrackingEvent, vaultOf } from '../vault/Vault.ts';

/**
 * The part of a call that the visibility rules need, so `isInActivity` can be asked without a
 * query or body.
 */
type Viewer = Pick<Call, 'world' | 'portal' | 'user'>;

/**
 * The set lists an address once even if it is in both `to` and `cc`. Blind copies depend on the
 * viewer, so the result must not be reused for another one.
 */
const visibleRecipients = (message: Message, viewer: string): string[] => [
  ...new Set([...message.to, ...message.cc, ...blindCopiesFor(message, viewer)]),
];

/** Whether the event would reveal a blind-copied recipient to the viewer. */
function revealsBlindCopy(message: Message, { actor, owner }: TrackingEvent, viewer: string): boolean {
  // The sender counts as visible, and so does a blind-copied person who is also in `to` or `cc`.
  // With `to: [B]` and `bcc: [C]`, an event of C is hidden from B as long as `blindCopiesFor`
  // gives B nothing: C is in `bcc` but not among the sender and B.
  const visible = [message.sender, ...visibleRecipients(message, viewer)];
  return [actor, owner].some((address) => message.bcc.includes(address) && !visible.includes(address));
}

/**
 * Subject, file name and person names are looked up at each reading, not taken from the event;
 * subject and file name stay undefined if the message or file isn't found. The related message's
 * recipients are narrowed to those the viewer may know.
 */
function trackingRecord(call: Call, event: TrackingEvent) {
  const { messages, files } = vaultOf(call);
  const related = messages.get(event.relatedGuid ?? '');
  const { firstName, lastName } = personRecord(call.world, event.actor);
  return {
    trackingType: event.type,
    date: event.date,
    actorUserEmail: event.actor,
    actorUserName: `${firstName} ${lastName}`.trim() || undefined,
    ownerUserEmail: event.owner,
    messageGuid: event.messageGuid,
    messageSubject: messages.get(event.messageGuid ?? '')?.subject,
    attachmentGuid: event.fileGuid,
    attachmentName: files.get(event.fileGuid ?? '')?.fileName,
    relatedMessageGuid: event.relatedGuid,
    relatedMessageRecipients:
      related && visibleRecipients(related, call.user.emailAddress).map((address) => personRecord(call.world, address)),
    clientName: event.clientName,
    clientVersion: event.clientVersion,
    ipAddress: event.ipAddress,
  };
}

/** The user's message that an event belongs to. For a file event, the message that the file is attached to. */
function messageOf(call: Viewer, { messageGuid, fileGuid }: TrackingEvent): Message | undefined {
  const vault = vaultOf(call);
  const file = vault.files.get(fileGuid ?? '');
  // A file that is found takes precedence, and the event's own `messageGuid` is then ignored.
  const message = file ? carrierOf(vault, file, call.user.emailAddress) : vault.messages.get(messageGuid ?? '');
  // Without a copy of the message the user gets nothing, and both callers then drop the event.
  return message?.copies.has(call.user.emailAddress) ? message : undefined;
}

/**
 * Users see their own actions even where `seesTracking` says no. Somebody else's action needs that
 * permission and must not give away a blind copy.
 */
const isVisible = ({ user: { emailAddress } }: Viewer, event: TrackingEvent, message: Message) =>
  event.actor === emailAddress ||
  (seesTracking(message, emailAddress) && !revealsBlindCopy(message, event, emailAddress));

/**
 * An empty filter list doesn't restrict anything. The values within one list are alternatives,
 * whereas different filters must all hold.
 */
function search(call: Call, isOfKind: (event: TrackingEvent) => boolean) {
  const { files, events } = vaultOf(call);
  const filter = readFilter(call.query.get('filter'));
  const guids = (key: string) => filter.all(key).map(dashed);
  const [types, messageGuids, fileGuids] = [filter.all('types'), guids('messageGuids'), guids('attachmentGuids')];
  const [groupGuids, campaignGuid] = [guids('attachmentGroupGuids'), dashed(filter.one('campaignGuid'))];
  // The flags compare with exactly "True"; any other value leaves them off.
  const isUploaderIgnored = filter.one('ignoreUploader') === 'True';
  const isOriginalOnly = filter.one('originalParticipantsOnly') === 'True';

  const found = events.filter((event) => {
    const file = files.get(event.fileGuid ?? '');
    if (!isOfKind(event) || (types.length && !types.includes(event.type))) return false;
    if (messageGuids.length && !messageGuids.includes(event.messageGuid ?? '')) return false;
    if (fileGuids.length && !fileGuids.includes(event.fileGuid ?? '')) return false;
    if (groupGuids.length && !groupGuids.includes(file?.groupGuid ?? '')) return false;
    // An event without a file passes, because an undefined uploader never equals the actor.
    if (isUploaderIgnored && file?.uploadedBy === event.actor) return false;
    const message = messageOf(call, event);
    if (!message || (campaignGuid && message.campaignGuid !== campaignGuid)) return false;
    // This tests the event's owner, not its actor, against the message's recipients.
    if (isOriginalOnly && !recipientsOf(message).includes(event.owner)) return false;
    // The filters come from the caller and don't protect anything, so this check has to stay
    // whatever they select.
    return isVisible(call, event, message);
  });
  // The direction comes from the separate `sort` parameter. Sorting has to precede paging, or each
  // page would only be ordered in itself.
  const direction = readFilter(call.query.get('sort')).one('direction');
  return pageOf(
    call,
    inOrder(found, ({ date }) => date, direction),
    (event) => trackingRecord(call, event),
  );
}

/** The user's activity: their own actions, and others' actions on messages they sent or received. */
export function isInActivity(viewer: Viewer, event: TrackingEvent): boolean {
  const { emailAddress } = viewer.user;
  const message = messageOf(viewer, event);
  if (!message || !isVisible(viewer, event, message)) return false;
  // The sender gets one "MyMessageSent" event; each recipient gets a "MessageSent" event.
  if (event.type === 'MessageSent') return event.owner === emailAddress && event.actor !== emailAddress;
  if (event.type === 'MyMessageSent') return event.actor === emailAddress;
  // A campaign's sender would get one of these for every recipient.
  if (event.type === 'AttachmentSent' && message.campaignGuid && event.actor === emailAddress) return false;
  // Being a recipient isn't enough here. If A sends to B and C, and C prints as actor and owner, A
  // gets the event but B doesn't.
  return [event.actor, event.owner, message.sender].includes(emailAddress);
}

const searchOwn = (call: Call) => search(call, (event) => isInActivity(call, event));

function counts(call: Call) {
  const { emailAddress } = call.user;
  const vault = vaultOf(call);
  // A labelled message counts only while the user's own copy is in the mailbox, as in
  // `countUnread`. File counts below look at the type alone.
  const isHere = (guid: string) => vault.messages.get(guid)?.copies.get(emailAddress)?.place === 'mailbox';
  const labels = labelsOf(vault, emailAddress);
  const countFiles = (type: string) =>
    labels.map(({ guid, fileGuids }) => ({
      labelGuid: guid,
      count: [...fileGuids].filter((one) => vault.files.get(one)?.type === type).length,
    }));
  return {
    unreadInboxFolderCount: countUnread(call),
    messageLabelCounts: labels.map(({ guid, messageGuids }) => ({
      labelGuid: guid,
      count: [...messageGuids].filter(isHere).length,
    })),
    attachmentLabelCounts: countFiles('Normal'),
    eSignatureLabelCounts: countFiles('ESignature'),
  };
}

export function countUnread(call: Call): number {
  const vault = vaultOf(call);
  const { emailAddress } = call.user;
  return [...inboxOf(vault, emailAddress).messageGuids].filter((guid) => {
    const copy = vault.messages.get(guid)?.copies.get(emailAddress);
    // The place check also rules out a missing copy, so `copy` is defined when `isRetrieved` is
    // read.
    return copy?.place === 'mailbox' && !copy.isRetrieved;
  }).length;
}

/**
 * An event with both a message and a file guid can appear in both of the first two searches. The
 * sender's "MyMessageSent" is left out of the message search but can still appear in the user's
 * activity.
 */
export const trackingRoutes: Routes = {
  'GET /tracking/message/search': (call) =>
    search(call, ({ messageGuid, type }) => messageGuid !== undefined && type !== 'MyMessageSent'),
  'GET /tracking/attachment/search': (call) => search(call, ({ fileGuid }) => fileGuid !== undefined),
  'GET /tracking/user/search': searchOwn,
  'GET /tracking/search': searchOwn,
  'GET /tracking/counts': counts,
};

interface SentEvent {
  type: string;
  actor: string;
  owner?: string;
  messageGuid?: string;
  attachmentGuid?: string;
  date?: string;
  /**
   * How often to record the event, each time with the same date; 1 if absent, and 0 records
   * nothing.
   */
  times?: number;
}

function readEvent({ world }: Call, sent: SentEvent) {
  const { type, actor, owner, messageGuid, attachmentGuid, date = new Date().toISOString(), times = 1 } = sent;
  if (!type || !actor) throw new Refusal('928', 'An event needs "type" and "actor".');
  // The event doesn't name its vault, so the first one that holds everything it refers to is
  // taken.
  for (const vault of world.vaults.values()) {
    const message = vault.messages.get(dashed(messageGuid));
    const file = vault.files.get(dashed(attachmentGuid));
    // Guids that are both given must be in the same vault. If a vault has the message but not the
    // attachment, the search moves on, and ends in the refusal if no vault has both.
    const isMissing = (messageGuid && !message) || (attachmentGuid && !file);
    if ((message || file) && !isMissing) return { vault, type, actor, date, times, subject: { message, file, owner } };
  }
  throw new Refusal('928', 'An event needs the guid of a message or file that exists.');
}

/** Records events. If one is refused, none is recorded. */
function noteEvents(call: Call) {
  // The body may be one event or an array. All are read before the loop starts, since `readEvent`
  // throws and would otherwise leave the earlier ones recorded.
  const events = [call.body].flat().map((sent) => readEvent(call, sent));
  for (const { vault, type, actor, date, times, subject } of events) {
    const visit = { actor, date, clientName: 'WebApp', clientVersion: '7.20', ipAddress: '192.0.2.17' };
    for (let count = 0; count < times; count++) note(vault, visit, type, subject);
  }
  return {};
}

export const trackingControlRoutes: Routes = { 'POST /tracking': noteEvents };
