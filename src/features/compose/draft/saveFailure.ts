import { vent } from '#base/bus';
import { codeOf, type Failure, SESSION_EXPIRED, wordsOf } from '#service/transport/answer';
import { unreachableNotice } from '#view/onRefusal';
import { onAnyClose } from '#view/windows/onAnyClose';

/** The service no longer takes this draft from this user, so saving again cannot succeed. */
export const INCORRECT_AUTH = 907;

/**
 * Tells the user why a save failed. `onDraftLost` runs once they have read that the draft cannot be saved any more.
 * `isAwaited` means that they wait for more than the save, which is otherwise repeated in the background.
 */
export function tellSaveFailure(failure: Failure, onDraftLost: () => void, isAwaited = false): void {
  const code = codeOf(failure);
  if (code === 0 && isAwaited) vent.pub('alert:event', unreachableNotice());
  else if (code === 0) vent.pub('show:offline:alert');
  else if (code !== SESSION_EXPIRED)
    vent.pub('alert:event', {
      text: wordsOf(failure.responseStatus),
      hideCloseIcon: true,
      ...(code === INCORRECT_AUTH && onAnyClose(onDraftLost)),
    });
}
