import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Upload } from '#model/files/Upload';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { onRefusal } from '#view/onRefusal';
import { fileNotices, showNotice } from '../fileNotices';
import { isProtected, repeatsWithPassword, unlock } from '../filePasswords';
import { accessStep, type DownloadRequest } from './downloadRules';
import { confirmDownload, hasDownloadTokens, openDownload, openLegacyPage } from './openDownload';

/** Downloads one file. Every way to a download ends here. */
export function onDownloadAttachment(request: DownloadRequest): void {
  if (request.type === 'basic') {
    downloadFromMailbox(request);
    return;
  }
  const step = accessStep(request);
  if (step.kind === 'refuse') {
    if (step.notice) showNotice(step.notice);
    return;
  }
  const start = hasDownloadTokens() ? requestToken : openLegacyPage;
  if (request.isFromList) unlock(request, start);
  else start(request);
}

/** The mailbox view fetches and saves the files of unencrypted mail. */
function downloadFromMailbox(file: DownloadRequest): void {
  if (file.source === 'outlook') vent.pub('view:outlook:click:attachment', file.guid);
  if (file.source === 'gmail') vent.pub('view:google:click:attachment', file.guid, file);
}

function requestToken(request: DownloadRequest): void {
  const { type, downloadType = 'normal', options, meta } = request;
  const wanted = { attachmentGuid: Upload.findGuid(request), password: options.fyeoPassword };
  ServiceAttachment.createAttachmentDownloadToken(wanted, (answer) => {
    if (!answer.responseStatus) {
      const { DOWNLOAD_READY, DOWNLOAD_READY_ESIGN } = Locale.Trackleaf;
      const address = ServiceAttachment.getAttachmentUrlByToken(answer.downloadToken, downloadType);
      const text = type === 'normal' ? DOWNLOAD_READY : DOWNLOAD_READY_ESIGN;
      // the name tells the popups of several downloads apart
      confirmDownload(`${text}\n${meta.displayName}`, () => openDownload(address));
    } else if (!repeatsWithPassword(request, answer, requestToken)) {
      onRefusal(answer, () => requestToken(request), {
        38: fileNotices.wrongPassword(),
        803: fileNotices.wrongPin(),
        907: isProtected(request) ? fileNotices.wrongPassword() : fileNotices.fileGone(),
      });
    }
  });
}
