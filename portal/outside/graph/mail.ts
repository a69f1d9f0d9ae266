/*
 * Answers Graph mail requests: folders, messages, attachments, drafts and sending. Handlers find a
 * folder or mail by id, work on the stored object and return a record or an empty answer. Message
 * records in requests pass through fieldsOf, which picks the fields that a client may set.
 * responseTo builds replies and forwards from an original, and the result goes to saveDraft or to
 * send. A listing is either paged plainly or searched, and a search keeps its position in a token,
 * so nothing is stored between pages.
 */
import type * as Graph from '@microsoft/microsoft-graph-types';
import { Bytes, type Call, Refusal } from '../../routes.ts';
import { sendMail } from '../delivery.ts';
import { type Address, type Folder, type FolderRole, headerOf, type Mail, type Mailbox, mentions } from '../Mailbox.ts';
import { replyToOf } from '../mime.ts';
import { attachmentRecord, childrenOf, eventRecord, folderRecord, htmlOf, messageRecord } from './records.ts';
import { accepted, byId, type GraphRoutes, nextLink, noContent, pageOf, topOf } from './wire.ts';

/**
 * The keys are typed as unknown so that an id that may be undefined can be looked up as it is.
 */
const wellKnown = new Map<unknown, FolderRole>([
  ['inbox', 'inbox'],
  ['drafts', 'drafts'],
  ['sentitems', 'sent'],
  ['deleteditems', 'trash'],
]);

function folderOf(mailbox: Mailbox, id: string | undefined): Folder {
  // A well-known name wins over a folder id. Anything else, a missing id included, goes to the
  // lookup by id.
  const role = wellKnown.get(id);
  return role ? mailbox.folder(role) : byId(mailbox.folders, id);
}

/** The headers that Graph hands out as extended properties, by the numbers that they have in MAPI. */
const headerProperties: Record<string, string> = {
  'String 0x1035': 'Message-ID',
  'String 0x1039': 'References',
  'String 0x1042': 'In-Reply-To',
};

/** The wanted properties that the mail has. Undefined if it has none, as in Graph. */
function extendedProperties(mail: Mail, filter: string): Graph.SingleValueLegacyExtendedProperty[] | undefined {
  // "id eq 'String 0x1035' or id eq 'String 0x1039'" asks for two properties, and a mail without
  // References gives only the first. One malformed condition refuses the whole filter.
  const properties = filter.split(' or ').flatMap((condition) => {
    const id = /^id eq '(\w+ 0x[\da-f]{4})'$/i.exec(condition)?.[1];
    if (!id) throw new Refusal('ErrorInvalidUrlQueryFilter', `The filter is invalid: ${condition}`);
    const value = headerOf(mail, headerProperties[id] ?? '');
    return value ? [{ id, value }] : [];
  });
  return properties.length > 0 ? properties : undefined;
}

/** The mail with what `$expand` names: its event, or extended properties. */
function expandedRecord(mailbox: Mailbox, mail: Mail, { query }: Call) {
  const record = messageRecord(mailbox, mail);
  const expand = query.get('$expand');
  if (!expand) return record;
  // Two forms are taken: a filter on extended properties, or the event in any mix of upper and
  // lower case. An empty filter matches neither and is refused below.
  const filter = /^singleValueExtendedProperties\(\$filter=(.*)\)$/.exec(expand)?.[1];
  if (filter) return { ...record, singleValueExtendedProperties: extendedProperties(mail, filter) };
  if (expand.toLowerCase() !== 'microsoft.graph.eventmessage/event')
    throw new Refusal('BadRequest', `Parsing OData Select and Expand failed: ${expand}`);
  // A mail without an event is no error: its record simply comes without the field.
  const event = mailbox.events.find(({ id }) => id === mail.eventId);
  return { ...record, ...(event && { event: eventRecord(mailbox, event) }) };
}

const mailOf = (mailbox: Mailbox, { params }: Call): Mail => byId(mailbox.mails, params.id);

function listFolders(mailbox: Mailbox, call: Call, parent?: Folder) {
  const records = childrenOf(mailbox, parent?.id).map((folder) => folderRecord(mailbox, folder));
  return pageOf(call, parent ? `me/mailFolders/${parent.id}/childFolders` : 'me/mailFolders', records);
}

function removeFolder(mailbox: Mailbox, folder: Folder): void {
  // Works from the bottom up: each subfolder goes with its mails before its parent, so no folder
  // is left below one that is gone.
  for (const child of childrenOf(mailbox, folder.id)) removeFolder(mailbox, child);
  for (const mail of mailbox.mailsIn(folder.id)) mailbox.removeMail(mail);
  mailbox.folders = mailbox.folders.filter((one) => one !== folder);
}

function searchPhrase(search: string): string {
  // The whole text must stand in quotes, and a quote or backslash inside needs a backslash before
  // it. Two quotes with nothing between them pass as an empty phrase, hence the test for
  // undefined.
  const phrase = /^"((?:[^"\\]|\\.)*)"$/.exec(search)?.[1];
  if (phrase === undefined) throw new Refusal('BadRequest', 'The search text is not one quoted phrase.');
  // Takes one backslash off each escaped character, so \" becomes a plain quote and \\ a single
  // backslash.
  return phrase.replace(/\\(.)/g, '$1');
}

/** A search goes no further than this many mails. */
const mostHits = 1000;

/** A token holds the search and the position, and always ends in "==". */
const tokenOf = (text: string, end: number) => `${Buffer.from(JSON.stringify([text, end])).toString('base64url')}==`;

/** Where the page begins that the query selects. A token is of use only beside the search that it was issued for. */
function startOf({ query }: Call): number {
  const unsupported = ['$skip', '$filter', '$orderby'].find((name) => query.has(name));
  if (unsupported)
    throw new Refusal('BadRequest', `The query parameter '${unsupported}' is not supported with '$search'.`);
  const token = query.get('$skiptoken');
  if (!token) return 0;
  // The decoder needs no exact padding, so the fixed "==" at the end of a token does no harm. What
  // comes out is the search as it was sent, quotes included, and the index of the next hit.
  const [text, start] = JSON.parse(Buffer.from(token, 'base64url').toString());
  // A token sent without its search is refused here too, because null equals no stored text.
  if (text !== query.get('$search')) throw new Refusal('BadRequest', 'The skip token belongs to another search.');
  return start;
}

function listMessages(mailbox: Mailbox, call: Call) {
  const { query, params } = call;
  const { id } = folderOf(mailbox, params.id);
  const path = `me/mailFolders/${id}/messages`;
  const records = (mails: Mail[]) => mails.map((mail) => expandedRecord(mailbox, mail, call));
  const search = query.get('$search');
  // An empty search still counts as one and is refused later for its missing quotes. A token alone
  // also goes on, so that startOf can refuse it.
  if (search === null && !query.has('$skiptoken')) return pageOf(call, path, records(mailbox.mailsIn(id)));

  const start = startOf(call);
  const text = searchPhrase(search ?? '');
  // The cap applies before the paging, so the pages of one search never reach past 1000 mails in
  // total.
  const hits = mailbox
    .mailsIn(id)
    .filter((mail) => mentions(mail, text))
    .slice(0, mostHits);
  // With 25 hits and pages of 10, the first page ends at 10 and its token starts the next one
  // there. The third page would end at 30, past the last hit, so it has no link.
  const end = start + topOf(call);
  const $skiptoken = tokenOf(search ?? '', end);
  const link = end < hits.length && { '@odata.nextLink': nextLink(call, path, { $skiptoken }) };
  return { value: records(hits.slice(start, end)), ...link };
}

const addresses = (recipients: Graph.Recipient[]): Address[] =>
  recipients.map(({ emailAddress }) => ({ name: emailAddress?.name ?? '', address: emailAddress?.address ?? '' }));

/** The fields that a request's message record sets. */
const fieldsOf = ({ subject, body, toRecipients, ccRecipients, bccRecipients, isRead }: Graph.Message) => ({
  ...(typeof subject === 'string' && { subject }),
  ...(body && { html: body.content ?? '' }),
  ...(toRecipients && { to: addresses(toRecipients) }),
  ...(ccRecipients && { cc: addresses(ccRecipients) }),
  ...(bccRecipients && { bcc: addresses(bccRecipients) }),
  ...(typeof isRead === 'boolean' && { isRead }),
});

type ResponseKind = 'reply' | 'replyAll' | 'forward';

/**
 * Builds the fields of a reply or forward and saves nothing. What the client's message sets is
 * spread last and so wins: a body of its own replaces the comment and the quoted original
 * together.
 */
function responseTo(mailbox: Mailbox, call: Call, kind: ResponseKind): Partial<Mail> {
  const original = mailOf(mailbox, call);
  const { from, to, cc, subject, files } = original;
  const parent = headerOf(original, 'Message-ID')!;
  // The new mail's references are those of the original plus the original's own id: "<a>" and
  // "<b>" give "<a> <b>". The filter drops missing References, which leaves "<b>" without a
  // leading space.
  const references = [headerOf(original, 'References'), parent].filter(Boolean).join(' ');
  const thread = { threadId: original.threadId, headers: { 'In-Reply-To': parent, References: references } };
  const html = `${call.body.comment ?? ''}<hr>${htmlOf(original)}`;
  const given = fieldsOf(call.body.message ?? {});
  // A forward gets no recipients from the original, so they must come from the client. It takes
  // the original's array of files itself and not a copy.
  if (kind === 'forward') return { ...thread, html, subject: `FW: ${subject}`, files, ...given };
  // Gives nobody for a plain reply. For a reply to all, it leaves out the owner, who would
  // otherwise get the answer too.
  const others = (all: Address[]) =>
    kind === 'replyAll' ? all.filter(({ address }) => address !== mailbox.owner.address) : [];
  const replyTo = replyToOf(original);
  // Reply-To addresses take the place of the sender. Without them, replying to all on a mail from
  // X to the owner and Y, with a copy to Z, goes to X and Y with a copy to Z.
  const first = replyTo.length > 0 ? replyTo : [from];
  return { ...thread, html, subject: `RE: ${subject}`, to: [...first, ...others(to)], cc: others(cc), ...given };
}

/**
 * isRead comes after the fields, so a draft is stored as read even if the request says otherwise.
 */
const saveDraft = (mailbox: Mailbox, fields: Partial<Mail>) =>
  messageRecord(mailbox, mailbox.addMail(mailbox.folder('drafts'), { ...fields, isRead: true }));

function send(mailbox: Mailbox, { world }: Call, fields: Partial<Mail>) {
  // A missing list and an empty one both count as no recipients, and a blind copy alone is enough.
  // The check runs before anything is delivered.
  if (![fields.to, fields.cc, fields.bcc].some((recipients) => recipients?.length))
    throw new Refusal('ErrorInvalidRecipients', 'A message needs at least one recipient.');
  sendMail(world, mailbox, fields);
  return accepted;
}

export const mailRoutes: GraphRoutes = {
  'GET /me/mailFolders': (mailbox, call) => listFolders(mailbox, call),
  'GET /me/mailFolders/{id}': (mailbox, { params }) => folderRecord(mailbox, folderOf(mailbox, params.id)),
  'GET /me/mailFolders/{id}/childFolders': (mailbox, call) =>
    listFolders(mailbox, call, folderOf(mailbox, call.params.id)),
  'GET /me/mailFolders/{id}/messages': listMessages,
  'POST /me/mailFolders': (mailbox, { body }) => {
    const name = `${body.displayName}`;
    // Only folders at the top level are compared, regardless of case: "Tax" clashes with "tax",
    // but not with a "Tax" inside another folder.
    if (childrenOf(mailbox).some((folder) => folder.name.toLowerCase() === name.toLowerCase()))
      throw new Refusal('ErrorFolderExists', 'A folder with this name exists.', 409);
    return folderRecord(mailbox, mailbox.addFolder(name));
  },
  'DELETE /me/mailFolders/{id}': (mailbox, { params }) => {
    const folder = folderOf(mailbox, params.id);
    // Folders with a role are found by that role elsewhere, as saveDraft does with the drafts, so
    // they must stay.
    if (folder.role) throw new Refusal('ErrorDeleteDistinguishedFolder', 'This folder cannot be deleted.');
    removeFolder(mailbox, folder);
    return noContent;
  },

  'GET /me/messages/{id}': (mailbox, call) => expandedRecord(mailbox, mailOf(mailbox, call), call),
  'PATCH /me/messages/{id}': (mailbox, call) =>
    messageRecord(mailbox, Object.assign(mailOf(mailbox, call), fieldsOf(call.body))),
  'DELETE /me/messages/{id}': (mailbox, call) => {
    mailbox.removeMail(mailOf(mailbox, call));
    return noContent;
  },
  'POST /me/messages/{id}/move': (mailbox, call) => {
    // The target is looked up before the mail changes. Its id becomes the only one, which takes
    // the mail out of all its earlier folders.
    const folderIds = [folderOf(mailbox, call.body.DestinationId).id];
    // A move gives the mail a new id, so the old one no longer finds it. The client learns the new
    // id from the returned record.
    return messageRecord(mailbox, Object.assign(mailOf(mailbox, call), { id: mailbox.newId(), folderIds }));
  },
  'GET /me/messages/{id}/attachments': (mailbox, call) => {
    const mail = mailOf(mailbox, call);
    return { value: mail.files.map((file) => attachmentRecord(mail, file)) };
  },
  'GET /me/messages/{id}/attachments/{file}': (mailbox, call) => {
    const mail = mailOf(mailbox, call);
    return attachmentRecord(mail, byId(mail.files, call.params.file));
  },

  'GET /me/messages/{id}/attachments/{file}/\\$value': (mailbox, call) => {
    const { data, type } = byId(mailOf(mailbox, call).files, call.params.file);
    return new Bytes(data, type);
  },
  'DELETE /me/messages/{id}/attachments/{file}': (mailbox, call) => {
    const mail = mailOf(mailbox, call);
    // The file is looked up among this mail's own files, so an id from another mail doesn't count.
    const file = byId(mail.files, call.params.file);
    // a forward shares its files with the mail that it forwards
    mail.files = mail.files.filter((one) => one !== file);
    return noContent;
  },

  'POST /me/messages': (mailbox, { body }) => saveDraft(mailbox, fieldsOf(body)),
  'POST /me/messages/{id}/createReply': (mailbox, call) => saveDraft(mailbox, responseTo(mailbox, call, 'reply')),
  'POST /me/messages/{id}/createReplyAll': (mailbox, call) => saveDraft(mailbox, responseTo(mailbox, call, 'replyAll')),
  'POST /me/messages/{id}/createForward': (mailbox, call) => saveDraft(mailbox, responseTo(mailbox, call, 'forward')),
  'POST /me/messages/{id}/reply': (mailbox, call) => send(mailbox, call, responseTo(mailbox, call, 'reply')),
  'POST /me/messages/{id}/replyAll': (mailbox, call) => send(mailbox, call, responseTo(mailbox, call, 'replyAll')),
  'POST /me/messages/{id}/forward': (mailbox, call) => send(mailbox, call, responseTo(mailbox, call, 'forward')),
  'POST /me/sendMail': (mailbox, call) => send(mailbox, call, fieldsOf(call.body.Message ?? {})),
  'POST /me/messages/{id}/send': (mailbox, call) => {
    const draft = mailOf(mailbox, call);
    // The stored draft itself serves as the fields to send. It is removed only afterwards, so a
    // draft refused for lack of recipients is kept.
    const answer = send(mailbox, call, draft);
    mailbox.removeMail(draft);
    return answer;
  },
};
