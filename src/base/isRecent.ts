/**
 * Whether a time of `Date.now()` is less than `interval` milliseconds ago. Unlike `performance.now()`, this always counts
 * the time for which the computer has slept. After its clock was put back, earlier times are not recent any more.
 */
export const isRecent = (time: number, interval: number): boolean => Math.abs(Date.now() - time) < interval;
