import { App } from '#app/App';
import { vent } from '#base/bus';
import type { Answer, Failure } from './answer';
import type { Callback } from './operation';

/** Wraps a callback-style operation in a promise: `await ask(ServiceAPI.ping)`. */
export const ask = <T>(send: (callback: Callback<T>) => unknown): Promise<Answer<T>> =>
  new Promise((resolve) => void send(resolve));

/**
 * Like `ask`, but renews an expired session (811) and repeats the request. If the renewal gets no response, resolves
 * with that failure. Never resolves once `signal` has aborted, or if the session ends instead.
 */
export function askRenewing<T>(send: (callback: Callback<T>) => unknown, signal?: AbortSignal): Promise<Answer<T>> {
  return new Promise((resolve) => {
    const attempt = () => {
      if (signal?.aborted) return;
      send((answer) => {
        if (signal?.aborted) return;
        if (answer.responseStatus && Number(answer.responseStatus.errorCode) === 811) renew(answer, attempt, fail);
        else resolve(answer);
      });
    };
    const fail = (failure: Failure) => {
      if (!signal?.aborted) resolve(failure);
    };
    attempt();
  });
}

/** Calls `retry` once the session is renewed, or `fail` if the renewal gets no response; never both. */
function renew(expired: Failure, retry: () => void, fail: (failure: Failure) => void): void {
  let hasFailed = false;
  const onUnanswered = (responseStatus: Failure['responseStatus']) => {
    vent.destroy(onUnanswered);
    hasFailed = true;
    fail({ responseStatus });
  };
  vent.on('auth:renew:unanswered', onUnanswered, onUnanswered);
  App.checkSessionExpiredAPI(expired, () => {
    vent.destroy(onUnanswered);
    if (!hasFailed) retry();
  });
}
