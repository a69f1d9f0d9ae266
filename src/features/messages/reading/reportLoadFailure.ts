/*
 * Sorts a failed load by its cause and tells the user in the matching way, after ending the
 * loading display. The checks run from special to general: no answer at all, a differing pen code,
 * a message that is gone, then a general error window. The function does not close the view itself
 * but reports by its result whether the caller should.
 */
import { App } from '#app/App';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { hasAnswered, type ResponseStatus } from '#service/transport/answer';
import { tellRefusal } from '#view/onRefusal';

/** Shows why a message failed to load. Returns true if the failure is permanent and the view should close. */
export function reportLoadFailure(status: ResponseStatus): boolean {
  const { LOGIN_PEN, SELF_DESTRUCT_MESSAGE, PURGED_MESSAGE, PROBLEM, NEW_PROBLEM } = Locale.ViewMessage;
  const code = Number(status.errorCode);
  vent.pub('view:trackleaf:module:toggle:loading', false);
  if (!hasAnswered({ responseStatus: status })) {
    // After a timeout the view stays in place.
    if (status.message !== 'timeout') vent.pub('trackleaf:hide:view');
    tellRefusal(status, { offlineBar: true });
    return false;
  }

  const { sourcePenCode, penCode } = App.getPref();
  // With equal pen codes, 3 and 907 fall through to the general window.
  if ([3, 907].includes(code) && sourcePenCode !== penCode) {
    closeWith(LOGIN_PEN.TITLE, LOGIN_PEN.TEXT, LOGIN_PEN.CONFIRM);
    return true;
  }
  if ([69, 71, 78].includes(code)) vent.pub('view:trackleaf:module:toggle:empty:message', true);
  // Code 69 has no entry here, so it shows the empty message and then also the general window, and
  // returns false.
  const over = { 71: SELF_DESTRUCT_MESSAGE, 78: PURGED_MESSAGE }[code];
  if (over) {
    closeWith(over.TITLE, over.CONTENT, PROBLEM.CONFIRM);
    return true;
  }
  App.showErrorWindow({
    titleText: NEW_PROBLEM.TITLE,
    titleNote: NEW_PROBLEM.TEXT,
    confirmBtnText: NEW_PROBLEM.CONFIRM,
    hideCloseIcon: true,
  });
  return false;
}

function closeWith(title: string, text: string, confirmText: string): void {
  const close = () => vent.pub('app:clean:route');
  // Each way of leaving the dialog resets the route, so none of them returns to the message that
  // failed.
  const ways = { callback: close, closecallback: close, escapecallback: close };
  vent.pub('alert:event', { title, message: fillHtml(text), confirmText, ...ways });
}
