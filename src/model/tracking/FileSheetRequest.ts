import type { SigningRole } from '../files/PreviewRequest';

/** Asks the Trackleaf sheet to show a file or a document. */
export interface FileSheetRequest {
  /** The server guid. */
  guid: string;
  /** The file is a document for signature, as far as the caller knows; the details decide. */
  esign?: boolean;
  fyeoPassword?: string;
  /** Opened on a phone from the sheet of a message, so the back banner returns to that sheet. */
  fromMsgTL?: boolean;
  options?: SigningRole;
}
