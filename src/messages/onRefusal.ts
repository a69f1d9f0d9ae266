import { App } from '../app/App';
import '../app/alert';
import { vent } from '../base/bus';
import type { Failure } from '../service/answer';
import '../service/UserSession';

const tellReason = ({ responseStatus }: Failure) => vent.pub('alert:event', { text: responseStatus.message });

/** Tries again once an expired session is renewed. Other refusals are told, by `tell` or in the service's words. */
export function onRefusal(answer: Failure, retry: () => void, tell = tellReason): void {
  const code = Number(answer.responseStatus.errorCode);
  if (code === 811) App.checkSessionExpiredAPI(answer, retry);
  else if (code === 0) vent.pub('show:offline:alert');
  else tell(answer);
}
