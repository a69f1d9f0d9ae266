import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { isFYEOAttachment } from '#model/files/attachmentRules';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { serviceErrorText } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { onRefusal, tellRefusal } from '#view/onRefusal';
import { fileNotices, showNotice } from '../fileNotices';
import { isProtected } from '../filePasswords';
import { confirmDownload, followLink, openInSystemBrowser } from './openDownload';

const pollInterval = 2000;
const maxPolls = 11;

const hideLoader = () => vent.pub('hide:main:page:loader');

/** Downloads the files as one zip, which the service builds. Leaving the screen does not cancel it. */
export function onDownloadAllAttachments(files: readonly UIAttachment[]): void {
  const protectedFile = files.find(isProtected);
  if (protectedFile) {
    showNotice(isFYEOAttachment(protectedFile) ? fileNotices.fyeo() : fileNotices.confidentialInZip());
    return;
  }
  vent.pub('show:main:page:loader', Locale.Trackleaf.GETTING_ALL_ATTACHMENTS_READY);
  ServiceAttachment.createAttachmentsDownloadZip({ attachmentGuids: files.map(Upload.findGuid) }, (answer) => {
    if (!answer.responseStatus) {
      void awaitZip(answer.zipFileGuid, maxPolls);
      return;
    }
    hideLoader();
    const hasSameNames = new Set(files.map(({ fileName }) => fileName)).size < files.length;
    const others = hasSameNames
      ? fileNotices.sameNamesInZip()
      : { title: ' ', text: serviceErrorText(answer.responseStatus) };
    onRefusal(answer, () => onDownloadAllAttachments(files), { others });
  });
}

const readStatus = (zipFileGuid: string) =>
  askRenewing<{ percentComplete: number }>((answered) =>
    ServiceAttachment.getAttachmentsDownloadZipStatus({ zipFileGuid }, answered),
  );

async function awaitZip(zipFileGuid: string, pollsLeft: number): Promise<void> {
  const answer = await readStatus(zipFileGuid);
  const isBuilding = !answer.responseStatus && answer.percentComplete !== 100;
  if (isBuilding && pollsLeft > 1) {
    setTimeout(() => awaitZip(zipFileGuid, pollsLeft - 1), pollInterval);
    return;
  }
  hideLoader();
  if (answer.responseStatus) tellRefusal(answer.responseStatus);
  else if (isBuilding) showNotice(fileNotices.zipNotReady());
  else if (App.mode === 'mobile') openInSystemBrowser(ServiceAttachment.getAttachmentsZipUrl(zipFileGuid));
  else confirmDownload(Locale.Trackleaf.ALL_ATTACHMENTS_DOWNLOAD_READY, () => void download(zipFileGuid));
}

/** The address contains the session's token, which may have expired while the offer was open. */
async function download(zipFileGuid: string): Promise<void> {
  const { responseStatus } = await readStatus(zipFileGuid);
  if (responseStatus) tellRefusal(responseStatus);
  else followLink(ServiceAttachment.getAttachmentsZipUrl(zipFileGuid));
}
