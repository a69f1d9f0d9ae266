// The ways into the design view, where the sender places signature boxes on a document.

import { App } from '#app/App';
import { isWebKit } from '#app/platform/userAgent';
import { isInESignatures, isSheetOnly } from '#app/routing/currentRoute';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import { fileNotices, showNotice } from '../fileNotices';
import { openSingleMode } from '../preview/otherWindows';
import { processingNotice } from '../uploadState';

/** `toField` holds the To addresses of a draft that is not open. Without it, the open compose or wizard is asked. */
export function designAttachment(file: UIAttachment, toField?: string[]): void {
  if (document.body.classList.contains('preview-attachment-message')) vent.pub('pdfviewer:close');
  const stored = { ...file, guid: Upload.findGuid(file) };
  const recipients = toField ?? currentRecipients();
  const notice = processingNotice(file, fileNotices.designWhileUploading());
  if (recipients.length === 0) showNotice(fileNotices.designWithoutRecipients());
  else if (notice) showNotice(notice);
  else if (isSheetOnly() || App.mode === 'o365') void onDesignAttachmentPopup(file);
  else if (toField) vent.pub('init:compose:esignature:design:from:message:list', stored, recipients);
  else vent.pub('init:compose:esignature:design', stored, recipients);
}

/** Opens the design in a window of its own, for hosts that have no room for it. That window reads the stored draft. */
export async function onDesignAttachmentPopup(file: UIAttachment): Promise<void> {
  const saved = new Promise<boolean>((resolve) => vent.pub('view:compose:save:message', resolve));
  const notice = processingNotice(file, fileNotices.designWhileUploading());
  if (notice) return showNotice(notice);
  if (currentRecipients().length === 0) return showNotice(fileNotices.designWithoutRecipients());

  const open = () => openSingleMode(`m/d/c/${Upload.msgGuid}/ed/${Upload.findGuid(file)}`);
  vent.pub('show:main:page:loader', Locale.Compose.SAVING);
  const isSaved = await saved;
  vent.pub('hide:main:page:loader');
  if (!isSaved) return;
  // browsers block a window that opens long after the click, and Safari one that opens after a request
  if (navigator.userActivation.isActive && !isWebKit()) open();
  else confirmDesign(file, open);
}

function confirmDesign({ meta }: UIAttachment, onConfirmed: () => void): void {
  const { DESIGN, DESIGN_BUTTON, CLOSE_BUTTON } = Locale.ESIGNATURE;
  vent.pub('confirm:event', {
    title: meta.displayName,
    text: DESIGN.READY,
    confirmText: DESIGN_BUTTON,
    cancelText: CLOSE_BUTTON,
    answersAtOnce: true,
    callback: (isConfirmed) => isConfirmed && onConfirmed(),
  });
}

export const designAttachmentMobile = (): void => showNotice(fileNotices.designOnMobile());

export const designAttachmentUnsupported = ({ originalFileExtension = '' }: { originalFileExtension?: string }): void =>
  showNotice(fileNotices.designOfType(originalFileExtension));

function currentRecipients(): string[] {
  let recipients: string[] = [];
  const question = isInESignatures()
    ? 'esignature:compose:module:get:to:recipients'
    : 'view:compose:module:get:to:recipients';
  vent.pub(question, (addresses) => {
    recipients = addresses;
  });
  return recipients;
}
