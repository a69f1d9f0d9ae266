/*
 * Decides what opening a tile should do without doing it: the result is a step that the caller
 * carries out. The checks run in a fixed order and the first that applies wins, so moving one
 * changes which notice the user sees. Clicks and the menu share the form of the preview and the
 * choice of another window, but differ in how they treat large or unfinished files. Permissions,
 * platform and route are read from `App` at the time of the call, so a step is valid only for that
 * moment.
 */
import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { isInCampaigns, isInDrafts, isSheetOnly } from '#app/routing/currentRoute';
import { isAttachmentOwner, isFYEOAttachment, isOversizedAttachment } from '#model/files/attachmentRules';
import type { UIAttachment } from '#model/files/UIAttachment';
import { isUnfinished } from '#model/files/UIAttachment';
import { isLinkable } from '../draft/draftFiles';
import { hasPreview } from '../fileContext';
import { fileNotices } from '../fileNotices';
import { failedNotice, mayFinish } from '../uploadState';

/** How the preview shows a file: as it is, for signing, as signed by the user, or to somebody who need not sign. */
export type PreviewForm = 'plain' | 'signing' | 'signed' | 'viewer';

/**
 * A new kind also needs a case in `takeStep`, whose switch has no default and would silently
 * ignore it.
 */
export type OpenStep =
  /** Without a notice, the click has no effect. */
  | { kind: 'refuse'; notice?: AlertOptions }
  | { kind: 'preview'; form: PreviewForm }
  | { kind: 'ownWindow' | 'extension' | 'download' | 'design' | 'prePreview' };

const refuse = (notice?: AlertOptions): OpenStep => ({ kind: 'refuse', notice });
const preview = (form: PreviewForm): OpenStep => ({ kind: 'preview', form });

/**
 * The order settles overlaps: a document that the user has signed stays 'signed' even if it is
 * still marked as signable.
 */
export function previewForm({ isEsignable, meta }: UIAttachment): PreviewForm {
  if (meta.isEsigned) return 'signed';
  if (meta.isViewer) return 'viewer';
  return isEsignable ? 'signing' : 'plain';
}

/** The alert for a portal that allows no preview at this place, otherwise undefined. */
export function previewOffNotice(): AlertOptions | undefined {
  const { isPreSendPreviewEnabled, isAttachmentPreviewEnabled } = App.portalPermissionsManager;
  // In Drafts this notice wins if both switches are off. Elsewhere the switch for unsent files has
  // no influence.
  if (!isPreSendPreviewEnabled && isInDrafts()) return fileNotices.prePreviewOff();
  return isAttachmentPreviewEnabled ? undefined : fileNotices.previewOff();
}

/** What a click on a tile's name does. */
export function tileClickStep(file: UIAttachment, isComposeMode: boolean): OpenStep {
  if (!App.portalPermissionsManager.isSecureEmailEnabled) return refuse(fileNotices.secureEmailOff());
  if (isComposeMode) return composeClickStep(file);
  const refusal = closedFileStep(file);
  if (refusal) return refusal;

  // These files cannot be shown here and are downloaded instead, except FYEO files, which are
  // refused.
  if (file.type === 'basic' || !file.canPreview || !hasPreview() || isInCampaigns())
    return isFYEOAttachment(file) ? refuse(fileNotices.fyeo()) : { kind: 'download' };
  const form = previewForm(file);
  const isTooLargeForBrowser = form === 'plain' && !App.platformInfo.isMobile && isOversizedAttachment(file);
  // Another window takes precedence over the size, so a file too large for this page still opens
  // there. The size turns only the plain form into a download, not the forms for documents to
  // sign.
  return otherWindowStep() ?? (isTooLargeForBrowser ? { kind: 'download' } : preview(form));
}

function composeClickStep(file: UIAttachment): OpenStep {
  if (file.meta.designViewEnabled) return { kind: App.platformInfo.isMobile ? 'prePreview' : 'design' };
  // Signing from a compose needs a completed document whose signature is still required, such as
  // one carried over from the parent message.
  const awaitsSignature = previewForm(file) === 'signing' && file.meta.isCompleted && file.eSignatureRequired;
  return awaitsSignature ? preview('signing') : { kind: 'prePreview' };
}

function closedFileStep(file: UIAttachment): OpenStep | undefined {
  const { status, meta } = file;
  if (meta.uploadFailed) return refuse(failedNotice(file));
  if (status === 'created') return refuse(fileNotices.senderUploading());
  // While the upload may still finish, the missing notice makes the click do nothing.
  if (status === 'uploading') return refuse(mayFinish(file) ? undefined : failedNotice(file));
  // An expired or deleted file stays open to its uploader, but a recalled one is refused even to
  // them.
  const isKeptForOwner = (status === 'deleted' || status === 'expired') && isAttachmentOwner(file);
  if (status !== 'completed' && !isKeptForOwner) return refuse(fileNotices.gone(file.isEsignable));
  // Only an explicit false refuses. Unknown access lets the click go on.
  return file.hasAccess === false ? refuse(fileNotices.noAccess(file.isEsignature)) : undefined;
}

/** What the options "Preview" and "Review & sign" of a tile's menu do. */
export function menuPreviewStep(file: UIAttachment): OpenStep {
  if (isUnfinished(file)) return refuse(file.meta.uploadFailed ? failedNotice(file) : fileNotices.uploading());
  if (!App.portalPermissionsManager.isSecureEmailEnabled) return refuse(fileNotices.secureEmailOff());
  // Unlike a click, which downloads a large plain file on a desktop, the menu refuses it. The
  // notice about the size comes before the one about switched-off previews.
  const notice = isOversizedAttachment(file) ?? previewOffNotice();
  if (notice) return refuse(notice);
  const elsewhere = otherWindowStep();
  if (elsewhere) return elsewhere;
  if (file.meta.isDeleted || file.meta.isRecalled) return refuse(fileNotices.gone(file.isEsignature));
  const form = previewForm(file);
  // Nobody can sign a document before it is sent, so 'signing' falls back to 'plain' in campaigns
  // and in Drafts. A linkable file in Drafts is the exception and keeps its form.
  const isUnsent = isInCampaigns() || (isInDrafts() && !isLinkable(file));
  return preview(form === 'signing' && isUnsent ? 'plain' : form);
}

/** The add-in pane and a window with only the sheet have no room for a preview. */
function otherWindowStep(): OpenStep | undefined {
  // Checked before the sheet, so this switch leads to an own window even in the extension.
  if (App.portalPermissionsManager.isFileViewInAppDisabled) return { kind: 'ownWindow' };
  if (isSheetOnly()) return { kind: App.mode === 'chrome' ? 'extension' : 'ownWindow' };
  return undefined;
}
