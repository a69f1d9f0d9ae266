import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { recordEvents } from '#app/testing/recordEvents';
import { vent } from '#base/bus';
import type { ConnectorFailure } from '#model/mail/ConnectorAnswer';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import type { DOZCompose } from '../draft/DOZCompose';
import { ComposeLeaveCheck } from '../leaving/ComposeLeaveCheck';
import type { Mailbox } from '../mail/Mailbox';
import { onLoadFailure } from '../mail/mailFailure';
import { createMessage } from './createMessage';
import { onStartFailure } from './startFailure';

const mailbox = { isReported: () => false } as unknown as Mailbox;

beforeEach(() => void vi.stubGlobal('navigator', { userAgent: '' }));
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

// otherwise the user would be left with a compose that takes no input
it.each<[string, (compose: DOZCompose) => void, string, string]>([
  [
    'the prompt for the password of a locked message',
    (compose) => onStartFailure(compose, failure('38', 'No'), () => {}),
    'confirm:event',
    'app:clean:route',
  ],
  [
    'the reason why a message cannot be answered',
    (compose) => onStartFailure(compose, failure('5', 'No'), () => {}),
    'alert:event',
    'close',
  ],
  [
    'the notice that a message could not be read',
    (compose) => onStartFailure(compose, failure(0, 'error'), () => {}),
    'alert:event',
    'close',
  ],
  [
    'the notice that a message could not be created',
    (compose) => {
      vi.spyOn(ServiceMessage, 'preCreateMessage').mockImplementation(((_: object, done: (answer: object) => void) =>
        done(failure(0, 'error'))) as never);
      void createMessage(Object.assign(compose, { draft: { guid: '', action: 'new' } }), {});
    },
    'alert:event',
    'close',
  ],
  [
    'the reason why a mail cannot be answered',
    (compose) => onLoadFailure(compose, mailbox, { error: { code: 'Other' } } as ConnectorFailure),
    'alert:event',
    'close',
  ],
  [
    'the notice that a mail is gone',
    (compose) => onLoadFailure(compose, mailbox, { error: { code: 'ErrorItemNotFound' } } as ConnectorFailure),
    'confirm:event',
    'app:clean:route',
  ],
  [
    'the notice that the message was sent elsewhere',
    (compose) => {
      const check = new ComposeLeaveCheck(compose);
      vent.pub('view:compose:sent:check', 'A');
      check.destroy();
    },
    'alert:event',
    'app:clean:route',
  ],
])('leaves the compose when Escape closes %s', async (_, fail, dialog, exit) => {
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(((_: object, done: (answer: object) => void) =>
    done(failure('38', ''))) as never);
  const take = recordEvents('confirm:event', 'alert:event', 'app:clean:route');
  const close = vi.fn();
  const draft = { guid: 'a', phase: 'editing' };
  const compose = { route: { guid: 'a' }, draft, change() {}, close, end() {}, isClosed: false };
  fail(compose as unknown as DOZCompose);
  await new Promise((done) => setTimeout(done));
  const [[shown, options]] = take() as [[string, { escapecallback(): void }]];
  options.escapecallback();
  const exits = [...take().map(([name]) => name), ...close.mock.calls.map(() => 'close')];
  expect([shown, exits]).toEqual([dialog, [exit]]);
});
