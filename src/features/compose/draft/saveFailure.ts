import type { AlertOptions } from '#app/alert';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { codeOf, type Failure, SESSION_EXPIRED, wordsOf } from '#service/transport/answer';
import { onAnyClose } from '#view/windows/onAnyClose';

/** The service no longer takes this draft from this user, so saving again cannot succeed. */
export const INCORRECT_AUTH = 907;

/** For a missing answer to what the user waits for. The offline bar alone would go with the next answer, unread. */
export function unreachableNotice(): AlertOptions {
  const { title, discovery: text } = Locale.InternetConnectionCheck;
  // the callback makes the notice stay when the connection returns
  return { title, text, callback: () => {} };
}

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
