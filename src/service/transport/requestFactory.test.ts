import { afterEach, expect, it } from 'vitest';
import { store } from '#app/store';
import { vent } from '#base/bus';
import type { LabelRecord } from '../messages/ServiceLabel';
import { failure } from './answer';
import { requestFactory } from './requestFactory';

const context = {};
const label: LabelRecord = { labelGuid: 'x', name: 'Clients' };
const refusal = failure('12', 'No such folder');

afterEach(() => vent.destroy(context));

/** Sends a create-label request that gets `answer`, and returns which handlers received it. */
function ask(answer: typeof refusal | LabelRecord, options: { event?: string; fail?: boolean; storeMode?: boolean }) {
  const calls: unknown[] = [];
  const event = (options.event ?? 'api:create:label') as 'api:create:label';
  vent.on(event, (_label, callback) => callback?.(answer, {}), context);
  vent.on('alert:event', ({ text }) => calls.push('alert', text), context);
  store.dispatch({ type: 'REQUEST_ERROR', error: '' });
  requestFactory.handle({
    event,
    params: { name: 'Clients' },
    success: (record) => calls.push('success', record),
    fail: options.fail ? (message, whole) => calls.push('fail', message, whole) : undefined,
    storeMode: options.storeMode,
  });
  const { error } = store.getState().appState;
  if (error) calls.push('store', error);
  return calls;
}

it.each([
  [label, {}, ['success', label]],
  [refusal, { fail: true }, ['fail', 'No such folder', refusal]],
  [refusal, {}, ['alert', 'No such folder']],
  [failure('12', ''), {}, ['alert', 'Unknown Server Error']],
  [refusal, { fail: true, storeMode: true }, ['store', 'No such folder']],
  [refusal, { event: 'outlook:get:event', fail: true }, ['success', refusal]],
])('routes %j with options %j to exactly one handler', (answer, options, calls) => {
  expect(ask(answer, options)).toEqual(calls);
});

it('passes only the callback to a request without parameters', () => {
  const calls: unknown[] = [];
  vent.on('api:get:labels', (...args) => calls.push(...args), context);
  const success = () => {};
  requestFactory.handle({ event: 'api:get:labels', success });
  expect(calls).toEqual([expect.any(Function)]);
});
