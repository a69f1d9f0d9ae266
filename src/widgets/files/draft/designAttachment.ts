// The ways into the design view, where the sender places signature boxes on a document.

import { App } from '#app/App';
import { isInESignatures, isSheetOnly } from '#app/routing/currentRoute';
import { vent } from '#base/bus';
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
  else if (isSheetOnly() || App.mode === 'o365') onDesignAttachmentPopup(file);
  else if (toField) vent.pub('init:compose:esignature:design:from:message:list', stored, recipients);
  else vent.pub('init:compose:esignature:design', stored, recipients);
}

/** Opens the design in a window of its own, for hosts that have no room for it. */
export function onDesignAttachmentPopup(file: UIAttachment): void {
  vent.pub('view:compose:save:message');
  const notice = processingNotice(file, fileNotices.designWhileUploading());
  if (notice) showNotice(notice);
  else if (currentRecipients().length === 0) showNotice(fileNotices.designWithoutRecipients());
  else openSingleMode(`m/d/c/${Upload.msgGuid}/ed/${Upload.findGuid(file)}`);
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
