import { afterEach, expect, it, vi } from 'vitest';
import { provide } from '#app/App';
import { vent } from '#base/bus';
import { OutdatedPageError } from '#base/loadCode';
import { failure } from '#service/transport/answer';
import { onRefusal, tellRefusal, tellUnloaded } from './onRefusal';

const context = {};

afterEach(() => vent.destroy(context));

it.each([
  ['811', 'Expired', false, ['renew']],
  [0, 'error', true, ['reconnect', { title: 'Internet connection interruption ...', text: expect.any(String) }]],
  [0, 'timeout', true, [{ title: 'Internet connection interruption ...', text: expect.any(String) }]],
  [0, 'abort', true, []],
  ['12', 'No <b>room</b>', true, [{ text: 'No <b>room</b>' }]],
  // HTTP status texts are not shown to users.
  [502, 'Bad Gateway', true, ['reconnect', { text: '' }]],
  ['907', 'Not found', true, [{ title: 'Gone' }]],
  // The session service shows the maintenance message of the legacy API.
  ['1001009', 'Closed until noon', true, []],
])('handles the error %j "%s"', (code, message, isFinal, expected) => {
  const calls: unknown[] = [];
  const answer = failure(code, message);
  const retry = vi.fn();
  provide({ checkSessionExpiredAPI: (...args) => calls.push(args[0] === answer && args[1] === retry && 'renew') });
  vent.on('alert:event', (notice) => calls.push(notice), context);
  vent.on('assign:offline:status', () => calls.push('reconnect'), context);
  vent.on('show:offline:alert', () => calls.push('offline'), context);
  vent.on('show:timeout:alert', () => calls.push('timeout'), context);
  expect([onRefusal(answer, retry, { 907: { title: 'Gone' } }), calls]).toEqual([isFinal, expected]);
});

it('shows only the offline bar for what the user has not ordered', () => {
  const heard: string[] = [];
  for (const name of ['alert:event', 'show:offline:alert', 'show:timeout:alert'] as const)
    vent.on(name, () => heard.push(name), context);
  tellRefusal(failure(0, 'error').responseStatus, { offlineBar: true });
  tellRefusal(failure(0, 'timeout').responseStatus, { offlineBar: true });
  tellRefusal(failure(502, 'Bad Gateway').responseStatus, { offlineBar: true });
  expect(heard).toEqual(['show:offline:alert', 'show:timeout:alert', 'show:offline:alert']);
});

it('tells of code that did not arrive, but not again of an outdated page', () => {
  const heard: unknown[] = [];
  vent.on('alert:event', ({ title }) => heard.push(title), context);
  tellUnloaded(new OutdatedPageError());
  expect(heard).toEqual([]);
  tellUnloaded(new TypeError('Failed to fetch'));
  expect(heard).toEqual(['Internet connection interruption ...']);
});
