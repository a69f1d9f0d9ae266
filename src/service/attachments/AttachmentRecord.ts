import type { PersonRecord } from '../user/PersonRecord';

export type FileStatus = 'Created' | 'Uploading' | 'Completed' | 'Expired' | 'Deleted' | 'Recalled';

/**
 * "UniquePassword" is a password of the item's own, "AccountPassword" that of the reader's account. The last two words
 * are the older services' names of these.
 */
export type Protection = 'Disabled' | 'UniquePassword' | 'AccountPassword' | 'uniquePass' | 'penPass';

/** A file, or a document for signature. */
export interface AttachmentRecord {
  guid: string;
  fileName: string;
  /** In bytes. */
  fileSize: number;
  /** "Normal" or "ESignature", in lower case in the records of tiles: ask `isDocument`. */
  type: string;
  status: FileStatus;
  uploadDate: string;
  /** The uploader's email address. */
  uploadedBy: string;
  canPreview?: boolean;
  /** False once the user's access was withdrawn. */
  hasAccess?: boolean;
  /** The file's extension before it was converted to PDF for signing. */
  originalFileExtension?: string;
  attachmentOptions?: AttachmentOptions;
  /** Present only if the user may see the tracking. */
  trackingSummary?: AttachmentTrackingSummary;
  /** The signed-in user has yet to sign. */
  eSignatureRequired?: boolean;
  eSignatureDeadline?: string;
  /** The signed-in user declined to sign. */
  eSignatureDeclined?: boolean;
  /** When the signed-in user signed. */
  dateSigned?: string;
  expiryDate?: string;
  /** The file is shredded after this date. */
  retentionDate?: string;
  lastArchiveDate?: string;
  recipients?: PersonRecord[];
  shares?: Array<{ assetGuid: string; unshareDate?: string; unshareReason?: string }>;
  /** Position of the document's QR code on the page. */
  qrCodeXPosition?: number;
  qrCodeYPosition?: number;
}

export interface AttachmentOptions {
  fyeoType?: Protection;
  trackingEnabled?: boolean;
  /** Recipients see the tracking too. */
  trackingShared?: boolean;
  retentionDate?: string;
}

export interface AttachmentTrackingSummary {
  totalRecipients?: number;
  totalPreviewed?: number;
  totalDownloaded?: number;
  totalPrinted?: number;
  totalSeen?: number;
  totalReviewed?: number;
  totalEsigned?: number;
  totalESignaturesRequired?: number;
}

/** A signer of a sent document. */
export interface SignatureRecord {
  /** Without it, the record is the signed-in user's own. */
  user?: PersonRecord;
  /** 1-based. A signer must wait until all signers with a lower order have signed. */
  order: number;
  signedDate?: string;
  declinedDate?: string;
  declineReason?: string;
  placeholders?: SignaturePlaceholder[];
}

/** A signer of a document that has not been sent yet. */
export interface DraftSignature {
  emailAddress: string;
  order?: number;
  placeholders?: SignaturePlaceholder[];
}

/** A signature or initials field on a page. */
export interface SignaturePlaceholder {
  /** Assigned by the service. */
  guid?: string;
  /** Assigned by the client to the fields that it creates. */
  id?: string;
  /** 170 x 30 points for a signature, 42 x 30 for initials. */
  type: 'Signature' | 'Initials';
  /** Offset in points from the page's lower left corner to the field's. */
  xPosition: number;
  yPosition: number;
  /** 1-based. */
  page: number;
}
