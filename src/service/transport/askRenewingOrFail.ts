import { App } from '#app/App';
import { vent } from '#base/bus';
import type { Answer, Failure } from './answer';
import { ask } from './ask';
import type { Callback } from './operation';

export const codeOf = ({ responseStatus }: Failure): number => Number(responseStatus.errorCode);

export const SESSION_EXPIRED = 811;

/**
 * Like `askRenewing`, but also resolves when the session cannot be renewed, so that the save queue and the loader never
 * hang. Code 811 in the result needs no alert: the session service has told the user already.
 */
export async function askRenewingOrFail<T>(send: (callback: Callback<T>) => unknown): Promise<Answer<T>> {
  const answer = await ask(send);
  if (!answer.responseStatus || codeOf(answer) !== SESSION_EXPIRED) return answer;
  return (await renewSession(answer)) ?? askRenewingOrFail(send);
}

/** Resolves with nothing once the session is renewed, or with the reason why it was not. */
function renewSession(expired: Failure): Promise<Failure | undefined> {
  return new Promise((resolve) => {
    const settle = (failure?: Failure) => {
      vent.destroy(settle);
      resolve(failure);
    };
    vent.on('session:end', () => settle(expired), settle);
    vent.on('show:session:expired:popup', () => settle(expired), settle);
    vent.on('api:auth:renew:complete', (answer) => answer.responseStatus && settle(answer), settle);
    App.checkSessionExpiredAPI(expired, () => settle());
  });
}
