import { decodeWords } from 'postal-mime';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import { gmailBody } from '#model/mail/gmailBody';
import type { GmailAttachmentRecord, GmailMessageRecord, GmailPart, GmailWireLabel } from '#model/mail/google';
import { parseAddresses } from '#model/mail/mailAddresses';
import { answerOf } from '../accounts';
import { type CalendarPart, readCarried } from './carried';
import type { MailFile, MailProvider, OutsideMailRecord } from './MailProvider';

const partiesOf = (header?: string) => parseAddresses(header).map((emailAddress) => ({ emailAddress }));

export function calendarPartOf(payload: GmailPart): CalendarPart | undefined {
  const whole = payload.mimeType === 'text/calendar' ? payload : undefined;
  const part = payload.partHash['text/calendar'] ?? payload.partHash['application/ics'] ?? whole;
  return part && { content: part.content, attachmentId: part.body.attachmentId };
}

/** Only direct parts count, from the last to the first. */
function filesOf({ parts }: GmailPart, date: string, uploadedBy?: string): MailFile[] {
  const toFile = ({ filename, mimeType, headers, body }: GmailPart): MailFile => ({
    id: body.attachmentId ?? '',
    name: filename,
    type: mimeType,
    size: body.size,
    date,
    uploadedBy,
    contentId: headers.find(({ name }) => name.toLowerCase() === 'x-attachment-id')?.value,
  });
  return parts
    .filter(({ filename }) => filename)
    .map(toFile)
    .reverse();
}

function toMail({ id, payload, labelHash, internalDate }: GmailMessageRecord): OutsideMailRecord {
  const headers = payload.headerHash;
  const [from] = partiesOf(headers.From);
  const arrival = dateUtils.toISO(Number(internalDate));
  const attachments = filesOf(payload, arrival, from?.emailAddress.address);
  const markers = {
    message: headers['X-Secure-Message-Id'],
    portal: headers['X-Secure-Portal-Id'],
    owner: headers['X-Pelvor-owner'],
  };
  return {
    id,
    subject: headers.Subject,
    displayName: decodeWords(headers.From ?? ''),
    date: dateUtils.toISO(Date.parse(headers.Date ?? '')) || arrival,
    sentDateTime: Number(internalDate),
    isRead: !labelHash.UNREAD,
    from,
    // absent, as opposed to empty, if the mail has no such header
    toRecipients: headers.To === undefined ? undefined : partiesOf(headers.To),
    ccRecipients: partiesOf(headers.Cc),
    bccRecipients: partiesOf(headers.Bcc),
    body: gmailBody(payload),
    attachments,
    hasAttachments: attachments.length > 0,
    carried: readCarried(payload.partHash['text/plain']?.content ?? '', markers, calendarPartOf(payload)),
  };
}

const fetchFile = (messageGuid: string, { id }: MailFile) =>
  answerOf<GmailAttachmentRecord>((done) =>
    vent.pub('google:get:message:attachment', { messageGuid, attachmentGuid: id }, done),
  );

export const gmail: MailProvider = {
  prefix: 'google',
  name: 'Gmail',
  listName: 'GoogleListController',
  action: 'Google',
  icon: 'icon-app-gsuite',
  draftFolder: 'DRAFT',
  showRecipientFolders: ['Sent', 'Draft'],
  readEvent: 'google:modify:message:complete',
  texts: () => Locale.Google,
  trashFrom: (folder) => (App.googleController?.isTrash?.(folder) ? undefined : App.googleController?.trashId),
  toMail: (entry) => ('payload' in entry && !('connect' in entry) ? toMail(entry as GmailMessageRecord) : undefined),
  dateText: ({ sentDateTime }) => dateUtils.formatDate(sentDateTime ?? undefined),

  async read(id) {
    vent.pub('google:read:message', id);
    const answer = await answerOf<GmailMessageRecord>((done) => vent.pub('google:get:message', id, done));
    return answer.error ? answer : toMail(answer);
  },

  listFiles: async ({ attachments = [] }) => ({ files: attachments }),

  async fileData(mailId, file) {
    const answer = await fetchFile(mailId, file);
    return answer.error ? undefined : answer.data;
  },

  async download(mailId, file) {
    const answer = await fetchFile(mailId, file);
    if (!answer.error) vent.pub('google:download:attachment', answer, { fileName: file.name, mimeType: file.type });
    return !answer.error;
  },

  async move(ids, target, folder) {
    // Gmail does not let a draft lose its label
    const isDraft = folder === gmail.draftFolder;
    const change = { ids, addLabelIds: [target], ...(!isDraft && { removeLabelIds: [folder] }) };
    const { error } = await answerOf((done) => vent.pub('google:batch:modify:message', change, done));
    if (error) return 'failed';
    return isDraft && target !== 'TRASH' ? 'copied' : 'moved';
  },

  delete(id, folder) {
    if (gmail.trashFrom(folder)) vent.pub('google:trash:modify:message', id);
    else vent.pub('google:delete:message:confirm', id);
  },

  async unreadCount(folder) {
    const label = await answerOf<GmailWireLabel>((done) => vent.pub('google:get:label', folder, done));
    return label.error ? undefined : (label.messagesUnread ?? 0);
  },
};
