/*
 * Takes `loadCode` through three attempts at the same file, which end in a lost connection, a
 * missing file and success.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { vent } from './bus';
import { loadCode, OutdatedPageError } from './loadCode';

afterEach(() => vi.unstubAllGlobals());

it('tells that the page is outdated when its code is gone, not when the connection is, and tries again each time', async () => {
  const onOutdated = vi.fn();
  // The function is also its own owner, by which `destroy` removes it.
  vent.on('page:outdated', onOutdated, onOutdated);
  // One answer per attempt. The third is reached only because a failed download is forgotten.
  const answers = [
    () => Promise.reject(new TypeError()),
    () => new Response('', { status: 404 }),
    () => new Response(),
  ];
  vi.stubGlobal('fetch', async () => answers.shift()!());
  // Finds no element for the file, so that it is fetched.
  vi.stubGlobal('document', { querySelector: () => null });
  vi.stubGlobal('CSS', { escape: String });
  const load = () => loadCode(async () => 'code', ['assets/people.js']);
  await expect(load()).rejects.toThrow(TypeError);
  expect(onOutdated).not.toHaveBeenCalled();
  await expect(load()).rejects.toThrow(OutdatedPageError);
  expect(onOutdated).toHaveBeenCalledOnce();
  expect(await load()).toBe('code');
  vent.destroy(onOutdated);
});
