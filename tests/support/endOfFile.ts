// Vitest setup file: starting a process for each file of logic tests would take longer than its tests. The files that a
// worker runs share one instead, so each ends its timers, and leaves the original globals and new modules to the next.
import { afterAll, vi } from 'vitest';

const { setTimeout: start, setInterval: repeat } = globalThis;
const timers: ReturnType<typeof start>[] = [];
const kept = (timer: (typeof timers)[number]) => {
  timers.push(timer);
  return timer;
};
Object.assign(globalThis, {
  setTimeout: (...args: Parameters<typeof start>) => kept(start(...args)),
  setInterval: (...args: Parameters<typeof repeat>) => kept(repeat(...args)),
});

afterAll(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
  timers.forEach(clearTimeout);
  Object.assign(globalThis, { setTimeout: start, setInterval: repeat });
  vi.resetModules();
});
