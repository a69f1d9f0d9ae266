import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import { Folders, ModuleAction, ModuleNames, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { Data } from '#service/user/userSettings';

/** What a user can do while the feed is empty. */
export function starterCards(): TemplateResult {
  const { MESSAGE, FILE, DOCUMENT } = Locale.Glowhall.EMPTY_HOLDER;
  const documentState = App.portalPermissionsManager.isESignatureComposeEnabled ? '' : 'disabled';
  return html`
    <div class="empty-card-holder">
      <button class="empty-card send-message icon-secure-email" @click=${sendMessage}>${MESSAGE}</button>
      <button class="empty-card send-file icon-lock-note" @click=${sendFile}>${FILE}</button>
      <button class="empty-card send-document icon-ribbon-b ${documentState}" @click=${sendDocument}>${DOCUMENT}</button>
    </div>`;
}

function composeRoute(): RouteRecord {
  const { byName, default: first } = Folders[ModuleNames.Messages]!;
  return { module: ModuleNames.Messages, folder: byName[first], action: ModuleAction.Compose, guid: null };
}

function sendMessage(): void {
  App.setRoute(composeRoute(), { lastRoute: App.Globals.route?.module });
}

function sendFile(): void {
  if (App.portalPermissionsManager.isFilePickerEnabled) {
    App.setRoute(composeRoute(), { uploadAttachment: true });
    return;
  }
  App.setRoute(composeRoute());
  vent.pub('attachments:choose:files', 'normal');
}

function sendDocument(): void {
  if (App.portalPermissionsManager.isESignatureComposeEnabled) {
    App.setRoute({ module: ModuleNames.ESignatures, folder: ModuleAction.ComposeD, action: null, guid: null });
    return;
  }
  const { COMPOSE_TRACKLEAF_GUEST, COMPOSE_TRACKLEAF_DISABLED } = Locale.ESIGNATURE;
  const texts = isGuest(Data.settings) ? COMPOSE_TRACKLEAF_GUEST : COMPOSE_TRACKLEAF_DISABLED;
  vent.pub('alert:event', { title: texts.ESIGN_TOOLTIP_TITLE, message: fillHtml(texts.ESIGN_TOOLTIP_MESSAGE) });
}
