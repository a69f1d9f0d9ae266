import { isInCampaigns } from '#app/routing/currentRoute';
import type { UIAttachment } from '#model/files/UIAttachment';
import type { AttachmentMenuHandlers } from '../../tile-menu/TileSlideInOptions';
import { attachmentManager } from '../attachmentManager';
import { unfinishedNotice } from '../download/downloadRules';
import { fileNotices, showNotice } from '../fileNotices';
import { unlock } from '../filePasswords';

/** What the options of one tile's menu do. */
export function tileHandlers(file: UIAttachment): AttachmentMenuHandlers {
  const noPreview = () => showNotice(fileNotices.noPreview());
  // a campaign's files are templates, which have neither a preview nor a sheet; its documents are shown unsigned
  const isCampaignFile = isInCampaigns() && !file.isEsignature;
  const canOpen = (file.canPreview || file.eSignatureRequired) && !isCampaignFile;
  return {
    onPreviewAttachmentClick: () => (canOpen ? attachmentManager.onPreviewAttachmentEx(file) : noPreview()),
    onPrePreviewAttachmentClick: () =>
      isInCampaigns() ? noPreview() : unlock(file, attachmentManager.prePreviewAttachment),
    onTrackleafAttachmentClick: (click) =>
      isCampaignFile ? noPreview() : attachmentManager.openWithSheet(file, click),
    onDetailAttachmentClick: () => showNotice(unfinishedNotice(file)),
    onDownloadAttachmentClick: () => attachmentManager.downloadFromTile(file),
    onDownloadOriginalAttachmentClick: () => attachmentManager.downloadFromTile({ ...file, downloadType: 'original' }),
    onBeginRemoveAttachment: () => attachmentManager.deleteAttachment(file.guid),
    onBeginMoveToESignature: () => attachmentManager.moveToESignature(file),
    onDeadlineAttachmentClick: () => attachmentManager.addAttachmentDeadline(file),
    onDesignAttachmentClick: () => attachmentManager.designAttachment(file),
    onDesignAttachmentPopupClick: () => attachmentManager.onDesignAttachmentPopup(file),
    onDesignAttachmentMobileClick: attachmentManager.designAttachmentMobile,
    onDesignAttachmentUnavailableClick: () => showNotice(fileNotices.designOff()),
    onDesignAttachmentCampaignClick: () => showNotice(fileNotices.designInCampaign()),
  };
}
