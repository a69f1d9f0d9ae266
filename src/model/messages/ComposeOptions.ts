import type { AttachmentRecord, Protection } from '#service/attachments/AttachmentRecord';
import type { MessageOptions } from '#service/messages/MessageRecord';
import type { OpenedRecord } from './OpenedRecord';

/** The spelling that the compose options have, and that a message is saved with. */
export const uncapitalized = (fyeoType: Protection | Uncapitalize<Protection> = 'Disabled'): Uncapitalize<Protection> =>
  fyeoType.replace(/^./, (first) => first.toLowerCase()) as Uncapitalize<Protection>;

/** The security options of the message being composed, as the sheet's switches show them. */
export interface ComposeOptions {
  allowReply: boolean;
  allowForward: boolean;
  /** Stored messages spell these values with a capital first letter. */
  fyeoType: 'disabled' | 'uniquePassword' | 'accountPassword';
  allowTracking: boolean;
  shareTracking: boolean;
  expiryGroup: 'Always' | 'OnceOnly';
  /** ISO text; null when the message does not expire. */
  expiryDate: string | null;
  /** The message goes out unencrypted, through a connected mailbox. */
  basic: boolean;
}

/** How a compose began: "newDraftMessage" reopens a secure draft, and "draft" one of a connected mailbox. */
export type ComposeAction = 'new' | 'reply' | 'replyAll' | 'forward' | 'newDraftMessage' | 'draft';

/** What the compose screen hands to the sheet once the message exists. */
export interface ComposeCreateResult {
  action: ComposeAction;
  /** The message being composed; false for a draft of a connected mailbox. */
  guid: string | false;
  /** The parent of a reply or forward, or the reopened draft. */
  data: OpenedRecord | false;
  /** The `messageOptions` of `data`. */
  securityOptions: MessageOptions | false;
  /** They were merged from another window or device, so they replace what was switched in the sheet. */
  isNewer?: boolean;
  /** The compose runs inside that connected mailbox. */
  outlook?: boolean;
  google?: boolean;
}

/** A file of the draft or of its parent, as the compose screen hands it to the sheet. */
export interface ComposeAttachment extends AttachmentRecord {
  /** Ticked by default in a forward. */
  isSelected?: boolean;
  /** The file belongs to the parent of a reopened reply. */
  isReply?: boolean;
}

export type RecipientField = 'to' | 'cc' | 'bcc';

export const recipientFields: readonly RecipientField[] = ['to', 'cc', 'bcc'];
