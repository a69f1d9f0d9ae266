import { decodeWords } from 'postal-mime';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { forwardName } from '#base/readingDirection';
import { Locale } from '#locale/Locale';
import type { MailBody } from '#model/mail/BasicMail';
import { answerOf, asServiceAnswer, type ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import { gmailBody } from '#model/mail/gmailBody';
import { contentIdOf, enclosedData, filesIn, invitationIn } from '#model/mail/gmailFiles';
import type { GmailAttachmentRecord, GmailMessageRecord, GmailPart, GmailWireLabel } from '#model/mail/google';
import { isShownIn } from '#model/mail/isShownIn';
import { parseAddresses } from '#model/mail/mailAddresses';
import { hasAtSign, trueName } from '#model/people/trueName';
import { type CalendarPart, readCarried } from './carried';
import type { MailFile, MailProvider, OutsideMailRecord } from './MailProvider';

const partiesOf = (header?: string) => parseAddresses(header).map((emailAddress) => ({ emailAddress }));

function calendarPartOf(payload: GmailPart): CalendarPart | undefined {
  const part = invitationIn(payload);
  return part && { content: part.content, attachmentId: part.body.attachmentId };
}

/** From the last to the first. */
function filesOf(payload: GmailPart, text: MailBody, date: string, uploadedBy?: string): MailFile[] {
  const toFile = (part: GmailPart, index: number): MailFile => {
    const { filename, mimeType, body } = part;
    const contentId = contentIdOf(part);
    const isShown = isShownIn(text, mimeType, contentId);
    return {
      id: body.attachmentId ?? `enclosed-${index}`,
      name: filename,
      type: mimeType,
      size: body.size,
      date,
      uploadedBy,
      contentId: isShown ? contentId : undefined,
      // A picture of the text has a tile only if it is sent as one of the mail's direct parts.
      isInline: isShown && (!filename || !payload.parts.includes(part)),
      data: enclosedData(part),
    };
  };
  return filesIn(payload)
    .map(toFile)
    .filter(({ name, isInline }) => name || isInline)
    .reverse();
}

function toMail({ id, payload, labelHash, internalDate }: GmailMessageRecord): OutsideMailRecord {
  const headers = payload.headerHash;
  const sender = forwardName(decodeWords(headers.From ?? ''));
  // a header without an address is all name
  const [from = { emailAddress: { name: sender, address: '' } }] = partiesOf(headers.From);
  const { name, address } = from.emailAddress;
  const arrival = dateUtils.toISO(Number(internalDate));
  const body = gmailBody(payload);
  const files = filesOf(payload, body, arrival, address);
  const attachments = files.filter(({ isInline }) => !isInline);
  const isAnswer = Boolean(headers['In-Reply-To'] ?? headers.References);
  const markers = {
    message: headers['X-Secure-Message-Id'],
    portal: headers['X-Secure-Portal-Id'],
    owner: headers['X-Pelvor-owner'],
  };
  return {
    id,
    subject: headers.Subject,
    displayName: hasAtSign(name) ? trueName(name, address) : sender,
    date: dateUtils.toISO(Date.parse(headers.Date ?? '')) || arrival,
    sentDateTime: Number(internalDate),
    isRead: !labelHash.UNREAD,
    from,
    // absent, as opposed to empty, if the mail has no such header
    toRecipients: headers.To === undefined ? undefined : partiesOf(headers.To),
    ccRecipients: partiesOf(headers.Cc),
    bccRecipients: partiesOf(headers.Bcc),
    body,
    attachments,
    pictures: files.filter(({ isInline }) => isInline),
    hasAttachments: attachments.length > 0,
    carried: readCarried(
      { text: payload.partHash['text/plain']?.content ?? '', isAnswer },
      markers,
      calendarPartOf(payload),
    ),
  };
}

/** Some programs send an invitation as the whole mail. Its notes are then the text, unless it can't be read. */
async function withReadableText(mail: OutsideMailRecord): Promise<OutsideMailRecord> {
  const { content } = mail.body;
  if (content !== mail.carried.calendar?.content) return mail;
  const reader = await import('../calendar/readInvitation').catch(() => undefined);
  const meeting = reader?.readInvitation(content);
  return meeting ? { ...mail, body: meeting.notes ?? { content: '', isHtml: false } } : mail;
}

async function fetchFile(
  messageGuid: string,
  { id, size, data }: MailFile,
): Promise<ConnectorAnswer<GmailAttachmentRecord>> {
  if (data !== undefined) return { size, data };
  return answerOf((done) => vent.pub('google:get:message:attachment', { messageGuid, attachmentGuid: id }, done));
}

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
  toMail: (entry) => ('payload' in entry && !('connect' in entry) ? toMail(entry as GmailMessageRecord) : undefined),
  dateText: ({ sentDateTime }) => dateUtils.formatDate(sentDateTime ?? undefined),

  async read(id) {
    vent.pub('google:read:message', id);
    const answer = await answerOf<GmailMessageRecord>((done) => vent.pub('google:get:message', id, done));
    return answer.error ? answer : withReadableText(toMail(answer));
  },

  listFiles: async ({ attachments = [], pictures = [] }) => ({ files: [...attachments, ...pictures] }),

  async fileData(mailId, file) {
    const answer = await fetchFile(mailId, file);
    return answer.error ? undefined : answer.data;
  },

  async download(mailId, file) {
    const answer = await fetchFile(mailId, file);
    if (!answer.error) vent.pub('google:download:attachment', answer, { fileName: file.name, mimeType: file.type });
    return !answer.error;
  },

  // only Gmail itself gives and takes these labels
  fixedFolders: ['DRAFT', 'SENT', 'CHAT'],
  async move(ids, target, source) {
    const change = { ids, addLabelIds: [target], ...(source && { removeLabelIds: [source] }) };
    return asServiceAnswer(await answerOf((done) => vent.pub('google:batch:modify:message', change, done)));
  },

  async unreadCount(folder) {
    const label = await answerOf<GmailWireLabel>((done) => vent.pub('google:get:label', folder, done));
    return label.error ? undefined : (label.messagesUnread ?? 0);
  },
};
