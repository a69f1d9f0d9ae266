import type { PreviewRequest } from '#model/files/PreviewRequest';
import type { DownloadFileType, DownloadType } from '#service/attachments/attachmentDownload';
import { isForSignature, type OpenDocument } from '../OpenDocument';

const statusOf = ({ file }: PreviewRequest) => file?.status?.toLowerCase();

/** The service has no signing state for a document that is still uploading. */
export const needsDetails = (request: PreviewRequest): boolean =>
  isForSignature(request) && (statusOf(request) ?? 'uploading') !== 'uploading';

/** A document for signature is a PDF, whatever it was made from. */
export function isPicture(record: OpenDocument): boolean {
  const { fileUtils, file, esign, signed, isEsignImage, downloadBase } = record;
  const isPdf = isEsignImage || downloadBase || isForSignature(record) || (!file && (esign || signed));
  return Boolean(fileUtils?.isImage && !isPdf);
}

/**
 * Whether browsers can't read the file into the memory, so that fetching it would be in vain. What the service makes of
 * other files than PDFs may be smaller.
 */
export const isTooLarge = ({ file, fileUtils }: OpenDocument): boolean =>
  Boolean(fileUtils?.isPDF) && Number(file?.fileSize) >= 2 ** 31;

/** The variant to fetch with a download token. A document that has not been sent has only its base. */
export function contentForm(
  record: OpenDocument,
  isInDrafts: boolean,
): { downloadType: DownloadType; downloadFileType: DownloadFileType } {
  const isUnsent = isInDrafts || (statusOf(record) === 'completed' && !record.file?.uploadDate);
  if (record.downloadBase || (isForSignature(record) && isUnsent))
    return { downloadType: 'eSignatureBase', downloadFileType: 'pdf' };
  return { downloadType: 'preview', downloadFileType: isPicture(record) ? 'image' : 'pdf' };
}
