import { App } from '../app/App';
import type { AlertOptions } from '../app/alert';
import { vent } from '../base/bus';
import { type Failure, wordsOf } from '../service/answer';
import type {} from '../service/UserSession';

/** What refusals mean to the user, by their codes. Without a notice the service speaks for itself. */
interface Notices {
  [code: number]: AlertOptions;
  others?: AlertOptions;
}

/** Tries again once an expired session is renewed, and tells of every other refusal. */
export function onRefusal(answer: Failure, retry?: () => void, notices: Notices = {}): void {
  const code = Number(answer.responseStatus.errorCode);
  if (code === 811) App.checkSessionExpiredAPI(answer, retry);
  else if (code === 0) vent.pub('show:offline:alert');
  else vent.pub('alert:event', notices[code] ?? notices.others ?? { text: wordsOf(answer.responseStatus) });
}
