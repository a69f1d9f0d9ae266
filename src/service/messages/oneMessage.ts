import { vent } from '#base/bus';
import { bareGuid } from '#base/guid';
import { escapeTags } from '#base/html/markup';
import { striptags } from '#base/html/striptags';
import { StringUtils } from '#base/StringUtils';
import { encodePassword } from '../transport/encodePassword';
import { MessagingAPI } from '../transport/MessagingAPI';
import { complete, type OperationEvents, operation, service } from '../transport/operation';
import { path } from '../transport/path';
import type { MessageAnswer, MessageOptions, MessageRecord } from './MessageRecord';

/** A message as its author leaves it. */
export interface DraftMessage {
  messageGuid?: string;
  /** Serves where there is no `messageGuid`. */
  guid?: string;
  subject?: string;
  /** Addresses. */
  recipients?: { to?: string[]; cc?: string[]; bcc?: string[] };
  body?: string;
  bodyFormat?: string;
  options?: MessageOptions & { expiryDate?: string; expiryGroup?: string };
  /** Nobody asked for it: what is saved already is not sent again. */
  autosave?: boolean;
}

export interface MessageTree {
  childMessages: MessageTree[];
}

/** The messages of one thread, as far as the user has a copy. */
export interface ConversationRecord {
  conversationOwner: { emailAddress?: string };
  /** The first is the thread's root. */
  messageSummaries: Array<{ guid: string }>;
  attachmentSummaries: Array<{ guid: string; type: string; hasAccess: boolean }>;
}

/** A file that the service expects, with the addresses for its parts. */
export interface AttachmentPlaceholder {
  attachmentGuid: string;
  fileName: string;
  chunks: Array<{
    chunkNumber: number;
    byteStartIndex: number;
    /** The first byte that is no longer in it. */
    byteEndIndex: number;
    bytesSize: number;
    uploadUri: string;
  }>;
}

/** The last draft that was sent to be saved, as text. */
let saved = '';

const messageOperations = {
  getMessage: operation<MessageRecord>()(
    'api:get:message',
    ({
      messageGuid,
      password,
      retrieveBody = true,
    }: {
      messageGuid: string;
      password?: string;
      retrieveBody?: boolean;
    }) => ({
      path: path`/messages/${messageGuid}`,
      query: { messageGuid, retrieveBody },
      ...(password && { headers: { 'x-vp-password': encodePassword(password) } }),
    }),
  ),
  /** Reserves a message, to which files can be added before it is written. */
  preCreateMessage: operation<{ messageGuid: string }>()(
    'api:create:message',
    ({
      actionCode,
      parentGuid,
      password,
      campaignGuid,
    }: {
      actionCode: 'new' | 'reply' | 'replyAll' | 'forward';
      parentGuid?: string;
      /** The parent's. */
      password?: string;
      campaignGuid?: string;
    }) => ({
      method: 'POST',
      path: '/messages',
      json: {
        actionCode,
        parentGuid: parentGuid || undefined,
        password: password || undefined,
        campaignGuid: campaignGuid || undefined,
      },
    }),
  ),
  saveMessage: operation<object>()('api:save:message', (draft: DraftMessage) => {
    const { messageGuid = draft.guid ?? '', subject, recipients, body, bodyFormat, options = {} } = draft;
    const { expiryDate, expiryGroup, allowForward, allowReply, allowTracking, fyeoType, shareTracking } = options;
    return {
      method: 'PUT',
      path: path`/messages/${messageGuid}/save`,
      json: {
        messageGuid,
        to: recipients?.to ?? [],
        cc: recipients?.cc ?? [],
        bcc: recipients?.bcc ?? [],
        messageOptions: { allowForward, allowReply, allowTracking, fyeoType, shareTracking },
        subject: subject || undefined,
        body: body || undefined,
        bodyFormat: bodyFormat || undefined,
        expiryDate: expiryDate || undefined,
        expiryGroup: expiryGroup || undefined,
      },
      isBackground: JSON.stringify(draft) === saved,
    };
  }),
  sendMessage: operation<{ notificationBodyHtml?: string; notificationSent?: boolean }>()(
    'api:send:message',
    (
      messageGuid: string,
      /** The message's own, if it has one. */
      password: string,
      inviteNewUsers: boolean,
      sendEmailNotification: boolean,
      /** What the service asked for to let new users in. */
      craCode?: string,
    ) => ({
      method: 'PUT',
      path: path`/messages/${messageGuid}/send`,
      json: {
        messageGuid,
        password,
        inviteNewUsers,
        sendEmailNotification,
        craCode: craCode || undefined,
        notificationFormats: sendEmailNotification ? undefined : 'html',
      },
    }),
  ),
  /** Tells recipients again that the message waits for them. */
  sendNotification: operation<object>()(
    'api:send:message:notification',
    (messageGuid: string, to: string[], craCode?: string) => ({
      method: 'PUT',
      path: path`/messages/${messageGuid}/notification`,
      json: { messageGuid, to, craCode: craCode || undefined },
    }),
  ),
  recallMessage: operation<object>()(
    'api:recall:message',
    (messageGuid: string, recallReason: string, singleRecall?: boolean) => ({
      method: 'POST',
      path: path`/messages/${messageGuid}/recall`,
      json: { messageGuid, recallReason, singleRecall: singleRecall || undefined },
    }),
  ),
  getMessageTree: operation<{ messageTree: MessageTree }>()('api:get:message:tree', (messageGuid: string) => ({
    path: path`/messages/${messageGuid}/tree`,
    json: { messageGuid },
  })),
  getConversation: operation<ConversationRecord>()('api:get:conversation', (conversationGuid: string) => ({
    path: path`/conversations/${conversationGuid}`,
    json: { conversationGuid },
  })),
  setMessageExtensions: operation<object>()(
    'api:set:message:extensions',
    ({ guid, extensions = [] }: { guid: string; extensions?: MessageRecord['extensions'] }) => ({
      method: 'PUT',
      path: path`/messages/${guid}/extensions`,
      json: { messageGuid: guid, extensions },
    }),
  ),
  /** Tells the service that the user printed the message. */
  trackPrintMessage: operation<object>()('api:track:print:message', (messageGuid: string) => ({
    method: 'POST',
    path: path`/messages/${messageGuid}/tracking/print`,
    json: { messageGuid },
  })),
  downloadMessageQrCode: operation<string>()(
    'api:download:message:qrcode',
    ({ messageGuid, format, layout }: { messageGuid: string; format?: string; layout?: string }) => ({
      path: path`/messages/${messageGuid}/qrcode`,
      query: { messageGuid, format: format || undefined, layout: layout || undefined },
      answer: 'image',
    }),
  ),

  linkAttachment: operation<object>()('api:link:attachment', (message: string, attachment: string) =>
    linking('link', bareGuid(message), bareGuid(attachment)),
  ),
  unlinkAttachment: operation<object>()('api:unlink:attachment', (message: string, attachment: string) =>
    linking('unlink', message, attachment),
  ),
  /** Announces files, so that their parts can be uploaded. */
  preCreateAttachments: operation<{ attachmentPlaceholders: AttachmentPlaceholder[] }>()(
    'api:create:attachments',
    (messageGuid: string, attachmentPlaceholders: Array<{ fileName: string; totalBytesLength: number }>) => ({
      method: 'POST',
      path: '/attachments/precreate',
      json: { messageGuid, attachmentPlaceholders },
    }),
  ),
  uploadAttachmentChunks: operation<object>()(
    'api:upload:attachment:chunks',
    (attachmentGuid: string, chunkNumber: number) => ({
      method: 'POST',
      path: path`/attachments/${attachmentGuid}/chunk/${chunkNumber}`,
      json: { attachmentGuid, chunkNumber },
    }),
  ),
};

const linking = (action: 'link' | 'unlink', messageGuid: string, attachmentGuid: string) =>
  ({
    method: 'PUT',
    path: path`/messages/${messageGuid}/attachments/${attachmentGuid}/${action}`,
    json: { messageGuid, attachmentGuid },
  }) as const;

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof messageOperations> {
    /** A file was added to a message or taken out of it. */
    'api:linking:attachment:complete': AppEvents['api:link:attachment:complete'];
  }
}

/** Makes a message from outside fit to be shown: its subject as plain text, its body as clean HTML. */
function clean(message: MessageAnswer): void {
  const { subject, body, bodyFormat = '' } = message;
  if (subject) message.subject = plainText(subject);
  if (body) message.body = /^(mf)?text$/i.test(bodyFormat) ? escapeTags(body) : striptags(body);
}

const signs: Record<string, string> = { '&amp;': '&', '&lt;': '<', '&gt;': '>', '&nbsp;': ' ' };

/** Without tags, and with entities as the letters they stand for. What only looks like a tag stays. */
function plainText(text: string): string {
  const html = striptags(StringUtils.hasHtmlTag(text) ? text : escapeTags(text), []);
  return html.replace(/&(amp|lt|gt|nbsp);/g, (entity) => signs[entity]!);
}

/** What can be done with one message. */
export const oneMessage = service(messageOperations, (plain) => {
  /** The list of a message's files follows both operations by one event, which comes after their own. */
  const tellingLink =
    (change: typeof plain.linkAttachment): typeof change =>
    (message, attachment, callback) =>
      change(message, attachment, (answer, request) => {
        callback?.(answer, request);
        queueMicrotask(() => vent.pub('api:linking:attachment:complete', answer, request));
      });

  return {
    getMessage: (options, callback) =>
      plain.getMessage(options, (answer, request) => {
        clean(answer);
        callback?.(answer, request);
      }),

    saveMessage(draft, callback) {
      const text = JSON.stringify(draft);
      if (draft.autosave && text === saved) return undefined;
      const handle = MessagingAPI.request(messageOperations.saveMessage.build(draft));
      saved = text;
      handle.answer.then((answer) => {
        // what was not saved must be sent again, also where the answer closes the whole service
        if ((!answer || answer.responseStatus) && saved === text) saved = '';
      });
      MessagingAPI.handleRequest(handle, (answer, request) =>
        complete(messageOperations.saveMessage, answer, request, callback),
      );
      return handle.request;
    },

    linkAttachment: tellingLink(plain.linkAttachment),
    unlinkAttachment: tellingLink(plain.unlinkAttachment),
  };
});
