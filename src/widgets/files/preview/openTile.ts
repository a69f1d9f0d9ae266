/*
 * Carries out what `previewRules` decides about a file's tile. A click and the menu's preview each
 * obtain a step and pass it to `takeStep`, which shows a notice, opens the file here or hands it
 * to another window. A preview by guid goes straight to the request instead. The tracking sheet
 * builds on the menu's preview and relies on its return value to know whether there is a preview
 * in this page to stand beside.
 */
import { App } from '#app/App';
import { isInCampaigns } from '#app/routing/currentRoute';
import { ModuleSubAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { isOversizedAttachment } from '#model/files/attachmentRules';
import { findAttachment, setAttachmentPassword } from '#model/files/attachmentsInfo';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import { onDownloadAttachment } from '../download/downloadAttachment';
import { downloadFromTile } from '../download/downloadFromTile';
import { designAttachment } from '../draft/designAttachment';
import { fileNotices, showNotice } from '../fileNotices';
import { unlock, withPassword } from '../filePasswords';
import { postViewAttachment, viewInSingleMode } from './otherWindows';
import { prePreviewAttachment } from './prePreviewAttachment';
import { menuPreviewStep, type OpenStep, previewForm, tileClickStep } from './previewRules';
import { type PreviewOptions, requestPreview } from './requestPreview';

function takeStep(file: UIAttachment, step: OpenStep, options?: PreviewOptions): void {
  switch (step.kind) {
    case 'refuse':
      // An upload that may still finish is refused without a notice, so the click does nothing.
      if (step.notice) showNotice(step.notice);
      break;
    case 'preview':
      // Previews and downloads wait for `unlock` to call back and then use the file that it hands
      // over.
      unlock(file, (unlocked) => requestPreview(unlocked, step.form, options));
      break;
    case 'prePreview':
      unlock(file, prePreviewAttachment);
      break;
    case 'download':
      unlock(file, onDownloadAttachment);
      break;
    case 'design':
      designAttachment(file);
      break;
    // another window cannot be given the password, and asks for it itself
    case 'ownWindow':
      viewInSingleMode(file);
      break;
    case 'extension':
      postViewAttachment(file);
      break;
  }
}

/** A click on a tile's name. */
export function onTileContentClick(file: UIAttachment, isComposeMode = false): void {
  takeStep(file, tileClickStep(file, isComposeMode));
}

/** The preview from a tile's menu. Returns whether it opens in this page. */
export function onPreviewAttachmentEx(file: UIAttachment, { showWithTl = false } = {}): boolean {
  const step = menuPreviewStep(file);
  takeStep(file, step, { showWithTl, downloadBase: file.isEsignature && isInCampaigns() });
  // Tells which step was chosen, not that the preview is visible: `unlock` may still be waiting
  // for the password.
  return step.kind === 'preview';
}

/** Previews a file that is on screen. An unknown guid has no effect. */
export function onPreviewAttachmentCall(guid: string, password?: string): void {
  const file = findAttachment(guid);
  if (!file) return;
  if (password) setAttachmentPassword(guid, password);
  // Of the portal's switches only secure mail is checked here, since `menuPreviewStep` is not
  // involved.
  if (!App.portalPermissionsManager.isSecureEmailEnabled) showNotice(fileNotices.secureEmailOff());
  else requestPreview(password ? withPassword(file, password) : file, previewForm(file));
}

/** Opens the file's tracking sheet, beside its preview or beside a download button. */
export function openWithSheet(attachment: UIAttachment, click?: Event): void {
  unlock(attachment, (file) => {
    const { isMobile } = App.platformInfo;
    // On a phone the sheet comes with a download button whatever the size, so no notice is needed.
    const oversize = isMobile ? undefined : isOversizedAttachment(file);
    if (oversize) showNotice(oversize);
    if (isMobile || oversize || !file.canPreview) {
      const fromMsgTL = isMobile && App.Globals.route?.subAction === ModuleSubAction.Trackleaf;
      vent.pub('view:attachment:unpreviewable', file, click, () => downloadFromTile(file));
      vent.pub('init:trackleaf:view');
      showSheet(file, fromMsgTL);
    } else if (onPreviewAttachmentEx(file, { showWithTl: true })) {
      // Not reached after a refusal or when the file went to another window, so no sheet opens
      // without its preview.
      vent.pub('init:trackleaf:view');
      showSheet(file);
    }
  });
}

function showSheet(file: UIAttachment, fromMsgTL = false): void {
  const { isEsignable: esign, options } = file;
  const guid = Upload.findGuid(file);
  // Runs inside the callback of `unlock`, so the options are those of the unlocked file.
  vent.pub('set:trackleaf:file:view:options', { guid, esign, fromMsgTL, fyeoPassword: options.fyeoPassword });
}
