import { App } from '#app/App';
import type { Answer } from '#service/transport/answer';

/** Counts the sign-outs, so that a response can tell whether its session is still the current one. */
let generation = 0;

export function ignorePendingResponses(): void {
  generation++;
}

/**
 * Sends a request, and repeats it after renewing an expired session. Resolves with the final response. After a sign-out
 * it never resolves, so that the flow waiting for it neither alerts nor sends anything.
 */
export function request<T>(send: (callback: (answer: Answer<T>) => void) => unknown): Promise<Answer<T>> {
  const sentIn = generation;
  return new Promise((resolve) => {
    const attempt = () =>
      send((answer) => {
        if (sentIn !== generation) return;
        if (Number(answer.responseStatus?.errorCode) === 811) App.checkSessionExpiredAPI(answer, attempt);
        else resolve(answer);
      });
    attempt();
  });
}
