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

/** Asks for a new label, answers, and tells where the answer went. */
function ask(answer: typeof refusal | LabelRecord, options: { event?: string; fail?: boolean; storeMode?: boolean }) {
  const heard: unknown[] = [];
  const event = (options.event ?? 'api:create:label') as 'api:create:label';
  vent.on(event, (_label, callback) => callback?.(answer, {}), context);
  vent.on('alert:event', ({ text }) => heard.push('alert', text), context);
  store.dispatch({ type: 'REQUEST_ERROR', error: '' });
  requestFactory.handle({
    event,
    params: { name: 'Clients' },
    success: (record) => heard.push('success', record),
    fail: options.fail ? (message, whole) => heard.push('fail', message, whole) : undefined,
    storeMode: options.storeMode,
  });
  const { error } = store.getState().appState;
  if (error) heard.push('store', error);
  return heard;
}

it.each([
  [label, {}, ['success', label]],
  [refusal, { fail: true }, ['fail', 'No such folder', refusal]],
  [refusal, {}, ['alert', 'No such folder']],
  [failure('12', ''), {}, ['alert', 'Unknown Server Error']],
  [refusal, { fail: true, storeMode: true }, ['store', 'No such folder']],
  [refusal, { event: 'outlook:get:event', fail: true }, ['success', refusal]],
])('brings %j with %j to one place', (answer, options, heard) => {
  expect(ask(answer, options)).toEqual(heard);
});

it('hands only the callback to a request that takes nothing', () => {
  const heard: unknown[] = [];
  vent.on('api:get:labels', (...args) => heard.push(...args), context);
  const success = () => {};
  requestFactory.handle({ event: 'api:get:labels', success });
  expect(heard).toEqual([expect.any(Function)]);
});
