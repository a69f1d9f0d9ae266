import { dateUtils } from '#base/dates/dateUtils';
import { fileUtils } from '#model/files/FileUtils';
import { isDocument } from '#model/files/fileLook';
import type { PreviewRequest } from '#model/files/PreviewRequest';
import { isOwnSigner } from '#model/signing/signingRules';
import type { AttachmentRecord, SignatureRecord } from '#service/attachments/AttachmentRecord';

/** The open file: its request, what the service has told about it, and how far the user has come with signing it. */
export interface OpenDocument extends PreviewRequest {
  /** Fetched for a document for signature whose upload is complete. */
  details?: AttachmentRecord;
  /** All required signatures have been given. */
  esignCompleted?: boolean;
  deadlinePassed?: boolean;
  eSignatureDeadline?: string;
  /** A document for signature that was made from a picture. */
  isEsignImage?: boolean;
  /** Why the content cannot be shown. It is "unavailable" if it, or the renderer, could not be fetched. */
  unreadable?: 'damaged' | 'large' | 'password' | 'unavailable';
  /** The preview has stayed open beside a compose, where nothing is signed. */
  isBesideCompose?: boolean;
  /** It is being opened again. What is filled in now would be lost with this window. */
  isOutdated?: boolean;

  /** The text of the name field. */
  fullName?: string;
  /** The sign form stands in place of the "Approve" button, or of the panel that counts the boxes. */
  isFormOpen?: boolean;
  /** How many of the user's boxes are filled. Absent until the boxes have reported. */
  counts?: { valid: number; total: number };
  /** The label of the button that leads through the boxes. Defaults to "start". */
  completeLabel?: 'start' | 'next' | 'complete';
  /** The user has begun to fill the boxes. */
  startInline?: boolean;
  /** Signed beside the sheet: the item beneath is refreshed when the preview closes. */
  esignUpdate?: boolean;
}

export const isForSignature = ({ file, type }: PreviewRequest): boolean =>
  isDocument({ type: file?.type ?? type ?? '' });

/** The file name without its extension. */
export function displayName({ fileUtils, fileName = '', signed }: PreviewRequest): string {
  const name = fileUtils?.fileName ?? fileName;
  return (signed ? name.replace(/_signed$/, '') : name).replace(/\.[^.]*$/, '');
}

/** Adds what the details tell about the user's role and the document's state. */
export function withDetails(record: OpenDocument, details: AttachmentRecord): OpenDocument {
  const { trackingSummary: summary, eSignatureDeadline, dateSigned, originalFileExtension } = details;
  // a document that is not tracked has no summary, but signers
  const esignCompleted = summary
    ? summary.totalESignaturesRequired === summary.totalEsigned
    : (record.signlist?.every(({ signedDate }) => signedDate) ?? false);
  const merged: OpenDocument = { ...record, details, esignCompleted };

  if (details.eSignatureRequired) merged.esign = true;
  else if (dateSigned) Object.assign(merged, { signed: dateSigned, esign: false });
  else merged.viewer = true;

  if (isDocument(details) && fileUtils.getFileType(originalFileExtension) === 'Image') merged.isEsignImage = true;

  if (details.eSignatureDeclined) merged.declined ||= true;
  else if (dateUtils.isPastTime(eSignatureDeadline))
    Object.assign(merged, { eSignatureDeadline, deadlinePassed: true, viewer: esignCompleted });
  return merged;
}

/** Adds the signers, and what they tell: that the user has signed, and who declined last. */
export function withSigners(record: OpenDocument, signlist: SignatureRecord[]): OpenDocument {
  const merged: OpenDocument = { ...record, signlist };
  const signed = signlist.filter(isOwnSigner).find(({ signedDate }) => signedDate)?.signedDate;
  if (signed) Object.assign(merged, { signed, esign: false });
  const decline = signlist.findLast(({ declinedDate }) => declinedDate);
  if (!decline) return merged;
  const { declinedDate: declined, user: actor = record.actor, declineReason = record.declineReason } = decline;
  return { ...merged, declined, actor, declineReason };
}
