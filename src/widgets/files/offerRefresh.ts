import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { isWindowOpen } from '#view/windows/isWindowOpen';

/** Offers to open a document again that somebody else has signed. `isOccupied` means that the user is just signing it. */
export function offerRefresh(isOccupied: boolean, reopen: () => void): void {
  // Once the user has entered the PIN or the reason that a question asks for, the offer would be out of date. While a
  // signature is under way, the notice may be about that signature.
  if (isWindowOpen() || isOccupied) return;
  const { TITLE, USER_UNKNOWN_CONTENT, OK, CLOSE } = Locale.ESIGNATURE.REFRESH_SIGNED;
  vent.pub('confirm:event', {
    title: TITLE,
    text: USER_UNKNOWN_CONTENT,
    confirmText: OK,
    cancelText: CLOSE,
    // until the document opens again, the user could fill in boxes that would be lost
    answersAtOnce: true,
    callback: (isConfirmed) => isConfirmed && reopen(),
  });
}
