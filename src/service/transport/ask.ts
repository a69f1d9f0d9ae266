import { App } from '#app/App';
import type { Answer } from './answer';
import type { Callback } from './operation';

/** Wraps a callback-style operation in a promise: `await ask(ServiceAPI.ping)`. */
export const ask = <T>(send: (callback: Callback<T>) => unknown): Promise<Answer<T>> =>
  new Promise((resolve) => void send(resolve));

/**
 * Like `ask`, but renews an expired session (811) and repeats the request. Never resolves once `signal` has aborted, or
 * if the session ends instead.
 */
export function askRenewing<T>(send: (callback: Callback<T>) => unknown, signal?: AbortSignal): Promise<Answer<T>> {
  return new Promise((resolve) => {
    const attempt = () => {
      if (signal?.aborted) return;
      send((answer) => {
        if (signal?.aborted) return;
        if (answer.responseStatus && Number(answer.responseStatus.errorCode) === 811)
          App.checkSessionExpiredAPI(answer, attempt);
        else resolve(answer);
      });
    };
    attempt();
  });
}
