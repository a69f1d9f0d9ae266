import { App } from '#app/App';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { MailBody, MailParty } from '#model/mail/BasicMail';
import { answerOf, batchAnswerOf } from '#model/mail/ConnectorAnswer';
import { isShownIn } from '#model/mail/isShownIn';
import type { OutlookAttachment, OutlookMessage } from '#model/mail/outlook';
import { trueName } from '#model/people/trueName';
import { readCarried, readMetaMarkers } from './carried';
import type { MailFile, MailProvider, OutsideMailRecord } from './MailProvider';

const eventTypes = /^#microsoft\.graph\.eventMessage(Request|Response)?$/;

const nameIn = (party?: MailParty | null) => trueName(party?.emailAddress?.name ?? '', party?.emailAddress?.address);

function toMail(message: OutlookMessage): OutsideMailRecord {
  const { body, from, sender, singleValueExtendedProperties } = message;
  const isHtml = body?.contentType === 'html';
  const content = (body?.content ?? '').replaceAll('↵', '\n');
  const isAnswer = Boolean(singleValueExtendedProperties?.length);
  const calendar = eventTypes.test(message['@odata.type'] ?? '') ? {} : undefined;
  return {
    ...message,
    displayName: nameIn(from) || nameIn(sender),
    senderAddress: sender?.emailAddress?.address ?? undefined,
    date: message.receivedDateTime ?? '',
    isRead: message.isRead === true,
    meetingMessageType: message.meetingMessageType ?? undefined,
    body: { content, isHtml },
    carried: readCarried({ text: content, isAnswer }, isHtml ? readMetaMarkers(content, isAnswer) : {}, calendar),
  };
}

function toFile(attachment: OutlookAttachment, body: MailBody): MailFile {
  const { contentId, contentType: type, isInline } = attachment;
  const isShown = isShownIn(body, type ?? '', contentId);
  return {
    id: attachment.id,
    name: attachment.name ?? '',
    type: type ?? '',
    size: attachment.size ?? 0,
    date: attachment.lastModifiedDateTime ?? '',
    isInline: isShown && isInline,
    contentId: (isShown && contentId) || undefined,
    data: attachment.contentBytes ?? undefined,
  };
}

export const outlook: MailProvider = {
  prefix: 'outlook',
  name: 'Outlook',
  listName: 'OutlookListController',
  action: 'Office365',
  icon: 'icon-app-outlook',
  draftFolder: 'drafts',
  showRecipientFolders: ['Sent Items', 'Drafts'],
  readEvent: 'outlook:read:message:complete',
  texts: () => Locale.Outlook,
  toMail: (entry) => ('connect' in entry ? undefined : toMail(entry as OutlookMessage)),
  dateText: ({ date }) => dateUtils.getPaddedFullDate(date),

  async read(id) {
    vent.pub('outlook:read:message', id);
    const answer = await answerOf<OutlookMessage>((done) => vent.pub('outlook:get:message', id, done));
    return answer.error ? answer : toMail(answer);
  },

  // Asked whatever `hasAttachments` says, because that does not count inline pictures.
  async listFiles({ id, body }) {
    const answer = await answerOf<{ value?: OutlookAttachment[] }>((done) =>
      vent.pub('outlook:get:message:attachment:list', id, done),
    );
    return answer.error ? answer : { files: (answer.value ?? []).map((file) => toFile(file, body)) };
  },

  fileData: async (_mailId, { data }) => data,

  async download(mailId, { id }) {
    const answer = await answerOf<OutlookAttachment>((done) =>
      vent.pub('outlook:get:message:attachment', mailId, id, done),
    );
    // a link to a drive has no bytes
    if (answer.error || typeof answer.contentBytes !== 'string') return false;
    vent.pub('outlook:download:attachment', answer);
    return true;
  },

  fixedFolders: [],
  move: (ids, target) => batchAnswerOf((done) => vent.pub('api:move:outlook:messages', ids, target, done)),

  async unreadCount(key) {
    const folder = App.outlookController?.folderRoute?.[key];
    if (!folder) return undefined;
    const answer = await answerOf<{ unreadItemCount: number; totalItemCount: number }>((done) =>
      vent.pub('outlook:get:folder', folder.id, done),
    );
    if (answer.error) return undefined;
    return key === outlook.draftFolder ? answer.totalItemCount : answer.unreadItemCount;
  },
};
