import { App } from '#app/App';
import { vent } from '#base/bus';
import { type AdministratorRecord, administration } from '#service/portal/administration';
import type { Answer, ResponseStatus } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Callback } from '#service/transport/operation';

const MAX_RENEWALS = 4;

export const serviceGuid = (): string => App.getPref().penGuid ?? '';

export const isAdminSessionExpired = (status: ResponseStatus | undefined): boolean => Number(status?.errorCode) === 800;

/** Signs the user in as an administrator again, or waits for the sign-in that is in flight. Updates `App.isAdmin`. */
export async function renewAdminSession(): Promise<Answer<AdministratorRecord>> {
  const answer = await new Promise<Answer<AdministratorRecord>>((resolve) => {
    if (App.adminCalling) vent.once('api:auth:service:admin:user:complete', resolve);
    else administration.authenticateServiceAdminUser(serviceGuid(), resolve);
  });
  const isAdminUser = !answer.responseStatus && Boolean(answer.userName);
  App.isAdmin = isAdminUser && { sessionId: answer.sessionId };
  App.setPref({ isAdminUser });
  vent.pub('smart:dashboard:admin:update');
  return answer;
}

/** Like `askRenewing`, but also renews an expired administrator session and repeats the request, up to four times. */
export async function askAsAdmin<T>(send: (callback: Callback<T>) => unknown, signal: AbortSignal): Promise<Answer<T>> {
  for (let renewals = 0; ; renewals++) {
    const answer = await askRenewing(send, signal);
    if (!isAdminSessionExpired(answer.responseStatus) || renewals === MAX_RENEWALS) return answer;
    await renewAdminSession();
  }
}
