import { throttle } from '#base/throttle';
import type { Answer } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Callback } from '#service/transport/operation';

let session = new AbortController();
let takeTurns = throttle();

export function ignorePendingResponses(): void {
  session.abort();
  session = new AbortController();
  // a request that is never answered keeps its place
  takeTurns = throttle();
}

/** Aborted at sign-out. */
export const sessionSignal = (): AbortSignal => session.signal;

/** Never resolves after a sign-out, so that the flow waiting for the response neither alerts nor sends anything. */
export const request = <T>(send: (callback: Callback<T>) => unknown): Promise<Answer<T>> =>
  askRenewing(send, session.signal);

/**
 * Runs the tasks of many files a few at a time. A browser holds back all but six requests, and the time limit already
 * runs for the others.
 */
export const inTurn = <T>(task: () => Promise<T>): Promise<T> => takeTurns(task);
