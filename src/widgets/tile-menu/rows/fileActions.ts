/*
 * Carries out the file options of a list row: download, preview, signing and printing. Each action
 * first checks the permissions and the state of the file, and a check that fails shows its own
 * notice. A file that passes opens in a separate window or through the route, depending on the
 * portal. Printing builds on the preview, since a file must be open before it can be printed.
 */
import { App } from '#app/App';
import { ModuleAction, type RouteOptions } from '#app/routing/route';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { isFYEOAttachment, isOversizedAttachment } from '#model/files/attachmentRules';
import { isDocument } from '#model/files/fileLook';
import { formatAttachment } from '#model/files/UIAttachment';
import { downloadAttachmentFromList, showFYEOUnableFeature } from '../../files/AttachmentHelpers';
import { onDownloadAttachment } from '../../files/download/downloadAttachment';
import { fileNotices, showNotice } from '../../files/fileNotices';
import { viewInSingleMode } from '../../files/preview/otherWindows';
import type { MenuRow } from './MenuRow';

/**
 * The permission matters only for FYEO files; others always pass. Printing has a separate
 * permission, so one may be allowed without the other.
 */
export const mayDownload = (row: MenuRow): boolean =>
  !isFYEOAttachment(row) || App.portalPermissionsManager.isAllowDownloadOnFYEOEnabled;

export const mayPrint = (row: MenuRow): boolean =>
  !isFYEOAttachment(row) || App.portalPermissionsManager.isAllowPrintAttachmentOnFYEOEnabled;

export function downloadFile({ originalData }: MenuRow): void {
  // A row without its attachment record is ignored silently.
  if (originalData) downloadAttachmentFromList(originalData);
}

/** Downloads a document as it was uploaded, without signatures. */
export function downloadOriginal(row: MenuRow): void {
  const attachment = row.originalData;
  if (!mayDownload(row)) showFYEOUnableFeature();
  else if (attachment)
    onDownloadAttachment({ ...formatAttachment({ attachment }), isFromList: true, downloadType: 'original' });
}

export function previewFile(row: MenuRow): void {
  // Only an explicit false refuses: a row that doesn't know whether it has a preview goes on.
  if (row.canPreview === false) showNotice(fileNotices.noPreview());
  else if (!checkFileAvailability(row)) return;
  else if (App.portalPermissionsManager.isFileViewInAppDisabled) viewInSingleMode(row);
  else {
    // an oversized file still opens: its page offers the download
    checkFileSize(row, 'preview');
    previewInContentContainer(row);
  }
}

export function reviewAndEsign(row: MenuRow): void {
  // The result is ignored on purpose: the size notice is only a warning here, and the document
  // still opens. A deleted one does not.
  checkFileSize(row, 'preview');
  if (!checkFileAvailability(row)) return;
  if (App.portalPermissionsManager.isFileViewInAppDisabled) viewInSingleMode(row);
  else App.setRoute({ action: ModuleAction.View, guid: row.guid });
}

export function printFile(row: MenuRow): void {
  if (!mayPrint(row)) showFYEOUnableFeature();
  else if (row.canPreview === false) showNotice({ title: ' ', text: Locale.Attachment.UNABLE_TO_PRINT });
  else {
    // The array runs both checks before either result is read, so each can show its notice; `&&`
    // would skip the second after a failure.
    const checks = [checkFileSize(row, 'print'), checkFileAvailability(row)];
    if (checks.every(Boolean)) print(row);
  }
}

function print(row: MenuRow): void {
  const { action, guid } = App.Globals.route ?? {};
  // Both the action and the guid must match, as the route can name the same file under another
  // action. With no route, nothing counts as open.
  const isOpen = action === ModuleAction.View && isSameGuid(guid ?? '', row.guid);
  // A file that isn't open is opened first, and the print event is left to the callback of the
  // route. An open one prints directly or, with advanced tracking, through a popup that is told
  // whether it is a document.
  if (!isOpen) previewInContentContainer(row, { callback: () => vent.pub('message:list:attachment:print') });
  else if (!App.portalPermissionsManager.isAdvancedTrackingEnabled) vent.pub('pdfviewer:print');
  else vent.pub('show:print:file:popup', isDocument({ type: row.type ?? '' }));
}

function previewInContentContainer({ guid }: MenuRow, options?: RouteOptions): void {
  vent.pub('make:primary', App.Globals.contentContainer);
  App.setRoute({ action: ModuleAction.View, guid, subAction: null }, options);
}

/** Returns false, after an alert, for a deleted file. */
function checkFileAvailability({ status }: MenuRow): boolean {
  if (status === 'deleted') showNotice(fileNotices.fileGone());
  return status !== 'deleted';
}

/** Returns false, after an alert, for a file that is too large for this platform. */
function checkFileSize({ originalData }: MenuRow, purpose: 'preview' | 'print'): boolean {
  // The rule returns the notice to show rather than a boolean. A row without a record has nothing
  // to measure and passes.
  const notice = originalData && isOversizedAttachment(originalData);
  if (notice) showNotice(purpose === 'print' ? tooLargeToPrint() : notice);
  return !notice;
}

function tooLargeToPrint() {
  const { IOS_TITLE, IOS_MESSAGE, BROWSER_TITLE, BROWSER_MESSAGE } = Locale.ESIGNATURE.PRINT_LARGE_FILE;
  return App.platformInfo.isMobile
    ? { title: IOS_TITLE, text: IOS_MESSAGE }
    : { title: BROWSER_TITLE, text: BROWSER_MESSAGE };
}
