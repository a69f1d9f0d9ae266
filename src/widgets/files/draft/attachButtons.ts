import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import { vent } from '#base/bus';
import { isVisible } from '#base/html/isVisible';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { ServiceUser } from '#service/user/ServiceUser';

export function isESignatureAllowed(): boolean {
  const { isSecureEmailEnabled, isESignatureComposeEnabled } = App.portalPermissionsManager;
  return isSecureEmailEnabled && isESignatureComposeEnabled;
}

export function addFileButton(): void {
  vent.pub('view:trackleaf:module:trigger:attachment');
}

/** Opens the chooser for a document to sign, or explains why the user has no such documents. */
export function addESignButton(): void {
  if (isESignatureAllowed()) {
    vent.pub('view:trackleaf:module:trigger:esignature');
    return;
  }
  const { COMPOSE_TRACKLEAF_GUEST, COMPOSE_TRACKLEAF_DISABLED } = Locale.ESIGNATURE;
  const texts = isGuest(ServiceUser.Data.settings) ? COMPOSE_TRACKLEAF_GUEST : COMPOSE_TRACKLEAF_DISABLED;
  vent.pub('alert:event', { title: texts.ESIGN_TOOLTIP_TITLE, message: fillHtml(texts.ESIGN_TOOLTIP_MESSAGE) });
}

export function mobileAddFileButton(): void {
  const { COMPOSE_ATTACHMENTS_TITLE, COMPOSE_ESIGNATURE_TITLE } = Locale.Compose;
  vent.pub('modalmenu:create', {
    buttonList: [
      { text: COMPOSE_ATTACHMENTS_TITLE, action: 'file', classes: { 'btn-white': true }, icons: ['lock-note'] },
      { text: COMPOSE_ESIGNATURE_TITLE, action: 'esign', classes: { 'btn-black': true }, icons: ['ribbon-b'] },
    ],
    callback(action) {
      if (action === 'file') addFileButton();
      if (action === 'esign') addESignButton();
    },
  });
}

/**
 * Moves the focus to the button that adds files to the draft: the sheet's, or the toolbar's while the sheet is closed. Where
 * the portal has none there, the button that opens the sheet gets it.
 */
export function focusAddButton(isDocument = false): void {
  const icon = isDocument ? 'icon-ribbon-b' : 'icon-attachment';
  const buttons = [`.add-files.${icon}`, `.compose-upload-btn.${icon}`, '.mobile-upload-attachment-btn'];
  const find = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)].find(isVisible);
  [...buttons, '.compose-menu > .trackleaf-btn'].map(find).find(Boolean)?.focus();
}
