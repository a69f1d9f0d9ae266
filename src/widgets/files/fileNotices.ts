import type { AlertOptions } from '#app/alert';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';

export const showNotice = (notice: AlertOptions): void => vent.pub('alert:event', notice);

/** An alert from two texts of the text table, which may contain line breaks as markup. */
const notice = (title: string, message: string): AlertOptions => ({ title, message: fillHtml(message) });

const plain = (title: string, text: string): AlertOptions => ({ title, text });

const ofContent = ({ TITLE, CONTENT }: { TITLE: string; CONTENT: string }) => plain(TITLE, CONTENT);

const ofMessage = ({ TITLE, MESSAGE }: { TITLE: string; MESSAGE: string }) => plain(TITLE, MESSAGE);

/** The alerts with which an action on a file is refused, in the current language. */
export const fileNotices = {
  // --- Access ---
  fileGone: () => plain(Locale.Trackleaf.ATTACHMENT_DELETED, Locale.Trackleaf.ATTACHMENT_DOWNLOAD_FAILED),
  documentClosed: () => plain(Locale.Trackleaf.ESIGN_NO_ACCESS_TITLE, Locale.Trackleaf.ESIGN_NO_ACCESS),
  documentGone: () => ofMessage(Locale.ESIGNATURE.ESIGN_EXPIRED_OR_RECALLED),
  gone: (isDocument: boolean): AlertOptions => (isDocument ? fileNotices.documentClosed() : fileNotices.fileGone()),
  noAccess: (isDocument: boolean): AlertOptions =>
    isDocument
      ? fileNotices.documentClosed()
      : plain(Locale.Trackleaf.ATTACHMENT_NO_ACCESS_TITLE, Locale.Trackleaf.ATTACHMENT_NO_ACCESS),

  // --- Protected files ---
  fyeo: () => plain(Locale.Attachment.FYEO.FEATURE_UNABLE_TITLE, Locale.Attachment.FYEO.FEATURE_UNABLE_TEXT),
  fyeoDownload: () =>
    plain(Locale.Attachment.FYEO.FEATURE_UNABLE_TITLE, Locale.Attachment.FYEO.DOWNLOAD_ATTACHMENT_FEATURE_UNABLE_TEXT),
  fyeoLink: () => plain(Locale.Attachment.ERROR_LINK_FORWARD.TITLE, Locale.Attachment.ERROR_LINK_FORWARD.TEXT),
  wrongPin: () => plain(Locale.FileList.UNIQUE_PASSWORD, Locale.FileList.INCORRECT_PASSWORD),
  wrongPassword: () =>
    plain(Locale.ViewMessage.FYEO.INCORRECT_PASSWORD_FILE_TITLE, Locale.ViewMessage.FYEO.INCORRECT_PASSWORD),

  // --- Unfinished uploads ---
  uploading: () => plain(Locale.Attachment.STILL_UPLOADING_TITLE, Locale.Attachment.STILL_UPLOADING_MESSAGE),
  senderUploading: () => plain(Locale.Attachment.STILL_UPLOADING_TITLE, Locale.Attachment.STILL_UPLOADING),
  ownerUploading: () => plain(Locale.Attachment.STILL_UPLOADING_TITLE, Locale.Attachment.STILL_UPLOADING_OWNER),
  uploadFailed: () => plain(Locale.Attachment.TIMEOUT_UPLOADING_TITLE, Locale.Attachment.TIMEOUT_UPLOADING),
  ownerUploadFailed: () => plain(Locale.Attachment.TIMEOUT_UPLOADING_TITLE, Locale.Attachment.TIMEOUT_UPLOADING_OWNER),

  // --- Preview ---
  previewOff: () => ofContent(Locale.Attachment.PREVIEW_DISABLE),
  prePreviewOff: () => ofContent(Locale.Attachment.PRE_PREVIEW_DISABLE),
  secureEmailOff: () => ofContent(Locale.Attachment.PREVIEW_SECURE_EMAIL_DISABLE),
  noPreview: () => plain(' ', Locale.Attachment.UNABLE_TO_PREVIEW),

  // --- Download all ---
  confidentialInZip() {
    const { UNABLE_DOWNLOAD_ALL_TITLE, UNABLE_DOWNLOAD_ALL_TEXT } = Locale.Attachment.CONFIDENTIAL;
    return plain(UNABLE_DOWNLOAD_ALL_TITLE, UNABLE_DOWNLOAD_ALL_TEXT);
  },
  sameNamesInZip: () => ofMessage(Locale.Message.DOWNLOAD_ALL_ERROR),
  zipNotReady: () => plain(Locale.Trackleaf.SECURE_DOWNLOAD, Locale.Trackleaf.GETTING_ALL_ATTACHMENTS_READY_ERROR),

  // --- Documents of a draft ---
  designWithoutRecipients: () => ofMessage(Locale.ESIGNATURE.DESIGN.NO_RECIPIENTS_ERROR),
  designWhileUploading: () => ofMessage(Locale.ESIGNATURE.DESIGN.ATTACHMENT_IN_PROGRESS_ERROR),
  designOnMobile: () => ofMessage(Locale.ESIGNATURE.DESIGN.MOBILE_UNSUPPORTED),
  designInCampaign: () => ofMessage(Locale.ESIGNATURE.DESIGN.CAMPAIGN_UNSUPPORTED),
  designOff: () => ofMessage(Locale.ESIGNATURE.DESIGN.SERVICE_UNSUPPORTED),
  designOfType(extension: string) {
    const { TITLE, PREFIX_CONTENT, POSTFIX_CONTENT } = Locale.ESIGNATURE.DESIGN.UNSUPPORTED_FILE_ERROR;
    const type = (extension || Locale.Trackleaf.UNKNOWN).toUpperCase();
    return plain(TITLE, `${PREFIX_CONTENT.trim()} ${type} ${POSTFIX_CONTENT.trim()}`);
  },
  signaturesOff() {
    const { ESIGN_TOOLTIP_TITLE, ESIGN_TOOLTIP_MESSAGE } = Locale.ESIGNATURE.COMPOSE_TRACKLEAF_DISABLED;
    return notice(ESIGN_TOOLTIP_TITLE, ESIGN_TOOLTIP_MESSAGE);
  },
  notSignable(fileName: string) {
    const { TITLE, PREFIX_CONTENT, POSTFIX_CONTENT } = Locale.ESIGNATURE.ESIGN_NOT_ALLOW;
    return plain(TITLE, `${PREFIX_CONTENT}\n\n- ${fileName}\n\n${POSTFIX_CONTENT}`);
  },
  deadlinesOff(isGuest: boolean) {
    const { COMPOSE_OPTIONS, GUEST_COMPOSE_OPTIONS } = Locale.Trackleaf.Tooltips;
    const { OFF_TITLE, OFF_BODY } = GUEST_COMPOSE_OPTIONS.ESIGNATURE_DEADLINE;
    const { SECURE_EMAIL_OFF_TITLE, SECURE_EMAIL_OFF_BODY } = COMPOSE_OPTIONS.ESIGNATURE_DEADLINE;
    return isGuest ? notice(OFF_TITLE, OFF_BODY) : notice(SECURE_EMAIL_OFF_TITLE, SECURE_EMAIL_OFF_BODY);
  },
  deadlinePassed: () => ofMessage(Locale.Trackleaf.SET_DEADLINE_PASS),
};
