// How each provider's mails yield their meeting, and how that is answered.
import { App } from '#app/App';
import type { MailAccount } from '#app/routing/route';
import { vent } from '#base/bus';
import { fragmentForPage } from '#base/html/striptags';
import { answerOf, type ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import type { GmailAttachmentRecord, GmailMessageRecord } from '#model/mail/google';
import { parseAddresses } from '#model/mail/mailAddresses';
import type { OutlookEvent, OutlookMessage } from '#model/mail/outlook';
import { calendarPartOf } from '../mail/gmail';
import type { Meeting, MeetingType, Notes, Reply } from './Meeting';
import { outlookMeeting, personOf } from './outlookCalendar';

interface InvitationSource {
  /** Resolves to undefined if the mail's calendar data can't be read. */
  read(mailId: string): Promise<ConnectorAnswer<Meeting> | undefined>;
  answer(reply: Reply, mailId: string, eventId: string): Promise<ConnectorAnswer<object>>;
}

// --- Gmail ---

async function calendarText({ id, payload }: GmailMessageRecord): Promise<ConnectorAnswer<{ text: string }>> {
  const { attachmentId, content = '' } = calendarPartOf(payload) ?? {};
  if (!attachmentId) return { text: content };
  const file = await answerOf<GmailAttachmentRecord>((done) =>
    vent.pub('google:get:message:attachment', { messageGuid: id, attachmentGuid: attachmentId }, done),
  );
  return file.error ? file : { text: App.googleController?.decode?.(file.data) ?? '' };
}

const gmailInvitations: InvitationSource = {
  async read(mailId) {
    const mail = await answerOf<GmailMessageRecord>((done) => vent.pub('google:get:message', mailId, done));
    if (mail.error) return mail;
    const [part, reader] = await Promise.all([calendarText(mail), import('./readInvitation').catch(() => undefined)]);
    if (part.error) return part;
    if (!reader) return { error: { code: 0, message: 'The iCalendar reader could not be loaded.' } };
    const meeting = reader.readInvitation(part.text);
    if (!meeting) return undefined;
    const [sender] = parseAddresses(mail.payload.headerHash.From);
    return { ...meeting, type: meeting.type === 'cancel' ? 'event' : meeting.type, from: meeting.from ?? sender };
  },

  answer: (reply, id, eventId) =>
    answerOf((done) => vent.pub(`google:${reply}:event:message`, { id, event: { id: eventId } }, done)),
};

// --- Outlook ---

/** "tenatively" is the mail service's own spelling. */
const messageTypes = new Map<unknown, MeetingType>([
  ['meetingrequest', 'request'],
  ['meetingcancelled', 'cancel'],
  ['meetingaccepted', 'accept'],
  ['meetingtenativelyaccepted', 'maybe'],
  ['meetingdeclined', 'decline'],
]);

function textOf(html: string): string {
  const fragment = fragmentForPage(html, ['br', 'p', 'div', 'li', 'tr']);
  for (const lineEnd of fragment.querySelectorAll('*')) lineEnd.after('\n');
  return fragment.textContent.replaceAll('\u00a0', ' ').replace(/\n{3,}/g, '\n\n');
}

function plainNotes({ body, bodyPreview }: OutlookEvent): Notes | undefined {
  const text = body?.content && body.contentType !== 'text' ? textOf(body.content) : body?.content;
  const content = (text || bodyPreview)?.trim();
  return content ? { content, isHtml: false } : undefined;
}

export function outlookInvitation(mail: OutlookMessage): Meeting {
  const type = messageTypes.get(mail.meetingMessageType?.toLowerCase()) ?? 'event';
  // The mail outlives its event.
  const event = mail.event ?? { id: '', subject: mail.subject };
  return {
    ...outlookMeeting(event),
    type,
    canAnswer: type === 'request' && Boolean(mail.event),
    isOrganizer: false,
    isCancelled: type === 'cancel',
    from: mail.from ? personOf(mail.from) : undefined,
    sentDate: mail.sentDateTime ?? undefined,
    notes: plainNotes(event),
  };
}

const outlookInvitations: InvitationSource = {
  async read(mailId) {
    const mail = await answerOf<OutlookMessage>((done) => vent.pub('outlook:get:message:event', mailId, done));
    return mail.error ? mail : outlookInvitation(mail);
  },

  answer: (reply, mailId) => answerOf((done) => vent.pub(`outlook:${reply}:event:message`, mailId, done)),
};

export const invitationSources: Record<MailAccount, InvitationSource> = {
  outlook: outlookInvitations,
  google: gmailInvitations,
};
