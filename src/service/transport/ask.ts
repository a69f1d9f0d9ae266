import type { Answer } from './answer';
import type { Callback } from './operation';

/** Wraps a callback-style operation in a promise: `await ask(ServiceAPI.ping)`. */
export const ask = <T>(send: (callback: Callback<T>) => unknown): Promise<Answer<T>> =>
  new Promise((resolve) => void send(resolve));
