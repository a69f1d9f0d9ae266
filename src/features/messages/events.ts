import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageAnswer, MessageListItem } from '#service/messages/MessageRecord';

/** What the service tells of an open message, with the password that the user typed for it. */
export type OpenedRecord = MessageAnswer & { fyeoPassword?: string };

/** One message to print: alone, followed by its tracking sheet, or the sheet alone. */
export interface PrintMessageRequest {
  /** Without dashes. */
  guid: string;
  messageData: MessageAnswer;
  printWithTl: boolean;
  printTl: boolean;
}

/** A file of another message in the same thread. */
export interface ThreadAsset {
  guid: string;
  type: string;
}

declare module '#base/bus' {
  interface AppEvents {
    // --- Told of messages; guids have dashes ---
    /** The user reads a message; lists know it by its guid without dashes. */
    'view:message:on:message:read': [guid: string, rowGuid: string];
    /** A message went to the trash, came back out of it, or is gone for good. */
    'view:message:on:message:delete:success': [guid: string];
    /** A message was recalled; `isThread` when everything sent after it was recalled too. */
    'view:message:on:message:recall:success': [guid: string, isThread: boolean];
    /** A message turned out to be something else than its row may say. */
    'check:message:list:message:status': [guid: string, status: 'recalled' | 'expired' | 'shredded'];

    // --- Asked for, whether a message is open or not ---
    /** Takes a message back out of the trash. */
    'view:message:on:restore:click': [guid: string];
    /** Asks how far a recall is to reach. The first message of the thread is given when the user began the thread. */
    'view:message:on:recall:click': [
      guid: string,
      attachments?: ReadonlyArray<Pick<AttachmentRecord, 'type'>>,
      rootGuid?: string | false,
      parentGuid?: string | false,
    ];
    'view:message:module:recall:message': [reason: string, guid: string, isSingle: boolean];

    // --- What others tell the open message ---
    /** The row of a message has changed at the service. */
    'notification:message:update': [row: MessageListItem];
    /** Answers with the next document that the user has to sign, other than this one. */
    'message:view:get:next:esign': [attachmentGuid: string, answer?: (next: string | false) => void];
    /** The user has proved who they are: the document opens once more. */
    'preview:attachment:after:sso:reauth': [attachmentGuid: string];

    // --- What the open message hands to its neighbours ---
    'set:trackleaf:message:view:options': [record: OpenedRecord];
    'view:trackleaf:module:set:password:lock': [isLocked: boolean];
    'view:trackleaf:module:toggle:empty:message': [isEmpty?: boolean];
    'view:trackleaf:module:toggle:loading': [isLoading: boolean];
    'show:trackleaf:empty:message': [isEmpty: boolean];
    /** The files of the open message, to be shown in its `msg-attachments`. */
    'render:attachments': [
      files: {
        model: {
          attachments: AttachmentRecord[];
          unformattedAttachments: true;
          isLocked: boolean;
          isViewMessage: true;
          messageStatus: string | undefined;
        };
        readonly: true;
        fyeoPassword: string;
      },
    ];
    /** What else the thread holds. */
    'attachment:update:addition:assets:info': [files: ThreadAsset[], documents: ThreadAsset[]];
    'preview:attachment': [attachmentGuid: string, isFullScreen?: boolean];
    'call:print': [kind: 'print:message', request: PrintMessageRequest];
    /** Delete the mail of another account that carries the open message. */
    'outlook:delete:message:confirm': [mailId: string];
    'google:delete:message:confirm': [mailId: string];
  }
}
