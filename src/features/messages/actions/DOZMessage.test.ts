import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { provide } from '#app/App';
import { type EventName, vent } from '#base/bus';
import { K7Mailbox } from '#service/legacy/K7Mailbox';
import type { LegacyRpcResult } from '#service/legacy/K7RequestHandler';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import { DOZMessage } from './DOZMessage';

const bare = '0123456789abcdef0123456789abcdef';
const guid = '01234567-89ab-cdef-0123-456789abcdef';

let messages: DOZMessage;
const heard: unknown[] = [];
const deletions: Array<{ guids: string[] | undefined; end(result: Partial<LegacyRpcResult>): void }> = [];
const checkSessionExpiredAPI = vi.fn();

beforeEach(() => {
  messages = new DOZMessage();
  vi.spyOn(K7Mailbox, 'deleteMessage').mockImplementation((guids, _, callback) => {
    deletions.push({ guids, end: (result) => callback?.(result as LegacyRpcResult) });
  });
  provide({ checkSessionExpiredAPI });
  const events: EventName[] = [
    'list:remove:items',
    'view:message:on:message:delete:success',
    'view:message:on:message:recall:success',
    'alert:event',
    'show:offline:alert',
  ];
  for (const name of events) vent.on(name, (...args: unknown[]) => heard.push([name, ...args]), heard);
});

afterEach(() => {
  messages.destroy();
  vent.destroy(heard);
  vi.restoreAllMocks();
  for (const list of [heard, deletions]) list.length = 0;
});

it('restores a message only once on repeated clicks', () => {
  vent.pub('view:message:on:restore:click', guid);
  vent.pub('view:message:on:restore:click', bare);
  expect(deletions.map(({ guids }) => guids)).toEqual([[guid]]);
  expect(heard).toEqual([]);
  deletions[0]!.end({ success: true });
  expect(heard).toEqual([
    ['list:remove:items', [bare]],
    ['view:message:on:message:delete:success', guid],
  ]);
});

it('keeps the row and shows the error when the restore fails', () => {
  vent.pub('view:message:on:restore:click', guid);
  deletions[0]!.end({ success: false, errCode: 5, errDesc: 'Not now' });
  vent.pub('view:message:on:restore:click', guid);
  deletions[1]!.end({ success: false, errCode: -500, errDesc: 'No reply' });
  expect(heard.splice(0)).toEqual([['alert:event', { text: 'Not now' }], ['show:offline:alert']]);

  vent.pub('view:message:on:restore:click', guid);
  deletions[2]!.end({ success: false, errCode: '1001010', errDesc: 'Expired' });
  checkSessionExpiredAPI.mock.lastCall![1]();
  expect([heard.length, deletions.length]).toEqual([0, 4]);
  deletions[3]!.end({ success: true });
});

it('recalls a message or its thread, and reports a failure as a failure', () => {
  const recall = vi.spyOn(ServiceMessage, 'recallMessage');
  const answer = (given: object) => recall.mock.lastCall![3]!(given as never, {});
  recall.mockReturnValue(undefined);

  vent.pub('view:message:module:recall:message', 'Oops', guid, false);
  answer(failure(0, ''));
  answer(failure('907', 'Too late'));
  answer(failure('811', 'Expired'));
  expect(heard.splice(0)).toEqual([['show:offline:alert'], ['alert:event', { text: 'Too late' }]]);
  checkSessionExpiredAPI.mock.lastCall![1]();
  expect(recall.mock.lastCall).toEqual([guid, 'Oops', false, expect.any(Function)]);
  answer({});
  expect(heard).toEqual([['view:message:on:message:recall:success', guid, true]]);
});
