import type { AlertOptions } from '#app/alert';
import { dateUtils } from '#base/dates/dateUtils';
import { hasDownloadAccess, isAttachmentExpired, isAttachmentOwner } from '#model/files/attachmentRules';
import type { UIAttachment } from '#model/files/UIAttachment';
import { isUnfinished } from '#model/files/UIAttachment';
import type { DownloadType } from '#service/attachments/attachmentDownload';
import { isDownloadForbidden } from '../fileContext';
import { fileNotices } from '../fileNotices';
import { failedNotice, mayFinish } from '../uploadState';

/** A file to download. The password, if any, is in its `options`. */
export interface DownloadRequest extends UIAttachment {
  /** Defaults to "normal". */
  downloadType?: DownloadType;
  /** The request comes from a list row, so a protected file asks for its password first. */
  isFromList?: boolean;
}

export type DownloadStep =
  /** Without a notice, the click has no effect. */
  { kind: 'refuse'; notice?: AlertOptions } | { kind: 'askToSignFirst' | 'checkSignatures' | 'download' };

const refuse = (notice?: AlertOptions): DownloadStep => ({ kind: 'refuse', notice });

/** What a download from a tile's menu does first. */
export function tileDownloadStep(request: DownloadRequest): DownloadStep {
  if (isDownloadForbidden(request)) return refuse(fileNotices.fyeoDownload());
  if (isAttachmentExpired(request) && !isAttachmentOwner(request))
    return refuse(fileNotices.noAccess(request.type !== 'normal'));
  if (request.status === 'deleted') return refuse(fileNotices.fileGone());
  if (isUnfinished(request)) return refuse(unfinishedNotice(request));
  if (!request.isEsignable || request.downloadType === 'original') return { kind: 'download' };

  const { meta, eSignatureDeclined, eSignatureDeadline } = request;
  const isSigningOver = eSignatureDeclined || dateUtils.isPastTime(eSignatureDeadline);
  return { kind: meta.isEsigned || meta.isViewer || isSigningOver ? 'checkSignatures' : 'askToSignFirst' };
}

export const unfinishedNotice = (file: UIAttachment): AlertOptions =>
  mayFinish(file) ? fileNotices.senderUploading() : failedNotice(file);

/** The last check of every download, wherever it began. */
export function accessStep(file: UIAttachment): DownloadStep {
  if (isDownloadForbidden(file)) return refuse(fileNotices.fyeoDownload());
  if (hasDownloadAccess(file)) return { kind: 'download' };
  const { isRecalled, isUploading, isExpired, isDeleted } = file.meta;
  if (isRecalled) return refuse(fileNotices.gone(file.isEsignature));
  if (isUploading) return refuse(mayFinish(file) ? fileNotices.uploading() : failedNotice(file));
  return refuse(isExpired || isDeleted ? fileNotices.fileGone() : undefined);
}
