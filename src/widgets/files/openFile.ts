import { App } from '#app/App';
import { Folders, ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { isOversizedAttachment } from '#model/files/attachmentRules';
import { FileUtils } from '#model/files/FileUtils';
import { isDocument } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceUser } from '#service/user/ServiceUser';
import { askFilePassword } from './askFilePassword';
import { downloadFile } from './downloadFile';

/** Previews an attachment from the message list, or downloads it if it cannot be previewed. */
export function openFile(file: AttachmentRecord): void {
  if (file.status === 'Deleted' && file.uploadedBy !== ServiceUser.Data.settings?.emailAddress) {
    const { ESIGN_NO_ACCESS_TITLE, ESIGN_NO_ACCESS, ATTACHMENT_DELETED, ATTACHMENT_DOWNLOAD_FAILED } = Locale.Trackleaf;
    const notice = isDocument(file)
      ? { title: ESIGN_NO_ACCESS_TITLE, text: ESIGN_NO_ACCESS }
      : { title: ATTACHMENT_DELETED, text: ATTACHMENT_DOWNLOAD_FAILED };
    vent.pub('alert:event', notice);
    return;
  }
  const { isAttachmentPreviewEnabled, isFileViewInAppDisabled } = App.portalPermissionsManager;
  const hasPreview = 'attachmentPreviewController' in App && isAttachmentPreviewEnabled && !isFileViewInAppDisabled;
  if (hasPreview && file.canPreview) askFilePassword(file.attachmentOptions, (password) => showFile(file, password));
  else downloadFile(file);
}

function showFile(file: AttachmentRecord, fyeoPassword: string): void {
  const notice = isOversizedAttachment(file);
  if (notice) {
    vent.pub('alert:event', notice);
    return;
  }
  const { guid, action, module, folder } = App.Globals.route ?? {};
  if (!guid) vent.pub('remove:glowhall');
  if (action === ModuleAction.Compose) App.setRoute({ action: null, guid: null, subAction: null });
  const { eSignatureRequired = false, dateSigned } = file;
  const isInTrash = module === ModuleNames.Messages && folder === Folders[ModuleNames.Messages]?.byName.Trash;
  vent.pub('view:attachment', {
    guid: file.guid,
    file,
    fileUtils: new FileUtils({ fileName: file.fileName }),
    fyeoPassword,
    esign: isDocument(file) && eSignatureRequired,
    signed: isDocument(file) && !eSignatureRequired && (dateSigned ?? false),
    viewer: isDocument(file) && !eSignatureRequired && !dateSigned,
    fromMsgList: true,
    ...(isDocument(file) && isInTrash && file.status === 'Uploading' && { downloadBase: true }),
  });
}
