/*
 * Starts a new message to a contact of the list, either plain or with a request to choose files.
 * `contactCompose` sets the route and hands over the address as the checked list; the other two
 * publish their request first and then call it.
 */
import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import { Folders, ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Data } from '#service/user/userSettings';
import { fileNotices, showNotice } from '../../files/fileNotices';
import { notice } from '../messageNotices';
import type { MenuRow } from './MenuRow';

/** Opens a new message to the contact. */
export function contactCompose({ email = '', originalEmail = email }: MenuRow): void {
  // `originalEmail` defaults to `email`, so a row without a separate real address still yields one
  // when addresses are hidden.
  const address = App.portalPermissionsManager.isHideEmailEnabled ? originalEmail : email;
  const { byName, default: first } = Folders[ModuleNames.Messages]!;
  App.setRoute(
    { module: ModuleNames.Messages, folder: byName[first], action: ModuleAction.Compose, guid: null },
    { checkedList: { list: [address], count: 1 }, lastRoute: App.Globals.route?.module },
  );
}

export function contactComposeAttachment(contact: MenuRow): void {
  vent.pub('attachments:choose:files', 'normal');
  contactCompose(contact);
}

export function contactComposeEsignature(contact: MenuRow): void {
  if (App.portalPermissionsManager.isESignatureComposeEnabled) {
    vent.pub('attachments:choose:files', 'esignature');
    contactCompose(contact);
    return;
  }
  // Nothing is composed here: guests get a text of their own, and other users the general notice
  // that signatures are off.
  const { ESIGN_TOOLTIP_TITLE, ESIGN_TOOLTIP_MESSAGE } = Locale.ESIGNATURE.COMPOSE_TRACKLEAF_GUEST;
  showNotice(isGuest(Data.settings) ? notice(ESIGN_TOOLTIP_TITLE, ESIGN_TOOLTIP_MESSAGE) : fileNotices.signaturesOff());
}
