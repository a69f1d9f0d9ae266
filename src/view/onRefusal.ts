import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { vent } from '#base/bus';
import { type Failure, type ResponseStatus, wordsOf } from '#service/transport/answer';

/** What refusals mean to the user, by their codes. Without a notice the service speaks for itself. */
interface Notices {
  [code: number]: AlertOptions;
  others?: AlertOptions;
}

/**
 * Tries again once an expired session is renewed, and tells of every other refusal. Returns whether it is final: the
 * user has heard of it, and nobody tries again.
 */
export function onRefusal(answer: Failure, retry?: () => void, notices?: Notices): boolean {
  const isFinal = Number(answer.responseStatus.errorCode) !== 811;
  if (isFinal) tellRefusal(answer.responseStatus, notices);
  else App.checkSessionExpiredAPI(answer, retry);
  return isFinal;
}

/** The same where there is no session to renew. */
export function tellRefusal(status: ResponseStatus, notices: Notices = {}): void {
  const code = Number(status.errorCode);
  if (code !== 0) vent.pub('alert:event', notices[code] ?? notices.others ?? { text: wordsOf(status) });
  // a zero comes from the browser: there was no answer, which nobody misses after an "abort"
  else if (status.message === 'timeout') vent.pub('show:timeout:alert');
  else if (status.message !== 'abort') vent.pub('show:offline:alert');
}
