/** A lookup table without a prototype, for keys that come from outside, such as a folder named "__proto__". */
export const tableOf = <T>(entries: Iterable<readonly [string, T]> = []): Record<string, T> =>
  Object.assign(Object.create(null), Object.fromEntries(entries));
