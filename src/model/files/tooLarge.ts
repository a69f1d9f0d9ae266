import { App } from '#app/App';
import '#app/Globals';
import { isFirefox } from '#app/platform/userAgent';
import { Locale } from '#locale/Locale';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { fileLook, isDocument } from './fileLook';

/** Returns the alert for a file too large to preview on this device, otherwise undefined. */
export function tooLarge(file: AttachmentRecord): { title: string; text: string } | undefined {
  const { isMobile, isIOS } = App.platformInfo;
  const { pdf, iOS, Android, FF } = App.Globals.forceDownloadFileSize;
  const { PREVIEW_LARGE_DOCUMENT, PREVIEW_LARGE_ESIGNATURE } = Locale.ESIGNATURE;
  if (!isMobile) {
    const { BROWSER_TITLE, BROWSER_MESSAGE } = PREVIEW_LARGE_ESIGNATURE;
    return isFirefox() && file.fileSize > FF ? { title: BROWSER_TITLE, text: BROWSER_MESSAGE } : undefined;
  }
  const isPages = isDocument(file) || fileLook(file).extension === 'pdf';
  if (file.fileSize <= (isPages ? pdf : isIOS ? iOS : Android)) return undefined;
  const { IOS_TITLE, IOS_MESSAGE } = isDocument(file) ? PREVIEW_LARGE_ESIGNATURE : PREVIEW_LARGE_DOCUMENT;
  return { title: IOS_TITLE, text: IOS_MESSAGE };
}
