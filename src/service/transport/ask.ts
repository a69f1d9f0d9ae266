import type { Answer } from './answer';
import type { Callback } from './operation';

/** Sends a request and waits for its answer: `await ask(ServiceAPI.ping)`. */
export const ask = <T>(send: (callback: Callback<T>) => unknown): Promise<Answer<T>> =>
  new Promise((answered) => void send(answered));
