import type { Page } from 'playwright-core';

/** Milliseconds for requests, debounced saves and buffered live updates to finish. */
const settlingTime = 25_000;

export type Held = Record<'nodes' | 'listeners' | 'subscriptions' | 'heap', number>;

/** What the page still holds once it has come to rest. */
export async function heldBy(page: Page): Promise<Held> {
  await page.waitForTimeout(settlingTime);
  const session = await page.context().newCDPSession(page);
  // The second collection frees what the first one's finalizers released.
  await session.send('HeapProfiler.collectGarbage');
  await session.send('HeapProfiler.collectGarbage');
  const { nodes, jsEventListeners } = await session.send('Memory.getDOMCounters');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  const subscriptions = await page.evaluate<number>('[...App.vent.subscriptions.values()].flat().length');
  return { nodes, listeners: jsEventListeners, subscriptions, heap: usedSize };
}
