// The questions before a document is downloaded without all its signatures.

import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { isInESignatures } from '#app/routing/currentRoute';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { bareGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { Upload } from '#model/files/Upload';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { onRefusal } from '#view/onRefusal';
import { fileNotices, showNotice } from '../fileNotices';
import { repeatsWithPassword, unlock } from '../filePasswords';
import { isPreviewable, onSignAttachment } from '../preview/requestPreview';
import { onDownloadAttachment } from './downloadAttachment';
import type { DownloadRequest } from './downloadRules';

/** Asks a signer whether to download the document unsigned, or to review and sign it. */
export function showEsignOrDownload(request: DownloadRequest, onReview = reviewAndSign): void {
  const { CONTENT, DOWNLOAD_TEXT, REVIEW_TEXT } = Locale.Attachment.DOWNLOAD_BEFORE_SIGN;
  vent.pub('confirm:event', {
    title: ' ',
    text: CONTENT,
    confirmText: DOWNLOAD_TEXT,
    cancelText: REVIEW_TEXT,
    callback: (isConfirmed) => (isConfirmed ? onDownloadAttachment(request) : onReview(request)),
  });
}

function reviewAndSign(request: DownloadRequest): void {
  if (!App.portalPermissionsManager.isSecureEmailEnabled) showNotice(fileNotices.secureEmailOff());
  else if (!isInESignatures()) unlock(request, onSignAttachment);
  else if (isPreviewable(request) !== 'large_file')
    App.setRoute({ action: ModuleAction.View, guid: bareGuid(request.guid) });
}

export function showDownloadWithIncompleted(request: DownloadRequest): void {
  const { CONTENT, DOWNLOAD_TEXT, CANCEL_TEXT } = Locale.Attachment.DOWNLOAD_BEFORE_COMPLETE;
  vent.pub('confirm:event', {
    title: ' ',
    text: CONTENT,
    confirmText: DOWNLOAD_TEXT,
    cancelText: CANCEL_TEXT,
    callback: (isConfirmed) => isConfirmed && onDownloadAttachment({ ...request, downloadType: 'normal' }),
  });
}

/** Fetches the signing status, since the record's may be stale, and asks first if signatures are still to come. */
export function downloadWhenSigned(request: DownloadRequest, notices: Record<number, AlertOptions> = {}): void {
  const repeat = (again: DownloadRequest) => downloadWhenSigned(again, notices);
  const wanted = { guid: Upload.findGuid(request), password: request.options.fyeoPassword };
  ServiceAttachment.getAttachmentDetails(wanted, (answer) => {
    if (answer.responseStatus) {
      if (!repeatsWithPassword(request, answer, repeat))
        onRefusal(answer, () => repeat(request), { 38: fileNotices.wrongPassword(), ...notices });
    } else if (expectsSignatures(request, answer)) showDownloadWithIncompleted(request);
    else onDownloadAttachment(request);
  });
}

function expectsSignatures(request: DownloadRequest, { trackingSummary, eSignatureRequired }: AttachmentRecord) {
  if (request.eSignatureDeclined || dateUtils.isPastTime(request.eSignatureDeadline)) return false;
  if (!trackingSummary) return eSignatureRequired !== false;
  return trackingSummary.totalEsigned !== trackingSummary.totalESignaturesRequired;
}
