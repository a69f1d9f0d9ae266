import { App } from '#app/App';
import { type Answer, codeOf, SESSION_EXPIRED } from './answer';
import type { Callback } from './operation';

/** Wraps a callback-style operation in a promise: `await ask(ServiceAPI.ping)`. */
export const ask = <T>(send: (callback: Callback<T>) => unknown): Promise<Answer<T>> =>
  new Promise((resolve) => void send(resolve));

/**
 * Like `ask`, but renews an expired session and repeats the request. Resolves with a failure if the renewal gets no
 * response, and with code 811 if the user doesn't sign in again: that needs no alert. Never resolves once `signal` has
 * aborted.
 */
export function askRenewing<T>(send: (callback: Callback<T>) => unknown, signal?: AbortSignal): Promise<Answer<T>> {
  return new Promise((resolve) => {
    const settle = (answer: Answer<T>) => {
      if (!signal?.aborted) resolve(answer);
    };
    const attempt = () => {
      if (signal?.aborted) return;
      send((answer) => {
        if (!answer.responseStatus || codeOf(answer) !== SESSION_EXPIRED || signal?.aborted) settle(answer);
        else App.checkSessionExpiredAPI(answer, attempt, (failure = answer) => settle(failure));
      });
    };
    attempt();
  });
}
