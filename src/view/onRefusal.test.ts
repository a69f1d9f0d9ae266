import { afterEach, expect, it, vi } from 'vitest';
import { provide } from '#app/App';
import { vent } from '#base/bus';
import { failure } from '#service/transport/answer';
import { onRefusal } from './onRefusal';

const ears = {};

afterEach(() => vent.destroy(ears));

it.each([
  ['811', 'Expired', false, ['renew']],
  [0, 'error', true, ['offline']],
  [0, 'timeout', true, ['timeout']],
  [0, 'abort', true, []],
  ['12', 'No <b>room</b>', true, [{ text: 'No <b>room</b>' }]],
  // the words of the transport are not for users
  [502, 'Bad Gateway', true, [{ text: '' }]],
  ['907', 'Not found', true, [{ title: 'Gone' }]],
])('answers %j "%s" in the one way that helps', (code, message, isFinal, expected) => {
  const heard: unknown[] = [];
  const answer = failure(code, message);
  const retry = vi.fn();
  provide({ checkSessionExpiredAPI: (...args) => heard.push(args[0] === answer && args[1] === retry && 'renew') });
  vent.on('alert:event', (notice) => heard.push(notice), ears);
  vent.on('show:offline:alert', () => heard.push('offline'), ears);
  vent.on('show:timeout:alert', () => heard.push('timeout'), ears);
  expect([onRefusal(answer, retry, { 907: { title: 'Gone' } }), heard]).toEqual([isFinal, expected]);
});
