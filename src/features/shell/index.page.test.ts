/*
 * Checks that a main page request overtaken by maintenance mode is dropped, while a later request
 * still opens the page.
 */
import { expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { startShell } from './index';

const page = vi.hoisted(() => ({ openMainPage: vi.fn(), closeMainPage: vi.fn() }));
vi.mock('./main-page/openMainPage', () => page);

it('opens no main page if the portal goes into maintenance while the code is loading', async () => {
  const stop = startShell();
  const loaded: Array<() => void> = [];
  const startFeatures = vi
    .spyOn(App, 'startFeatures')
    .mockImplementation(() => new Promise((done) => loaded.push(done)));
  vent.pub('launch:main:page:controller');
  vent.pub('show:maintenance:mode');
  vent.pub('launch:main:page:controller');
  // Both launches finish loading now. They hold request ids 1 and 3, since maintenance took 2, so
  // just the second is still current.
  for (const done of loaded) done();
  await vi.waitFor(() => expect(page.openMainPage).toHaveBeenCalled());
  await new Promise((done) => setTimeout(done));
  expect(page.openMainPage).toHaveBeenCalledOnce();
  startFeatures.mockRestore();
  stop();
});
