// Changes to the files of the message that is being composed.
import { App } from '#app/App';
import { vent } from '#base/bus';
import { isESignableFile, isFYEOAttachment } from '#model/files/attachmentRules';
import { selectAttachment, setAttachmentLinking } from '#model/files/attachmentsInfo';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import { fileNotices, showNotice } from '../fileNotices';

export function moveToESignature(file: UIAttachment): void {
  if (!App.portalPermissionsManager.isESignatureComposeEnabled) showNotice(fileNotices.signaturesOff());
  else if (!isESignableFile(file)) showNotice(fileNotices.notSignable(file.fileName));
  else {
    vent.pub('remove:attachment:view', Upload.findGuid(file));
    vent.pub('move:attachment', { ...file, dataFileGuid: file.guid, type: 'esignature', signable: true });
  }
}

export function deleteAttachment(guid?: string): void {
  if (guid) vent.pub('remove:attachment', guid);
}

/** A file of the parent message, which a reply or forward sends along while it is ticked. */
export const isLinkable = ({ isForward, isReply }: UIAttachment): boolean => isForward || isReply;

/** Sets the tick of a parent's file and asks for the link or unlink. Ignored while its last request is under way, and if it's locked. */
export function onCheckboxChecked(file: UIAttachment, isSelected = !file.isSelected): void {
  if (isFYEOAttachment(file)) showNotice(fileNotices.fyeoLink());
  else if (!file.isLinking && !file.isTickLocked) {
    selectAttachment(file.guid, isSelected);
    setAttachmentLinking(file.guid, true);
    vent.pub('do:link:attachment', { guid: file.guid, isSelected });
  }
}

export function checkAll(files: readonly UIAttachment[], isSelected: boolean): void {
  const linkable = files.filter(isLinkable);
  if (linkable.some(isFYEOAttachment)) showNotice(fileNotices.fyeoLink());
  else for (const file of linkable) if (file.isSelected !== isSelected) onCheckboxChecked(file, isSelected);
}
