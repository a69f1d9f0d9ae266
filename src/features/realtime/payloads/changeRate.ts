import type { BufferTimes } from './BurstBuffer';

/** How often subscribed items have been changing, and the buffer times that follow from it. */
export interface ChangeRate {
  times: BufferTimes;
  /** The notices since the counting window opened. */
  count: number;
  windowStart?: number;
  lastNotice: number;
}

/** So many notices within `windowLength` are a storm. */
const stormCount = 3;
const windowLength = 15_000;
/** The time without notices that ends a storm. */
const quietTime = 180_000;

const duringStorm: BufferTimes = { initial: 5000, max: 30_000 };
const afterStorm: BufferTimes = { initial: 1000, max: 20_000 };

export const initialRate: ChangeRate = { times: { initial: 1500, max: 20_000 }, count: 0, lastNotice: 0 };

/** The rate after one more notice. A window that runs out without a storm stays open until a quiet time closes it. */
export function countNotice(rate: ChangeRate, now: number): ChangeRate {
  const { times, windowStart = now, lastNotice } = rate;
  const count = rate.count + 1;
  const isInWindow = now < windowStart + windowLength;
  if (isInWindow && count >= stormCount) return { times: duringStorm, count: 0, lastNotice: now };
  if (!isInWindow && now > lastNotice + quietTime) return { times: afterStorm, count: 0, lastNotice: now };
  return { times, count, windowStart, lastNotice: now };
}
