// Facts about the portal on which the rules for files depend.
import { App } from '#app/App';
import { isFYEOAttachment } from '#model/files/attachmentRules';
import type { AttachmentSource } from '#model/files/UIAttachment';

export const hasPreview = (): boolean => App.portalPermissionsManager.isAttachmentPreviewEnabled;

export const isDownloadForbidden = (file: Partial<AttachmentSource>): boolean =>
  isFYEOAttachment(file) && !App.portalPermissionsManager.isAllowDownloadOnFYEOEnabled;
