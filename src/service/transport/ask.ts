import { App } from '#app/App';
import { type Answer, codeOf, hasAnswered, SESSION_EXPIRED } from './answer';
import type { Callback } from './operation';

/** A way to ask: once, or until there is an answer. */
export type Ask = <T>(send: (callback: Callback<T>) => unknown) => Promise<Answer<T>>;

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

/** Milliseconds until a question without an answer is repeated. */
const repeatDelay = 10_000;

const connectionBack = () =>
  new Promise<void>((resolve) => {
    const settle = () => {
      clearTimeout(timer);
      globalThis.removeEventListener?.('online', settle);
      resolve();
    };
    const timer = setTimeout(settle, repeatDelay);
    globalThis.addEventListener?.('online', settle);
  });

/** Repeats a question until the service has answered it. `onSilence` is called each time when it has not. */
export async function askUntilAnswered<T>(
  send: (callback: Callback<T>) => unknown,
  onSilence?: () => void,
): Promise<Answer<T>> {
  for (;;) {
    const answer = await askRenewing(send);
    if (hasAnswered(answer)) return answer;
    onSilence?.();
    await connectionBack();
  }
}
