import { App } from '#app/App';
import { ModuleSubAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { formatAttachment } from '#model/files/UIAttachment';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { AttachmentProgress } from '#service/attachments/attachmentDownload';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { askRenewing } from '#service/transport/ask';
import { tellRefusal } from '#view/onRefusal';
import { fileNotices, showNotice } from '#widgets/files/fileNotices';
import { onPreviewAttachment } from '#widgets/files/preview/requestPreview';
import type { DOZCompose } from '../draft/DOZCompose';
import { addressesOf } from '../draft/Draft';

/** Opens the design view or the preview for the document that the compose's route names. */
export async function launchESignature(compose: DOZCompose): Promise<void> {
  const { route, draft } = compose;
  const attachment = draft.originalMessage?.attachments?.find(({ guid }) =>
    isSameGuid(guid, route.subItem ?? undefined),
  );
  if (!attachment) return;
  const isDesign = route.subAction === ModuleSubAction.ESignatureDesign;
  if (isDesign && draft.to.length === 0) return showNotice(fileNotices.designWithoutRecipients());

  const isReady = App.portalPermissionsManager.isAttachmentPreviewEnabled
    ? attachment.canPreview === true
    : await isStored(attachment);
  if (compose.isClosed || isReady === undefined) return;
  if (!isReady) showNotice(fileNotices.designWhileUploading());
  else if (isDesign)
    vent.pub('init:compose:esignature:design', attachment, addressesOf(draft.to), App.singleMode.enabled);
  else {
    const file = formatAttachment({ attachment, fyeoPassword: draft.fyeoPassword });
    onPreviewAttachment(file, { fullscreen: true, downloadBase: true });
  }
}

/** Resolves with nothing if the service does not say. */
async function isStored({ guid }: AttachmentRecord): Promise<boolean | undefined> {
  const answer = await askRenewing<{ attachmentProgresses?: AttachmentProgress[] }>((callback) =>
    ServiceAttachment.getAttachmentsUploadProgress([guid], callback),
  );
  if (answer.responseStatus) return void tellRefusal(answer.responseStatus);
  const [progress] = answer.attachmentProgresses ?? [];
  return progress && progress.status === 'Completed';
}
