import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { isFYEOAttachment } from '#model/files/attachmentRules';
import { tellRefusal } from '#view/onRefusal';
import { showNotice } from '#widgets/files/fileNotices';
import { isForSignature, type OpenDocument } from '../OpenDocument';
import { askDetails } from '../opening/requests';
import type { Preview } from '../Preview';

export const isPrintForbidden = ({ file }: OpenDocument): boolean =>
  isFYEOAttachment(file) && !App.portalPermissionsManager.isAllowPrintAttachmentOnFYEOEnabled;

export function tellPrintForbidden(): void {
  const { FEATURE_UNABLE_TITLE, PRINT_ATTACHMENT_FEATURE_UNABLE_TEXT } = Locale.Attachment.FYEO;
  showNotice({ title: FEATURE_UNABLE_TITLE, text: PRINT_ATTACHMENT_FEATURE_UNABLE_TEXT });
}

const tellUnprintable = () => showNotice({ title: ' ', text: Locale.Attachment.UNABLE_TO_PRINT });

/** Renders the pages and hands them to the print feature. */
export async function printFile(preview: Preview): Promise<void> {
  const { record, viewer, signal } = preview;
  if (isPrintForbidden(record)) return tellPrintForbidden();
  if (record.unreadable) return tellUnprintable();
  if (!viewer || preview.isBusy) return;

  const printing = new AbortController();
  const onCancel = () => {
    printing.abort();
    preview.hideLoader();
  };
  const showProgress = (page: number) => {
    printing.signal.throwIfAborted();
    const text = `${Locale.File.PRINTING} ${page} ${Locale.ESIGNATURE.SIGNING_OF} ${viewer.total}`;
    preview.showLoader(text, { onCancel });
  };
  // The mail add-in opens a browser window, which fetches and prints the file by itself.
  const pages = App.mode === 'o365' ? [] : await viewer.pagesForPrint(showProgress).catch(() => undefined);
  if (signal.aborted || printing.signal.aborted) return;
  preview.hideLoader();
  if (!pages) return tellUnprintable();
  const type = isForSignature(record) ? 'ESignature' : 'Normal';
  vent.pub('call:print', 'print:file', { guid: record.guid, type, isImage: preview.isPicture, pages });
}

/** Prints the file's tracking sheet. */
export async function printSheet({ record, viewer, isPicture, signal }: Preview): Promise<void> {
  const file = await askDetails(record, signal);
  if (file.responseStatus) return tellRefusal(file.responseStatus);
  const showsPicture = isPicture && !record.unreadable && !isPrintForbidden(record);
  const [picture] = (showsPicture && (await viewer?.pagesForPrint(() => {}))) || [];
  vent.pub('call:print', 'print:file:tl', { guid: record.guid, file, picture });
}

/** Where there is a sheet to print, asks which of the two is meant. */
export function offerPrint(preview: Preview): void {
  const hasChoice = App.portalPermissionsManager.isAdvancedTrackingEnabled;
  if (hasChoice) vent.pub('show:print:file:popup', isForSignature(preview.record));
  else void printFile(preview);
}
