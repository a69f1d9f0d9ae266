import type { CDPSession, Page } from 'playwright-core';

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
  const heap = await valuesHeld(session);
  await session.detach();
  const subscriptions = await page.evaluate<number>('[...App.vent.subscriptions.values()].flat().length');
  return { nodes, listeners: jsEventListeners, subscriptions, heap };
}

/**
 * Bytes of the page's own values. Compiled code is left out: the browser goes on compiling what runs often, for some twenty
 * rounds and more on a busy machine.
 */
async function valuesHeld(session: CDPSession): Promise<number> {
  const pieces: string[] = [];
  session.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => pieces.push(chunk));
  await session.send('HeapProfiler.takeHeapSnapshot');
  const { snapshot, nodes } = JSON.parse(pieces.join(''));
  const { node_fields: fields, node_types: types } = snapshot.meta;
  const [type, size] = [fields.indexOf('type'), fields.indexOf('self_size')];
  let bytes = 0;
  for (let node = 0; node < nodes.length; node += fields.length)
    if (!['code', 'native'].includes(types[type][nodes[node + type]])) bytes += nodes[node + size];
  return bytes;
}
