import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type EventName, vent } from '#base/bus';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import { announce } from '#view/announce';
import { DOZMessage } from './DOZMessage';

vi.mock('#view/announce');

const guid = '01234567-89ab-cdef-0123-456789abcdef';

let messages: DOZMessage;
const heard: unknown[] = [];

beforeEach(() => {
  messages = new DOZMessage();
  const events: EventName[] = ['view:message:on:message:recall:success', 'alert:event'];
  for (const name of events) vent.on(name, (...args: unknown[]) => heard.push([name, ...args]), heard);
});

afterEach(() => {
  messages.destroy();
  vent.destroy(heard);
  vi.restoreAllMocks();
  vi.mocked(announce).mockClear();
  heard.length = 0;
});

const notice = (text: string) => ['alert:event', expect.objectContaining({ text })];
const success = ['view:message:on:message:recall:success', guid, true];

it.each([
  ['a success', {}, '', success],
  ['a refusal', failure('907', 'Too late'), '', notice('Too late')],
  ['a lost answer to what was done', failure(0, 'error'), 'Recalled', success],
  ['a lost answer to what was not done', failure(502, ''), 'Active', notice('The message was not recalled.')],
])('tells what has become of a recall after %s', async (_, answer, status, told) => {
  const recall = vi.spyOn(ServiceMessage, 'recallMessage');
  recall.mockImplementation((_guid, _reason, _isSingle, done) => void done!(answer as never, {}));
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation((_, done) => void done!({ status } as never, {}));
  vent.pub('view:message:module:recall:message', 'Oops', guid, false);
  await vi.waitFor(() => expect(heard).toEqual([told]));
  expect(vi.mocked(announce).mock.calls).toEqual(told === success ? [['Secure message recalled']] : []);
  expect(recall.mock.calls).toEqual([[guid, 'Oops', false, expect.any(Function)]]);
});
