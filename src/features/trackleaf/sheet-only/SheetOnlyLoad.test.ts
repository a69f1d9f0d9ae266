import { afterEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { recordEvents } from '#app/testing/recordEvents';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import type { Sheet } from '../Sheet';
import { SheetOnlyLoad } from './SheetOnlyLoad';

const { mode } = App;
afterEach(() => {
  App.mode = mode;
  vi.restoreAllMocks();
});

it('closes the add-in’s view when a message cannot be read, also if Escape closes the alert', async () => {
  App.mode = 'o365';
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(((_: object, done: (answer: object) => void) =>
    done(failure('5', 'No'))) as never);
  const take = recordEvents('alert:event', 'app:clean:route');
  const load = new SheetOnlyLoad({ show() {} } as unknown as Sheet, new AbortController().signal);
  await load.message({ guid: 'a', password: false });
  const [[, alert]] = take() as [[string, { escapecallback(): void }]];
  alert.escapecallback();
  expect(take()).toEqual([['app:clean:route']]);
});
