/*
 * Previews a file of an unsent message after asking the service for its current details. Local
 * checks come first, so a file that is switched off, deleted or still processing causes no
 * request. The answer is dropped if the user has moved on or removed the file meanwhile. A refusal
 * can lead back into `fetchDetails`, with a password or as a new attempt.
 */
import { App } from '#app/App';
import { findAttachment } from '#model/files/attachmentsInfo';
import { isDocument } from '#model/files/fileLook';
import type { UIAttachment } from '#model/files/UIAttachment';
import { isUnfinished } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { onRefusal } from '#view/onRefusal';
import { fileNotices, showNotice } from '../fileNotices';
import { repeatsWithPassword } from '../filePasswords';
import { isOtherItem } from '../isOtherItem';
import { mayFinish, processingNotice } from '../uploadState';
import { isPreviewable, onPreviewAttachment } from './requestPreview';

/** Previews a file of the message that is being composed. */
export function prePreviewAttachment(file: UIAttachment): void {
  if (!App.portalPermissionsManager.isPreSendPreviewEnabled) {
    showNotice(fileNotices.prePreviewOff());
    return;
  }
  // an unfinished upload gets a notice of its own, below
  if (isDeleted(file) || isPreviewable({ ...file, isUploading: false }) !== true) return;
  const notice = processingNotice(file);
  if (notice) showNotice(notice);
  else fetchDetails(file);
}

function fetchDetails(file: UIAttachment): void {
  const wanted = { guid: Upload.findGuid(file), password: file.options.fyeoPassword };
  // Remembered to compare with the route when the answer arrives. A new draft that got its guid in
  // between still counts as the same item.
  const { route } = App.Globals;
  ServiceAttachment.getAttachmentDetails(wanted, (answer) => {
    if (isOtherItem(route, App.Globals.route) || isDeleted(file)) return;
    if (!answer.responseStatus) showPreview(file, answer);
    else if (!repeatsWithPassword(file, answer, fetchDetails))
      onRefusal(answer, () => fetchDetails(file), { 38: fileNotices.wrongPassword() });
  });
}

/** Also while the service has yet to confirm it. */
function isDeleted({ guid }: UIAttachment): boolean {
  // A file without a tile counts as deleted.
  const tile = findAttachment(guid);
  return !tile || tile.isRemoving === true;
}

function showPreview(file: UIAttachment, details: AttachmentRecord): void {
  if (!details.canPreview) showNotice(fileNotices.noPreview());
  else if (isUnfinished(file)) {
    // An upload without a date counts as under way. `mayFinish` is consulted only when there is
    // one.
    const isUnderWay = !file.attachmentInfo.date || mayFinish(file);
    showNotice(isUnderWay ? fileNotices.ownerUploading() : fileNotices.ownerUploadFailed());
  } else {
    // A copy, so the tile keeps its own guid and type. The service's type is put in lower case,
    // the form that `tileClickStep` compares with.
    const stored = { ...file, guid: Upload.findGuid(file), type: details.type.toLowerCase(), signable: false };
    onPreviewAttachment(stored, { downloadBase: isDocument(details) });
  }
}
