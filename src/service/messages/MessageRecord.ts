import type { Html } from '#base/html/markup';
import type { AttachmentRecord, Protection } from '../attachments/AttachmentRecord';
import type { ResponseStatus } from '../transport/answer';
import type { PersonRecord } from '../user/PersonRecord';
import type { LabelRecord } from './ServiceLabel';

export type MessageStatus = 'Draft' | 'Active' | 'Recalled' | 'Expired' | 'Shredded' | 'Archive';

export interface MessageOptions {
  allowForward?: boolean;
  allowReply?: boolean;
  allowTracking?: boolean;
  /** Recipients see the tracking too. */
  shareTracking?: boolean;
  fyeoType?: Protection;
}

/** Fields shared by list rows and opened messages. The subject is plain text. */
interface MessageHead {
  subject: string;
  date: string;
  status: MessageStatus;
  sender: PersonRecord;
  to: PersonRecord[];
  cc: PersonRecord[];
  bcc: PersonRecord[];
  attachments: AttachmentRecord[];
  /** The message counts as shredded after this date. */
  retentionDate?: string;
}

/** A row of a message list. Archive rows have only the required fields. */
export interface MessageListItem extends MessageHead {
  /** Without dashes, as in routes. */
  guid: string;
  /** The signed-in user has opened it. */
  retrieved: boolean;
  /** "Sent" or "Received". Takes precedence over `direction`. */
  method?: string;
  direction?: string;
  messageOptions?: MessageOptions;
  /** Present only if the user may see the tracking. */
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
  /** The message that this one replies to or forwards. */
  parentGuid?: string;
  conversationGuid?: string;
  /** How a draft began: "new", "reply", "replyAll" or "forward", in any letter case. */
  action?: string;
  /** Sanitised. Missing if it was not requested or the message is locked. */
  body?: Html;
  /** "HTML", or "Text" or "mfText" for plain text; case-insensitive. */
  bodyFormat?: string;
  /** The address that replies go to instead of the sender's. */
  replyTo?: string;
  messageOptions: MessageOptions & { retentionDate?: string; archive?: boolean; errorCode?: string };
  expiryDate?: string;
  /** "OnceOnly" for a self-destructing message. */
  expiryGroup?: string;
  recallReason?: string;
  recallDate?: string;
  lastArchiveDate?: string;
  /** Metadata that connected applications store with the message. */
  extensions?: Array<{ name: string; value: string }>;
  labels?: LabelRecord[];
}

/** The response to `getMessage`. An error response can also include some of the message's fields. */
export type MessageAnswer = Partial<MessageRecord> & { responseStatus?: ResponseStatus };
