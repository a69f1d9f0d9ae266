import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';

declare module '#base/bus' {
  interface AppEvents {
    // --- Message notifications (guids have dashes) ---
    /** The user has read a message. `rowGuid` is its guid without dashes, as lists use it. */
    'view:message:on:message:read': [guid: string, rowGuid: string];
    /** A message was recalled; `isThread` when everything sent after it was recalled too. */
    'view:message:on:message:recall:success': [guid: string, isThread: boolean];
    /** Opening a message revealed a status that its row may not show yet. */
    'check:message:list:message:status': [guid: string, status: 'recalled' | 'expired' | 'shredded'];

    // --- Commands for any message, open or not ---
    /** Opens the recall dialog. `rootGuid` is the thread's first message, given if the user started the thread. */
    'view:message:on:recall:click': [
      guid: string,
      attachments?: ReadonlyArray<Pick<AttachmentRecord, 'type'>>,
      rootGuid?: string | false,
      parentGuid?: string | false,
    ];
    'view:message:module:recall:message': [reason: string, guid: string, isSingle: boolean];

    // --- Handled by the open message ---
    /** Calls back with the guid of another document that the user still has to sign, or false. */
    'message:view:get:next:esign': [attachmentGuid: string, answer?: (next: string | false) => void];
    /** Reopens the document after the user has reauthenticated. */
    'preview:attachment:after:sso:reauth': [attachmentGuid: string];
  }
}
