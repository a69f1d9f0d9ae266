import type * as Graph from '@microsoft/microsoft-graph-types';
import type { OutlookAttachment, OutlookEvent, OutlookMessage } from '#model/mail/outlook';
import { escapeHtml } from '../../accounts/identityProvider.ts';
import type { Address, Attendee, CalendarEvent, Folder, Mail, Mailbox, MailFile } from '../Mailbox.ts';
import { replyToOf } from '../mime.ts';

const recipient = ({ name, address }: Address) => ({ emailAddress: { name: name || address, address } });

export const childrenOf = ({ folders }: Mailbox, id?: string): Folder[] =>
  folders.filter(({ parentId }) => parentId === id);

export function folderRecord(mailbox: Mailbox, { id, name, parentId }: Folder): Graph.MailFolder {
  const mails = mailbox.mailsIn(id);
  return {
    id,
    displayName: name,
    parentFolderId: parentId ?? 'msgfolderroot',
    childFolderCount: childrenOf(mailbox, id).length,
    totalItemCount: mails.length,
    unreadItemCount: mails.filter(({ isRead }) => !isRead).length,
  };
}

export const htmlOf = ({ html, text = '' }: Mail): string => html ?? `<pre>${escapeHtml(text)}</pre>`;

/** Graph's type of a mail about a meeting, and what the mail says. "Tenatively" is Graph's own spelling. */
const meetingMails: Record<NonNullable<Mail['meetingType']>, [type: string, says: Graph.MeetingMessageType]> = {
  request: ['eventMessageRequest', 'meetingRequest'],
  cancel: ['eventMessage', 'meetingCancelled'],
  accepted: ['eventMessageResponse', 'meetingAccepted'],
  tentative: ['eventMessageResponse', 'meetingTenativelyAccepted'],
  declined: ['eventMessageResponse', 'meetingDeclined'],
  needsAction: ['eventMessage', 'none'],
};

function meetingFields(meetingType: NonNullable<Mail['meetingType']>) {
  const [type, meetingMessageType] = meetingMails[meetingType];
  return { '@odata.type': `#microsoft.graph.${type}`, meetingMessageType };
}

export const messageRecord = (mailbox: Mailbox, mail: Mail): OutlookMessage & Graph.Message => ({
  ...(mail.meetingType && meetingFields(mail.meetingType)),
  id: mail.id,
  conversationId: mail.threadId,
  parentFolderId: mail.folderIds[0],
  subject: mail.subject,
  body: { contentType: mail.html === undefined ? 'text' : 'html', content: mail.html ?? mail.text ?? '' },
  bodyPreview: (mail.text ?? mail.html?.replace(/<[^>]*>/g, ' ') ?? '').trim().slice(0, 255),
  from: recipient(mail.from),
  sender: recipient(mail.from),
  replyTo: replyToOf(mail).map(recipient),
  toRecipients: mail.to.map(recipient),
  ccRecipients: mail.cc.map(recipient),
  bccRecipients: mail.bcc.map(recipient),
  sentDateTime: mail.date,
  receivedDateTime: mail.date,
  isRead: mail.isRead,
  isDraft: mail.folderIds.includes(mailbox.folder('drafts').id),
  // Graph does not count what is marked as inline.
  hasAttachments: mail.files.some(({ contentId, isInline = contentId !== undefined }) => !isInline),
});

/** An attached mail has no content here: it is read as its `$value`. */
export const attachmentRecord = (
  { date }: Mail,
  { id, name, type, data, contentId, isInline = contentId !== undefined }: MailFile,
): OutlookAttachment => ({
  ...(type === 'message/rfc822'
    ? { '@odata.type': '#microsoft.graph.itemAttachment', contentType: null }
    : { '@odata.type': '#microsoft.graph.fileAttachment', contentType: type, contentBytes: data.toString('base64') }),
  id,
  name,
  contentId: contentId ?? null,
  isInline,
  size: data.length,
  lastModifiedDateTime: date,
});

const responses: Record<Attendee['response'], Graph.ResponseType> = {
  needsAction: 'notResponded',
  accepted: 'accepted',
  tentative: 'tentativelyAccepted',
  declined: 'declined',
};

const timeRecord = (time: string) => ({ dateTime: `${time.slice(0, 19)}.0000000`, timeZone: 'UTC' });

export function eventRecord({ owner }: Mailbox, event: CalendarEvent): OutlookEvent & Graph.Event {
  const isOrganizer = event.organizer.address === owner.address;
  const own = event.attendees.find(({ address }) => address === owner.address);
  return {
    id: event.id,
    iCalUId: event.uid,
    subject: event.subject,
    body: { contentType: 'html', content: event.description ?? '' },
    start: timeRecord(event.start),
    end: timeRecord(event.end),
    isAllDay: event.isAllDay === true,
    isCancelled: event.isCancelled === true,
    createdDateTime: event.created,
    isOrganizer,
    location: { displayName: event.location ?? '' },
    organizer: recipient(event.organizer),
    attendees: event.attendees.map((attendee) => ({
      ...recipient(attendee),
      type: 'required',
      status: { response: responses[attendee.response] },
    })),
    responseRequested: !event.needsNoAnswer,
    responseStatus: { response: isOrganizer ? 'organizer' : responses[own?.response ?? 'needsAction'] },
    hasAttachments: false,
  };
}
