import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageAnswer } from '#service/messages/MessageRecord';

/** Prints a message: alone, followed by its tracking sheet, or the sheet alone. */
export interface PrintMessageRequest {
  /** Without dashes. */
  guid: string;
  messageData: MessageAnswer;
  printWithTl: boolean;
  printTl: boolean;
}

/** Prints the content of a previewed file. */
export interface PrintFileRequest {
  guid: string;
  /** The record's type: "ESignature", in any letter case, for a document. */
  type: string;
  isImage: boolean;
  /** The upright PNG pages of a PDF, or the one picture. */
  pages: Blob[];
}

/** Prints the tracking sheet of a file or document. */
export interface PrintFileSheetRequest {
  guid: string;
  file: AttachmentRecord;
  /** The thumbnail, when the file is a picture. */
  picture?: Blob;
}
