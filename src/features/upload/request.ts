import type { Answer } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Callback } from '#service/transport/operation';

let session = new AbortController();

export function ignorePendingResponses(): void {
  session.abort();
  session = new AbortController();
}

/** Aborted at sign-out. */
export const sessionSignal = (): AbortSignal => session.signal;

/** Never resolves after a sign-out, so that the flow waiting for the response neither alerts nor sends anything. */
export const request = <T>(send: (callback: Callback<T>) => unknown): Promise<Answer<T>> =>
  askRenewing(send, session.signal);
