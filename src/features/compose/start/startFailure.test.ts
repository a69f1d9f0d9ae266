import { afterEach, expect, it, vi } from 'vitest';
import { recordEvents } from '#app/testing/recordEvents';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import type { DOZCompose } from '../draft/DOZCompose';
import { onStartFailure } from './startFailure';

afterEach(() => vi.restoreAllMocks());

// otherwise the user would be left with a compose that takes no input
it.each([
  ['the prompt for the password of a locked message', '38', 'confirm:event', 'app:set:route'],
  ['the reason why a message cannot be answered', '5', 'alert:event', 'close'],
] as const)('leaves the compose when Escape closes %s', async (_, code, dialog, exit) => {
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(((_: object, done: (answer: object) => void) =>
    done(failure(code, ''))) as never);
  const take = recordEvents('confirm:event', 'alert:event', 'app:set:route');
  const close = vi.fn();
  const compose = { route: { guid: 'a' }, draft: {}, change() {}, close, isClosed: false } as unknown as DOZCompose;
  onStartFailure(compose, failure(code, 'No'), () => {});
  await new Promise((done) => setTimeout(done));
  const [[shown, options]] = take() as [[string, { escapecallback(): void }]];
  options.escapecallback();
  const exits = [...take().map(([name]) => name), ...close.mock.calls.map(() => 'close')];
  expect([shown, exits]).toEqual([dialog, [exit]]);
});
