import { App } from '#app/App';
import { isInDrafts, isInMessageFolder } from '#app/routing/currentRoute';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { isAttachmentOwner, isOversizedAttachment, supportsDesignMode } from '#model/files/attachmentRules';
import { FileUtils } from '#model/files/FileUtils';
import { formatAttachment, type UIAttachment } from '#model/files/UIAttachment';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { askFilePassword } from './askFilePassword';
import { downloadFile } from './downloadFile';
import { designAttachment, designAttachmentMobile } from './draft/designAttachment';
import { hasPreview } from './fileContext';
import { fileNotices, showNotice } from './fileNotices';
import { viewInSingleMode } from './preview/otherWindows';

/**
 * Opens a file from under a row of the message list: in the preview, in the design view, or as a download.
 * `toField` holds the message's To addresses.
 */
export function openFile(record: AttachmentRecord, toField: string[] = []): void {
  const file = formatAttachment({ attachment: record });
  const oversize = isOversizedAttachment(file);
  if (file.status === 'deleted' && !isAttachmentOwner(file)) showNotice(fileNotices.gone(file.isEsignature));
  else if (!hasPreview() || !file.canPreview) downloadFile(record);
  else if (oversize) showNotice(oversize);
  else if (App.portalPermissionsManager.isFileViewInAppDisabled) viewInSingleMode(file);
  else if (exceedsPhoneLimit(record, file)) downloadFile(record);
  else if (isDesignable(file) && !App.platformInfo.isMobile) designAttachment(file, toField);
  else askFilePassword(record.attachmentOptions, (password) => showFile(record, file, password));
}

/** Under a row, only documents for signature have the higher limit of PDF files. */
function exceedsPhoneLimit({ fileSize }: AttachmentRecord, { isEsignature }: UIAttachment): boolean {
  const { isMobile, isIOS } = App.platformInfo;
  const { iOS, Android } = App.Globals.forceDownloadFileSize;
  return isMobile && !isEsignature && fileSize > (isIOS ? iOS : Android);
}

const isDesignable = (file: UIAttachment) => isInDrafts() && file.meta.designViewEnabled && supportsDesignMode(file);

function showFile(record: AttachmentRecord, file: UIAttachment, fyeoPassword: string): void {
  const { isEsignature, eSignatureRequired = false, dateSigned } = file;
  if (!App.Globals.route?.guid) vent.pub('remove:glowhall');
  vent.pub('list:hide:selection:bar');
  if (isDesignable(file)) designAttachmentMobile();
  const request = {
    guid: record.guid,
    file: record,
    fileUtils: new FileUtils({ fileName: record.fileName }),
    fyeoPassword,
    esign: isEsignature && eSignatureRequired,
    signed: isEsignature && !eSignatureRequired && (dateSigned ?? false),
    viewer: isEsignature && !eSignatureRequired && !dateSigned && !isInDrafts(),
    fromMsgList: true,
    ...(isEsignature && file.isUploading && isInMessageFolder('Trash') && { downloadBase: true }),
  };
  const show = () => vent.pub('view:attachment', request);
  if (App.Globals.route?.action === ModuleAction.Compose) leaveCompose(show);
  else show();
}

/** Leaving a draft can ask whether to save it, which takes a while. If the user stays with it, `onLeft` never runs. */
function leaveCompose(onLeft: () => void): void {
  vent.destroy(leaveCompose);
  vent.on(
    'app:on:route',
    (_, { callback }) => {
      if (callback !== onLeft) return;
      vent.destroy(leaveCompose);
      // The compose screen, which is only now being closed, closes an open preview too.
      queueMicrotask(onLeft);
    },
    leaveCompose,
  );
  App.setRoute({ action: null, guid: null, subAction: null }, { callback: onLeft });
}
