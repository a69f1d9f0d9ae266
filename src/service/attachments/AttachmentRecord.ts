import type { PersonRecord } from '../user/PersonRecord';

/** A file, or a document for signature. Dates are texts. */
export interface AttachmentRecord {
  guid: string;
  fileName: string;
  /** In bytes. */
  fileSize: number;
  /** "Normal" or "ESignature", in any case. */
  type: string;
  /** "Created", "Uploading", "Completed", "Expired", "Deleted" or "Recalled". */
  status: string;
  uploadDate: string;
  /** The uploader's address. */
  uploadedBy: string;
  canPreview?: boolean;
  /** False once the user's access was withdrawn. */
  hasAccess?: boolean;
  /** What the file was before it became a PDF for signing. */
  originalFileExtension?: string;
  attachmentOptions?: AttachmentOptions;
  /** Only for those who may see the tracking. */
  trackingSummary?: AttachmentTrackingSummary;
  /** The signed-in user has still to sign. */
  eSignatureRequired?: boolean;
  eSignatureDeadline?: string;
  /** The signed-in user declined to sign. */
  eSignatureDeclined?: boolean;
  /** When the signed-in user signed. */
  dateSigned?: string;
  expiryDate?: string;
  /** After it the file is shredded. */
  retentionDate?: string;
  lastArchiveDate?: string;
  recipients?: PersonRecord[];
  shares?: Array<{ assetGuid: string; unshareDate?: string; unshareReason?: string }>;
  /** Where the document's QR code stands on the page. */
  qrCodeXPosition?: number;
  qrCodeYPosition?: number;
}

export interface AttachmentOptions {
  /** "Disabled", "UniquePassword" for a password of the file's own, or "AccountPassword". */
  fyeoType?: string;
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

/** Somebody who is asked to sign. */
export interface SignatureRecord {
  user: PersonRecord;
  /** From 1. Nobody signs while somebody of a lower order has not. */
  order: number;
  signedDate?: string;
  declinedDate?: string;
  declineReason?: string;
  placeholders?: SignaturePlaceholder[];
}

/** Somebody who will be asked to sign once the document is sent. */
export interface DraftSignature {
  emailAddress: string;
  order?: number;
  placeholders?: SignaturePlaceholder[];
}

/** A box on a page, to be signed in. */
export interface SignaturePlaceholder {
  /** From the service. */
  guid?: string;
  /** From the program, for boxes that it places. */
  id?: string;
  /** 170 x 30 points for a signature, 42 x 30 for initials. */
  type: 'Signature' | 'Initials';
  /** Points from the page's lower left corner to the box's. */
  xPosition: number;
  yPosition: number;
  /** From 1. */
  page: number;
}
