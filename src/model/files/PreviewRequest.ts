import type { AttachmentRecord, SignatureRecord } from '#service/attachments/AttachmentRecord';
import type { PersonRecord } from '#service/user/PersonRecord';
import type { FileUtils } from './FileUtils';
import type { UIAttachment } from './UIAttachment';

/** The user's part in a document for signature, as far as the caller knows it. */
export interface SigningRole {
  /** The user has still to sign. */
  esign?: boolean;
  /** When the user signed. */
  signed?: string | false;
  /** The user may look at the document but has nothing to sign. */
  viewer?: boolean;
  /** Somebody declined to sign: the date where it is known. */
  declined?: string | boolean;
  declineReason?: string;
  /** Who declined. */
  actor?: PersonRecord | false;
  /** The signers, when the caller has fetched them already. */
  signlist?: SignatureRecord[];
}

/** The payload of "view:attachment". */
export interface PreviewRequest extends SigningRole {
  /** The server guid. */
  guid: string;
  file?: AttachmentRecord | UIAttachment;
  fileUtils?: FileUtils;
  /** Read only when `fileUtils` is absent. */
  fileName?: string;
  /** Read only when `file` is absent. */
  type?: string;
  /** The PIN or password that unlocks the file. */
  fyeoPassword?: string;
  /** Shows the document without its signatures. */
  downloadBase?: boolean;
  /** Opens the file even when it is shown already. */
  forceReload?: boolean;

  /** The element that receives the preview. */
  target?: HTMLElement;
  /** The preview could not be opened without a connection, and its place is empty. By default, an alert says so. */
  onLost?(): void;
  /** The preview stands beside the Trackleaf sheet. */
  showWithTl?: boolean;
  /** The preview floats over the whole page. */
  shouldPopup?: boolean;
  fullscreen?: boolean;
  /** A zoom that the user cannot change, such as "page-actual". */
  fixedScaleSize?: string;

  /** Opened from a row of the message list. */
  fromMsgList?: boolean;
  /** Opened as an item of the Files or the E-signatures module. */
  fromFileList?: boolean;
  /** Opened under the design view, where signature boxes are placed. */
  isDesignMode?: boolean;
  isSingleMode?: boolean;
}
