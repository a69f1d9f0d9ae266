/*
 * Switches a mailbox draft to secure at once, but to unencrypted only after a confirmation.
 */
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { Sheet } from '../Sheet';

/** The method switch, which works inside a connected mailbox only. */
export function onComposeSecureClick(sheet: Sheet): void {
  const { draft } = sheet;
  if (!draft?.mailbox) return;
  const { TITLE, TEXT, OK, CANCEL } = Locale.Outlook.DISCARD_SECURE_MESSAGE;
  const callback = (isConfirmed: boolean) => {
    // Another draft may be open by the time of the answer, which is then dropped.
    if (isConfirmed && sheet.openDraft === draft) draft.mode.set(false);
  };
  if (draft.options.basic) draft.mode.turnSecure();
  else vent.pub('confirm:event', { title: TITLE, text: TEXT, confirmText: OK, cancelText: CANCEL, callback });
}
