import type { ListItem } from '#list/rows/ListItem';
import type { MessageFacts } from '#model/messages/messageRules';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';

/** The fields that the menus and their actions read. Each list's rows have those that concern it. */
export interface MenuRow extends ListItem, MessageFacts {
  // --- Messages ---
  sender?: { email?: string };
  bcc?: ReadonlyArray<{ email?: string }>;
  attachments?: Array<{ guid: string; type?: string }>;
  expiryDate?: string;

  // --- Mail and events of a connected account ---
  /** The secure message that the mail announces, and the portal that holds it. */
  secureGuid?: string | false;
  serviceGuid?: string | false;
  /** Gmail: the secure message could be read. */
  decrypted?: boolean;
  /** Set when the mail announces a document for signature. */
  document?: unknown;
  meetingMessageType?: string | null;
  /** Gmail: "accept", "maybe", "decline" or "cancel" for the response to an invitation. */
  messageType?: string;

  // --- Files and documents ---
  originalData?: AttachmentRecord;
  canPreview?: boolean;
  /** The signing date, "declined" or "viewer": the user has nothing left to sign. */
  signed?: string | boolean;
  eSignatureDeadline?: string;

  // --- Drive files ---
  subject?: string;
  mimeType?: string;

  // --- Contacts ---
  /** The real address, where `email` is hidden. */
  originalEmail?: string;
}
