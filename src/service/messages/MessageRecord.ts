import type { Html } from '#base/html/markup';
import type { AttachmentRecord } from '../attachments/AttachmentRecord';
import type { ResponseStatus } from '../transport/answer';
import type { PersonRecord } from '../user/PersonRecord';
import type { LabelRecord } from './ServiceLabel';

export interface MessageOptions {
  allowForward?: boolean;
  allowReply?: boolean;
  allowTracking?: boolean;
  /** Recipients see the tracking too. */
  shareTracking?: boolean;
  /** "Disabled", "UniquePassword" for a password of the message's own, or "AccountPassword". */
  fyeoType?: string;
}

/** What a row of a list and an opened message have in common. Dates are texts, and subjects plain text. */
interface MessageHead {
  subject: string;
  date: string;
  /** "Draft", "Active", "Recalled", "Expired", "Shredded" or "Archive", in any case. */
  status: string;
  sender: PersonRecord;
  to: PersonRecord[];
  cc: PersonRecord[];
  bcc: PersonRecord[];
  attachments: AttachmentRecord[];
  /** After it the message counts as shredded. */
  retentionDate?: string;
}

/** A message as lists show it. Rows of the archive have only what every message has. */
export interface MessageListItem extends MessageHead {
  /** Without dashes, as in routes. */
  guid: string;
  /** The signed-in user has opened it. */
  retrieved: boolean;
  /** "Sent" or "Received"; goes before `direction`. */
  method?: string;
  direction?: string;
  messageOptions?: MessageOptions;
  /** Only for those who may see the tracking. */
  trackingSummary?: MessageTrackingSummary;
  senderIpAddress?: string;
}

export interface MessageTrackingSummary {
  totalRecipients?: number;
  totalReceived?: number;
  totalRetrieved?: number;
  totalReviewed?: number;
  totalSeen?: number;
  totalReplied?: number;
  totalForwarded?: number;
  totalPrinted?: number;
  totalDeleted?: number;
}

/** An opened message. */
export interface MessageRecord extends MessageHead {
  /** With dashes. */
  guid: string;
  /** The message that this one answers or forwards. */
  parentGuid?: string;
  conversationGuid?: string;
  /** Cleaned. Missing when it was not asked for, or when the message is locked. */
  body?: Html;
  /** "HTML", or "Text" and "mfText" for plain text; in any case. */
  bodyFormat?: string;
  /** Where answers go instead of to the sender. */
  replyTo?: string;
  messageOptions: MessageOptions & { retentionDate?: string; archive?: boolean; errorCode?: string };
  expiryDate?: string;
  /** "OnceOnly" for a message that destroys itself. */
  expiryGroup?: string;
  recallReason?: string;
  recallDate?: string;
  lastArchiveDate?: string;
  /** What connected applications keep with the message. */
  extensions?: Array<{ name: string; value: string }>;
  labels?: LabelRecord[];
}

/** What comes when a message is asked for. A refusal, too, tells what may be known of the message. */
export type MessageAnswer = Partial<MessageRecord> & { responseStatus?: ResponseStatus };
