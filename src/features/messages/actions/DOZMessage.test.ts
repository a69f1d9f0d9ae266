import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { provide } from '#app/App';
import { type EventName, vent } from '#base/bus';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import { unreachableNotice } from '#view/onRefusal';
import { DOZMessage } from './DOZMessage';

const guid = '01234567-89ab-cdef-0123-456789abcdef';

let messages: DOZMessage;
const heard: unknown[] = [];
const checkSessionExpiredAPI = vi.fn();

beforeEach(() => {
  messages = new DOZMessage();
  provide({ checkSessionExpiredAPI });
  const events: EventName[] = ['view:message:on:message:recall:success', 'alert:event'];
  for (const name of events) vent.on(name, (...args: unknown[]) => heard.push([name, ...args]), heard);
});

afterEach(() => {
  messages.destroy();
  vent.destroy(heard);
  vi.restoreAllMocks();
  heard.length = 0;
});

it('recalls a message or its thread, and reports a failure as a failure', () => {
  const recall = vi.spyOn(ServiceMessage, 'recallMessage');
  const answer = (given: object) => recall.mock.lastCall![3]!(given as never, {});
  recall.mockReturnValue(undefined);

  vent.pub('view:message:module:recall:message', 'Oops', guid, false);
  answer(failure(0, ''));
  answer(failure('907', 'Too late'));
  answer(failure('811', 'Expired'));
  expect(heard.splice(0)).toEqual([
    ['alert:event', unreachableNotice()],
    ['alert:event', { text: 'Too late' }],
  ]);
  checkSessionExpiredAPI.mock.lastCall![1]();
  expect(recall.mock.lastCall).toEqual([guid, 'Oops', false, expect.any(Function)]);
  answer({});
  expect(heard).toEqual([['view:message:on:message:recall:success', guid, true]]);
});
