/*
 * Answers Gmail-style requests for one mailbox. gmailRoutes wraps each entry of handlers: the
 * wrapper checks the size of a JSON body or unpacks an upload, then answer resolves the account
 * from the token and hands the mailbox and the call on. Handlers look up mails, drafts and labels
 * through helpers that refuse when nothing matches, change the mailbox in place and return plain
 * records or noContent. A label is a folder id or one of the marks. Unread is stored as isRead and
 * not as a folder id, so label changes go through modify.
 */
import type { GmailDraft, GmailWireLabel } from '#model/mail/google';
import { Bytes, type Call, Refusal, type Routes } from '../../routes.ts';
import { sendMail } from '../delivery.ts';
import { type Folder, type Mail, type Mailbox, mentions } from '../Mailbox.ts';
import { readMime } from '../mime.ts';
import { attachedData, gmailMessage, labelIdsOf } from './gmailMessage.ts';
import { checkSize, mostJson, readUpload } from './upload.ts';
import { accountOf, found, pageOf } from './wire.ts';

const noContent = new Bytes('', 'text/plain', {}, 204);

const mailOf = (mailbox: Mailbox, id?: string) => found(mailbox.mails.find((mail) => mail.id === id));
const folderOf = (mailbox: Mailbox, id?: string) => found(mailbox.folders.find((folder) => folder.id === id));
const summaryOf = (mail: Mail) => ({ id: mail.id, threadId: mail.threadId, labelIds: labelIdsOf(mail) });
/**
 * A draft without a stored draftId gets one derived from its mail, so mail 7 is draft r-7.
 * Replacing a draft stores the id it was addressed by, which keeps the draft's id stable whatever
 * id the new mail has.
 */
const draftOf = (mail: Mail): GmailDraft => ({ id: mail.draftId ?? `r-${mail.id}`, message: summaryOf(mail) });
/**
 * Compares the id that draftOf would show, so stored and derived draft ids are both found, and
 * only among the mails in DRAFT.
 */
const draftMail = (mailbox: Mailbox, id?: string) =>
  found(mailbox.mailsIn('DRAFT').find((mail) => draftOf(mail).id === id));

/** The labels that every account has besides the folders that Outlook has too. */
const marks = [
  ...['CHAT', 'IMPORTANT', 'STARRED', 'UNREAD'],
  ...['PERSONAL', 'SOCIAL', 'PROMOTIONS', 'UPDATES', 'FORUMS'].map((name) => `CATEGORY_${name}`),
];

/** Mail in the trash or in spam shows under no other label. */
function listed(mailbox: Mailbox, labelId: string | null): Mail[] {
  // The filter below drops the mails of these two folders, so they are read straight from the
  // folder.
  if (labelId === 'TRASH' || labelId === 'SPAM') return mailbox.mailsIn(labelId);
  // Compares the dates as text, which gives the order in time only while they share one sortable
  // format.
  const newestFirst = (one: Mail, other: Mail) => other.date.localeCompare(one.date);
  const isListed = ({ folderIds }: Mail) => !folderIds.includes('TRASH') && !folderIds.includes('SPAM');
  const mails = mailbox.mails.filter((mail) => isListed(mail) && (!labelId || labelIdsOf(mail).includes(labelId)));
  // The filter made a new array, so reversing leaves the mailbox alone. The sort is stable: of two
  // mails with the same date, the one later in the mailbox comes first.
  return mails.reverse().sort(newestFirst);
}

const labelOf = (mailbox: Mailbox, { id, role }: Pick<Folder, 'id' | 'role'>): GmailWireLabel => ({
  id,
  name: mailbox.pathOf(id),
  type: role || marks.includes(id) ? 'system' : 'user',
});

/** The labels that only Gmail itself gives and takes. */
const fixedLabels = ['CHAT', 'DRAFT', 'SENT'];

/**
 * Checks the whole change before touching the mail, so a refusal leaves it as it was. The checks
 * don't depend on the mail, so a batch is refused at its first mail or not at all.
 */
function modify(mailbox: Mailbox, mail: Mail, change: { addLabelIds?: string[]; removeLabelIds?: string[] }): void {
  const { addLabelIds = [], removeLabelIds = [] } = change;
  const isKnown = (id: string) => marks.includes(id) || mailbox.folders.some((folder) => folder.id === id);
  // An unknown label is refused only when it is added; removing one has no effect. The fixed
  // labels are refused both ways.
  const invalid =
    addLabelIds.find((id) => !isKnown(id)) ??
    [...addLabelIds, ...removeLabelIds].find((id) => fixedLabels.includes(id));
  // An empty id can be the invalid one, so the test is for undefined and not for a falsy value.
  if (invalid !== undefined) throw new Refusal('invalidArgument', `Invalid label: ${invalid}`);
  const kept = labelIdsOf(mail).filter((id) => !removeLabelIds.includes(id));
  // Moving to the trash takes a mail out of the inbox. Adding TRASH to an unread mail in INBOX
  // leaves UNREAD and TRASH here, then isRead false and TRASH as the only folder. Labels are added
  // after the removals, so an id in both lists ends up on the mail.
  const labels = new Set(addLabelIds.includes('TRASH') ? kept.filter((id) => id !== 'INBOX') : kept);
  for (const id of addLabelIds) labels.add(id);
  // Deleting from the set tells whether UNREAD was there and also keeps it out of folderIds, where
  // labelIdsOf would list it a second time.
  mail.isRead = !labels.delete('UNREAD');
  mail.folderIds = [...labels];
}

function batchIds({ ids = [] }: { ids?: string[] }): Set<string> {
  // The limit counts the ids as sent, duplicates included: 1000 pass and 1001 are refused.
  if (ids.length > 1000) throw new Refusal('invalidArgument', 'A request takes at most 1000 ids.');
  return new Set(ids);
}

/**
 * Reads a base64url MIME message into mail fields. A given thread must already have a mail in this
 * mailbox, or the request gets a 404; without one, no threadId is set here.
 */
async function contentOf(mailbox: Mailbox, message?: { raw?: string; threadId?: string }): Promise<Partial<Mail>> {
  if (!message?.raw) throw new Refusal('invalidArgument', 'The raw message is missing.');
  const { raw, threadId } = message;
  if (threadId) found(mailbox.mails.find((mail) => mail.threadId === threadId));
  return { ...(await readMime(Buffer.from(raw, 'base64url'))), ...(threadId && { threadId }) };
}

/**
 * Recipients of any of the three kinds are enough, and a missing list counts as empty. The check
 * comes before sendMail, so a refused message is not delivered.
 */
function send({ world }: Call, mailbox: Mailbox, content: Partial<Mail>) {
  const { to = [], cc = [], bcc = [] } = content;
  if (to.length + cc.length + bcc.length === 0) throw new Refusal('invalidArgument', 'Recipient address required');
  return summaryOf(sendMail(world, mailbox, content));
}

/** By method and path after `/gmail/v1/users/{user}`. */
const handlers: Record<string, (mailbox: Mailbox, call: Call) => unknown> = {
  'GET /messages': (mailbox, { query }) => {
    const mails = listed(mailbox, query.get('labelIds')).filter((mail) => mentions(mail, query.get('q') ?? ''));
    const { items, nextPageToken } = pageOf(mails, query, { most: 500 });
    // An undefined value drops out of the JSON, so an empty page has no list at all. The size
    // estimate counts the matches on all pages.
    const messages = items.length > 0 ? items.map(({ id, threadId }) => ({ id, threadId })) : undefined;
    return { messages, nextPageToken, resultSizeEstimate: mails.length };
  },
  'GET /messages/{id}': (mailbox, { params }) => gmailMessage(mailOf(mailbox, params.id)),
  'GET /messages/{id}/attachments/{file}': (mailbox, { params }) => {
    const data = found(attachedData(mailOf(mailbox, params.id), params.file));
    // This is the base64url alphabet with the padding kept, which Node's own base64url encoding
    // leaves off. The single byte 0xFB gives "-w==".
    return { size: data.length, data: data.toString('base64').replaceAll('+', '-').replaceAll('/', '_') };
  },
  'POST /messages/{id}/modify': (mailbox, { params, body }) => {
    const mail = mailOf(mailbox, params.id);
    modify(mailbox, mail, body);
    return summaryOf(mail);
  },
  'POST /messages/batchModify': (mailbox, { body }) => {
    const ids = batchIds(body);
    for (const mail of mailbox.mails) if (ids.has(mail.id)) modify(mailbox, mail, body);
    return noContent;
  },
  'DELETE /messages/{id}': (mailbox, { params }) => {
    mailbox.removeMail(mailOf(mailbox, params.id));
    return noContent;
  },
  'POST /messages/batchDelete': (mailbox, { body }) => {
    const ids = batchIds(body);
    // Ids that match no mail are passed over, while the single delete answers them with a 404.
    mailbox.mails = mailbox.mails.filter(({ id }) => !ids.has(id));
    return noContent;
  },
  'POST /messages/send': async (mailbox, call) => send(call, mailbox, await contentOf(mailbox, call.body)),

  'GET /drafts': (mailbox, { query }) => {
    const mails = listed(mailbox, 'DRAFT');
    const { items, nextPageToken } = pageOf(mails, query, { most: 500 });
    return {
      drafts: items.length > 0 ? items.map(draftOf) : undefined,
      nextPageToken,
      resultSizeEstimate: mails.length,
    };
  },
  'POST /drafts': async (mailbox, { body }) =>
    draftOf(mailbox.addMail(mailbox.folder('drafts'), { ...(await contentOf(mailbox, body.message)), isRead: true })),
  'GET /drafts/{id}': (mailbox, { params }) => {
    const mail = draftMail(mailbox, params.id);
    return { ...draftOf(mail), message: gmailMessage(mail) };
  },
  'PUT /drafts/{id}': async (mailbox, { params, body }) => {
    // The new content is read first, so a bad message leaves the old draft in place. The draft is
    // looked up only after the wait, just before it is removed.
    const content = await contentOf(mailbox, body.message);
    mailbox.removeMail(draftMail(mailbox, params.id));
    return draftOf(mailbox.addMail(mailbox.folder('drafts'), { ...content, draftId: params.id, isRead: true }));
  },
  'POST /drafts/send': (mailbox, call) => {
    const draft = draftMail(mailbox, call.body.id);
    // Sending comes before the removal, so a draft that is refused for want of recipients stays.
    const sent = send(call, mailbox, draft);
    mailbox.removeMail(draft);
    return sent;
  },

  'GET /labels': (mailbox) => {
    const labels = [...marks.map((id) => ({ id })), ...mailbox.folders];
    return { labels: labels.map((label) => labelOf(mailbox, label)) };
  },
  'GET /labels/{id}': (mailbox, { params: { id = '' } }): GmailWireLabel => {
    // A mark has no folder to look up, so its bare id is enough. The counts come from listed,
    // which leaves trash and spam out of the other labels' totals.
    const label = labelOf(mailbox, marks.includes(id) ? { id } : folderOf(mailbox, id));
    const mails = listed(mailbox, label.id);
    return { ...label, messagesTotal: mails.length, messagesUnread: mails.filter(({ isRead }) => !isRead).length };
  },
  'POST /labels': (mailbox, { body: { name } }) => {
    if (!name) throw new Refusal('invalidArgument', 'Invalid label name');
    // folderAt returns a folder in either case. Only a grown count shows that it made a new one.
    const count = mailbox.folders.length;
    const folder = mailbox.folderAt(name);
    if (mailbox.folders.length === count) throw new Refusal('aborted', 'Label name exists or conflicts', 409);
    return labelOf(mailbox, folder);
  },
  'DELETE /labels/{id}': (mailbox, { params }) => {
    const folder = folderOf(mailbox, params.id);
    if (folder.role) throw new Refusal('invalidArgument', 'Invalid delete request');
    // Nested labels survive under their full names.
    for (const child of mailbox.folders.filter(({ parentId }) => parentId === folder.id))
      Object.assign(child, { name: mailbox.pathOf(child.id), parentId: undefined });
    // The children's paths are worked out above, while their parent is still in the list. Deeper
    // labels keep their parent and need no change.
    mailbox.folders = mailbox.folders.filter((other) => other !== folder);
    // The label is no longer among the folders by now, which modify accepts because it looks for
    // unknown ids only among the added ones.
    for (const mail of mailbox.mails) modify(mailbox, mail, { removeLabelIds: [folder.id] });
    return noContent;
  },
};

function answer(handler: (typeof handlers)[string], call: Call): unknown {
  // Token, user id and permission are checked first. An account can pass all of these and still
  // have no mail service.
  const mailbox = accountOf(call, 'mail.google.com');
  if (!mailbox.hasMailbox) throw new Refusal('failedPrecondition', 'Mail service not enabled');
  return handler(mailbox, call);
}

const uploads = ['POST /messages/send', 'POST /drafts', 'PUT /drafts/{id}'];

/**
 * Gives each handler its full address, and those in uploads a second one. "POST /drafts" becomes
 * "POST /gmail/v1/users/{user}/drafts" and "POST /upload/gmail/v1/users/{user}/drafts".
 */
export const gmailRoutes: Routes = Object.fromEntries(
  Object.entries(handlers).flatMap(([route, handler]) => {
    const takeJson = (call: Call) => {
      checkSize(call.bytes, mostJson);
      return answer(handler, call);
    };
    // The upload is turned into the body that a JSON request would have, so one handler serves
    // both addresses. Its mail part has a higher size limit of its own in readUpload.
    const takeUpload = (call: Call) =>
      answer(handler, { ...call, body: readUpload(call, route.includes('/drafts') ? 'draft' : 'message') });
    const address = '/gmail/v1/users/{user}';
    return [
      [route.replace(' ', ` ${address}`), takeJson],
      ...(uploads.includes(route) ? [[route.replace(' ', ` /upload${address}`), takeUpload]] : []),
    ];
  }),
);
