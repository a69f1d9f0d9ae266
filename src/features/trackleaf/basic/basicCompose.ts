import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { startOptions } from '../draft/composeOptions';
import { runWaiting } from '../draft/SheetDraft';
import type { Sheet } from '../Sheet';

/** Outlook's and Gmail's. */
const draftsFolders: unknown[] = ['drafts', 'DRAFT'];

/** Sets the mode of the draft. Going unencrypted drops its options and files. */
export function basicCompose(sheet: Sheet, isSecure = false): void {
  const { draft } = sheet;
  if (!draft) return;
  draft.isTurningSecure = false;
  if (isSecure) draft.options = { ...draft.options, basic: false };
  else {
    draft.options = { ...startOptions(App.portalPermissionsManager), basic: true };
    draft.waiting = [];
    vent.pub('view:trackleaf:clean:attachments');
  }
  sheet.changed();
  vent.pub('view:trackleaf:basic:compose', !isSecure);
  runWaiting(draft);
}

/** Leaves unencrypted mode. A mailbox's draft stays in it until the compose screen has created its secure message. */
export function turnSecure(sheet: Sheet): void {
  const { draft } = sheet;
  if (!draft?.options.basic) return;
  const isMailboxDraft = !draft.guid && (draft.action === 'draft' || draftsFolders.includes(App.Globals.route?.folder));
  if (isMailboxDraft) {
    draft.isTurningSecure = true;
    vent.pub('view:compose:module:create:basic:message:from:save:draft');
  } else basicCompose(sheet, true);
}

/** The method switch, which works inside a connected mailbox only. */
export function onComposeSecureClick(sheet: Sheet): void {
  const { draft } = sheet;
  if (!draft?.mailbox) return;
  const { TITLE, TEXT, OK, CANCEL } = Locale.Outlook.DISCARD_SECURE_MESSAGE;
  const callback = (isConfirmed: boolean) => {
    if (isConfirmed && sheet.openDraft === draft) basicCompose(sheet, false);
  };
  if (draft.options.basic) turnSecure(sheet);
  else vent.pub('confirm:event', { title: TITLE, text: TEXT, confirmText: OK, cancelText: CANCEL, callback });
}
