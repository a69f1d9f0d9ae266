/** Resolves when the work is done, or after this many milliseconds. */
export const atMost = (limit: number, work: Promise<unknown>): Promise<unknown> =>
  Promise.race([work, new Promise((done) => setTimeout(done, limit))]);
