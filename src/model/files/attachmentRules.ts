import { App } from '#app/App';
import { isFirefox } from '#app/platform/userAgent';
import { Service } from '#app/portal/Service';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import { isOwnAddress } from '../people/isOwnAddress';
import { extensionOf, fileLook, isDocument } from './fileLook';
import type { AttachmentSource, UIAttachment } from './UIAttachment';

/** A service record, a list row or the record of a tile. */
type AnyAttachment = Partial<AttachmentSource>;

/** The file has a PIN of its own. */
export const isFYEOAttachment = (file?: AnyAttachment): boolean =>
  file?.attachmentOptions?.fyeoType === 'UniquePassword';

/** The file opens with the user's account password. */
export const isConfidentialAttachment = (file?: AnyAttachment): boolean =>
  file?.attachmentOptions?.fyeoType === 'AccountPassword';

/** Expects the lower-case status of a tile's record or a list row. */
export const isAttachmentExpired = ({ status, expiryDate }: AnyAttachment): boolean =>
  status === 'expired' || dateUtils.isPastTime(expiryDate);

/** Expects a formatted record. */
export const isAttachmentOwner = ({ attachmentInfo }: AnyAttachment): boolean =>
  isOwnAddress(attachmentInfo?.uploadedByEmail);

export const hasAttachmentAccess = ({ hasAccess, originalData }: AnyAttachment): boolean =>
  Boolean(hasAccess || originalData?.hasAccess);

/** A file of an unencrypted mail in a connected mailbox. */
export const isBasicAttachment = ({ source, type }: AnyAttachment): boolean =>
  type === 'basic' && (source === 'outlook' || source === 'gmail');

export const AttachmentPredicates = {
  isFYEOAttachment,
  isConfidentialAttachment,
  isAttachmentExpired,
  isAttachmentOwner,
  hasAttachmentAccess,
  isBasicAttachment,
};

/** The access rule of downloads. The uploader keeps access to a file that is deleted, recalled or expired. */
export function hasDownloadAccess(attachment: UIAttachment): boolean {
  const { hasAccess, uploadedBy, meta } = attachment;
  if (hasAccess || isOwnAddress(uploadedBy)) return true;
  if (meta.isCompleted && hasAccess === undefined) return true;
  return (meta.isDeleted || meta.isRecalled || meta.isExpired) && isAttachmentOwner(attachment);
}

/** Returns the alert for a file that is too large to preview on this platform, and undefined for any other. */
export function isOversizedAttachment(file: AnyAttachment): { title: string; text: string } | undefined {
  const {
    fileName = '',
    type = '',
    originalFileExtension,
    fileSize,
  } = file.fileName ? file : (file.originalData ?? file);
  if (typeof fileSize !== 'number') return undefined;

  const { isMobile, isIOS } = App.platformInfo;
  const { pdf, iOS, Android, FF } = App.Globals.forceDownloadFileSize;
  const { PREVIEW_LARGE_DOCUMENT, PREVIEW_LARGE_ESIGNATURE } = Locale.ESIGNATURE;
  if (!isMobile) {
    const { BROWSER_TITLE, BROWSER_MESSAGE } = PREVIEW_LARGE_ESIGNATURE;
    return isFirefox() && fileSize > FF ? { title: BROWSER_TITLE, text: BROWSER_MESSAGE } : undefined;
  }

  const isPdf = isDocument({ type }) || fileLook({ fileName, type, originalFileExtension }).extension === 'pdf';
  const deviceLimit = isIOS ? iOS : Android;
  if (fileSize <= (isPdf ? pdf : deviceLimit)) return undefined;
  const { IOS_TITLE, IOS_MESSAGE } = isDocument({ type }) ? PREVIEW_LARGE_ESIGNATURE : PREVIEW_LARGE_DOCUMENT;
  return { title: IOS_TITLE, text: IOS_MESSAGE };
}

/** Whether the portal accepts this file type for signature. Takes an attachment record or a `File`. */
export function isESignableFile(file?: { fileName?: string; name?: string }): boolean {
  const extension = extensionOf(file?.fileName || file?.name || '').toLowerCase();
  return extension !== '' && (Service.getData('settings', 'attachmentTypes') ?? []).includes(extension);
}

/** Whether the portal lets senders place signature boxes on documents. */
export function isDesignViewEnabled(): boolean {
  const { isPreSendPreviewEnabled, isESignatureDesignEnabled } = App.portalPermissionsManager;
  return isPreSendPreviewEnabled && isESignatureDesignEnabled;
}

/** Whether signature boxes can be placed on this file type. */
export function supportsDesignMode({ fileExt, originalFileExtension, fileName = '' }: AnyAttachment): boolean {
  return /^\.?(doc|docx|pdf)$/i.test(fileExt || originalFileExtension || extensionOf(fileName));
}
