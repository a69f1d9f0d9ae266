import { onTestFinished } from 'vitest';
import { type EventName, vent } from '#base/bus';

/** Records these bus events until the test ends. Returns a function that takes them, as `[name, ...arguments]`. */
export function recordEvents(...names: EventName[]): () => unknown[][] {
  const events: unknown[][] = [];
  for (const name of names) vent.on(name, (...args: unknown[]) => events.push([name, ...args]), events);
  onTestFinished(() => vent.destroy(events));
  return () => events.splice(0);
}
