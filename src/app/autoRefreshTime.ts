import { provide } from './App';

const second = 1000;
const minute = 60 * second;

/** How often to ask the service again: every `duration`, until `time` has passed since the asking began. */
export const autoRefreshTime = [
  { time: 10 * minute, duration: 10 * second },
  { time: 60 * minute, duration: minute },
  { time: Number.POSITIVE_INFINITY, duration: 10 * minute },
];

/** Milliseconds to wait before the next question of somebody who has been asking since `start`. */
export function refreshInterval(start = Date.now()): number {
  const elapsed = Date.now() - start;
  return autoRefreshTime.find(({ time }) => time > elapsed)!.duration;
}

declare module './App' {
  interface Application {
    autoRefreshTime: typeof autoRefreshTime;
  }
}

provide({ autoRefreshTime });
