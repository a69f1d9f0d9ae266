/*
 * Runs the same failing action through each way `whileLocked` can take.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { whileLocked } from './whileLocked';

afterEach(() => {
  vi.unstubAllGlobals();
});

// The first `request` rejects without calling `run`, which leaves the action still to be run. The
// last passes on the action's own failure, which must not start it again.
it.each([
  ['in a frame that may not use them', { request: () => Promise.reject(new Error('SecurityError')) }],
  ['without any', undefined],
  ['with them', { request: (_: string, run: () => unknown) => run() }],
])('runs an action once, %s, also if it fails', async (_, locks) => {
  vi.stubGlobal('navigator', { locks });
  const action = vi.fn(() => Promise.reject(new Error('Not stored')));
  await expect(whileLocked('import', action)).rejects.toThrow('Not stored');
  expect(action).toHaveBeenCalledOnce();
});
