/*
 * Drives the router through a page's own `location` and `history`, with handlers that record into
 * `calls`. Each step builds on the history entries of the steps before it.
 */
import { expect, it } from 'vitest';
import { router } from './router';

/** Runs `change` and resolves once the router has seen its `hashchange`. */
function changeHash(change: () => void): Promise<unknown> {
  change();
  return new Promise((done) => window.addEventListener('hashchange', done, { once: true }));
}

it("handles the user's URL changes but not its own", async () => {
  const calls: string[] = [];
  router.handleInitRoute = (...address) => void calls.push(address.filter(Boolean).join());
  router.handleEmpty = () => void calls.push('empty');
  router.start();
  router.start();
  expect(calls.splice(0)).toEqual(['empty']);

  router.navigate('m/am/');
  router.navigate('m/am/v/x/');
  expect(location.hash).toBe('#m/am/v/x/');
  await changeHash(() => history.back());
  expect(calls.splice(0)).toEqual(['m,am']);

  // Seven segments are one too many, so the second hash calls no handler; a bare `#` counts as the
  // empty route.
  for (const hash of ['#f/a/', '#a/b/c/d/e/f/g', '#']) await changeHash(() => location.assign(hash));
  expect(calls).toEqual(['f,a', 'empty']);
  router.navigate('');
});
