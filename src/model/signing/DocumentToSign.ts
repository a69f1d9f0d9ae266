import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageRecord } from '#service/messages/MessageRecord';

/** A document of a draft. `guid` is the server guid, and `fileName` is whole. */
export type DocumentToSign = Pick<
  AttachmentRecord,
  'guid' | 'fileName' | 'originalFileExtension' | 'eSignatureDeadline'
>;

/** Asks the sender to confirm who signs and who only views, before a message with documents is sent. */
export interface SignatoriesRequest {
  /** The draft as the service holds it. */
  res: MessageRecord;
  esign: DocumentToSign[];
  /**
   * Continues the send, with the documents' current deadlines and with `res` less the people who were removed.
   * The window may close without calling it.
   */
  sendMessage(isConfirmed: boolean, documents: DocumentToSign[], res: MessageRecord): void;
}
