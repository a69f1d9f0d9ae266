import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageAnswer, MessageListItem } from '#service/messages/MessageRecord';

/** A loaded message, with the password that the user entered to unlock it. */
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
    // --- Message notifications (guids have dashes) ---
    /** The user has read a message. `rowGuid` is its guid without dashes, as lists use it. */
    'view:message:on:message:read': [guid: string, rowGuid: string];
    /** A message was moved to the trash, restored or permanently deleted. */
    'view:message:on:message:delete:success': [guid: string];
    /** A message was recalled; `isThread` when everything sent after it was recalled too. */
    'view:message:on:message:recall:success': [guid: string, isThread: boolean];
    /** Opening a message revealed a status that its row may not show yet. */
    'check:message:list:message:status': [guid: string, status: 'recalled' | 'expired' | 'shredded'];

    // --- Commands for any message, open or not ---
    /** Restores a message from the trash. */
    'view:message:on:restore:click': [guid: string];
    /** Opens the recall dialog. `rootGuid` is the thread's first message, given if the user started the thread. */
    'view:message:on:recall:click': [
      guid: string,
      attachments?: ReadonlyArray<Pick<AttachmentRecord, 'type'>>,
      rootGuid?: string | false,
      parentGuid?: string | false,
    ];
    'view:message:module:recall:message': [reason: string, guid: string, isSingle: boolean];

    // --- Handled by the open message ---
    /** Delivers a message's updated list record. */
    'notification:message:update': [row: MessageListItem];
    /** Calls back with the guid of another document that the user still has to sign, or false. */
    'message:view:get:next:esign': [attachmentGuid: string, answer?: (next: string | false) => void];
    /** Reopens the document after the user has reauthenticated. */
    'preview:attachment:after:sso:reauth': [attachmentGuid: string];

    // --- Published by the open message ---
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
    /** The files and e-signature documents of the thread's other messages. */
    'attachment:update:addition:assets:info': [files: ThreadAsset[], documents: ThreadAsset[]];
    'preview:attachment': [attachmentGuid: string, isFullScreen?: boolean];
    'call:print': [kind: 'print:message', request: PrintMessageRequest];
    /** Asks to delete the connected mailbox's email that contains the open message. */
    'outlook:delete:message:confirm': [mailId: string];
    'google:delete:message:confirm': [mailId: string];
  }
}
